import { faFilter } from "@fortawesome/free-solid-svg-icons";
import { NOTE_TYPES, type NoteType } from "@/model/notes/NoteType";
import { lookupText, translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { ChoiceChipsWithAll } from "@/ui/choices/ChoiceChipsWithAll";
import { Icon } from "@/ui/icons/Icon";
import { noteTypeLabel } from "@/ui/icons/noteTypeLook";
import { showAppBottomSheet } from "@/ui/sheets/openSheet";
import styles from "./NoteTypeFilterChip.module.css";

interface NoteTypeFilterChipProps {
  types: readonly NoteType[];
  onChange: (types: readonly NoteType[]) => void;
}

/** Tells which types of notes are shown, and leads to another choice. */
export function NoteTypeFilterChip({ types, onChange }: NoteTypeFilterChipProps) {
  const chosen = types.length === NOTE_TYPES.length ? lookupText("all") : types.map(noteTypeLabel).join(", ");
  return (
    <TapArea className={styles.chip} onTap={() => chooseTypes(types).then(onChange)}>
      <Icon icon={faFilter} size={14} />
      {translate("notes.filter.noteType.filtered", [chosen])}
    </TapArea>
  );
}

/** Choosing nothing leaves nothing out. */
async function chooseTypes(types: readonly NoteType[]): Promise<readonly NoteType[]> {
  let chosen = types;
  const title = translate("notes.filter.noteType.title");
  await showAppBottomSheet(
    <section className={styles.section}>
      <h2 className={styles.title}>{title}</h2>
      <ChoiceChipsWithAll
        label={title}
        options={NOTE_TYPES.map(noteTypeLabel)}
        selectedIndexes={types.map((type) => NOTE_TYPES.indexOf(type))}
        onChange={(indexes) => {
          chosen = NOTE_TYPES.filter((_, index) => indexes.includes(index));
        }}
      />
    </section>,
    { title: lookupText("filterSettings") },
  );
  return chosen.length > 0 ? chosen : NOTE_TYPES;
}
