import type { ReactNode } from "react";
import type { Unsubscribe } from "@/platform/EventStream";
import type { TransitionName } from "./transitions";

/** Asked before the reader goes back. `false` keeps the page or overlay open. */
export type BackGuard = () => boolean | Promise<boolean>;

interface RouteSettings {
  /** The screen's name; overlays have none. */
  name?: string;
  transition: TransitionName;
  /** Stays above everything that is opened later, as the lock page does. */
  keepOnTop?: boolean;
  /** Set for what lies over a page without hiding it. */
  overlay?: OverlayLook;
}

export interface OverlayLook {
  place: "center" | "bottom" | "fill";
  /** What is seen of the page below; "frosted" is dim and blurred. */
  backdrop: "dim" | "blur" | "frosted" | "clear";
  /** Whether the back key and a tap beside it close it. */
  dismissible: boolean;
}

/** What others may do with a page or overlay that is shown. */
export interface RouteHandle<R> {
  /** For the heading that names it to a screen reader, and for the text that describes it. */
  readonly titleId: string;
  readonly textId: string;
  /** The value it was closed with; nothing when the reader went back. */
  readonly result: Promise<R | undefined>;
  /** False for the first page, and once it is closed. */
  readonly canGoBack: boolean;
  /** Closes it, wherever it lies, and hands the result to whoever opened it. Later calls do nothing. */
  close(result?: R): void;
  /** Does what the back key does: a guard may refuse. */
  goBack(): Promise<void>;
}

let lastId = 0;

/** One page or overlay, from its opening until it is closed. */
export class Route implements RouteHandle<unknown> {
  readonly id = ++lastId;
  readonly titleId = `route-${this.id}-title`;
  readonly textId = `route-${this.id}-text`;
  readonly result: Promise<unknown>;
  readonly guards: BackGuard[] = [];
  /** Nothing while its page is being loaded. */
  content: ReactNode;
  isOpen = true;
  /** From then on a page hides all that lies below it. */
  hasArrived = false;
  /** The browser has already shown it leave, by the swipe that went back. */
  isSwipedAway = false;
  /** Why it could not be shown; whoever opened it hears of it when it closes. */
  failure: unknown;
  private isAsking = false;
  private resolve!: (result: unknown) => void;
  private reject!: (error: unknown) => void;

  constructor(
    private readonly stack: RouteStack,
    readonly settings: RouteSettings,
  ) {
    this.result = new Promise((resolve, reject) => {
      this.resolve = resolve;
      this.reject = reject;
    });
  }

  show(content: ReactNode): void {
    this.content = content;
    this.stack.changed();
  }

  /** Its opening transition is over. */
  arrive(): void {
    this.hasArrived = true;
    this.stack.changed();
  }

  readonly close = (result?: unknown): void => {
    if (!this.isOpen) return;
    this.isOpen = false;
    if (this.failure) this.reject(this.failure);
    else this.resolve(result);
    this.stack.changed();
  };

  readonly goBack = async (): Promise<void> => {
    if (this.isAsking || this.settings.overlay?.dismissible === false) return;
    this.isAsking = true;
    try {
      for (const guard of [...this.guards].reverse()) if (!(await guard())) return;
    } finally {
      this.isAsking = false;
    }
    if (this.canGoBack) this.close();
  };

  get canGoBack(): boolean {
    return this.isOpen && this.stack.openRoutes[0] !== this;
  }

  addGuard(guard: BackGuard): Unsubscribe {
    this.guards.push(guard);
    this.stack.changed();
    return () => {
      this.guards.splice(this.guards.indexOf(guard), 1);
      this.stack.changed();
    };
  }
}

/** All pages and overlays, the topmost last. Closed ones stay until the screen has shown them leave. */
export class RouteStack {
  private routes: readonly Route[] = [];
  private readonly watchers = new Set<() => void>();

  readonly getRoutes = (): readonly Route[] => this.routes;

  get openRoutes(): readonly Route[] {
    return this.routes.filter((route) => route.isOpen);
  }

  get top(): Route | undefined {
    return this.openRoutes.at(-1);
  }

  get topPage(): Route | undefined {
    return this.openRoutes.findLast((route) => !route.settings.overlay);
  }

  /** Lays a new route on top, or directly over the given one. */
  open(settings: RouteSettings, over?: Route): Route {
    const route = new Route(this, settings);
    const index = over ? this.routes.indexOf(over) + 1 : this.topIndex(settings);
    this.routes = this.routes.toSpliced(index, 0, route);
    this.changed();
    return route;
  }

  private topIndex(settings: RouteSettings): number {
    if (settings.keepOnTop) return this.routes.length;
    return this.routes.findLastIndex((route) => !(route.isOpen && route.settings.keepOnTop)) + 1;
  }

  clear(): void {
    const all = this.routes;
    this.routes = [];
    for (const route of all) route.close();
  }

  remove(route: Route): void {
    this.routes = this.routes.filter((each) => each !== route);
    this.changed();
  }

  readonly subscribe = (watcher: () => void): Unsubscribe => {
    this.watchers.add(watcher);
    return () => this.watchers.delete(watcher);
  };

  changed(): void {
    this.routes = [...this.routes];
    for (const watcher of [...this.watchers]) watcher();
  }
}

export const routeStack = new RouteStack();
