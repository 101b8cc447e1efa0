import { AppScaffold } from "@/ui/page/AppScaffold";

declare module "@/ui/navigation/screens" {
  interface Screens {
    main: object;
  }
}

export default function MainPage() {
  return <AppScaffold title="Verolind">{null}</AppScaffold>;
}
