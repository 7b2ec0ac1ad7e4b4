import { Capacitor } from '@capacitor/core';

/** Whether the app may use a camera. In a browser, which may have none, the scanner would otherwise open an empty box. */
export async function hasCamera(): Promise<boolean> {
  if (Capacitor.isNativePlatform()) return true;
  try {
    const camera = await navigator.mediaDevices.getUserMedia({ video: true });
    camera.getTracks().forEach((track) => track.stop());
    return true;
  } catch {
    return false;
  }
}

/** Scans a QR code with the camera and resolves with its text; rejects when the user cancels or has refused the camera. */
export async function scanCode(): Promise<string> {
  const { CapacitorBarcodeScanner, CapacitorBarcodeScannerTypeHint } = await import('@capacitor/barcode-scanner');
  const { ScanResult } = await CapacitorBarcodeScanner.scanBarcode({ hint: CapacitorBarcodeScannerTypeHint.QR_CODE });
  return ScanResult;
}

/** Whether a scan has failed because the user doesn't allow the app to use the camera. */
export const isCameraRefused = (error: unknown): boolean =>
  (Object(error) as { code?: string }).code === 'OS-PLUG-BARC-0007';
