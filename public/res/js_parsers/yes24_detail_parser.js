// Version 1: Yes24, a Korean book store.

function parseBookDetail(html) {
  return JSON.stringify(readBookData(html, /(\d+)\s*쪽/));
}
