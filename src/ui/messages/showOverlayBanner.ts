import { type Banner, banners } from "./banners";

/** Shows something at the bottom of the screen for a while. Call what it answers to close it sooner. */
export function showOverlayBanner(banner: Banner): () => void {
  banners.add(banner);
  return () => banners.close(banner);
}
