const FORMATS = ["ean_13", "qr_code"] as const;

interface Detector {
  detect: (picture: HTMLCanvasElement) => Promise<{ rawValue: string }[]>;
}

interface DetectorClass {
  new (options: { formats: string[] }): Detector;
  getSupportedFormats(): Promise<string[]>;
}

/** What the barcodes of books and QR codes say, by the browser's own reader, or by one that comes when it is needed. */
export async function openBarcodeReader(): Promise<(picture: HTMLCanvasElement) => Promise<string[]>> {
  const own = await ownDetector();
  let detector = own ?? (await loadDetector());
  return async (picture) => {
    const codes = await detector.detect(picture).catch(async (error) => {
      // Some phones have a reader in name only.
      if (detector !== own) throw error;
      detector = await loadDetector();
      return detector.detect(picture);
    });
    return codes.map(({ rawValue }) => rawValue);
  };
}

async function ownDetector(): Promise<Detector | undefined> {
  const { BarcodeDetector } = globalThis as { BarcodeDetector?: DetectorClass };
  const known = (await BarcodeDetector?.getSupportedFormats().catch(() => [])) ?? [];
  return FORMATS.every((format) => known.includes(format))
    ? new BarcodeDetector!({ formats: [...FORMATS] })
    : undefined;
}

async function loadDetector(): Promise<Detector> {
  const [{ BarcodeDetector, prepareZXingModule }, { default: engine }] = await Promise.all([
    import("barcode-detector/ponyfill"),
    import("zxing-wasm/reader/zxing_reader.wasm?url"),
  ]);
  // It would fetch its engine from a server of somebody else.
  await prepareZXingModule({ overrides: { locateFile: () => engine }, fireImmediately: true });
  return new BarcodeDetector({ formats: [...FORMATS] });
}
