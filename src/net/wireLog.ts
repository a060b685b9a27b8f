/** Names of fields that open an account or a connection, wherever in a body they stand. */
const SECRETS = new Set(['pwd', 'password', 'token', 'ext', 'state', 'oauthStr', 'loginCookie', 'TencentToken'])

/** Too frequent to be read. */
const noLogList = new Set([
  'WispwoldBattle.battleHandler.ping',
  'WispwoldBattle.battleHandler.fps',
  'WispwoldBattle.battleHandler.getServerTime',
  'connector.playerHandler.getCurrentTime',
  'BATTLE_BRO_FRAME',
  'BATTLE_UPDATE_STATUS',
])

/** A copy without the secrets in it. Only texts are secrets: mails and rooms have numbers called `state`. */
export function withoutSecrets(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(withoutSecrets)
  if (typeof value !== 'object' || value === null) return value
  return Object.fromEntries(
    Object.entries(value).map(([name, field]) => [name, SECRETS.has(name) && typeof field === 'string' && field !== '' ? '***' : withoutSecrets(field)]),
  )
}

/** What passes over the sockets, on the console. */
export const wireLog = {
  on: true,

  write(kind: 'REQUEST:' | 'notify:' | 'EVENT:' | 'RESPONSE:', route: string | number, detail: string | number, body: unknown): void {
    if (!wireLog.on || noLogList.has(String(route))) return
    console.groupCollapsed(kind, route, detail)
    console.log(withoutSecrets(body))
    console.groupEnd()
  },
}
