import { locate } from "@/platform/locator";
import { UserBloc } from "@/state/UserBloc";
import { pushPage } from "@/ui/navigation/navigator";

/** The reader's own page, or the way to an account. */
export function openAccount(): void {
  void pushPage(locate(UserBloc).user ? "user_info" : "sign_in");
}
