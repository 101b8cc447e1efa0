/*
 * Renders the fan and turns pointer events into calls on the motion object. The measured size of
 * the table gives the deck, the deck gives the number of cards, and their elements are then handed
 * to the motion. In return, its state says which card carries the book's cover and when the lights
 * show. The current touch lives in a ref, so following a finger needs no render from this
 * component.
 */
import { type PointerEvent, useLayoutEffect, useRef, useState } from "react";
import type { BookModel } from "@/model/books/BookModel";
import { CoverImageView } from "@/ui/pictures/CoverImageView";
import { useViewModelState } from "@/ui/useViewModel";
import { CardBack } from "./CardBack";
import type { DeckMotion } from "./DeckMotion";
import { DrawLights } from "./DrawLights";
import { type Deck, deckFor } from "./deckLayout";
import styles from "./RandomDrawDeck.module.css";

interface RandomDrawDeckProps {
  motion: DeckMotion;
  /** On the face of the chosen card. */
  book: BookModel | undefined;
}

/** A finger that moves no further than this means a card, and not the fan. */
const STILL = 8;

/** A fan of cards that lie face down. The reader can turn it, pull out a card and turn that over. */
export function RandomDrawDeck({ motion, book }: RandomDrawDeckProps) {
  const { mode, selected } = useViewModelState(motion);
  const [deck, setDeck] = useState<Deck>();
  const table = useRef<HTMLDivElement>(null);
  // Null while no finger is down. `card` is the index as text, and `turns` stays true once the
  // finger has passed the threshold.
  const touch = useRef<{ x: number; card: string | undefined; turns: boolean } | null>(null);

  // Measures before the first paint and again on each change of size. Every measurement makes a
  // new deck, which also leads to a new placing of the cards.
  useLayoutEffect(() => {
    const element = table.current!;
    const measure = () => setDeck(deckFor(element.clientWidth, element.clientHeight));
    const sizes = new ResizeObserver(measure);
    sizes.observe(element);
    measure();
    return () => sizes.disconnect();
  }, []);

  // Runs once the cards of this deck are in the document; on the first pass there is no deck yet.
  // The elements come in document order, so their position in the array equals `data-card`.
  useLayoutEffect(() => {
    if (deck) motion.place(deck, [...table.current!.querySelectorAll<HTMLElement>("[data-card]")]);
  }, [deck, motion]);

  function begin(event: PointerEvent<HTMLElement>): void {
    // The card is looked up now because, after the capture below, later events have the table as
    // their target. The capture also keeps them coming when the finger leaves the table.
    const card = (event.target as Element).closest<HTMLElement>("[data-card]")?.dataset.card;
    touch.current = { x: event.clientX, card, turns: false };
    event.currentTarget.setPointerCapture(event.pointerId);
  }

  function move({ clientX }: PointerEvent): void {
    const finger = touch.current;
    // For a finger put down at 100, a move to 107 is ignored and one to 108 starts the turning.
    // From then on even small moves count, also back near the start.
    if (!finger || (!finger.turns && Math.abs(clientX - finger.x) < STILL)) return;
    // Happens once per touch, before the first pull, and with the present position instead of the
    // one where the finger went down.
    if (!finger.turns) motion.grab(clientX);
    finger.turns = true;
    motion.pull(clientX);
  }

  function end(): void {
    const finger = touch.current;
    touch.current = null;
    // The index is still text here, so "0" is truthy and the first card can be tapped. A press
    // beside the cards has no index and does nothing.
    if (finger?.turns) motion.letGo();
    else if (finger?.card) motion.tap(Number(finger.card));
  }

  const isLit = mode === "reveal" || mode === "return";
  return (
    <div
      ref={table}
      className={styles.table}
      onPointerDown={begin}
      onPointerMove={move}
      onPointerUp={end}
      onPointerCancel={() => {
        // Clearing the touch first means that a cancelled press never counts as a tap.
        touch.current = null;
        motion.letGo();
      }}
    >
      {deck && isLit && (
        <div className={styles.lights} data-leaving={mode === "return"}>
          <DrawLights size={2 * deck.cardHeight} />
        </div>
      )}
      {Array.from({ length: deck?.count ?? 0 }, (_, index) => (
        <div
          key={String(index)}
          data-card={index}
          className={styles.card}
          data-selected={index === selected}
          style={{ inlineSize: deck!.cardWidth, blockSize: deck!.cardHeight }}
          aria-hidden="true"
        >
          <CardBack />
          {index === selected && (
            <CoverImageView
              className={styles.face}
              path={book?.image ?? ""}
              title={book?.title}
              width="100%"
              height="100%"
              radius={8}
            />
          )}
        </div>
      ))}
    </div>
  );
}
