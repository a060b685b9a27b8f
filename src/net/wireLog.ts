/** Names of fields, at any depth of a body, that could be used to get into an account or a connection. */
const SECRET = /(?:pwd|password|token)$|^(?:ext|oauthStr|loginCookie)$/i

/** Not logged, because they come too often. */
const noLogList = new Set([
  'WispwoldBattle.battleHandler.ping',
  'WispwoldBattle.battleHandler.fps',
  'WispwoldBattle.battleHandler.getServerTime',
  'connector.playerHandler.getCurrentTime',
  'BATTLE_BRO_FRAME',
  'BATTLE_UPDATE_STATUS',
])

/** `state` is a channel's proof of a login when it is a text; mails and rooms have numbers of that name. */
function isSecret(name: string, value: unknown): boolean {
  return Boolean(value) && (SECRET.test(name) || (name === 'state' && typeof value === 'string'))
}

/** A copy in which secrets are replaced by "***". */
export function withoutSecrets(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(withoutSecrets)
  if (typeof value !== 'object' || value === null) return value
  return Object.fromEntries(Object.entries(value).map(([name, field]) => [name, isSecret(name, field) ? '***' : withoutSecrets(field)]))
}

/** Logs the messages of the sockets on the console. */
export const wireLog = {
  on: true,

  write(kind: 'REQUEST:' | 'notify:' | 'EVENT:' | 'RESPONSE:', route: string | number, detail: string | number, body: unknown): void {
    if (!wireLog.on || noLogList.has(String(route))) return
    console.groupCollapsed(kind, route, detail)
    console.log(withoutSecrets(body))
    console.groupEnd()
  },
}
