import { translate } from "@/text/texts";
import { SearchField } from "@/ui/fields/SearchField";
import { LargeTitleScaffold } from "@/ui/page/LargeTitleScaffold";
import { SearchResults } from "@/ui/search/SearchResults";
import { useViewModel } from "@/ui/useViewModel";
import { TagCards } from "./TagCards";
import { TagList } from "./TagList";

declare module "@/ui/navigation/screens" {
  interface Screens {
    tag_search: object;
  }
}

/** Finds tags by their name. */
export default function TagSearchPage() {
  const [, tags] = useViewModel(() => new TagList());
  return (
    <LargeTitleScaffold
      title={translate("tags.search.title")}
      search={
        <SearchField
          hint={translate("tags.search.byName")}
          autoFocus
          onChange={tags.typed.type}
          onSubmit={tags.typed.find}
        />
      }
    >
      <SearchResults found={tags} countText="tags.count">
        {({ entries, turn }) => <TagCards entries={entries} tags={tags} turn={turn} />}
      </SearchResults>
    </LargeTitleScaffold>
  );
}
