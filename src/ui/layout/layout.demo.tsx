import { useState } from "react";
import type { Demos } from "../demo";
import { AppDivider } from "./AppDivider";
import { SpeechBubble } from "./SpeechBubble";
import { SuggestionListPanel } from "./SuggestionListPanel";

function Suggestions() {
  const [texts, setTexts] = useState(["Novel", "Nature writing", "Notes from a long walk", "Norway"]);
  return (
    <SuggestionListPanel
      texts={texts}
      onSelect={() => undefined}
      onDelete={(text) => setTexts(texts.filter((each) => each !== text))}
    />
  );
}

export const demos: Demos = {
  AppDivider: () => (
    <>
      <AppDivider />
      <AppDivider height={32} thickness={2} startIndent={16} endIndent={64} color="var(--secondary)" />
    </>
  ),
  SpeechBubble: () => <SpeechBubble>Tap here to start reading this book</SpeechBubble>,
  SuggestionListPanel: Suggestions,
};
