/*
 * Joins the two view models of the draw: one keeps the phase and the drawn book, the other moves
 * the cards. The motion reports its progress through callbacks, these change the phase, and the
 * phase decides which hint, button or panel can be used. The book is picked during the entrance,
 * independently of the card that the reader takes later.
 */
import { type ReactNode, useEffect } from "react";
import { startReading } from "@/reading/steps/readingSteps";
import { translate } from "@/text/texts";
import { FilledButton } from "@/ui/buttons/FilledButton";
import { TapArea } from "@/ui/buttons/TapArea";
import { ActionMenuOverlay } from "@/ui/dialogs/ActionMenuOverlay";
import { showMessageDialog } from "@/ui/dialogs/dialogs";
import { returnToFirstPage } from "@/ui/navigation/navigator";
import { useOverlay } from "@/ui/navigation/useRoute";
import { useViewModel } from "@/ui/useViewModel";
import { ShrinkingText } from "@/ui/words/ShrinkingText";
import { DeckMotion } from "./DeckMotion";
import { RandomDrawDeck } from "./RandomDrawDeck";
import styles from "./RandomDrawPage.module.css";
import { RandomDrawViewModel } from "./RandomDrawViewModel";

/** A game of cards over the page, at whose end the reader has his next book. */
export function RandomDrawPage({ collectionKey }: { collectionKey?: string }) {
  const overlay = useOverlay();
  const [{ phase, firstTapDone, drawnBook }, draw] = useViewModel(
    () => new RandomDrawViewModel(collectionKey),
  );
  const [, motion] = useViewModel(
    () =>
      new DeckMotion({
        // This does more than set a phase: it also clears the former book and starts a new pick.
        onEntrance: () => draw.setPhase("entrance"),
        onSelection: () => draw.setPhase("selection"),
        onFirstTap: (isChosen) => draw.setFirstTapDone(isChosen),
        // Goes to "dismiss" at once and to "showSelectedBook" after the spin, without that wait
        // when motion is reduced.
        onReveal: () => draw.reveal(),
      }),
  );

  // The phase is also "noBook" when picking failed with an error. Closing the message closes the
  // whole overlay, as no cards are left to play with.
  useEffect(() => {
    if (phase !== "noBook") return;
    void showMessageDialog(translate("books.randomDraw.notEnoughBooks"), { onClosed: () => overlay.close() });
  }, [phase, overlay]);

  // Leaving "showSelectedBook" makes the panel inert, so its buttons cannot be used during the new
  // deal. The next book is picked when the motion reports its entrance.
  function restart(): void {
    motion.restart();
    draw.setPhase("restart");
  }

  async function start(): Promise<void> {
    // Without a drawn book nothing happens, and if `startReading` gives a falsy result the reader
    // stays on this page.
    if (drawnBook && (await startReading(drawnBook))) returnToFirstPage();
  }

  const isSelecting = phase === "selection";
  const isShown = phase === "showSelectedBook";
  return (
    <ActionMenuOverlay dim={phase === "initial" ? 0 : 0.8} showsClose={phase !== "initial"}>
      {phase !== "noBook" && <RandomDrawDeck motion={motion} book={drawnBook?.value} />}
      <h1 id={overlay.titleId} className={styles.spoken}>
        {translate("books.randomDraw.title")}
      </h1>
      <Hint isShown={isSelecting && !firstTapDone}>{translate("books.randomDraw.tapCard")}</Hint>
      <Hint isShown={isSelecting && firstTapDone}>{translate("books.randomDraw.tapOneMoreTime")}</Hint>
      <Hint isShown={isShown}>{drawnBook && <bdi>{drawnBook.value.title}</bdi>}</Hint>
      {isSelecting && (
        <TapArea className={styles.pick} onTap={() => motion.pickAny()}>
          {translate("books.randomDraw.pickForMe")}
        </TapArea>
      )}
      <div className={styles.panel} inert={!isShown}>
        <TapArea className={styles.again} onTap={restart}>
          {translate("books.randomDraw.restart")}
        </TapArea>
        <FilledButton label={translate("books.readStart.title")} onTap={start} />
      </div>
    </ActionMenuOverlay>
  );
}

/** Slides in from above, and back when its moment is over. */
function Hint({ isShown, children }: { isShown: boolean; children: ReactNode }) {
  // The paragraph stays mounted while it is not shown, so that it can slide out, and `aria-hidden`
  // keeps it from screen readers meanwhile.
  return (
    <p className={styles.hint} data-shown={isShown} aria-hidden={!isShown} aria-live="polite">
      <ShrinkingText lines={3}>{children}</ShrinkingText>
    </p>
  );
}
