// An app that can't be loaded, or breaks off at once, can't say so either.
const noteFailure = ({ target }) => {
  if (target === window || target.localName === "script") document.documentElement.dataset.failed = "";
};
addEventListener("error", noteFailure, { capture: true });

// Brings back the colours of the last run before anything is painted: a dark theme must not begin with a bright flash.
const { style } = document.documentElement;
style.cssText = localStorage.getItem("last_colors") ?? "";
document.documentElement.dataset.theme = style.colorScheme;
const ground = style.getPropertyValue("--bg");
// The phone's status bar, too.
if (ground) document.querySelector('meta[name="theme-color"]').content = ground;
