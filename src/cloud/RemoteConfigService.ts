const defaults: Record<string, number> = {
  ad_offset: 5,
  ad_remain_count: 4,
  ad_interval_sec: 90,
};

const defaultTexts: Record<string, string> = {
  /** As JSON: `list` has links to covers that drift behind the search for new books. */
  book_images_v2: "",
};

/** Values that can be changed for all readers at once. Nothing delivers them yet, so the defaults hold. */
export const RemoteConfigService = {
  getInt(key: string, fallback = 0): number {
    return defaults[key] ?? fallback;
  },

  getString(key: string, fallback = ""): string {
    return defaultTexts[key] ?? fallback;
  },
};
