/*
 * Names the note fields that queries can use, with content searched as plain text drawn from
 * content_quill.
 */
import { notePlainText } from "@/model/notes/noteContent";
import { fields, StoreTable } from "../StoreTable";

export const noteTable = new StoreTable("notes", "text", {
  filters: fields("like", "type", "read_nth", "images"),
  lookups: fields("bid"),
  sorts: fields("created_at", "updated_at", "page"),
  texts: { content: (note) => notePlainText(note.content_quill ?? "") },
});
