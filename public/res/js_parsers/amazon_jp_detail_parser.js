// Version 1: Amazon in Japan.

function parseBookDetail(html) {
  const title = querySelector(html, "#productTitle");
  if (!title) return "null";
  const facts = querySelectorAll(html, "#detailBullets_feature_div li, #productDetailsTable li").join("\n");
  const find = (pattern) => (pattern.exec(facts) || [])[1];
  return JSON.stringify({
    title,
    authors: querySelectorAll(html, "#bylineInfo .author a"),
    publisher: find(/出版社[^\p{L}\p{N}]*([^\n(;（]+)/u),
    page: find(/(\d+)\s*ページ/),
    isbn: find(/ISBN-13[^\d]*([\d-]{13,17})/),
    publication_date: find(/(\d{4}\/\d{1,2}\/\d{1,2})/),
    description: querySelector(html, "#bookDescription_feature_div"),
    detail_image: querySelector(html, "#landingImage, #imgBlkFront, #ebooksImgBlkFront", "src"),
  });
}
