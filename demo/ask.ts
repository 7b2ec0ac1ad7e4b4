/** Sends a JSON-RPC request as the app does. Returns the whole reply, or only the HTTP status when that is not 200. */
export async function ask(address: string, route: string, params: unknown, session = '') {
  const headers = { 'content-type': 'application/json', 'x-openerp-session-id': session };
  const body = JSON.stringify({ jsonrpc: '2.0', method: 'call', params });
  const reply = await fetch(address + route, { method: 'POST', headers, body });
  return reply.status === 200 ? reply.json() : reply.status;
}
