/*
 * Runs the card draw as a cycle of modes: deal, fan, reveal, return and deal again. Anything that
 * moves by itself is a run, which writes a share into a field on each frame; paint then turns
 * those fields into styles for the cards. A finger feeds in through grab, pull and letGo, while
 * tap and pickAny lead to the reveal. The page must call place before a card can be tapped, since
 * the layout comes from there.
 */
import { ViewModel } from "@/state/ViewModel";
import { cubicBezier } from "@/ui/motion/cubicBezier";
import { isMotionReduced } from "@/ui/motion/isMotionReduced";
import {
  type CardLook,
  chosenCard,
  type Deck,
  dealtCard,
  type Fall,
  fallingCard,
  fannedCard,
  leavingCard,
  placeOnArc,
  stepsToTop,
} from "./deckLayout";

type DeckMode = "deal" | "fan" | "reveal" | "return";

interface DeckState {
  mode: DeckMode;
  /** The card that was chosen. */
  selected: number | null;
}

/** What the deck tells its page. */
export interface DeckEvents {
  onEntrance: () => void;
  onSelection: () => void;
  /**
   * True when a tap picks a card, false when a grab puts it back. pickAny does not report its
   * choice here.
   */
  onFirstTap: (isChosen: boolean) => void;
  onReveal: () => void;
}

/** Something that goes from 0 to 1. */
interface Run {
  start: number;
  time: number;
  /**
   * Called with 0 as soon as the run is added, then once per frame up to 1.
   */
  step: (share: number) => void;
  end?: () => void;
}

/** Pixels of a finger for one card. */
const STEP = 50 / 1.2;
const FIRST_DEAL = 500;
const FRAME = 1000 / 60;

const easeOut = cubicBezier(0.215, 0.61, 0.355, 1);
const easeIn = cubicBezier(0.895, 0.03, 0.685, 0.22);
const easeInOut = cubicBezier(0.42, 0, 0.58, 1);
const overshoot = cubicBezier(0.175, 0.885, 0.32, 1.275);
const spinDown = cubicBezier(0.05, 0.7, 0.1, 1);

/**
 * Moves the cards of the draw. It writes their places itself, all in one step of each frame: React only hears of what
 * the reader has chosen.
 */
export class DeckMotion extends ViewModel<DeckState> {
  private deck: Deck | null = null;
  private cards: readonly HTMLElement[] = [];
  private falls: Fall[] = [];
  private readonly runs = new Set<Run>();
  private frame = 0;

  /** How far the fan was turned, in cards. */
  private scrolled = 0;
  /**
   * The card chosen before, which sinks back while the new one rises.
   */
  private previous: number | null = null;
  /**
   * This and the fields down to left are written by runs and read in lookOf. Most are shares, but
   * way passes 1 for a while and spin goes up to 6.5.
   */
  private dealt = 0;
  private lift = 1;
  private fallen = 0;
  private way = 0;
  private spin = 0;
  private left = 0;
  /**
   * The speed is in cards per millisecond.
   */
  private drag: { x: number; time: number; speed: number } | null = null;
  private fling: Run | null = null;

  constructor(private readonly events: DeckEvents) {
    super({ mode: "deal", selected: null });
  }

  override start(): void {
    this.own(() => cancelAnimationFrame(this.frame));
    this.after(isMotionReduced() ? 0 : FIRST_DEAL, () => this.deal());
  }

  /** The screen has another size, or shows its cards for the first time. */
  place(deck: Deck, cards: readonly HTMLElement[]): void {
    this.deck = deck;
    this.cards = cards;
    // The random falls are kept while the number of cards stays the same, so a new screen size
    // during the reveal does not make falling cards jump.
    if (this.falls.length !== deck.count) {
      this.falls = Array.from({ length: deck.count }, () => ({
        delay: Math.random() * 0.1,
        spin: (Math.random() - 0.5) * Math.PI,
        drift: (Math.random() - 0.5) * 50,
      }));
    }
    this.paint();
  }

  /**
   * Touching the fan stops its turning and lets go of a chosen card before the drag begins.
   */
  grab(x: number): void {
    if (this.state.mode !== "fan") return;
    this.stopFling();
    if (this.state.selected !== null) {
      this.choose(null);
      this.events.onFirstTap(false);
    }
    this.drag = { x, time: performance.now(), speed: 0 };
  }

  pull(x: number): void {
    if (!this.drag) return;
    const now = performance.now();
    // One card is about 41.7 pixels, so 100 pixels turn the fan by 2.4 cards.
    const way = (x - this.drag.x) / STEP;
    const time = now - this.drag.time;
    // Two events within a millisecond would give a wild speed, so the last one is kept.
    const speed = time >= 1 ? way / time : this.drag.speed;
    this.drag = { x, time: now, speed };
    this.scrolled += way;
    this.wake();
  }

  /** The fan goes on turning as it was thrown. */
  letGo(): void {
    if (!this.drag) return;
    const { speed } = this.drag;
    this.drag = null;
    // A speed of 0.01 cards per millisecond gives 500 and so a run of 750 ms; the limits are 500
    // and 1500.
    const strength = Math.abs(speed) * 50_000;
    if (strength < 0.1) return;
    let before = performance.now();
    this.fling = this.run(Math.min(Math.max(strength * 1.5, 500), 1500), (share) => {
      const now = performance.now();
      // Scaled by the time since the last step, measured in frames of a 60 Hz screen, so the fan
      // turns about as far at other frame rates.
      this.scrolled += speed * (1 - easeOut(share)) * 10 * ((now - before) / FRAME);
      before = now;
    });
  }

  /** The first tap pulls a card out of the fan, the second turns it over. */
  tap(index: number): void {
    if (this.state.mode !== "fan") return;
    if (index === this.state.selected) {
      this.reveal();
      return;
    }
    this.stopFling();
    this.choose(index);
    // The turn is worked out from this fixed start, not added up, so it ends exactly on the chosen
    // card.
    const from = this.scrolled;
    const steps = stepsToTop(this.deck!, index, from);
    this.run(600, (share) => {
      this.scrolled = from + steps * easeOut(share);
    });
    this.events.onFirstTap(true);
  }

  /** For who can't, or won't, pick a card. */
  pickAny(): void {
    if (this.state.mode !== "fan" || !this.deck) return;
    if (this.state.selected === null) {
      // Finds the card in the middle of the fan. With 20 cards and a turn of 14, 10 - 14 is -4,
      // which wraps to 16; the remainder is taken twice because % keeps the minus sign.
      const top = Math.floor(this.deck.count / 2) - Math.round(this.scrolled);
      this.choose(((top % this.deck.count) + this.deck.count) % this.deck.count);
    }
    this.reveal();
  }

  /** Takes the shown card away and deals anew. */
  restart(): void {
    if (this.state.mode !== "reveal") return;
    this.runs.clear();
    this.setState({ mode: "return" });
    this.run(
      2000,
      (share) => {
        this.left = easeInOut(share);
      },
      () => this.deal(),
    );
  }

  private stopFling(): void {
    if (this.fling) this.runs.delete(this.fling);
    this.fling = null;
  }

  private deal(): void {
    this.runs.clear();
    this.scrolled = 0;
    this.previous = null;
    this.dealt = 0;
    this.setState({ mode: "deal", selected: null });
    this.events.onEntrance();
    this.run(
      1000,
      (share) => {
        this.dealt = easeOut(share);
      },
      () => {
        this.setState({ mode: "fan" });
        this.events.onSelection();
      },
    );
  }

  private choose(index: number | null): void {
    // One lift serves both cards: the new one rises by it and the previous one sinks by the rest.
    this.previous = this.state.selected;
    this.setState({ selected: index });
    this.lift = 0;
    this.run(300, (share) => {
      this.lift = easeOut(share);
    });
  }

  private reveal(): void {
    // Also stops a lift still under way, so the chosen card sets out from the height it has
    // reached.
    this.runs.clear();
    this.setState({ mode: "reveal" });
    this.run(1200, (share) => {
      this.fallen = easeIn(share);
    });
    this.run(4000, (share) => {
      this.way = overshoot(share);
      this.spin = 6.5 * spinDown(share);
    });
    this.events.onReveal();
  }

  private run(time: number, step: (share: number) => void, end?: () => void): Run {
    // With reduced motion a run lasts a single frame but still reaches 1 and calls its end, so the
    // modes follow one another as usual.
    const run = { start: performance.now(), time: isMotionReduced() ? 0 : time, step, end };
    this.runs.add(run);
    step(0);
    this.wake();
    return run;
  }

  private wake(): void {
    // Asks for one frame at a time, however many runs and drags call for it.
    if (this.frame === 0 && this.isActive) this.frame = requestAnimationFrame(this.next);
  }

  private readonly next = (now: number): void => {
    this.frame = 0;
    // Goes over a copy, so that a run added by an end waits for the next frame. Runs go in the
    // order they were added, so the newer wins where two write the same field.
    for (const run of [...this.runs]) {
      // A frame's timestamp can lie before the start of a run, hence the lower limit of 0.
      const share = run.time > 0 ? Math.min(Math.max(now - run.start, 0) / run.time, 1) : 1;
      run.step(share);
      if (share < 1) continue;
      this.runs.delete(run);
      run.end?.();
    }
    this.paint();
    if (this.runs.size > 0) this.wake();
  };

  private paint(): void {
    const { deck } = this;
    if (!deck) return;
    for (const [index, card] of this.cards.entries()) {
      const turned = index + this.scrolled;
      // Brings each card back into the range from 0 up to the count. With 20 cards and a turn of
      // 14, card 16 comes to 30, which is one round and place 10. Its z-index is then -4, and card
      // 5 at place 19 gets 5, so the stacking follows the places.
      const rounds = Math.floor(turned / deck.count);
      const look = this.lookOf(deck, index, placeOnArc(deck, turned - rounds * deck.count));
      // Allows one card width beyond each edge; hidden cards keep their old styles, as nobody sees
      // them.
      const isSeen = look.opacity > 0 && Math.abs(look.x - deck.width / 2) < deck.width / 2 + deck.cardWidth;
      card.style.visibility = isSeen ? "visible" : "hidden";
      if (!isSeen) continue;
      const x = look.x - deck.cardWidth / 2;
      const y = look.y - deck.cardHeight / 2;
      card.style.transform = `translate(${x}px, ${y}px) ${look.turn}`;
      card.style.opacity = String(look.opacity);
      // From left to right, each card lies over the one before.
      card.style.zIndex = String(index - rounds * deck.count);
      card.dataset.face = look.isFaceUp ? "up" : "down";
    }
  }

  private lookOf(deck: Deck, index: number, place: number): CardLook {
    const { mode, selected } = this.state;
    const isSelected = index === selected;
    switch (mode) {
      case "deal":
        return dealtCard(deck, index, this.dealt);
      case "fan": {
        const before = index === this.previous ? 1 - this.lift : 0;
        return fannedCard(deck, place, isSelected ? this.lift : before);
      }
      case "reveal":
        return isSelected
          ? chosenCard(deck, place, this.lift, this.way, this.spin)
          : fallingCard(deck, place, this.fallen, this.falls[index]!);
      case "return":
        // The other cards get no opacity, so paint hides them until the next deal.
        return isSelected ? leavingCard(deck, this.left) : { ...fannedCard(deck, place, 0), opacity: 0 };
    }
  }
}
