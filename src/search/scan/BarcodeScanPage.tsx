import { useRef } from "react";
import { translate } from "@/text/texts";
import { PopButton } from "@/ui/buttons/PopButton";
import { UnderlinedTextButton } from "@/ui/buttons/UnderlinedTextButton";
import { useWidth } from "@/ui/layout/useWidth";
import { FramedSpinner } from "@/ui/loading/spinners";
import { returnToPage } from "@/ui/navigation/navigator";
import { usePage } from "@/ui/navigation/useRoute";
import { ScanFrameCornersPainter } from "@/ui/patterns/ScanFrameCornersPainter";
import { useViewModel } from "@/ui/useViewModel";
import type { FoundBooks } from "../find/BookSearchViewModel";
import styles from "./BarcodeScanPage.module.css";
import { OnlineSearchController } from "./OnlineSearchController";
import { scanWindow } from "./scanWindow";
import { useCodeScanner } from "./useCodeScanner";

declare module "@/ui/navigation/screens" {
  interface Screens {
    /** Closes with what a barcode led to, or because the reader would rather type the book in. */
    barcode_scan: { result: FoundBooks | "typeIn" };
  }
}

/** Looks through the camera for the barcode of a book. */
export default function BarcodeScanPage() {
  const page = usePage<"barcode_scan">();
  const [{ status }, search] = useViewModel(() => new OnlineSearchController());
  const video = useRef<HTMLVideoElement>(null);
  const width = useWidth(video);
  const failure = useCodeScanner(video, async (codes) => {
    const found = await search.read(codes);
    if (!found) return;
    returnToPage(page);
    page.close(found);
  });
  const frame = scanWindow(width);
  return (
    <div className={styles.page}>
      <video ref={video} className={styles.picture} muted playsInline />
      {!failure && width > 0 && <ScanFrameCornersPainter width={frame.width} height={frame.height} />}
      <div className={styles.shade} />
      <div className={styles.bar}>
        <PopButton />
      </div>
      <h1 id={page.titleId} className={styles.title}>
        {translate(failure ? "books.addMenu.barcode" : "barcodeScanning")}
      </h1>
      {status === "loading" && (
        <div className={styles.middle}>
          <FramedSpinner />
        </div>
      )}
      {failure && (
        <div className={styles.middle}>
          <p role="alert">
            {translate(failure === "forbidden" ? "permission.camera" : `barcodeScanning.${failure}`)}
          </p>
          <UnderlinedTextButton onTap={() => page.close("typeIn")}>
            {translate("books.newSearch.enter.title")}
          </UnderlinedTextButton>
        </div>
      )}
    </div>
  );
}
