// Version 1: Agapea, a Spanish book store.

function parseBookDetail(html) {
  return JSON.stringify(readBookData(html, /(?:Nº Pág(?:inas|s\.?)?|[Pp]áginas)[^\d]{0,10}(\d+)/));
}
