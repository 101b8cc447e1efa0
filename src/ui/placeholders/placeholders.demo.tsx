import { faFolderOpen } from "@fortawesome/free-regular-svg-icons";
import { faMagnifyingGlass } from "@fortawesome/free-solid-svg-icons";
import { UnderlinedTextButton } from "../buttons/UnderlinedTextButton";
import type { Demos } from "../demo";
import { CheckDot } from "../icons/CheckDot";
import { DashedCirclePlaceholder } from "./DashedCirclePlaceholder";
import { EmptyResultView } from "./EmptyResultView";
import { LoadFailedView } from "./LoadFailedView";

export const demos: Demos = {
  EmptyResultView: () => (
    <>
      <EmptyResultView icon={faFolderOpen} title="No notes yet" subtitle="They gather here as you read." />
      <EmptyResultView
        icon={faMagnifyingGlass}
        title="Nothing was found"
        subtitle={<UnderlinedTextButton onTap={() => {}}>Add the book yourself</UnderlinedTextButton>}
      />
    </>
  ),
  LoadFailedView: () => <LoadFailedView onRetry={() => {}} />,
  "CheckDot and DashedCirclePlaceholder": () => (
    <div style={{ display: "flex", gap: 16, alignItems: "center" }}>
      <CheckDot size={24} isMarked={false} />
      <CheckDot size={24} isMarked />
      <span style={{ inlineSize: 64, blockSize: 64 }}>
        <DashedCirclePlaceholder />
      </span>
    </div>
  ),
};
