import { makePictureUrl } from "@/platform/pictureUrls";
import type { Demos } from "../demo";
import { AppLogo } from "./AppLogo";
import { AssetIcon } from "./AssetIcon";
import { CoverImageView } from "./CoverImageView";
import { InitialsAvatar } from "./InitialsAvatar";

const cover = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 60 90">
  <rect width="60" height="90" fill="#c96f4a"/><circle cx="30" cy="38" r="16" fill="#f7d9a8"/>
  <path d="M0 64q15-12 30 0t30 0v26H0z" fill="#38505f"/></svg>`;
makePictureUrl("demo/cover", new Blob([cover], { type: "image/svg+xml" }));
makePictureUrl("demo/broken", new Blob(["no picture"], { type: "image/png" }));

const row = { display: "flex", gap: 16, alignItems: "center" };

export const demos: Demos = {
  "CoverImageView: there, missing, broken, not to be had": () => (
    <div style={row}>
      {["demo/cover", "", "demo/broken", "https://nowhere.invalid/cover.jpg"].map((path) => (
        <CoverImageView key={path} path={path} width={72} height={108} radius={8} />
      ))}
    </div>
  ),
  "CoverImageView, missing, with long words": () => (
    <div style={{ ...row, flexWrap: "wrap" }}>
      {["Middlemarch", "Der Verschollene", "작별하지 않는다", "海辺のカフカ"].flatMap((title) =>
        [100, 60, 50].map((width) => (
          <CoverImageView
            key={title + width}
            path=""
            title={title}
            width={width}
            height={width === 60 ? width : width * 1.5}
            radius={width === 60 ? width : 8}
          />
        )),
      )}
    </div>
  ),
  InitialsAvatar: () => (
    <div style={row}>
      <InitialsAvatar text="Verolind" radius={24} />
      <InitialsAvatar text="V" radius={24} />
      <InitialsAvatar text="👩‍🚀éa" radius={24} />
      <InitialsAvatar text="#" radius={20} shadowBlur={1} shadowSpread={1} />
      <InitialsAvatar text="" radius={24} />
      <InitialsAvatar text="Picture" image="demo/cover" radius={24} />
    </div>
  ),
  AppLogo: () => <AppLogo size={120} />,
  AssetIcon: () => (
    <div style={row}>
      <AssetIcon path="images/icon_svg/person.svg" size={24} />
      <AssetIcon path="images/icon_svg/person.svg" size={32} color="var(--primary-text)" />
      <AssetIcon path="images/icon_svg/random_notes.svg" size={64} />
      <AssetIcon path="images/icon_svg/liked_notes.svg" size={96} />
    </div>
  ),
};
