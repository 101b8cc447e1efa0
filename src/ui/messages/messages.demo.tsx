/*
 * Offers a button for each way to open a message or banner, and writes what their callbacks report
 * into an output below the buttons. The openers are a record from button name to function, so a
 * new case needs only a new entry there.
 */
import { faUser } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import { TapArea } from "../buttons/TapArea";
import type { Demos } from "../demo";
import { Icon } from "../icons/Icon";
import { showOverlayBanner } from "./showOverlayBanner";
import { showSnackMessage } from "./showSnackMessage";

function Messages() {
  const [log, setLog] = useState("");
  const openers: Record<string, () => void> = {
    "A message": () => showSnackMessage("Copied"),
    "Three messages": () => {
      // None of these three lasts, so the queue shows one at a time, in the order of these calls;
      // the other two wait.
      showSnackMessage("The note was added to your book.");
      showSnackMessage("Tap to see it", { onTap: () => setLog("tapped") });
      showSnackMessage(
        "A long message, of the kind that tells a reader why something was not done and what to do about it.",
      );
    },
    "A lasting banner": () =>
      showOverlayBanner({
        isLasting: true,
        displayTime: 300_000,
        onTap: () => setLog("opened"),
        // Builds on the latest log, not on the one from the render in which the banner was opened.
        // After a tap and a dismissal it reads "opened gone".
        onDismissed: () => setLog((before) => `${before} gone`),
        content: (
          <span style={{ display: "flex", gap: 8 }}>
            <Icon icon={faUser} size={24} />
            Sign in to keep your books in step on all devices.
          </span>
        ),
      }),
  };
  return (
    <div style={{ display: "flex", flexWrap: "wrap", gap: 8 }}>
      {Object.entries(openers).map(([name, open]) => (
        <TapArea
          key={name}
          style={{ padding: 12, borderRadius: 8, background: "var(--card-bg)" }}
          onTap={open}
        >
          {name}
        </TapArea>
      ))}
      <output style={{ inlineSize: "100%" }}>{log}</output>
    </div>
  );
}

export const demos: Demos = { Messages };
