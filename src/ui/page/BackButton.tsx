/*
 * A tap on the arrow calls `goBack` on the page that `usePage` gives; the translated label names
 * the icon for screen readers.
 */
import { faArrowLeft } from "@fortawesome/free-solid-svg-icons";
import { translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { Icon } from "@/ui/icons/Icon";
import { usePage } from "@/ui/navigation/useRoute";

/** Goes back as the back key does. */
export function BackButton() {
  const page = usePage();
  return (
    <TapArea aria-label={translate("navigation.goBack")} onTap={() => page.goBack()}>
      <Icon icon={faArrowLeft} size={24} />
    </TapArea>
  );
}
