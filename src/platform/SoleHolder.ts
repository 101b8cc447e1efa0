const NAME = "verolind-databases";
const WITHOUT_ANSWER_MS = 3000;
/** After an answer the lock may still come: a page that is being reloaded answers with its last breath. */
const AFTER_ANSWER_MS = 300;
/** The other tab may have to end a long write first. */
const GIVING_WAY_MS = 6000;

/** Sees to it that one tab alone holds the databases. */
export class SoleHolder {
  private readonly channel = new BroadcastChannel(NAME);
  private letGo: (() => void) | undefined;
  private answered: (() => void) | undefined;

  constructor(askedToGiveWay: () => void) {
    this.channel.onmessage = ({ data }) => {
      if (data === "here") this.answered?.();
      else if (this.letGo && data === "who is there") this.channel.postMessage("here");
      else if (this.letGo && data === "give way") askedToGiveWay();
    };
  }

  /** Answers whether this tab holds the databases now. If not, another one keeps them. */
  take(askToGiveWay: boolean): Promise<boolean> {
    const patience = new AbortController();
    const waitFor = (ms: number) => setTimeout(() => patience.abort(), ms);
    let timer = waitFor(askToGiveWay ? GIVING_WAY_MS : WITHOUT_ANSWER_MS);
    const answered = () => {
      clearTimeout(timer);
      timer = waitFor(AFTER_ANSWER_MS);
    };
    this.answered = askToGiveWay ? undefined : answered;

    return new Promise((resolve) => {
      const hold = () => {
        clearTimeout(timer);
        resolve(true);
        this.channel.postMessage("here");
        return new Promise<void>((letGo) => {
          this.letGo = letGo;
        });
      };
      navigator.locks.request(NAME, { signal: patience.signal }, hold).catch(() => resolve(false));
      this.channel.postMessage(askToGiveWay ? "give way" : "who is there");
    });
  }

  release(): void {
    this.letGo?.();
    this.letGo = undefined;
  }
}
