import { translate } from "@/text/texts";
import { usePage } from "./useRoute";

/** Stands where a page could not be loaded or shown. */
export function BrokenPage({ onRetry }: { onRetry: () => void }) {
  const page = usePage();
  return (
    <div role="alert">
      <p id={page.titleId}>{translate("navigation.pageBroken")}</p>
      <button type="button" onClick={onRetry}>
        {translate("navigation.tryAgain")}
      </button>
      {page.canGoBack && (
        <button type="button" onClick={page.goBack}>
          {translate("navigation.goBack")}
        </button>
      )}
    </div>
  );
}
