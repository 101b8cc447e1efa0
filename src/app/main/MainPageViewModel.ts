import { EventStream } from "@/platform/EventStream";
import { ViewModel } from "@/state/ViewModel";

interface MainPageState {
  currentTab: number;
}

/** Where the coloured circle goes, and how long it takes. */
export interface BackgroundCircleEvent {
  /** How far the shown tab has scrolled, in pixels. */
  offset: number;
  duration: number;
}

const GLIDE_TIME = 500;

export class MainPageViewModel extends ViewModel<MainPageState> {
  readonly circleEvents = new EventStream<BackgroundCircleEvent>();

  /** The tab that the circle follows already. */
  private followedTab = 0;

  constructor() {
    super({ currentTab: 0 });
  }

  setTab(tab: number): void {
    this.setState({ currentTab: tab });
  }

  /** The circle goes with the list of the shown tab; after a change of tab it glides to its place first. */
  reportScroll(tab: number, offset: number): void {
    const { currentTab } = this.state;
    if (tab !== currentTab) return;
    this.circleEvents.send({ offset, duration: this.followedTab === currentTab ? 0 : GLIDE_TIME });
    this.followedTab = currentTab;
  }
}
