/*
 * Edits the tags of a book as text that is handed back through `onSave`. `TagEditViewModel` holds
 * the chosen tags, the typed text and the tags known from other books; the page draws its state
 * and sends taps and typing back to it. Its `result()` decides both whether leaving needs a
 * question and whether there is anything to store. The offered tags are derived from the state on
 * the way to the list.
 */
import { faTrashCan } from "@fortawesome/free-regular-svg-icons";
import { faMagnifyingGlass, faThumbsUp } from "@fortawesome/free-solid-svg-icons";
import { useCallback, useMemo } from "react";
import { bookCountText } from "@/text/bookCountText";
import { translate } from "@/text/texts";
import { RemovableTagChip } from "@/ui/badges/RemovableTagChip";
import { TapArea } from "@/ui/buttons/TapArea";
import { useLeavingQuestion } from "@/ui/dialogs/useLeavingQuestion";
import { keepFocus } from "@/ui/fields/keepFocus";
import { LabelledTextField } from "@/ui/fields/LabelledTextField";
import { Icon } from "@/ui/icons/Icon";
import { LongList } from "@/ui/layout/LongList";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { saveAction } from "@/ui/page/saveAction";
import { useSaveAndClose } from "@/ui/page/useSaveAndClose";
import { useViewModel } from "@/ui/useViewModel";
import styles from "./TagEditPage.module.css";
import { type KnownTag, offeredTags, TagEditViewModel } from "./TagEditViewModel";

/**
 * Adds the screen to the shared `Screens` interface, from which `ScreenArgs` takes the props of
 * the page below.
 */
declare module "@/ui/navigation/screens" {
  interface Screens {
    book_tag_edit: {
      args: {
        title: string;
        /** As a book stores them. */
        tags: string;
        /** Stores changed ones before the page closes. Answers `false` when they could not be stored. */
        onSave: (tags: string) => unknown;
      };
    };
  }
}

/** Lets the reader type tags, and take those that other books have. */
export default function TagEditPage({ tags, title, onSave }: ScreenArgs<"book_tag_edit">) {
  const saveAndClose = useSaveAndClose();
  const [state, viewModel] = useViewModel(() => new TagEditViewModel(tags));
  const { chosen, typed } = state;
  // `result()` is asked on each render, so the question is in force as soon as the tags differ and
  // is dropped when they are back to what they were. A word still in the field counts as a change
  // too.
  useLeavingQuestion(viewModel.result() !== undefined);
  const save = () => {
    const changed = viewModel.result();
    // Only undefined means unchanged. An empty string is a real result, for a book whose tags were
    // all removed, so a test for truthiness would skip storing it. Unchanged tags answer true
    // without calling `onSave`.
    return changed === undefined || onSave(changed);
  };
  // Depends on the whole state, because choosing a tag takes it out of the offer and typing
  // narrows it: with "#sea" chosen, "SE" leaves "#seaside" but not "#sea".
  const offered = useMemo(() => offeredTags(state), [state]);
  // The sign is drawn apart and a leading one is cut from the name, so "#sea" and "old" both show
  // exactly one. `choose` gets the entry itself, so "old" is still stored without a sign. `bdi`
  // keeps a name written from right to left from disturbing the sign and the count beside it.
  const renderTag = useCallback(
    (tag: KnownTag) => (
      <TapArea className={styles.tag} onTap={() => viewModel.choose(tag)}>
        <span className={styles.sign}>#</span>
        <span className={styles.name}>
          <bdi>{tag.name.replace(/^#/, "")}</bdi>
        </span>
        <span className={styles.count}>{bookCountText(tag.bookCount)}</span>
      </TapArea>
    ),
    [viewModel],
  );
  // `type` and `add` are handed to the field bare, so they have to work without being called on
  // the view model.
  return (
    <AppScaffold title={title} actions={[saveAction(() => saveAndClose(save))]} gap={24}>
      {chosen.length > 0 && (
        <>
          <TapArea className={styles.clear} onTap={() => viewModel.clear()}>
            <Icon icon={faTrashCan} size={16} />
            {translate("tags.clearAllTags")}
          </TapArea>
          <ul className={styles.chosen}>
            {chosen.map((tag) => (
              <li key={tag}>
                <RemovableTagChip text={tag} onRemove={() => viewModel.remove(tag)} />
              </li>
            ))}
          </ul>
        </>
      )}
      <LabelledTextField
        label={translate("tags.search.hint")}
        value={typed}
        enterKeyHint="done"
        autoCapitalize="none"
        autoComplete="off"
        onChange={viewModel.type}
        onSubmit={viewModel.add}
      />
      {offered.length > 0 && (
        // biome-ignore lint/a11y/noStaticElementInteractions: it only keeps the focus where it is
        <section onMouseDown={keepFocus}>
          <h2 className={styles.heading}>
            <Icon icon={typed ? faMagnifyingGlass : faThumbsUp} size={16} />
            {translate(typed ? "searchResult" : "recommendedList")}
          </h2>
          <LongList entries={offered} renderItem={renderTag} estimatedHeight={48} />
        </section>
      )}
    </AppScaffold>
  );
}
