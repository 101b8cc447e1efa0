import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import { translate } from "@/text/texts";
import { SwitchTileList } from "../choices/SwitchTile";
import { showMessageDialog } from "../dialogs/dialogs";
import { AppScaffold } from "../page/AppScaffold";

interface AddMethodsPageProps<Method extends string> {
  title: string;
  subtitle: string;
  methods: readonly { id: Method; title: string; icon: IconDefinition }[];
  offered: readonly Method[];
  /** Answers whether it is safe. */
  store: (offered: Method[]) => Promise<boolean>;
}

/** Which ways a menu offers to add something: at least one. */
export function AddMethodsPage<Method extends string>(props: AddMethodsPageProps<Method>) {
  const { title, subtitle, methods, offered, store } = props;

  async function toggle(id: Method, isOn: boolean): Promise<boolean> {
    const chosen = methods
      .map((method) => method.id)
      .filter((each) => (each === id ? isOn : offered.includes(each)));
    if (chosen.length > 0) return store(chosen);
    showMessageDialog(translate("errorAtLeastOne"));
    return false;
  }

  return (
    <AppScaffold title={title} subtitle={subtitle}>
      <SwitchTileList
        entries={methods.map((method) => ({
          title: method.title,
          value: offered.includes(method.id),
          onIcon: method.icon,
          offIcon: method.icon,
          onToggle: (isOn) => toggle(method.id, isOn),
        }))}
      />
    </AppScaffold>
  );
}
