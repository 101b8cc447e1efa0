// Version 1: Ridi, a Korean store for e-books.

function parseBookDetail(html) {
  return JSON.stringify(readBookData(html, /(\d+)\s*쪽/));
}
