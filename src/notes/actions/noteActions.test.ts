import { expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { NoteCommentModel } from "@/model/notes/NoteCommentModel";
import { NoteModel } from "@/model/notes/NoteModel";
import { memoryServices } from "@/storage/testing/memoryServices";
import { quotedNote } from "./copyNoteText";
import { countNoteAsRead, likeNote, resetReadCount } from "./noteActions";
import { writeComment } from "./noteComments";

const answers = vi.hoisted(() => ({ comment: "" }));
vi.mock("@/ui/sheets/showCommentInputSheet", () => ({ showCommentInputSheet: async () => answers.comment }));

test("what is done to a note shown for a while leaves alone what was written meanwhile", async () => {
  const { notes } = await memoryServices();
  const comment = new NoteCommentModel({ content: "first", createdAt: 5 });
  const shown = new KeyedRecord("n", new NoteModel({ bid: "b", bookContent: "old", comments: [comment] }));
  await notes.save(new KeyedRecord("n", new NoteModel({ ...shown.value, bookContent: "new" })));

  await likeNote(shown, true);
  await countNoteAsRead(shown);
  await countNoteAsRead(shown);
  answers.comment = "second";
  await writeComment(shown);
  answers.comment = "changed";
  await writeComment(shown, comment);
  answers.comment = " ";
  await writeComment(shown);

  const stored = async () => (await notes.get("n"))!.value;
  const { bookContent, like, readCount, comments } = await stored();
  expect({ bookContent, like, readCount }).toEqual({ bookContent: "new", like: true, readCount: 2 });
  expect(comments.map(({ content }) => content)).toEqual(["changed", "second"]);

  await resetReadCount(shown);
  expect((await stored()).readCount).toBe(0);
});

test("a copied note says where it is from, as far as that is known", () => {
  const note = new NoteModel({ contentQuill: '[{"insert":"Salt\\n"}]' });
  expect(quotedNote(note, true)).toBe("Salt");
  note.book = new KeyedRecord("b", new BookModel("Emma"));
  expect(quotedNote(note, true)).toBe("Salt\n- Emma");
  Object.assign(note, { page: 12.5, pageEnd: 30, pageType: "PERCENT" });
  expect(quotedNote(note, true)).toBe("Salt\n- Emma, 12.50% ~ 30.00%");
});
