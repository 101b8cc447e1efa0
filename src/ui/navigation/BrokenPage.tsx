import { Component, type ReactNode } from "react";
import { logError } from "@/platform/log";
import { isReplacedOnServer } from "@/platform/offline";
import { lookupText, translate } from "@/text/texts";
import { TapArea } from "../buttons/TapArea";
import styles from "./BrokenPage.module.css";
import type { Route } from "./RouteStack";

interface Props {
  route: Route;
  children: ReactNode;
}

/** Keeps a page or dialog that fails from taking the whole app with it. */
export class RouteBoundary extends Component<Props, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override componentDidCatch(error: unknown): void {
    logError(`"${this.props.route.settings.name ?? "An overlay"}" could not be shown`, error);
    this.props.route.failure = error;
  }

  private readonly retry = () => {
    this.props.route.failure = undefined;
    this.setState({ hasFailed: false });
  };

  override render() {
    const { route, children } = this.props;
    return this.state.hasFailed ? <BrokenPage route={route} onRetry={this.retry} /> : children;
  }
}

/** Stands where a page could not be loaded or shown. */
export function BrokenPage({ route, onRetry }: { route: Route; onRetry: () => void }) {
  async function retry(): Promise<void> {
    if (await isReplacedOnServer()) location.reload();
    else onRetry();
  }
  return (
    <div className={styles.broken} role="alert">
      <p id={route.titleId}>{translate("navigation.pageBroken")}</p>
      <TapArea className={styles.button} onTap={retry}>
        {translate("navigation.tryAgain")}
      </TapArea>
      {route.canGoBack && (
        <TapArea className={styles.button} onTap={() => route.close()}>
          {lookupText("close")}
        </TapArea>
      )}
    </div>
  );
}
