export interface FetchedScript {
  script: string;
  checksum: string;
  /** Over the name, a line break and the script. */
  signature: string;
}

/** A newer parser script than the one with the given checksum; says so when there is none, or none at all. */
export async function fetchParserScript(
  name: string,
  checksum = "",
): Promise<FetchedScript | "up to date" | "object-not-found"> {
  const answer = await fetch(`/api/js_parsers/${name}`, {
    headers: { "If-None-Match": checksum },
    cache: "no-store",
  });
  if (answer.status === 304) return "up to date";
  if (answer.status === 404) return "object-not-found";
  if (!answer.ok) throw new Error(`The server answered ${answer.status}`);
  return {
    script: await answer.text(),
    checksum: answer.headers.get("Checksum") ?? "",
    signature: answer.headers.get("Signature") ?? "",
  };
}
