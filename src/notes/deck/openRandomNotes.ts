import type { NoteEntry } from "@/model/notes/NoteEntry";
import { RandomDrawPool } from "@/model/notes/RandomDrawPool";
import { locate } from "@/platform/locator";
import { GetNotesUseCase } from "@/storage/notes/GetNotesUseCase";
import { CountNotesUseCase } from "@/storage/notes/noteUseCases";
import { translate } from "@/text/texts";
import { showMessageDialog, tellIfFailing } from "@/ui/dialogs/dialogs";
import { pushPage } from "@/ui/navigation/navigator";

export type DrawNote = () => Promise<NoteEntry | undefined>;

/** With fewer, the same few would come again and again. */
const FEWEST_NOTES = 10;
/** As many cards as can be seen. */
export const CARDS = 5;

/** Lets the reader leaf through what he once wrote down, in no order. */
export async function openRandomNotes(): Promise<void> {
  const count = await locate(CountNotesUseCase).call();
  if (count < FEWEST_NOTES) {
    const options = { title: translate("randomNote.title") };
    await showMessageDialog(translate("randomNote.minCountError"), options);
    return;
  }
  const pool = new RandomDrawPool(count - 1);
  const draw: DrawNote = async () =>
    (await locate(GetNotesUseCase).call({ offset: pool.draw(), limit: 1 }))[0];
  await tellIfFailing(async () => {
    const notes = await Promise.all(Array.from({ length: CARDS }, draw));
    void pushPage("note_random", { notes: notes.filter((note) => note !== undefined), draw });
  });
}
