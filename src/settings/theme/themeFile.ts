import { isJsonMap } from "@/model/JsonMap";
import { CustomThemeColorsModel } from "@/model/settings/ThemeModel";

const MOST_BYTES = 100_000;

/** A colour set as a file, to share with others. */
export function makeThemeFile(colors: CustomThemeColorsModel): File {
  const text = JSON.stringify(CustomThemeColorsModel.toJson(colors));
  return new File([text], `custom_${colors.customIndex}.theme`, { type: "application/json" });
}

/** Fails for a file that holds anything else than a colour set. */
export async function readThemeFile(file: File): Promise<CustomThemeColorsModel> {
  if (file.size > MOST_BYTES) throw new RangeError("Too large for a theme");
  const map: unknown = JSON.parse(await file.text());
  if (!isJsonMap(map)) throw new TypeError("Not a theme");
  return CustomThemeColorsModel.fromJson(map);
}
