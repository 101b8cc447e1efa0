import { type JsonMap, readReal } from "../JsonMap";

export interface NoteParagraphModel {
  /** Between the paragraphs of a note. */
  spacing: number;
}

export const NoteParagraphModel = {
  fromJson: (map: JsonMap): NoteParagraphModel => ({ spacing: readReal(map, "spacing", 16) }),
};
