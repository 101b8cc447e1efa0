import { faCalendarDays } from "@fortawesome/free-solid-svg-icons";
import { translate } from "@/text/texts";
import { pushPage } from "@/ui/navigation/navigator";
import { HomeShortcutCard } from "./HomeShortcutCard";

export function BookCalendarCard() {
  return (
    <HomeShortcutCard
      title={translate("bookCalendar.title")}
      subtitle={translate("bookCalendar.subtitle")}
      icon={faCalendarDays}
      onTap={() => void pushPage("book_calendar")}
    />
  );
}
