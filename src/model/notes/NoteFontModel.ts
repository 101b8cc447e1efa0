import { type JsonMap, readReal, readText } from "../JsonMap";

/** The font in which notes are shown. */
export interface NoteFontModel {
  font: string;
  size: number;
}

export const NoteFontModel = {
  fromJson: (map: JsonMap): NoteFontModel => ({
    font: readText(map, "font", "nanumMyeongjo"),
    size: readReal(map, "size", 16),
  }),
};
