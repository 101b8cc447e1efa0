/*
 * Draws glyphs at three sizes, one of them in a colour of its own.
 */
import { faClock } from "@fortawesome/free-regular-svg-icons";
import { faArrowLeft, faBookOpen, faChevronRight, faHeart } from "@fortawesome/free-solid-svg-icons";
import type { Demos } from "../demo";
import { Icon } from "./Icon";

export const demos: Demos = {
  // The arrow and the chevron have names that `Icon` matches as pointing along the line, so they
  // also get its mirrored style.
  Icon: () => (
    <div style={{ display: "flex", gap: 16, alignItems: "center" }}>
      <Icon icon={faBookOpen} size={16} />
      <Icon icon={faClock} size={24} />
      <Icon icon={faHeart} size={32} color="var(--secondary)" />
      <Icon icon={faArrowLeft} size={24} />
      <Icon icon={faChevronRight} size={24} />
    </div>
  ),
};
