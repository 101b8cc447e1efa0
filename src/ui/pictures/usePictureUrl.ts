import { useLayoutEffect, useState } from "react";
import { forgetPictureUrl, knownPictureUrl } from "@/platform/pictureUrls";
import { loadPicture } from "./loadPicture";

interface PictureUrl {
  state: "loading" | "ready" | "broken";
  url?: string;
  /** Whether it had to be loaded, so that it comes in softly. */
  isNew?: boolean;
}

/**
 * The address to show a picture from; one that was shown lately is ready at once. Should that one no longer work, the
 * picture can be loaded again.
 */
export function usePictureUrl(path: string): PictureUrl & { loadAgain: () => void } {
  const [picture, setPicture] = useState<PictureUrl>(() => {
    const url = knownPictureUrl(path);
    return url ? { state: "ready", url, isNew: false } : { state: "loading" };
  });
  const isKnown = picture.state === "ready";

  useLayoutEffect(() => {
    if (isKnown) return;
    let isShown = true;
    loadPicture(path).then(
      (url) => isShown && setPicture({ state: "ready", url, isNew: true }),
      () => isShown && setPicture({ state: "broken" }),
    );
    return () => {
      isShown = false;
    };
  }, [path, isKnown]);

  const loadAgain = () => {
    if (knownPictureUrl(path) === picture.url) forgetPictureUrl(path);
    setPicture({ state: "loading" });
  };
  return { ...picture, loadAgain };
}
