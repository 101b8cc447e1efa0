// In words that browsers understand which are too old for the app: they have to say so.
const page = document.documentElement;

// An app that can't be loaded, or breaks off at once, can't say so either. One that is merely slow has all the time.
page.dataset.launching = "";
const tellFailure = () => (page.dataset.failed = "");
const noteFailure = ({ target }) => {
  if (target === window || target.localName === "script") tellFailure();
};
addEventListener("error", noteFailure, { capture: true });
// All that it begins with has come by then. Very old browsers leave it out without a word.
addEventListener("load", () => setTimeout(() => document.querySelector("#root > #failure") && tellFailure(), 5000));

// Its words are fetched in the reader's language when they are needed.
const translateFailure = async () => {
  let language = Intl.DateTimeFormat().resolvedOptions().locale.split("-")[0];
  try {
    language = localStorage.getItem("last_language") || language;
  } catch {
    // That is why it could not start.
  }
  const answer = await fetch(`/res/langs/${language}.json`);
  if (!answer.ok) return;
  const texts = await answer.json();
  for (const element of document.querySelectorAll("#failure [data-text]")) {
    element.textContent = texts[element.dataset.text] || element.textContent;
  }
  page.lang = language;
  page.dir = language === "ar" ? "rtl" : "ltr";
};
new MutationObserver(() => translateFailure().catch(() => {})).observe(page, { attributeFilter: ["data-failed"] });

// Brings back the colours of the last run before anything is painted: a dark theme must not begin with a bright flash.
const { style } = page;
style.cssText = localStorage.getItem("last_colors") || "";
document.documentElement.dataset.theme = style.colorScheme;
const ground = style.getPropertyValue("--bg");
// The phone's status bar, too.
if (ground) document.querySelector('meta[name="theme-color"]').content = ground;
