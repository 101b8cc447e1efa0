import { createRoot } from "react-dom/client";
import { ThemeModel, themePresetKeys } from "@/model/settings/ThemeModel";
import { loadTexts } from "@/text/loadTexts";
import { DemoOverlays } from "./DemoOverlays";
import type { Demos } from "./demo";
import { applyTheme } from "./theme/applyTheme";
import "./theme/tokens.css";

/**
 * The developers' page: every shared element in its states.
 * ?show=<part of a name> picks some, ?theme=dark and ?dir=rtl change how they are shown.
 */
const options = new URLSearchParams(location.search);
const files = import.meta.glob<{ demos: Demos }>("../**/*.demo.tsx", { eager: true });

function ElementsPage() {
  const shown = options.get("show")?.toLowerCase() ?? "";
  const demos = Object.values(files)
    .flatMap((file) => Object.entries(file.demos))
    .filter(([name]) => name.toLowerCase().includes(shown));
  return (
    <main style={{ width: "var(--column)", marginInline: "auto" }}>
      {!shown && (
        <nav style={{ display: "flex", flexWrap: "wrap", gap: 8, padding: 16 }}>
          {themePresetKeys.map((key) => (
            <a key={key} href={`?theme=${key}`}>
              {key}
            </a>
          ))}
          <a href="?dir=rtl">right to left</a>
        </nav>
      )}
      {demos.map(([name, Demo]) => (
        <section key={name} data-demo={name} style={{ padding: 16, paddingBlockEnd: 24 }}>
          <h2 style={{ fontSize: 12, opacity: 0.6, marginBlockEnd: 8 }}>{name}</h2>
          <Demo />
        </section>
      ))}
      {demos.every(([name]) => name !== "Navigator") && <DemoOverlays />}
    </main>
  );
}

document.documentElement.dir = options.get("dir") ?? "ltr";
await loadTexts("en");
applyTheme(ThemeModel.preset(options.get("theme") ?? "light"));
createRoot(document.getElementById("root")!).render(<ElementsPage />);
