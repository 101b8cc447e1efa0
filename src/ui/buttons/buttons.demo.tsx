/*
 * Samples of the buttons, each under its name in one exported record, with their variants of
 * colour, size, label and state side by side. The actions are empty, except that PopButton, which
 * gets none here, falls back on its own way of going back.
 */
import { faEnvelope } from "@fortawesome/free-regular-svg-icons";
import { faArrowRight, faPen, faShareNodes, faTrash, faXmark } from "@fortawesome/free-solid-svg-icons";
import type { Demos } from "../demo";
import { Icon } from "../icons/Icon";
import { CloseButtonRow } from "./CloseButtonRow";
import { FilledButton } from "./FilledButton";
import { FloatingConfirmButton } from "./FloatingConfirmButton";
import { IconActionPill } from "./IconActionPill";
import { IconTapButton } from "./IconTapButton";
import { IconTextButton } from "./IconTextButton";
import { PopButton } from "./PopButton";
import { UnderlinedTextButton } from "./UnderlinedTextButton";

/**
 * The buttons demand an onTap, so the samples share one that has no effect.
 */
const nothing = () => {};
/**
 * Labels are the React keys inside an IconActionPill, so two actions of one pill need different
 * ones.
 */
const timer = { icon: "images/icon_svg/stopwatch.svg", label: "Open the timer", onTap: nothing };
const note = { icon: "images/icon_svg/note_add.svg", label: "Add a note", onTap: nothing };

export const demos: Demos = {
  // A label takes the place of the icon, and isRound exchanges the tab for the round form. A tap
  // goes back only if the surrounding route can.
  PopButton: () => (
    <div style={{ display: "flex", gap: 24, alignItems: "center", marginInlineStart: -16 }}>
      <PopButton />
      <PopButton label="Back to the shelf" />
      <PopButton icon={faXmark} isRound />
      <PopButton icon={faXmark} isRound color="white" background="black" />
    </div>
  ),
  // Size and padding add up: the small cross takes 12 + 2 × 4 = 20 across, the others 20 + 2 × 12
  // = 44 by default. The disabled one gets no clicks from the browser.
  IconTapButton: () => (
    <div style={{ display: "flex", gap: 16, alignItems: "center" }}>
      <IconTapButton icon={faPen} label="Edit" onTap={nothing} />
      <IconTapButton icon={faShareNodes} label="Share" background="var(--card-bg)" onTap={nothing} />
      <IconTapButton
        icon={faArrowRight}
        label="Go on"
        color="var(--on-primary)"
        background="var(--primary)"
        onTap={nothing}
      />
      <IconTapButton
        icon={faXmark}
        label="Remove"
        size={12}
        padding={4}
        background="var(--line)"
        onTap={nothing}
      />
      <IconTapButton icon={faTrash} label="Delete" isDisabled onTap={nothing} />
    </div>
  ),
  // The icon is passed as a finished element, so its size is set here and not by the button. The
  // long label shows what happens when the words need more than a line.
  IconTextButton: () => (
    <div style={{ display: "grid", gap: 16 }}>
      <IconTextButton icon={<Icon icon={faEnvelope} size={24} />} label="Go on with e-mail" onTap={nothing} />
      <IconTextButton
        icon={<Icon icon={faPen} size={20} />}
        label="Write down what stays with you from this chapter"
        color="var(--on-primary)"
        background="var(--primary)"
        radius={32}
        onTap={nothing}
      />
    </div>
  ),
  // The words are passed as children, not as a label as with most of its neighbours.
  UnderlinedTextButton: () => (
    <UnderlinedTextButton onTap={nothing}>Forgot your password?</UnderlinedTextButton>
  ),
  // A divider stands before each action but the first: one in the pill of two, none in the pill of
  // one.
  IconActionPill: () => (
    <div style={{ display: "flex", gap: 16 }}>
      <IconActionPill items={[timer, note]} />
      <IconActionPill items={[note]} color="var(--on-primary)" background="var(--primary)" />
    </div>
  ),
  // The cross comes from the row itself; only the tools after it are passed in.
  CloseButtonRow: () => (
    <CloseButtonRow onClose={nothing}>
      <IconTapButton icon={faPen} label="Edit" onTap={nothing} />
    </CloseButtonRow>
  ),
  // The second shows the disabled look, in which its onTap isn't called.
  FilledButton: () => (
    <div style={{ display: "grid", gap: 16 }}>
      <FilledButton label="Start reading" onTap={nothing} />
      <FilledButton label="Not yet" isDisabled onTap={nothing} />
    </div>
  ),
  // Without a label it shows a check mark and a screen reader hears the text for "done"; a label
  // replaces both.
  FloatingConfirmButton: () => (
    <div style={{ display: "grid", gap: 16 }}>
      <FloatingConfirmButton onTap={nothing} />
      <FloatingConfirmButton label="Add to the shelf" onTap={nothing} />
    </div>
  ),
};
