import { useSyncExternalStore } from "react";
import type { UserModel } from "@/model/sync/UserModel";
import { locate } from "@/platform/locator";
import { UserBloc } from "./UserBloc";

const follow = (watcher: () => void) => locate(UserBloc).stream.listen(watcher);

/** The signed-in reader; null while there is none. */
export function useUser(): UserModel | null {
  return useSyncExternalStore(follow, () => locate(UserBloc).user);
}

/** Whether the server wants the reader to sign in again. */
export function useNeedsSignIn(): boolean {
  return useSyncExternalStore(follow, () => locate(UserBloc).needsSignIn);
}
