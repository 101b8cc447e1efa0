// Version 1: Aladin, a Korean book store.

function parseBookDetail(html) {
  return JSON.stringify(readBookData(html, /(\d+)\s*쪽/));
}
