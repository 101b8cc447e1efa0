import { makePictureUrl } from "@/platform/pictureUrls";
import type { Demos } from "../demo";
import { BookCoverImage } from "./BookCoverImage";
import { NoteImageThumb } from "./NoteImageThumb";
import { NoteInlineImage } from "./NoteInlineImage";
import { ShareBackgroundButton } from "./ShareBackgroundButton";

const photo = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 80" width="1200" height="800">
  <rect width="120" height="80" fill="#e8d9b5"/><path d="M10 20h90M10 32h98M10 44h84M10 56h60" stroke="#6b5d43" stroke-width="3"/></svg>`;
makePictureUrl("demo/photo", new Blob([photo], { type: "image/svg+xml" }));

const row = { display: "flex", gap: 16, alignItems: "center" };

export const demos: Demos = {
  BookCoverImage: () => (
    <div style={row}>
      <BookCoverImage path="demo/photo" />
      <BookCoverImage path="" width={50} />
    </div>
  ),
  NoteImageThumb: () => (
    <div style={row}>
      <NoteImageThumb path="demo/photo" onOpen={() => {}} onDelete={() => {}} />
      <NoteImageThumb path="" onOpen={() => {}} onDelete={() => {}} />
    </div>
  ),
  "NoteInlineImage, the second is missing": () => (
    <div style={{ outline: "1px dotted" }}>
      <NoteInlineImage path="demo/photo" />
      <NoteInlineImage path="" />
    </div>
  ),
  ShareBackgroundButton: () => (
    <div style={row}>
      {["#22333b", "#f2e9e4"].map((color, index) => (
        <ShareBackgroundButton key={color} isDark={index === 0} onTap={() => {}}>
          <span style={{ display: "block", blockSize: "100%", background: color }} />
        </ShareBackgroundButton>
      ))}
    </div>
  ),
};
