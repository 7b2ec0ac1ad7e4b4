/** Whether HTML contains anything: the server's editor stores an empty line for an empty field. */
export const hasText = (html?: string | false): html is string => !!html && !/^(false|\s*|<p><br><\/p>)$/.test(html);
