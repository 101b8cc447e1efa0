import { createPrivateKey } from "node:crypto";
import { SetupError } from "./SetupError.ts";

export type Environment = Record<string, string | undefined>;

/** An empty setting counts as none. */
export const readText = (env: Environment, name: string) => env[name]?.trim() || undefined;

/** "8080", or "127.0.0.1:8080" to be heard by this machine alone. */
export function readPort(env: Environment): { host?: string; port: number } {
  const value = readText(env, "PORT") ?? "8080";
  const [, host, port] = /^(?:(.+):)?(\d{1,5})$/.exec(value) ?? [];
  if (Number(port) >= 1 && Number(port) <= 65_535)
    return { host: host?.replace(/^\[|\]$/g, ""), port: Number(port) };
  throw new SetupError("PORT", `"${value}" is no port. Write a number from 1 to 65535, such as 8080`);
}

export function readSwitch(env: Environment, name: string): boolean {
  const value = readText(env, name) ?? "0";
  if (/^(1|true|yes|on)$/i.test(value)) return true;
  if (/^(0|false|no|off)$/i.test(value)) return false;
  throw new SetupError(name, `"${value}" is neither yes nor no. Write 1 or 0`);
}

export function readCount(env: Environment, name: string, least: number, usual: number): number {
  const value = readText(env, name) ?? String(usual);
  if (/^\d{1,6}$/.test(value) && Number(value) >= least) return Number(value);
  throw new SetupError(name, `"${value}" is no number from ${least} up. Write ${usual}`);
}

/** In bytes. */
export function readMegabytes(env: Environment, name: string, usual: number): number {
  const value = readText(env, name) ?? String(usual);
  const [, number, unit] = /^(\d+(?:\.\d+)?)\s*(MB?)?$/i.exec(value) ?? [];
  const megabytes = Number(number) || usual;
  if (number && !unit && Number(number) > 0) return Math.round(megabytes * 1024 * 1024);
  throw new SetupError(name, `"${value}" is no number of megabytes. Write ${megabytes}`);
}

/** As browsers name it: without a path, and without the usual port. */
export function readAddress(env: Environment, usual: string): string {
  const value = readText(env, "ADDRESS") ?? usual;
  const url = URL.canParse(value) ? new URL(value) : undefined;
  const isWeb = url?.protocol === "https:" || url?.protocol === "http:";
  if (isWeb && url.pathname === "/" && !url.search && !url.hash && !url.username) return url.origin;
  if (isWeb)
    throw new SetupError(
      "ADDRESS",
      `"${value}" says too much: the app has a name of its own. Write ${url.origin}`,
    );
  const [, host = "books.example.org"] = /^["']?(?:\w*:?\/+)?([\w.-]+(?::\d+)?)["'/]*$/.exec(value) ?? [];
  const isLocal = /^localhost(:|$)/.test(host);
  throw new SetupError("ADDRESS", `"${value}" is no address. Write http${isLocal ? "" : "s"}://${host}`);
}

/** An address with a user and a password, which are kept out of the message. */
export function readLogin(env: Environment, name: string, kind: RegExp, example: string): string | undefined {
  const value = readText(env, name);
  if (!value || (kind.test(value) && isLoginWhole(value))) return value;
  const signs = "%2F for a /, %3F for a ?, %23 for a #, %40 for an @ and %25 for a %";
  throw new SetupError(name, `This is not understood. Write ${example}, and in the password ${signs}`);
}

/** A sign such as "/" or "#" ends a password that isn't written for addresses. */
function isLoginWhole(value: string): boolean {
  try {
    const { username, password, pathname, search, hash } = new URL(value);
    decodeURIComponent(username + password);
    return !`${pathname}${search}${hash}`.includes("@");
  } catch {
    return false;
  }
}

/** Settings that only work together: all of them, or none. */
export function readTogether<Name extends string>(
  env: Environment,
  ...names: Name[]
): Record<Name, string> | undefined {
  const missing = names.find((name) => !readText(env, name));
  const present = names.find((name) => readText(env, name));
  if (!present) return undefined;
  if (missing)
    throw new SetupError(missing, `It is missing, and ${present} needs it. Write it, too, or leave out both`);
  return Object.fromEntries(names.map((name) => [name, readText(env, name)])) as Record<Name, string>;
}

export function readWebAddress(name: string, value: string, example: string): string {
  const url = URL.canParse(value) ? new URL(value) : undefined;
  if (url?.protocol === "https:" || url?.protocol === "http:") return value.replace(/\/+$/, "");
  throw new SetupError(name, `"${value}" is no address. Write ${example}`);
}

/** Of Apple's file. A line break can't be written in every kind of setting. */
export function readPrivateKey(name: string, value: string): string {
  const key = value.replaceAll("\\n", "\n");
  try {
    createPrivateKey(key);
    return key;
  } catch {
    throw new SetupError(
      name,
      "This is no key. Write all that the .p8 file holds, with \\n for each line break",
    );
  }
}
