/**
 * Newer scripts for the book stores have to be signed with its other half. It is built into the app, so that nobody who
 * only gets hold of the server can change what the app runs.
 */
export const parserScriptKey: string = import.meta.env.VITE_PARSER_SCRIPT_KEY ?? "";
