import { faHourglassHalf } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import { CoverStack } from "@/books/items/CoverStack";
import type { Demos } from "@/ui/demo";
import { Icon } from "@/ui/icons/Icon";
import { HomeCardFrame } from "./HomeCardFrame";
import { HomeSectionHeader } from "./HomeSectionHeader";
import { HomeShortcutCard } from "./HomeShortcutCard";
import { NewBookPromptCard } from "./NewBookPromptCard";

function Prompt() {
  const [isShown, setShown] = useState(true);
  return <NewBookPromptCard height={290} isShown={isShown} onTap={() => setShown(!isShown)} />;
}

export const demos: Demos = {
  HomeCardFrame: () => (
    <div style={{ display: "grid", gap: 16 }}>
      <HomeCardFrame
        title="You are reading 3 books"
        trailing={
          <CoverStack covers={["Emma", "Persuasion"].map((title) => ({ image: "", title }))} size={30} />
        }
      />
      <HomeCardFrame
        title="Today"
        subtitle="25 minutes"
        leading={<Icon icon={faHourglassHalf} size={24} />}
        onTap={() => {}}
      >
        <p style={{ padding: "0 20px 16px" }}>What stands below the words</p>
      </HomeCardFrame>
    </div>
  ),
  HomeShortcutCard: () => (
    <HomeShortcutCard title="To return" subtitle="In 3 days" icon={faHourglassHalf} onTap={() => {}} />
  ),
  HomeSectionHeader: () => <HomeSectionHeader title="Not started yet" onShowAll={() => {}} />,
  NewBookPromptCard: Prompt,
};
