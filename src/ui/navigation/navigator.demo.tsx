/*
 * Shows the navigator at work with three small screens that open one another and hand back
 * results. The shelf waits for the book that was chosen, a book waits for the note, and each shows
 * the answer in its subtitle. Results travel from `page.close` to the promise that the opening
 * call returned. The screens are registered when the module loads, before `Navigator` mounts and
 * pushes the first page onto the shared stack.
 */
import { useEffect, useState } from "react";
import { Button, Menu, MenuItem, MenuTrigger, Popover } from "react-aria-components";
import type { Demos } from "../demo";
import { showConfirmDialog, showLoadingWhile, showMessageDialog } from "../dialogs/dialogs";
import { openOverlay } from "../dialogs/openOverlay";
import { AppScaffold } from "../page/AppScaffold";
import { BackPressExitGuard } from "../page/BackPressExitGuard";
import { BookCoverImage } from "../pictures/BookCoverImage";
import { SheetFrame } from "../sheets/SheetFrame";
import { NavigatorView } from "./NavigatorView";
import { pushPage, pushPageWith, registerScreens, resetNavigation } from "./navigator";
import type { ScreenArgs } from "./screens";
import { useBackGuard, usePage } from "./useRoute";

/**
 * Merges these names into `Screens`, so that arguments and results are checked in the calls below.
 * `ScreenTable` leaves out names that begin with "demo_".
 */
declare module "@/ui/navigation/screens" {
  interface Screens {
    demo_shelf: object;
    demo_book: { args: { number: number }; result: string };
    demo_form: { result: string };
  }
}

/**
 * The numbers 0 to 29: thirty buttons of at least 44px take more than the 700px of the frame, so
 * the shelf scrolls.
 */
const numbers = [...Array(30).keys()];

/**
 * Going back from a book resolves with undefined, which is shown as "none". Book 2 has the same
 * cover path as the place marked `data-flies` in `Book`.
 */
function Shelf() {
  const [answer, setAnswer] = useState("");
  return (
    <AppScaffold title="Shelf" subtitle={`Last answer: ${answer}`}>
      <BackPressExitGuard />
      {numbers.map((number) => (
        <p key={number}>
          <button
            type="button"
            style={{ minHeight: 44 }}
            onClick={async () => setAnswer((await pushPage("demo_book", { number })) ?? "none")}
          >
            {number === 2 && <BookCoverImage path="demo/cover" width={40} />}
            Book {number}
          </button>
        </p>
      ))}
    </AppScaffold>
  );
}

/**
 * A result goes only to who opened this very page. If book 3 opens book 4 and that one is chosen,
 * the reader is back at book 3 and the shelf still waits.
 */
function Book({ number }: ScreenArgs<"demo_book">) {
  const page = usePage<"demo_book">();
  const [note, setNote] = useState("");
  // Each key is both the button's text and its React key, so the labels must differ.
  const buttons = {
    "Choose this one": () => page.close(`book ${number}`),
    "Next book": () => pushPage("demo_book", { number: number + 1 }),
    "Write a note": async () =>
      setNote((await pushPageWith("demo_form", {}, { transition: "up" })) ?? "none"),
    "Show a message": () => showMessageDialog("The book is on your shelf now.", { title: "Added" }),
    "Show a sheet": () => openOverlay(<Sheet />, { place: "bottom" }),
    "Work that fails": () =>
      showLoadingWhile(async () => {
        await new Promise((resolve) => setTimeout(resolve, 500));
        throw new Error("as asked");
      }),
  };
  return (
    <AppScaffold title={`Book ${number}`} subtitle={note && `Note: ${note}`}>
      {number === 2 && (
        <div data-flies>
          <BookCoverImage path="demo/cover" width={100} />
        </div>
      )}
      {Object.entries(buttons).map(([label, onClick]) => (
        <p key={label}>
          <button type="button" style={{ minHeight: 44 }} onClick={onClick}>
            {label}
          </button>
        </p>
      ))}
    </AppScaffold>
  );
}

function Sheet() {
  return (
    <SheetFrame title="A sheet">
      <p style={{ padding: 24 }}>A tap beside it closes it.</p>
    </SheetFrame>
  );
}

/**
 * The guard exists only while there is text, so an empty form is left without a question. Saving
 * an empty text resolves with "", which `??` keeps, so the book shows no note; going back gives
 * "Note: none".
 */
function Form() {
  const page = usePage<"demo_form">();
  const [text, setText] = useState("");
  useBackGuard(
    text
      ? async () =>
          (await showConfirmDialog({ message: "Leave without saving?", confirmText: "Leave" })) === "ok"
      : undefined,
  );
  return (
    <AppScaffold title="Note">
      <MenuTrigger>
        <Button>Template</Button>
        <Popover>
          <Menu>
            <MenuItem>Summary</MenuItem>
          </Menu>
        </Popover>
      </MenuTrigger>
      <input aria-label="Text" value={text} onChange={(event) => setText(event.target.value)} />
      <button type="button" style={{ minHeight: 44 }} onClick={() => page.close(text)}>
        Save
      </button>
    </AppScaffold>
  );
}

// Needs the cast because the table's type has no "demo_" names. Without these entries `loadPage`
// would throw and each route would show `BrokenPage`.
registerScreens({
  demo_shelf: async () => ({ default: Shelf }),
  demo_book: async () => ({ default: Book }),
  demo_form: async () => ({ default: Form }),
} as object);

/**
 * The cleanup empties the shared stack; otherwise a second mount would push another shelf onto the
 * pages left from the first.
 */
function Navigator() {
  useEffect(() => {
    pushPage("demo_shelf");
    return resetNavigation;
  }, []);
  return (
    // A frame that keeps the fixed layers inside the example.
    <div style={{ contain: "layout", blockSize: 700, marginInline: -16 }}>
      <NavigatorView />
    </div>
  );
}

export const demos: Demos = { Navigator };
