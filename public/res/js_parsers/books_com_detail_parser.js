// Version 1: Books.com.tw, a book store in Taiwan.

function parseBookDetail(html) {
  return JSON.stringify(readBookData(html, /(\d+)\s*頁/));
}
