/*
 * Exercises a note from its stored map to the blocks shown on the screen. Most cases go in through
 * NoteModel.fromJson, which picks the document from the current form, the older form or whatever
 * words are left. The expected values therefore fix how the model and the functions for its
 * content work together. The last test feeds documents straight to noteBlocks.
 */
import { describe, expect, test } from "vitest";
import { NoteCommentModel } from "./NoteCommentModel";
import { NoteModel } from "./NoteModel";
import { noteBlocks } from "./noteBlocks";
import { legacyNoteContent, notePlainText } from "./noteContent";

const read = (map: object) => NoteModel.fromJson(map);
/**
 * With no content_quill in the map, fromJson has to build the document from book_content, so this
 * returns the converted operations.
 */
const operationsOf = (legacy: unknown) =>
  JSON.parse(read({ book_content: JSON.stringify(legacy) }).contentQuill);

test("a note comes back from the database as it was, its page range never backwards", () => {
  const note = new NoteModel({
    bid: "b",
    page: 12,
    pageEnd: 10,
    contentQuill: '[{"insert":"Time is life\\n"}]',
    images: ["verolind_data/images/notes/1.jpg"],
    type: "THOUGHT",
    comments: [new NoteCommentModel({ content: "Yes" })],
    readNth: 2,
  });
  // The constructor has already raised the end: max(12, 10) is 12.
  expect(note.pageEnd).toBe(12);
  note.page = 30;
  // Setting page alone leaves pageEnd at 12; settle() raises it to 30.
  note.settle();
  expect(note.toJson().page_end).toBe(30);
  // Going through JSON text shows that the map holds nothing that gets lost when it is stored.
  expect(read(JSON.parse(JSON.stringify(note.toJson())))).toEqual(note);
  note.deleted = true;
  // A deleted note keeps its book's key and the base fields. The order counts here, as arrays are
  // compared element by element.
  expect(Object.keys(note.toJson())).toEqual(["bid", "created_at", "updated_at", "deleted"]);
});

describe("the document of a note", () => {
  test("a note with a document is read without touching the older form", () => {
    expect(read({ content_quill: "[]", book_content: "old" }).contentQuill).toBe("[]");
    expect(read({}).contentQuill).toBe("");
  });

  // In the third row both names move on, u to underline and underline to highlight, so neither
  // overwrites the other. In the fourth, a becomes link but loses to the link already there. In
  // the last, an unknown block value is dropped, while constructor passes unchanged because the
  // names are looked up in a Map, which knows no inherited keys.
  test.each([
    [
      { b: true, block: "ul" },
      { bold: true, list: "bullet" },
    ],
    [
      { heading: 2, block: "quote" },
      { header: 2, blockquote: true },
    ],
    [
      { u: true, underline: true },
      { underline: true, highlight: true },
    ],
    [{ a: "old", link: "new" }, { link: "new" }],
    [{ block: "table", constructor: 1 }, { constructor: 1 }],
  ])("older attributes %j become %j", (legacy, current) => {
    expect(operationsOf([{ insert: "a", attributes: legacy }])).toEqual([
      { insert: "a", attributes: current },
    ]);
  });

  test("embedded objects of older versions are dropped, the rest keeps its order", () => {
    const image = { insert: { image: "x" } };
    // Only an insert with a _type counts as an older embed; the image has none and stays.
    expect(operationsOf([{ insert: "a" }, { insert: { _type: "hr" } }, image])).toEqual([
      { insert: "a" },
      image,
    ]);
  });

  // Some of these are valid JSON and still no document: 42 and null are no lists, [1, 2] holds no
  // maps, and the single operation is not inside a list.
  test.each(['He said "no"', "42", "[1, 2]", '{"insert":"a"}', "[", "null"])(
    "what is no list of operations is plain text: %s",
    (text) => {
      expect(JSON.parse(read({ book_content: text }).contentQuill)).toEqual([{ insert: `${text}\n` }]);
      // Text that cannot be parsed is returned as it stands, without the line end that the
      // document gets.
      expect(notePlainText(text)).toBe(text);
    },
  );

  test.each([
    ['[{"insert":"Half a wo', '[{"insert":"Half a word\\n","attributes":{"b":true}}]', "Half a word\n"],
    ['[{"insert":"\\u201cOne\\u201d\\n"},{"insert":"two\\u20', '[{"insert":"“One', "“One”\ntwo\n"],
    ["Plain words", "", "Plain words"],
  ])("a damaged one is read from its older form, or what is left of it: %s", (content, older, words) => {
    const note = read({ content_quill: content, book_content: older });
    expect(notePlainText(note.contentQuill)).toBe(words);
  });

  test("its older form turns back into it", () => {
    const content = JSON.stringify([
      { insert: "a", attributes: { bold: true, highlight: true, underline: true } },
      { insert: "\n", attributes: { list: "ordered" } },
      { insert: "\n", attributes: { "code-block": true } },
    ]);
    const legacy = legacyNoteContent(content);
    expect(JSON.parse(legacy)).toEqual([
      { insert: "a", attributes: { b: true, underline: true, u: true } },
      { insert: "\n", attributes: { block: "ol" } },
      { insert: "\n", attributes: { block: "code" } },
    ]);
    expect(JSON.parse(read({ book_content: legacy }).contentQuill)).toEqual(JSON.parse(content));
    // A checked list has no older name and is dropped. The quotation and the code both turn into
    // block, and the first of them wins.
    const odd = [{ insert: "\n", attributes: { list: "checked", blockquote: true, "code-block": true } }];
    expect(JSON.parse(legacyNoteContent(JSON.stringify(odd)))[0].attributes).toEqual({ block: "quote" });
  });

  test("its plain text joins words across formats and leaves out pictures", () => {
    const document = [
      { insert: "Mo" },
      { insert: "mo", attributes: { bold: true } },
      { insert: { image: "x" } },
    ];
    expect(notePlainText(JSON.stringify([...document, { insert: "\n" }]))).toBe("Momo\n");
    expect(notePlainText("")).toBe("");
  });
});

test("a document falls into lines, and neighbouring ones of a list or a quotation belong together", () => {
  // Reduces each block to its kind and one text per line, with "|" between pieces so that a change
  // of format stays visible.
  const shape = (content: string) =>
    noteBlocks(content).map(({ kind, lines }) => [
      kind,
      ...lines.map(({ pieces }) => pieces.map(({ text, picture }) => picture ?? text).join("|")),
    ]);
  // A line takes its kind from the operation that holds its line end: "one" waits for the next
  // insert and becomes part of the ordered list. The two line ends after "lights" make an empty
  // paragraph.
  const document = [
    { insert: "Harbour", attributes: { bold: true } },
    { insert: " lights\n\none" },
    { insert: "\n", attributes: { list: "ordered" } },
    { insert: "two" },
    { insert: "\n", attributes: { list: "ordered" } },
    { insert: { image: "old.jpg" } },
    { insert: "\nno end" },
  ];
  expect(shape(JSON.stringify(document))).toEqual([
    ["paragraph", "Harbour| lights"],
    ["paragraph", ""],
    ["ordered", "one", "two"],
    ["paragraph", "old.jpg"],
    ["paragraph", "no end"],
  ]);
  expect(shape("no document")).toEqual([["paragraph", "no document"]]);
  // An empty text gives no pieces and no line end, hence no block at all.
  expect(shape("")).toEqual([]);
});
