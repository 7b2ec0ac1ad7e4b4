import { DeviceRequest, DeviceResponse } from '../device/http';

/** For tests: stands in for `DeviceHttp`. Requests without an entry in `answers` fail with status 500. */
export class FakeServer {
  /** By route, or "model method" for model calls: a result, `{ error }`, or a function that returns one. */
  answers: Record<string, unknown> = {};
  readonly requests: { route: string; params: unknown }[] = [];
  /** The session cookie. As on a phone, it is stored but `getCookie` doesn't return it. */
  session = '';

  async send({ url, body }: DeviceRequest): Promise<DeviceResponse> {
    const { params = body } = Object(body);
    const { pathname } = new URL(url);
    const route = pathname.endsWith('/call_kw') ? `${params.model} ${params.method}` : pathname;
    this.requests.push({ route, params });
    const answer = this.answers[route];
    const result = await (typeof answer === 'function' ? answer(params) : answer);
    this.session = Object(result).session_id ?? this.session;
    const data = Object(result).error ? result : { result };
    return { status: result === undefined ? 500 : 200, headers: {}, data };
  }

  getCookie = async () => '';
  setCookie = async (_url: string, key: string, value: string) => {
    if (key === 'session_id') this.session = value;
  };
  deleteCookie = async () => void (this.session = '');

  /** The params or form fields of each request to a route. */
  sentTo(route: string): unknown[] {
    return this.requests.filter((request) => request.route === route).map(({ params }) => params);
  }
}
