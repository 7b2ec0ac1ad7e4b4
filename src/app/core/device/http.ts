import { Injectable } from '@angular/core';
import { Capacitor, CapacitorCookies, CapacitorHttp } from '@capacitor/core';

export interface DeviceRequest {
  method: 'GET' | 'POST';
  url: string;
  headers: Record<string, string>;
  /** A JSON value, or the fields of a form: the Content-Type header decides how it is written. */
  body?: unknown;
  /** Answer the content as a `Blob` unless it is JSON. */
  bytes?: boolean;
}

export interface DeviceResponse {
  status: number;
  headers: Record<string, string>;
  /** Decoded when the answer's media type is JSON, else text, or a `Blob` when bytes were asked for. */
  data: unknown;
}

/** The phone's HTTP layer with its cookie store; in a browser, the page's own. */
@Injectable({ providedIn: 'root' })
export class DeviceHttp {
  async send({ method, url, headers, body, bytes }: DeviceRequest): Promise<DeviceResponse> {
    const responseType = bytes ? 'arraybuffer' : 'text';
    // A cookie of the server's own would keep a browser signed in after an exit: no script can clear it. For the sake of
    // its cache a browser would keep a question back until the same one, asked before, is answered.
    const webFetchExtra: RequestInit = { credentials: 'omit', cache: 'no-store' };
    const response = await CapacitorHttp.request({ method, url, headers, data: body, responseType, webFetchExtra });
    const type = Object.entries(response.headers).find(([name]) => name.toLowerCase() === 'content-type')?.[1] ?? '';
    // Bytes come as base64 text; JSON and the pages of failures never do.
    if (bytes && response.status < 400 && !type.includes('json')) {
      response.data = new Blob([Uint8Array.from(atob(response.data), (sign) => sign.charCodeAt(0))], { type });
    }
    return response;
  }

  async getCookie(url: string, key: string): Promise<string> {
    const cookies = await CapacitorCookies.getCookies({ url });
    return cookies[key] ?? '';
  }

  async setCookie(url: string, key: string, value: string): Promise<void> {
    // A browser takes the address for the cookie's domain and drops the cookie.
    await CapacitorCookies.setCookie({ url: Capacitor.isNativePlatform() ? url : '', key, value });
  }

  async clearCookies(url: string): Promise<void> {
    await CapacitorCookies.clearCookies({ url });
  }
}
