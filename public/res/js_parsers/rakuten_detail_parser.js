// Version 1: Rakuten Books, a Japanese book store.

function parseBookDetail(html) {
  return JSON.stringify(readBookData(html, /(\d+)\s*(?:ページ|p\b)/));
}
