// Version 1: Bookvoed, a Russian book store.

function parseBookDetail(html) {
  return JSON.stringify(readBookData(html, /(?:страниц|Страниц)[^\d]{0,20}(\d+)/));
}
