import { lookupText, translate } from "@/text/texts";
import { OptionCard } from "@/ui/cards/OptionCard";
import { AppDivider } from "@/ui/layout/AppDivider";
import { pushPage } from "@/ui/navigation/navigator";
import { AppScaffold } from "@/ui/page/AppScaffold";
import styles from "./ImportListPage.module.css";
import { ImportSection } from "./ImportSection";
import type { CsvImportSource } from "./sources/CsvImportSource";
import { otherServices } from "./sources/otherServices";
import { sample } from "./sources/sample";
import { verolindTable } from "./sources/verolindTable";

declare module "@/ui/navigation/screens" {
  interface Screens {
    import_list: object;
  }
}

/** Where the reader's books can come from. */
export default function ImportListPage() {
  return (
    <AppScaffold title={translate("import.title")}>
      <ImportSection title={translate("import.fromVerolind")}>
        <SourceCard source={verolindTable} />
      </ImportSection>
      <Or />
      <ImportSection title={translate("import.fromSampleFormat")}>
        <SourceCard source={sample} />
      </ImportSection>
      <Or />
      <ImportSection title={translate("import.fromOtherService")}>
        {otherServices.map((source) => (
          <SourceCard key={source.title} source={source} />
        ))}
      </ImportSection>
    </AppScaffold>
  );
}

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
