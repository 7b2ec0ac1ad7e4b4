import { Capacitor } from '@capacitor/core';

/** Whether a code can be scanned. A browser asks the user for its camera here; without one its scanner would open empty. */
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

/** The text of a QR code in front of the phone's camera; rejects when the user cancels. */
export async function scanCode(): Promise<string> {
  const { CapacitorBarcodeScanner, CapacitorBarcodeScannerTypeHint } = await import('@capacitor/barcode-scanner');
  const { ScanResult } = await CapacitorBarcodeScanner.scanBarcode({ hint: CapacitorBarcodeScannerTypeHint.QR_CODE });
  return ScanResult;
}
