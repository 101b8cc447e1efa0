// Version 1: Place des libraires, book stores in France.

function parseBookDetail(html) {
  return JSON.stringify(readBookData(html, /(\d+)\s*pages/));
}
