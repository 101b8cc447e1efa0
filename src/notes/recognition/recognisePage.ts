import { joinPieces, type OcrWord } from "@/model/notes/ocrWords";
import { readByService } from "./readByService";
import { readOnDevice } from "./readOnDevice";

/** The words on a photographed page, each with its place on the picture. */
export async function recognisePage(
  picture: Blob,
  language: string,
  signal: AbortSignal,
): Promise<OcrWord[]> {
  const read = (await readByService(picture, signal)) ?? (await readOnDevice(picture, language, signal));
  return joinPieces(read).filter(({ text }) => text.trim() !== "");
}
