import { DeviceRequest, DeviceResponse } from '../device/http';

/** For tests: the phone's HTTP with a server behind it that answers what it is told to, and fails at all else. */
export class FakeServer {
  /** A result or `{ error }`, or what makes one of the params, by route; model calls by "model method". */
  answers: Record<string, unknown> = {};
  readonly requests: { route: string; params: unknown }[] = [];
  /** In the phone's cookie store, which takes it but does not tell it. */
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
  setCookie = async (_url: string, _key: string, value: string) => void (this.session = value);
  clearCookies = async () => void (this.session = '');

  /** What the requests to a route held: params or form fields. */
  sentTo(route: string): unknown[] {
    return this.requests.filter((request) => request.route === route).map(({ params }) => params);
  }
}
