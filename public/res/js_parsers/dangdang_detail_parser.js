// Version 1: Dangdang, a Chinese book store.

function parseBookDetail(html) {
  return JSON.stringify(readBookData(html, /页\s*数[：:\s]*(\d+)/));
}
