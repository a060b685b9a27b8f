/** How user ids are named in what servers send. */
const USER_ID = /[uU]ser(?:ID|Id)$|^(?:send|recv)Id$/

/** Servers send the ids of users as numbers or as text. Here they are text, so that they can be compared, whoever sent them; 0 stays "nobody". */
export function userIdsAsText(body: unknown): void {
  if (typeof body !== 'object' || body === null) return
  for (const [key, value] of Object.entries(body)) {
    if (typeof value === 'object') userIdsAsText(value)
    else if (typeof value === 'number' && value && USER_ID.test(key)) Reflect.set(body, key, String(value))
  }
}
