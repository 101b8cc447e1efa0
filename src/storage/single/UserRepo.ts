import { UserModel } from "@/model/sync/UserModel";
import type { LocalDbClient } from "../LocalDbClient";
import { SingleRecordRepo } from "./SingleRecordRepo";

/** The signed-in user, as this device knows it. */
export class UserRepo extends SingleRecordRepo<UserModel> {
  constructor(client: LocalDbClient) {
    super(client, "real_user", UserModel.fromJson);
  }

  async getUid(): Promise<string | null> {
    return (await this.get())?.uid ?? null;
  }
}
