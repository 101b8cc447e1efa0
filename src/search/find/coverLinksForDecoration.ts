import { RemoteConfigService } from "@/cloud/RemoteConfigService";
import { logError } from "@/platform/log";

/** The covers that drift behind an empty search; none when nobody has chosen any. */
export function coverLinksForDecoration(text = RemoteConfigService.getString("book_images_v2")): string[] {
  if (text === "") return [];
  try {
    const { list } = JSON.parse(text);
    return Array.isArray(list) ? list.map(String) : [];
  } catch (error) {
    logError("error = ", error);
    return [];
  }
}
