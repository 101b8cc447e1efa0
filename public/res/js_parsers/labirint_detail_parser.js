// Version 1: Labirint, a Russian book store.

function parseBookDetail(html) {
  return JSON.stringify(readBookData(html, /Страниц[^\d]{0,10}(\d+)/));
}
