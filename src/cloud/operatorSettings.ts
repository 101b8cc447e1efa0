import { RemoteConfigService } from "./RemoteConfigService";

const text = (key: string) => RemoteConfigService.getString(key);

/** A text, or one in Korean and one in English. */
const page = (key: string) => ({ ko: text(`${key}_ko`), en: text(`${key}_en`) });

/** What whoever runs the server offers to readers. The app leaves out what isn't there. */
export function operatorSettings() {
  return {
    /** Whether accounts of Google and Apple can be used here. Undefined until the server has said it. */
    google: RemoteConfigService.getBool("google"),
    apple: RemoteConfigService.getBool("apple"),
    /** Where readers can write to. */
    supportAddress: text("support_address"),
    /** Where the app is offered, and readers write what they think of it. */
    storePage: text("store_page"),
    /** What a reader passes on to friends. */
    appLink: text("app_link"),
    /** A chat that is open to everybody; only for readers in Korean. */
    openChatLink: text("open_chat_link"),
    socialMediaLink: text("social_media_link"),
    termsOfUse: page("terms_of_use"),
    privacyPolicy: page("privacy_policy"),
    /** Shown now and then, full-screen: the address of a picture, and where a tap on it leads. */
    advertisement: { picture: text("ad_picture"), link: text("ad_link") },
  };
}
