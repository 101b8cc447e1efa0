import { FileStore, temporaryPath } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { PreferencesRepo } from "@/storage/PreferencesRepo";

const FOLDER = `${temporaryPath}/page`;
const WHOLE = `${FOLDER}/whole`;
const CUT = `${FOLDER}/cut`;

export interface PhotographedPage {
  picture: Blob;
  /** The reader has chosen the part of it that is to be read. */
  isCut: boolean;
  /** The app has ended over it. */
  wasLeft?: boolean;
}

/** A photographed page of which the reader is choosing words. It outlives the end of the app. */
export class TempPageRepo {
  constructor(
    private readonly preferences = locate(PreferencesRepo),
    private readonly files = locate(FileStore),
  ) {}

  /** Without room for it, the reader goes on all the same. */
  async save(bookKey: string, { picture, isCut }: PhotographedPage): Promise<void> {
    try {
      // What was cut is of an earlier page.
      if (!isCut) await this.files.remove(FOLDER);
      await this.files.write(isCut ? CUT : WHOLE, picture);
      await this.preferences.setString("bid_for_ocr", bookKey);
    } catch (error) {
      logError("The photographed page can't be kept", error);
    }
  }

  /** The page that was left when the app ended, and the book that it is of. */
  async takeUp(): Promise<{ bookKey: string; page: PhotographedPage } | null> {
    const bookKey = await this.preferences.getString("bid_for_ocr");
    const isCut = await this.files.exists(CUT);
    if (!bookKey || !(isCut || (await this.files.exists(WHOLE)))) {
      await this.clear();
      return null;
    }
    // Reading begins by itself. Should that end the app once more, the next start only lets the reader choose a part.
    if (isCut) await this.files.move(CUT, WHOLE);
    const file = await this.files.read(WHOLE);
    return { bookKey, page: { picture: new Blob([await file.arrayBuffer()]), isCut, wasLeft: true } };
  }

  async clear(): Promise<void> {
    await this.preferences.remove("bid_for_ocr");
    await this.files.remove(FOLDER);
  }
}
