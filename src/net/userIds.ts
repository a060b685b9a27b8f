/** Names of fields that hold user ids. */
const USER_ID = /[uU]ser(?:ID|Id)$|^(?:send|recv)Id$/

/** Converts the user ids of a body to text, because some servers send them as numbers. 0 stays, for "nobody". */
export function userIdsAsText(body: unknown): void {
  if (typeof body !== 'object' || body === null) return
  for (const [key, value] of Object.entries(body)) {
    if (typeof value === 'object') userIdsAsText(value)
    else if (typeof value === 'number' && value && USER_ID.test(key)) Reflect.set(body, key, String(value))
  }
}
