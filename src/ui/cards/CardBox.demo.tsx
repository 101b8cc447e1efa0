import { faHeart, faQuestion } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import { TapArea } from "../buttons/TapArea";
import type { Demos } from "../demo";
import { Icon } from "../icons/Icon";
import { CardBox } from "./CardBox";
import { IllustratedShortcutCard } from "./IllustratedShortcutCard";

const column = { display: "grid", gap: 16 };

function Tappable() {
  const [taps, setTaps] = useState(0);
  return (
    <div style={column}>
      <CardBox radius={16} padding={16} pressScale={0.04} onTap={() => setTaps(taps + 1)}>
        Tapped {taps} times
      </CardBox>
      <CardBox radius={16} padding={16} label="Open the book" onTap={() => setTaps(taps + 10)}>
        <div style={{ display: "flex", justifyContent: "space-between", alignItems: "center" }}>
          A card with a button of its own
          <TapArea style={{ padding: 12, borderRadius: 32 }} aria-label="Like" onTap={() => setTaps(0)}>
            <Icon icon={faHeart} size={20} />
          </TapArea>
        </div>
      </CardBox>
    </div>
  );
}

export const demos: Demos = {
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
