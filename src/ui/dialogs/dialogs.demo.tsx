/*
 * Shows the message card in place, without opening a dialog, in three forms: a plain notice, a
 * question with all its parts, and a text long enough to test the layout.
 */
import { faTrash } from "@fortawesome/free-solid-svg-icons";
import type { Demos } from "../demo";
import { MessageDialogCard } from "./MessageDialogCard";

/**
 * The cards need a handler, but here there is no dialog to close.
 */
const nothing = () => {};
/**
 * Imitates the dark page behind a dialog; the negative margin widens it by 16 pixels on either
 * side.
 */
const frame = { display: "grid", justifyItems: "center", marginInline: -16, background: "rgb(0 0 0 / 50%)" };

export const demos: Demos = {
  "MessageDialogCard for a message": () => (
    <div style={frame}>
      <MessageDialogCard message="The book is on your shelf now." buttonText="OK" onButtonTap={nothing} />
    </div>
  ),
  "MessageDialogCard for a question": () => (
    <div style={frame}>
      <MessageDialogCard
        icon={faTrash}
        title="Delete this book?"
        message="Its readings and 12 notes go with it."
        secondMessage="This cannot be undone."
        buttonText="Delete for ever and ever"
        dismissText="No, wait a minute"
        onButtonTap={nothing}
      />
    </div>
  ),
  "MessageDialogCard with a long message": () => (
    <div style={frame}>
      <MessageDialogCard
        title="What is new"
        message={"More room for notes, and quicker lists. ".repeat(40)}
        messageAlign="start"
        buttonText="OK"
        onButtonTap={nothing}
      />
    </div>
  ),
};
