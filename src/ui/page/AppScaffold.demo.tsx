/*
 * Shows the page frames and the note header, each inside a route that has another below it. `Page`
 * provides that route through `RouteContext`, where the frame looks for its way back and its title
 * id. The note header gets its scroll progress and its state from `NotePage` instead.
 */
import { faBookOpen, faCircleQuestion, faSliders } from "@fortawesome/free-solid-svg-icons";
import { type ReactNode, useState } from "react";
import type { Demos } from "../demo";
import { type Route, RouteStack } from "../navigation/RouteStack";
import { RouteContext } from "../navigation/useRoute";
import { AppScaffold, barRange } from "./AppScaffold";
import { LargeTitleScaffold } from "./LargeTitleScaffold";
import { NotePageHeader } from "./NotePageHeader";
import { useScrollProgress } from "./useScrollProgress";

const nothing = () => {};
const actions = [
  { icon: faCircleQuestion, label: "What is this?", onTap: nothing },
  { icon: faSliders, label: "Settings", onTap: nothing },
];
const text = "Every day on which you read counts. Miss one, and the streak begins anew. ".repeat(16);

/** A page that has another one below it. */
function Page({ children }: { children: ReactNode }) {
  // A stack of its own keeps these routes apart from the app's shared one. The first route only
  // lies below; the second is handed to the children. Both are made anew whenever `Page` renders,
  // but state changes inside `NotePage` do not render `Page` again.
  const stack = new RouteStack();
  stack.open({ transition: "none" });
  const page = stack.open({ transition: "none" }) as Route;
  return (
    <div style={{ blockSize: 600, marginInline: -16 }}>
      <RouteContext value={page}>{children}</RouteContext>
    </div>
  );
}

/**
 * A component of its own because it needs hooks. Its outer element is the one that scrolls, so
 * `onScroll` must sit there to move `progress`. The range is the one `AppScaffold` uses, 76 / 5 =
 * 15.2.
 */
function NotePage() {
  const [progress, onScroll] = useScrollProgress(barRange);
  const [isLiked, setLiked] = useState(true);
  return (
    <div style={{ blockSize: "100%", overflow: "auto" }} onScroll={onScroll}>
      <NotePageHeader
        progress={progress}
        isLiked={isLiked}
        onLike={() => setLiked(!isLiked)}
        onMenu={nothing}
      />
      <div style={{ marginBlockStart: -76, blockSize: 200, background: "var(--primary)" }} />
      <p style={{ padding: 24 }}>{text}</p>
    </div>
  );
}

/**
 * The second example strains the frame: a title with one very long word, a long subtitle, an
 * action with a visible label and a watermark behind a short body.
 */
export const demos: Demos = {
  AppScaffold: () => (
    <Page>
      <AppScaffold title="Reading streak" subtitle="One page a day is enough." actions={actions}>
        {text}
      </AppScaffold>
    </Page>
  ),
  "AppScaffold with a long title": () => (
    <Page>
      <AppScaffold
        title="The Collected Letters of a Lighthouse Keeper’s Widow, Donaudampfschifffahrtsgesellschaft"
        subtitle="A subtitle that also needs more than the one line that it was given"
        actions={[{ icon: faSliders, label: "Settings", showsLabel: true, onTap: nothing }]}
        watermark={faBookOpen}
      >
        A short body.
      </AppScaffold>
    </Page>
  ),
  LargeTitleScaffold: () => (
    <Page>
      <LargeTitleScaffold
        title="Collections"
        actions={actions}
        search={
          <div style={{ paddingInline: 16 }}>
            <input style={{ inlineSize: "100%", blockSize: 54, borderRadius: 32 }} aria-label="Search" />
          </div>
        }
      >
        <p style={{ padding: 24 }}>{text}</p>
      </LargeTitleScaffold>
    </Page>
  ),
  NotePageHeader: () => (
    <Page>
      <NotePage />
    </Page>
  ),
};
