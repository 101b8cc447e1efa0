/*
 * Opens an `ActionMenuOverlay` from a tap and plays a short entrance in it. The overlay starts
 * without dimming or buttons, and one flag, set after half a second, brings in both. Its backdrop
 * is "clear" because the component draws its own darkness.
 */
import { faRotateRight, faShareNodes } from "@fortawesome/free-solid-svg-icons";
import { useEffect, useState } from "react";
import { TapArea } from "../buttons/TapArea";
import type { Demos } from "../demo";
import { useOverlay } from "../navigation/useRoute";
import { ActionMenuOverlay } from "./ActionMenuOverlay";
import { openOverlay } from "./openOverlay";

function Celebration() {
  const overlay = useOverlay();
  const [isStarted, setStarted] = useState(false);
  useEffect(() => {
    // Starting out hidden gives the overlay a state to change from; the cleanup stops the timer if
    // it is closed sooner.
    const timer = setTimeout(() => setStarted(true), 500);
    return () => clearTimeout(timer);
  }, []);
  return (
    <ActionMenuOverlay
      dim={isStarted ? 0.6 : 0}
      showsClose={isStarted}
      showsActions={isStarted}
      actions={[
        { icon: faShareNodes, label: "Share", onTap: () => setStarted(false) },
        { icon: faRotateRight, label: "Once more", onTap: () => setStarted(false) },
      ]}
    >
      <p
        id={overlay.titleId}
        style={{ position: "absolute", inset: "40% 16px auto", color: "white", textAlign: "center" }}
      >
        Twelve books this year
      </p>
    </ActionMenuOverlay>
  );
}

export const demos: Demos = {
  ActionMenuOverlay: () => (
    <TapArea
      style={{ padding: 12, borderRadius: 8, background: "var(--card-bg)" }}
      onTap={() => openOverlay(<Celebration />, { place: "fill", backdrop: "clear", transition: "fade" })}
    >
      Celebrate
    </TapArea>
  ),
};
