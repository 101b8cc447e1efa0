import { showWheelPickerSheet } from "../sheets/showWheelPickerSheet";
import { useChoice } from "./useChoice";

export interface PickedOptionProps {
  /** Names the field, and the sheet in which its options are shown. */
  title: string;
  options: readonly string[];
  /** -1 for none. */
  selectedIndex: number;
  /** Answers `false` to refuse. */
  onSelect: (index: number) => unknown;
}

interface HowToPick {
  showSheet?: typeof showWheelPickerSheet;
  /** Whether `onSelect` also hears of the option that was chosen already. */
  reportsSame?: boolean;
}

/** The chosen option of a field, and how the reader is asked for another. */
export function usePickedOption(
  { title, options, selectedIndex, onSelect }: PickedOptionProps,
  { showSheet = showWheelPickerSheet, reportsSame = false }: HowToPick = {},
): [index: number, ask: () => Promise<void>] {
  const [selected, select] = useChoice(selectedIndex, onSelect);
  async function ask(): Promise<void> {
    const choice = await showSheet({ title, options, selected });
    if (choice !== undefined && (reportsSame || choice !== selected)) await select(choice);
  }
  return [selected, ask];
}
