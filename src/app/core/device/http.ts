import { Injectable } from '@angular/core';
import { Capacitor, CapacitorCookies, CapacitorHttp } from '@capacitor/core';
import { isIphone } from './app';

export interface DeviceRequest {
  method: 'GET' | 'POST';
  url: string;
  headers: Record<string, string>;
  /** A JSON value or the fields of a form; encoded according to the Content-Type header. */
  body?: unknown;
  /** Return the content as a `Blob` unless it is JSON. */
  bytes?: boolean;
  /** Milliseconds after which the caller stops waiting. */
  timeout: number;
}

export interface DeviceResponse {
  status: number;
  headers: Record<string, string>;
  /** Parsed if the media type is JSON; otherwise a text, or a `Blob` if `bytes` was set. */
  data: unknown;
}

/** Requests and cookies through the phone's own HTTP layer; in a browser through `fetch`. */
@Injectable({ providedIn: 'root' })
export class DeviceHttp {
  async send({ method, url, headers, body, bytes, timeout }: DeviceRequest): Promise<DeviceResponse> {
    const responseType = bytes ? 'arraybuffer' : 'text';
    // A phone would keep an abandoned request for at least ten minutes, and an iPhone has only four connections to a
    // server. The extra second leaves the error to the caller. Android ignores numbers with a fraction.
    const readTimeout = Math.ceil(timeout) + 1000;
    // Android tries the server's addresses one after another, each for the whole time. An iPhone takes this for the longest
    // time without any data.
    const connectTimeout = isIphone() ? readTimeout : Math.min(readTimeout, 16_000);
    // `omit`: with the server's cookie, which no script can delete, a browser would stay signed in after a logout.
    // `no-store`: with its cache, a browser delays a request until an earlier identical one has ended.
    const webFetchExtra: RequestInit = { credentials: 'omit', cache: 'no-store' };
    const response = await CapacitorHttp.request({
      ...{ method, url, headers, data: body, responseType, webFetchExtra, connectTimeout, readTimeout },
    });
    const type = Object.entries(response.headers).find(([name]) => name.toLowerCase() === 'content-type')?.[1] ?? '';
    // Bytes arrive as base64 text; JSON and error pages don't.
    if (bytes && response.status < 400 && !type.includes('json')) {
      const text = atob(response.data);
      // `Uint8Array.from(text)` would create a string for each character, which takes far more time and memory.
      const content = Uint8Array.from({ length: text.length }, (_, place) => text.charCodeAt(place));
      response.data = new Blob([content], { type });
    }
    return response;
  }

  async getCookie(url: string, key: string): Promise<string> {
    const cookies = await CapacitorCookies.getCookies({ url });
    return cookies[key] ?? '';
  }

  async setCookie(url: string, key: string, value: string): Promise<void> {
    // In a browser the plugin would use the address as the cookie's domain, and the browser would reject the cookie.
    await CapacitorCookies.setCookie({ url: Capacitor.isNativePlatform() ? url : '', key, value, path: '/' });
  }

  async deleteCookie(url: string, key: string): Promise<void> {
    if (Capacitor.isNativePlatform()) {
      await CapacitorCookies.deleteCookie({ url, key });
      // Android copies the server's cookies to the app's own address, from which `getCookie` reads them.
      return CapacitorCookies.deleteCookie({ key });
    }
    // In a browser, the plugin deletes only cookies for the path of the current page.
    await CapacitorCookies.setCookie({ key, value: '', expires: new Date(0).toUTCString() });
  }
}
