import { faHashtag } from "@fortawesome/free-solid-svg-icons";
import { locate } from "@/platform/locator";
import { SummaryViewModel } from "@/state/SummaryViewModel";
import { TagRepo } from "@/storage/names/NameRepo";
import { translate, translateCount } from "@/text/texts";
import { pushPage } from "@/ui/navigation/navigator";
import { useViewModel } from "@/ui/useViewModel";
import { HomeShortcutCard } from "./HomeShortcutCard";

class TagCountViewModel extends SummaryViewModel<{ count: number | null }> {
  constructor() {
    super({ count: null });
  }

  override start(): void {
    this.follow(locate(TagRepo).changes);
    super.start();
  }

  protected async load() {
    return { count: await locate(TagRepo).count() };
  }
}

export function TagsCard() {
  const [{ count }] = useViewModel(() => new TagCountViewModel());
  const countText = count ? translateCount("tags.count", count) : translate("tags.countEmpty");
  return (
    <HomeShortcutCard
      title={translate("tagStat.title")}
      subtitle={count === null ? "" : countText}
      icon={faHashtag}
      onTap={() => void pushPage("tag_stat")}
    />
  );
}
