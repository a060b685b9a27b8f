/** The bodies of the login's requests, and the servers' replies. */
import { ChannelFun } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { GlobalValue } from '#common/GlobalValue'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import type { RoleRecord } from '#models/RoleProxy'
import type { UserRecord } from '#models/UserProxy'
import type { ItemRecord } from '#models/vo/ItemInfo'
import type { Reply } from '#net/reply'
import { app } from '#platform/engine/App'
import type { Penalty } from '#session/SessionEndAlerts'

/** Flag of the loading view during the connection to the gate. */
export const CONNECTING_FLAG = 'connect_server'
/** A step of the login that takes longer has failed. */
export const STEP_TIMEOUT_MS = 20_000

export interface GateReply extends Reply {
  oauthStr: string
  norMalNotice?: string
  isBusy?: boolean
  stopNotice?: string
}

/** The connector to which the gate sends the player. */
export interface Assignment extends Reply {
  host: string
  port: string | number
  token: string
  stopNotice?: string
}

/** The player's record, with his roles and items. */
export interface FullUserRecord extends UserRecord {
  /** s */
  loginTime: number
  roleData: Record<string, RoleRecord>
  packData: ItemRecord[]
}

/**
 * Doesn't extend `Reply`, because `errMsg` is an object here and not text. `freezedInfo` comes
 * with the codes for a sealed or kicked account.
 */
export interface EntryReply {
  code?: number
  errMsg?: { freezedInfo?: Penalty }
  userInfo?: FullUserRecord
}

/**
 * Picks single fields from the channel's parameters, so the connector's token is not sent to the
 * gate. The password is added in browsers only.
 */
export function gateEntryBody(): object {
  const { uid, name, ext, sdkType, deviceName, deviceId, state, idCardState, appName } = ChannelFun.connectorEntryParam ?? {}
  const channelAccount = { uid, name, gameID: Config.gameID, ext, sdkType, deviceName, deviceId, qlpidraw: ChannelFun.getPidRaw(), state, idCardState, appName }
  return { ...channelAccount, ...accountFields(), ...(app.isBrowser && { pwd: Config.pwd }), ...platformFields() }
}

export function connectorEntryBody(): object {
  return { ...reloginBody(), ...platformFields() }
}

/**
 * Passes on all the channel's parameters, including the token. The account fields come last, so
 * that they win over parameters of the same name.
 */
export function reloginBody(): object {
  return { ...networkFields(), ...ChannelFun.connectorEntryParam, ...accountFields() }
}

/**
 * Needs `GlobalValue.userInfo`, so it can be called only after a login. The session is identified
 * by its `loginCookie` instead of the token, and `uid` is the one from the user's record.
 */
export function reconnectBody(): object {
  const { accountID, isWhite, loginCookie, uid } = GlobalValue.userInfo
  const { sdkType, appName, phoneEmulator } = ChannelFun.connectorEntryParam ?? {}
  const channel = { gameID: Config.gameID, sdkType, qlpidraw: ChannelFun.getPidRaw(), pid: ChannelFun.getPid() }
  return { accountID, isWhite, ...channel, loginCookie: loginCookie || '', uid, appName, ...networkFields(), phoneEmulator }
}

function networkFields(): object {
  return { network: GlobalValue.getNetworkType4Collection(), netType: OpenTarnApi.getNetworkType() }
}

/**
 * Spreading `false` adds nothing, so a field without a value is left out altogether: with
 * `accountID` 7 in a browser the result has `accountID` and `pid`, with 0 only `pid`.
 */
function accountFields(): object {
  return { ...(Config.accountID > 0 && { accountID: Config.accountID }), ...(app.isBrowser && { pid: ChannelFun.getPid() }) }
}

/**
 * Without a platform type the key is missing, rather than sent empty.
 */
function platformFields(): object {
  return Config.serverPlatformType ? { selectPlatformType: Config.serverPlatformType } : {}
}
