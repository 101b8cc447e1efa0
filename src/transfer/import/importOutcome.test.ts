import { expect, test } from "vitest";
import { locate } from "@/platform/locator";
import { UiEventBus } from "@/state/eventBuses";
import { ViewModel } from "@/state/ViewModel";
import { memoryServices } from "@/storage/testing/memoryServices";
import { engineOfTexts } from "@/text/texts";
import { noteImportProgress, tellImportOutcome } from "./importOutcome";

class Importing extends ViewModel<{ isSaving: boolean; results: number[]; total: number }> {
  override setState = super.setState;
  override start(): void {
    this.own(noteImportProgress(this));
  }
}

test("the next start tells how far an import came that the app was closed over, once, and of no other", async () => {
  await memoryServices();
  engineOfTexts.addResource("en", "app", "import.cutShort", "{0} of {1}");
  const told: string[] = [];
  locate(UiEventBus).listen(({ text }) => told.push(text));
  const begin = () => {
    const importing = new Importing({ isSaving: true, results: [], total: 1200 });
    importing.start();
    importing.setState({ results: [1, 2] });
    return importing;
  };
  begin();
  await tellImportOutcome();
  await tellImportOutcome();
  expect(told).toEqual(["2 of 1,200"]);

  begin().setState({ isSaving: false });
  await tellImportOutcome();
  begin().dispose();
  await tellImportOutcome();
  expect(told).toHaveLength(1);
});
