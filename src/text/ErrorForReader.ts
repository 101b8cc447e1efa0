/** A failure whose message is meant for the reader, in his language. */
export class ErrorForReader extends Error {}
