/*
 * Opens a bottom sheet with the summary of one reading under the given title, and returns without
 * waiting for it to close.
 */
import type { ReadRecordModel } from "@/model/ReadRecordModel";
import { showAppBottomSheet } from "@/ui/sheets/openSheet";
import { ReadingSummaryRows } from "./ReadingSummaryRows";

/** One reading, more closely. */
export function showReadingLogSheet(title: string, read: ReadRecordModel): void {
  showAppBottomSheet(<ReadingSummaryRows read={read} />, { title });
}
