import { faKeyboard } from "@fortawesome/free-regular-svg-icons";
import { faArrowsUpDown } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import type { PageType } from "@/model/books/PageType";
import type { ReadStatus } from "@/model/books/ReadStatus";
import { wholePosition } from "@/model/books/rescale";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { DurationParts } from "@/text/durations";
import { formatNumberCompact } from "@/text/numbers";
import type { TextKey, TextKeyIn } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { parseDoubleLenient, parseWholePart } from "@/text/typedNumbers";
import { CardBox } from "@/ui/cards/CardBox";
import { Icon } from "@/ui/icons/Icon";
import { readStatusIcon } from "@/ui/icons/readStatusIcon";
import { useOverlay } from "@/ui/navigation/useRoute";
import { storeSetting } from "@/ui/settings/storeSetting";
import { openSheet } from "@/ui/sheets/openSheet";
import { type SheetAction, SheetActions } from "@/ui/sheets/SheetActions";
import { SheetFrame } from "@/ui/sheets/SheetFrame";
import { showDurationPickerSheet } from "@/ui/sheets/showDurationPickerSheet";
import { showTextInputSheet } from "@/ui/sheets/showTextInputSheet";
import type { ReadingPlace } from "./addSession";
import { ProgressWheelPicker } from "./ProgressWheelPicker";
import styles from "./pickProgress.module.css";

export interface ProgressChoice {
  page: number;
  /** What the reader does with the reading there, where that was chosen as well. */
  status?: ReadStatus;
}

interface Entry {
  place: ReadingPlace;
  withDecimals: boolean;
  /** Offers to end or pause the reading at the entered position. */
  choosesStatus: boolean;
}

type EnterProgress = (
  entry: Entry,
  actions: readonly SheetAction[],
  onStatus: (status: ReadStatus) => void,
) => Promise<number | undefined>;

/** Asks how far the reader has come, on wheels or by keyboard, as the reader likes it. */
export async function pickProgress(
  place: ReadingPlace,
  { choosesStatus }: { choosesStatus: boolean },
): Promise<ProgressChoice | undefined> {
  const { pageInputMethod, percentWithDecimalPoints: withDecimals } = locate(SettingsBloc).settings;
  // Without a total there are no wheels to turn.
  const hasTotal = place.totalPage > 0;
  const isTyped = pageInputMethod === "input" || !hasTotal;
  let hasSwitched = false;
  let status: ReadStatus | undefined;
  const switchMode: SheetAction = {
    label: translate(isTyped ? "page.selectMode" : "page.inputMode"),
    icon: isTyped ? faArrowsUpDown : faKeyboard,
    onTap: () => {
      hasSwitched = true;
    },
  };

  const page = await (isTyped ? typeProgress : turnToProgress)(
    { place, withDecimals, choosesStatus },
    hasTotal ? [switchMode] : [],
    (chosen) => {
      status = chosen;
    },
  );
  if (hasSwitched) {
    await storeSetting("pageInputMethod", isTyped ? "numberPicker" : "input");
    return pickProgress(place, { choosesStatus });
  }
  return page === undefined ? undefined : { page: hasTotal ? Math.min(page, place.totalPage) : page, status };
}

const turnToProgress: EnterProgress = (entry, actions, onStatus) =>
  openSheet<number>(<ProgressWheelSheet {...entry} actions={actions} onStatus={onStatus} />).result;

interface WheelSheetProps extends Entry {
  actions: readonly SheetAction[];
  onStatus: (status: ReadStatus) => void;
}

function ProgressWheelSheet({ place, withDecimals, choosesStatus, actions, onStatus }: WheelSheetProps) {
  const sheet = useOverlay<number>();
  const [page, setPage] = useState(place.page);
  return (
    <SheetFrame
      title={translate("page.curPageChangeTitle")}
      topActions={<SheetActions actions={actions} />}
      onConfirm={() => sheet.close(page)}
    >
      <ProgressWheelPicker place={place} withDecimals={withDecimals} onChange={setPage} />
      {choosesStatus && <StatusChips entered={page} onStatus={onStatus} />}
    </SheetFrame>
  );
}

const typeProgress: EnterProgress = async ({ place, withDecimals, choosesStatus }, actions, onStatus) => {
  const { pageType, totalPage, page } = place;
  const title = translate("page.curPageChangeTitle");
  const check = (entered: number) =>
    totalPage > 0 && entered > totalPage ? curProgressErrorText(pageType) : undefined;
  const footer = (entered: unknown) => choosesStatus && <StatusChips entered={entered} onStatus={onStatus} />;

  if (pageType === "TIME") {
    const time = await showDurationPickerSheet({
      title,
      initial: DurationParts.ofSeconds(page, "hms"),
      end: totalPage > 0 ? DurationParts.ofSeconds(totalPage, "hms") : undefined,
      check: ({ totalSeconds }) => check(totalSeconds),
      footer,
      actions,
    });
    return time?.totalSeconds;
  }
  const isWhole = pageType !== "PERCENT" || !withDecimals;
  const numberOf = (text: string) => (isWhole ? parseWholePart(text) : (parseDoubleLenient(text) ?? 0));
  const initialText = formatNumberCompact(wholePosition(pageType, page));
  const text = await showTextInputSheet({
    title,
    label: totalPage > 0 ? translate("page.range", [Math.trunc(totalPage)]) : "",
    initialText,
    emptyText: "0",
    keyboard: isWhole ? "whole" : "decimal",
    isCentered: true,
    check: (entered) => check(numberOf(entered)),
    footer,
    actions,
  });
  if (text === undefined) return undefined;
  // A log from another unit can lie within a page, and stays there.
  return text === initialText ? page : numberOf(text);
};

function curProgressErrorText(pageType: PageType): string {
  const names: Partial<Record<PageType, TextKeyIn<"page.error">>> = {
    PERCENT: "invalidPercent",
    EPISODE: "invalidCurEpisode",
    TIME: "invalidCurTime",
  };
  return translate(`page.error.${names[pageType] ?? "invalidCurPage"}`);
}

const chips: { status: ReadStatus; label: TextKey }[] = [
  { status: "GIVE_UP", label: "books.giveUpReading" },
  { status: "PAUSE", label: "books.readStatus.pause" },
  { status: "DONE", label: "books.readStatus.done" },
];

/** Take the entered position, and end or pause the reading there. */
function StatusChips({ entered, onStatus }: { entered: unknown; onStatus: (status: ReadStatus) => void }) {
  const sheet = useOverlay();
  return (
    <div className={styles.chips}>
      {chips.map(({ status, label }) => (
        <CardBox
          key={status}
          className={styles.chip}
          radius={32}
          onTap={() => {
            onStatus(status);
            sheet.close(entered);
          }}
        >
          <Icon icon={readStatusIcon(status)} size={16} />
          {translate(label)}
        </CardBox>
      ))}
    </div>
  );
}
