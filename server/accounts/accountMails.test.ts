import { afterEach, expect, test, vi } from "vitest";
import { accountMails } from "./accountMails.ts";

afterEach(() => void vi.useRealTimers());

test("however often strangers ask, a reader gets a few mails of each kind, and always has a link that works", async () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  const times: number[] = [];
  const send = vi.fn(async () => void times.push(Date.now()));
  const { sendConfirmation, sendPasswordReset } = accountMails(send, "https://books.example.org");
  const ask = (email: string) => ({ user: { email }, token: "token" });
  for (let minute = 0; minute < 180; minute++) {
    for (const _ of [1, 2, 3]) await sendPasswordReset(ask("ann@example.org"));
    expect(Date.now() - times.at(-1)!).toBeLessThan(15 * 60_000);
    vi.advanceTimersByTime(60_000);
  }
  expect(times.length).toBeLessThan(20);

  // Nor do they keep the other mail, or other readers, from theirs.
  send.mockClear();
  await sendConfirmation(ask("ann@example.org"));
  await sendPasswordReset(ask("ben@example.org"));
  expect(send).toHaveBeenCalledTimes(2);

  // What a mail server refused was no mail.
  for (let time = 0; time < 10; time++) {
    send.mockRejectedValueOnce(new Error("out of order"));
    await expect(sendPasswordReset(ask("eve@example.org"))).rejects.toThrow("out of order");
  }
  send.mockClear();
  await sendPasswordReset(ask("eve@example.org"));
  expect(send).toHaveBeenCalledTimes(1);
});
