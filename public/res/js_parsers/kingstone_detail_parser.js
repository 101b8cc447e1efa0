// Version 1: Kingstone, a book store in Taiwan.

function parseBookDetail(html) {
  return JSON.stringify(readBookData(html, /頁\s*數[：:\s]*(\d+)/));
}
