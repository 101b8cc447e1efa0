import type { CSSProperties } from "react";
import { NOTE_TYPES, type NoteType } from "@/model/notes/NoteType";
import { translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { Icon } from "@/ui/icons/Icon";
import { noteTypeColor, noteTypeIcon, noteTypeLabel } from "@/ui/icons/noteTypeLook";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import styles from "./noteFields.module.css";

interface NoteTypeFieldProps {
  type: NoteType;
  onChange: (type: NoteType) => void;
}

/** Whether it is a passage, a summary, a thought or a question. */
export function NoteTypeField({ type, onChange }: NoteTypeFieldProps) {
  async function choose(): Promise<void> {
    const chosen = await showListPickerSheet({
      title: translate("notes.typeEditTitle"),
      options: NOTE_TYPES.map((value) => ({
        value,
        title: noteTypeLabel(value),
        icon: noteTypeIcon(value),
        markColor: noteTypeColor(value),
      })),
      selected: type,
    });
    if (chosen) onChange(chosen);
  }

  return (
    <TapArea
      className={styles.type}
      style={{ "--type": noteTypeColor(type) } as CSSProperties}
      title={translate("notes.typeEditTitle")}
      onTap={choose}
    >
      <Icon icon={noteTypeIcon(type)} size={14} />
      {noteTypeLabel(type)}
    </TapArea>
  );
}
