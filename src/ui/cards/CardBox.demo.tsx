/*
 * Samples of the cards: quiet ones that differ in look, two that answer to taps and long presses,
 * and a pair of illustrated shortcuts. Only the tappable sample keeps state, in which its handlers
 * leave the name of the last gesture for the line at its top.
 */
import { faHeart, faQuestion } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import { IconTapButton } from "../buttons/IconTapButton";
import type { Demos } from "../demo";
import { CardBox } from "./CardBox";
import { IllustratedShortcutCard } from "./IllustratedShortcutCard";

/**
 * Shared by the samples that stack their cards, so that the gaps agree.
 */
const column = { display: "grid", gap: 16 };

/**
 * Both cards write to the same state, so the line tells which handler ran last. The second card
 * holds a button of its own: a tap on the heart should read "like", and if the card answered after
 * it, "open" would stand there instead.
 */
function Tappable() {
  const [last, setLast] = useState("nothing yet");
  return (
    <div style={column}>
      <p>Last: {last}</p>
      <CardBox
        radius={16}
        padding={16}
        pressScale={0.04}
        onTap={() => setLast("tap")}
        onLongPress={() => setLast("long press")}
      >
        A card to tap and to hold
      </CardBox>
      <CardBox
        radius={16}
        padding={16}
        label="Open the book"
        onTap={() => setLast("open")}
        onLongPress={() => setLast("select")}
      >
        <div style={{ display: "flex", justifyContent: "space-between", alignItems: "center" }}>
          A card with a button of its own
          <IconTapButton icon={faHeart} label="Like" onTap={() => setLast("like")} />
        </div>
      </CardBox>
    </div>
  );
}

/**
 * The keys name the samples. Tappable is listed as a component, since its useState works only
 * while React renders it.
 */
export const demos: Demos = {
  // None of these has an onTap. The marked one sets its text colour along with the background, so
  // that the words stay readable on the main colour.
  CardBox: () => (
    <div style={column}>
      <CardBox radius={16} padding={16}>
        A quiet card that holds a few words about a book
      </CardBox>
      <CardBox
        radius={8}
        padding={16}
        shadowOpacity={0.3}
        background="var(--primary)"
        style={{ color: "var(--on-primary)" }}
      >
        A marked one
      </CardBox>
      <CardBox radius={32} padding={16} backgroundOpacity={0.5}>
        Half see-through
      </CardBox>
    </div>
  ),
  "CardBox, tappable": Tappable,
  // Two equal columns show the cards next to each other. The icon colour is the theme's text
  // colour at 7 percent, so it follows a change of theme.
  IllustratedShortcutCard: () => (
    <div style={{ display: "grid", gridTemplateColumns: "1fr 1fr", gap: 16 }}>
      <IllustratedShortcutCard
        title="Liked notes"
        subtitle="12 notes"
        illustration="images/icon_svg/liked_notes.svg"
        icon={faHeart}
        iconColor="color-mix(in srgb, var(--text) 7%, transparent)"
        onTap={() => {}}
      />
      <IllustratedShortcutCard
        title="A note by chance"
        subtitle="Draw one"
        illustration="images/icon_svg/random_notes.svg"
        icon={faQuestion}
        iconColor="color-mix(in srgb, var(--text) 7%, transparent)"
        onTap={() => {}}
      />
    </div>
  ),
};
