import { faTriangleExclamation } from "@fortawesome/free-solid-svg-icons";
import { translate } from "@/text/texts";
import { UnderlinedTextButton } from "../buttons/UnderlinedTextButton";
import { EmptyResultView } from "./EmptyResultView";

/** Stands where something could not be read from the device. */
export function LoadFailedView({ onRetry }: { onRetry: () => void }) {
  return (
    <EmptyResultView
      icon={faTriangleExclamation}
      title={translate("list.failed")}
      subtitle={
        <UnderlinedTextButton onTap={onRetry}>{translate("navigation.tryAgain")}</UnderlinedTextButton>
      }
    />
  );
}
