// Brings back the colours of the last run before anything is painted: a dark theme must not begin with a bright flash.
document.documentElement.style.cssText = localStorage.getItem("last_colors") ?? "";
