// Version 1: Libraccio, an Italian book store.

function parseBookDetail(html) {
  return JSON.stringify(readBookData(html, /Pagine[^\d]{0,10}(\d+)/));
}
