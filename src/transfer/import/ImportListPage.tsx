/*
 * Lists the places that books can be imported from, in three sections with an "or" between them. A
 * tap on a source's card opens the settings page with that source as its argument, while the very
 * first card leads to a page of its own. Nothing is read or saved here.
 */
import { lookupText, translate } from "@/text/texts";
import { OptionCard } from "@/ui/cards/OptionCard";
import { StepSection } from "@/ui/headers/StepSection";
import { AppDivider } from "@/ui/layout/AppDivider";
import { pushPage } from "@/ui/navigation/navigator";
import { AppScaffold } from "@/ui/page/AppScaffold";
import styles from "./ImportListPage.module.css";
import type { CsvImportSource } from "./sources/CsvImportSource";
import { otherServices } from "./sources/otherServices";
import { sample } from "./sources/sample";
import { verolindTable } from "./sources/verolindTable";

/**
 * Merged into the shared list of screens, so that the name and its arguments are type-checked;
 * `object` because this page takes none.
 */
declare module "@/ui/navigation/screens" {
  interface Screens {
    import_list: object;
  }
}

/** Where the reader's books can come from. */
export default function ImportListPage() {
  return (
    <AppScaffold title={translate("import.title")}>
      <StepSection title={translate("import.fromVerolind")}>
        <OptionCard
          title={translate("import.from.verolind.title")}
          onTap={() => pushPage("import_from_verolind")}
        />
        <SourceCard source={verolindTable} />
      </StepSection>
      <Or />
      <StepSection title={translate("import.fromSampleFormat")}>
        <SourceCard source={sample} />
      </StepSection>
      <Or />
      <StepSection title={translate("import.fromOtherService")}>
        {otherServices.map((source) => (
          <SourceCard key={source.title} source={source} />
        ))}
      </StepSection>
    </AppScaffold>
  );
}

/**
 * Hands on the source object itself, not a name to find it by. In the list of other services the
 * title is the React key as well, so no two of them may share one.
 */
function SourceCard({ source }: { source: CsvImportSource }) {
  return <OptionCard title={translate(source.title)} onTap={() => pushPage("import_settings", { source })} />;
}

function Or() {
  return (
    <p className={styles.or}>
      <AppDivider />
      {lookupText("or")}
      <AppDivider />
    </p>
  );
}
