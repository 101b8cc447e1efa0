import { showListPickerSheet } from "../sheets/showListPickerSheet";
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

/** The chosen option of a field, and how the reader is asked for another. */
export function usePickedOption(props: PickedOptionProps): [index: number, ask: () => Promise<void>] {
  const [selected, select] = useChoice(props.selectedIndex, props.onSelect);
  async function ask(): Promise<void> {
    const options = props.options.map((title, value) => ({ title, value }));
    const choice = await showListPickerSheet({ title: props.title, options, selected });
    if (choice !== undefined && choice !== selected) await select(choice);
  }
  return [selected, ask];
}
