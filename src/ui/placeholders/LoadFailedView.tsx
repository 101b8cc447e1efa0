import { faTriangleExclamation } from "@fortawesome/free-solid-svg-icons";
import { translate } from "@/text/texts";
import { UnderlinedTextButton } from "../buttons/UnderlinedTextButton";
import { EmptyResultView } from "./EmptyResultView";

interface LoadFailedViewProps {
  title?: string;
  onRetry: () => void;
}

/** Stands where something could not be read from the device. */
export function LoadFailedView({ title = translate("list.failed"), onRetry }: LoadFailedViewProps) {
  return (
    <EmptyResultView
      icon={faTriangleExclamation}
      title={title}
      subtitle={
        <UnderlinedTextButton onTap={onRetry}>{translate("navigation.tryAgain")}</UnderlinedTextButton>
      }
    />
  );
}
