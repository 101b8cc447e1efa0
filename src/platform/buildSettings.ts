/** What differs from one installation to the next. The app doesn't offer what is left empty here. */
export const buildSettings = {
  /** Where readers can write to. */
  supportAddress: "",
  /** Where the app is offered, and readers write what they think of it. */
  storePage: "",
  /** Shown now and then, full-screen: the address of a picture, and where a tap on it leads. */
  advertisement: { picture: "", link: "" },
  /** What a reader passes on to friends. */
  appLink: "",
  /** A chat that is open to everybody; only for readers in Korean. */
  openChatLink: "",
  socialMediaLink: "",
  /** Web pages, in Korean and in English. */
  termsOfUse: { ko: "", en: "" },
  privacyPolicy: { ko: "", en: "" },
  /** Newer scripts for the book stores have to be signed with its other half: see `scripts/signParsers.ts`. */
  parserScriptKey: "",
};
