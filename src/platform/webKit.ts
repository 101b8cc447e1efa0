/** What only WebKit does otherwise. Every browser on an iPhone is one. */

export const isWebKit = (): boolean => navigator.vendor.startsWith("Apple");

/** Nobody but an iPhone tells whether an app was opened from its home screen. */
const isOpenedFromHomeScreen = () => (navigator as { standalone?: boolean }).standalone;

/** There the app has a storage of its own, which stays, and notifications, but no downloads. */
export const isOnIPhoneHomeScreen = (): boolean => isOpenedFromHomeScreen() === true;

/** What a page in a browser's tab has stored is cleared away after seven days of use without it. */
export const isInIPhoneTab = (): boolean => isOpenedFromHomeScreen() === false;
