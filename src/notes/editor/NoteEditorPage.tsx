import { faImage } from "@fortawesome/free-regular-svg-icons";
import { faCamera, faCheck, faXmark } from "@fortawesome/free-solid-svg-icons";
import { useDeferredValue, useEffect, useEffectEvent, useRef, useState } from "react";
import { flushSync } from "react-dom";
import { cropImageFile, type ImageLimits } from "@/platform/cropImageFile";
import { useSettings } from "@/state/useSettings";
import { lookupText, translate } from "@/text/texts";
import { pickCroppedImage } from "@/ui/crop/pickCroppedImage";
import { showConfirmDialog, showLoadingWhile, showMessageDialog, tellIfFailing } from "@/ui/dialogs/dialogs";
import { showSnackMessage } from "@/ui/messages/showSnackMessage";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { useBackGuard, usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { NoteImageThumb } from "@/ui/pictures/NoteImageThumb";
import { showPictureViewer } from "@/ui/pictures/showPictureViewer";
import { DateTimeRow } from "@/ui/rows/DateTimeRow";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { useViewModel } from "@/ui/useViewModel";
import { photographForNote } from "../addNote";
import { chooseWords } from "../recognition/readPhotographedPage";
import type { PhotographedPage } from "../recognition/TempPageRepo";
import type { NoteDocument } from "./NoteDocument";
import styles from "./NoteEditorPage.module.css";
import { type NoteEditorArgs, NoteEditorViewModel } from "./NoteEditorViewModel";
import { NotePositionField } from "./NotePositionField";
import { NoteTextEditor } from "./NoteTextEditor";
import { NoteToolbar } from "./NoteToolbar";
import { NoteTypeField } from "./NoteTypeField";
import { PictureNotKeptError } from "./SaveNoteUseCase";

declare module "@/ui/navigation/screens" {
  interface Screens {
    note_edit: { args: NoteEditorArgs };
  }
}

/** Where a reader writes down what he wants to remember of a book. */
export default function NoteEditorPage(args: ScreenArgs<"note_edit">) {
  const page = usePage<"note_edit">();
  const { dateFormat, timeFormat24 } = useSettings();
  const [{ type, position, createdAt, images }, viewModel] = useViewModel(
    () => new NoteEditorViewModel(args),
  );
  const [document, setDocument] = useState<NoteDocument | null>(null);
  const [isAwaited, setAwaited] = useState(false);
  // Setting up the editor takes longer than all the rest of the page, which is shown first.
  const hasEditor = useDeferredValue(true, false) || isAwaited;
  const isSaving = useRef(false);

  // A photographed page speaks for itself.
  useRestoredMessage(args.draft !== undefined && !args.photographed);
  const goOn = useEffectEvent(() => args.photographed && addWordsOf(args.photographed));
  useEffect(() => {
    // Once the page stands still.
    const timer = setTimeout(goOn, 300);
    return () => clearTimeout(timer);
  }, []);
  useBackGuard(async () => {
    await awaitDocument().endComposing();
    if (!viewModel.canLeave && !(await confirmDiscarding())) return false;
    return tellIfFailing(() => viewModel.discard());
  });

  /** Who types, saves or leaves at once has the editor at once. */
  function awaitDocument(): NoteDocument {
    if (!viewModel.document) flushSync(() => setAwaited(true));
    return viewModel.document!;
  }

  function open(opened: NoteDocument | null): void {
    viewModel.open(opened);
    setDocument(opened);
    if (!args.note) opened?.focus();
  }

  async function save(): Promise<void> {
    if (isSaving.current) return;
    isSaving.current = true;
    try {
      await awaitDocument().endComposing();
      if (viewModel.isEmpty) showMessageDialog(translate("notes.emptyHint"));
      else if (await storeNote(viewModel)) page.close();
    } finally {
      isSaving.current = false;
    }
  }

  async function addText(): Promise<void> {
    await awaitDocument().endComposing();
    await viewModel.keep();
    const photographed = await photographForNote();
    if (photographed) await addWordsOf(photographed);
  }

  function addWordsOf(photographed: PhotographedPage): Promise<void> {
    awaitDocument();
    return viewModel.addWords(() => chooseWords(args.book, photographed));
  }

  return (
    <AppScaffold
      backIcon={faXmark}
      gap={0}
      bottomSpace={0}
      isFilled
      actions={[
        { icon: faImage, label: translate("notes.images.add"), onTap: () => addImage(viewModel) },
        { icon: faCamera, label: translate("notes.ocr.add"), onTap: addText },
        { icon: faCheck, label: lookupText("save"), onTap: save },
      ]}
      toolbar={document && <NoteToolbar document={document} />}
    >
      <h1 id={page.titleId} className={styles.title}>
        {translate(args.note ? "notes.edit" : "notes.add")}
      </h1>
      <div className={styles.fields}>
        <NoteTypeField type={type} onChange={(type) => viewModel.change({ type })} />
        <NotePositionField position={position} onChange={(...range) => viewModel.setPosition(...range)} />
      </div>
      <DateTimeRow
        value={createdAt}
        datePattern={dateFormat}
        has24Hours={timeFormat24}
        onChange={(createdAt) => viewModel.change({ createdAt })}
      />
      {images.length > 0 && (
        <div className={styles.images}>
          {images.map((path, index) => (
            <NoteImageThumb
              key={path}
              path={path}
              onOpen={() => showPictureViewer({ path, alt: translate("notes.images.alt") })}
              onDelete={() => viewModel.removeImage(index)}
            />
          ))}
        </div>
      )}
      {hasEditor ? (
        <NoteTextEditor
          content={viewModel.content}
          onOpen={open}
          onChange={viewModel.keepSoon}
          onPictures={(pictures) => addPastedImages(viewModel, pictures)}
        />
      ) : (
        !args.note && <KeyboardOpener onKeyDown={awaitDocument} />
      )}
    </AppScaffold>
  );
}

/** Some phones open the keyboard only for what has the focus while they handle a tap. It stays open for the editor. */
function KeyboardOpener({ onKeyDown }: { onKeyDown: () => void }) {
  return (
    <textarea
      ref={(field) => field?.focus({ preventScroll: true })}
      className={styles.keyboardOpener}
      onKeyDown={onKeyDown}
    />
  );
}

function useRestoredMessage(isRestored: boolean): void {
  useEffect(() => {
    if (!isRestored) return;
    const show = () => showSnackMessage(translate("notes.tempNoteMessage"), { displayTime: 5000 });
    const timer = setTimeout(show, 1000);
    return () => clearTimeout(timer);
  }, [isRestored]);
}

async function confirmDiscarding(): Promise<boolean> {
  const answer = await showConfirmDialog({
    title: lookupText("hey"),
    message: translate("notes.confirmToNotSaveChangedNoteMessage"),
    dismissText: lookupText("noWaitAMinute"),
  });
  return answer === "ok";
}

/** Answers whether the note is safe. If not, the reader knows why. */
async function storeNote(viewModel: NoteEditorViewModel): Promise<boolean> {
  let problem = "";
  const isDone = await showLoadingWhile(async () => {
    try {
      if (!(await viewModel.save())) problem = translate("notes.goneMeanwhile");
    } catch (error) {
      if (!(error instanceof PictureNotKeptError)) throw error;
      problem = lookupText("errorCannotSaveImage");
    }
  });
  if (problem) showMessageDialog(problem);
  return isDone && !problem;
}

async function addImage(viewModel: NoteEditorViewModel): Promise<void> {
  const source = await showListPickerSheet({
    title: lookupText("selectTask"),
    options: [
      { value: "camera", title: translate("imageFrom.camera"), icon: faCamera },
      { value: "gallery", title: translate("imageFrom.gallery"), icon: faImage },
    ] as const,
  });
  const picture = source && (await pickCroppedImage(source, imageLimits()));
  if (picture) await tellIfFailing(() => viewModel.addImage(picture), lookupText("errorCannotSaveImage"));
}

async function addPastedImages(viewModel: NoteEditorViewModel, images: readonly File[]): Promise<void> {
  await tellIfFailing(async () => {
    for (const image of images) await viewModel.addImage(await cropImageFile(image, WHOLE, imageLimits()));
  }, lookupText("errorCannotSaveImage"));
}

const WHOLE = { x: 0, y: 0, width: 1, height: 1 };

/** No screen shows more of it. */
function imageLimits(): ImageLimits {
  return { maxWidth: screen.width * devicePixelRatio, maxHeight: screen.height * devicePixelRatio };
}
