import type { ReactNode } from "react";
import { ViewModel } from "@/state/ViewModel";

export interface Banner {
  content: ReactNode;
  /** How long it stays in its place, in milliseconds. */
  displayTime: number;
  onTap?: () => void;
  onDismissed?: () => void;
  closeIconColor?: string;
  /** Distance from the bottom and from the sides; 16 when not given. */
  bottomGap?: number;
  sideGap?: number;
  /** Shown at once and for long, while messages come and go above it. */
  isLasting?: boolean;
}

interface Shown {
  readonly key: number;
  readonly banner: Banner;
  readonly isClosing: boolean;
}

/** The banners of the whole app. Of those that do not last, one is shown at a time, in the order of their calls. */
class Banners extends ViewModel<{ all: readonly Shown[] }> {
  private lastKey = 0;

  constructor() {
    super({ all: [] });
  }

  get shown(): readonly Shown[] {
    const { all } = this.state;
    const next = all.find(({ banner }) => !banner.isLasting);
    return all.filter((each) => each.banner.isLasting || each === next);
  }

  add(banner: Banner): void {
    this.setState({ all: [...this.state.all, { key: ++this.lastKey, banner, isClosing: false }] });
  }

  /** Lets it slide out; one that still waits never comes. */
  close(banner: Banner): void {
    if (!this.shown.some((each) => each.banner === banner)) this.remove(banner);
    else
      this.setState({
        all: this.state.all.map((each) => (each.banner === banner ? { ...each, isClosing: true } : each)),
      });
  }

  remove(banner: Banner): void {
    const all = this.state.all.filter((each) => each.banner !== banner);
    if (all.length === this.state.all.length) return;
    this.setState({ all });
    banner.onDismissed?.();
  }

  /** The screen that showed them is gone, as when the app starts anew from within. */
  clear(): void {
    this.setState({ all: [] });
  }
}

export const banners = new Banners();
