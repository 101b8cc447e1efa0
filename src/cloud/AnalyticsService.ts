/** How the app is used. Nothing is collected: it all ends in the browser's debug log. */
export const AnalyticsService = {
  logScreenView(name: string): void {
    console.debug("screen", name);
  },

  logEvent(name: string, details: Record<string, string | number | boolean> = {}): void {
    console.debug("event", name, details);
  },

  setUserProperty(name: string, value: string): void {
    console.debug("reader", name, value);
  },
};
