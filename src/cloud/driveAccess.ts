/** Access to the Google Drive of the account that the reader has connected with our server. */
export interface DriveAccess {
  accessToken: string;
  /** How long it holds. */
  seconds: number;
  /** Where the Drive answers. */
  api: string;
  account: { email: string; name: string; photo: string };
}

/** "none" when no account is connected, "notOffered" when our server knows no way to the Drive. */
export async function askDriveAccess(): Promise<DriveAccess | "none" | "notOffered"> {
  const answer = await fetch("/api/drive/token", { method: "POST" });
  if (answer.status === 401) return "none";
  if (answer.status === 404) return "notOffered";
  if (!answer.ok) throw new Error(`The server answered ${answer.status}`);
  return answer.json();
}

/** Ends the connection here; `isRevoked` also takes back what Google allowed. */
export async function leaveDrive(isRevoked = false): Promise<void> {
  await fetch(`/api/drive/leave${isRevoked ? "?revoke" : ""}`, { method: "POST" });
}
