declare module "virtual:licences" {
  /** Made with the build: the notices of all packages that are shipped with the app. */
  const notices: { names: string[]; text: string }[];
  export default notices;
}
