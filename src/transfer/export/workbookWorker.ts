import { writeWorkbook } from "./workbook";

self.onmessage = ({ data }) => {
  const bytes = writeWorkbook(data);
  self.postMessage(bytes, { transfer: [bytes.buffer] });
};
