// Version 1: Thalia, a German book store.

function parseBookDetail(html) {
  return JSON.stringify(readBookData(html, /Seitenzahl[^\d]{0,10}(\d+)/));
}
