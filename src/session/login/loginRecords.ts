/** The records of the login, in the forms that the servers need, and their answers. */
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

/** Flag of the loading view while the gate is asked. */
export const CONNECTING_FLAG = 'connect_server'
/** ms that a server may take for a step of the login before the player is told that it has failed. */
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

/** The player with all that he owns. */
export interface FullUserRecord extends UserRecord {
  /** s */
  loginTime: number
  roleData: Record<string, RoleRecord>
  packData: ItemRecord[]
}

export interface EntryReply {
  code?: number
  errMsg?: { freezedInfo?: Penalty }
  userInfo?: FullUserRecord
}

export function gateEntryBody(): object {
  const { uid, name, ext, sdkType, deviceName, deviceId, state, idCardState, appName } = ChannelFun.connectorEntryParam ?? {}
  const who = { uid, name, gameID: Config.gameID, ext, sdkType, deviceName, deviceId, qlpidraw: ChannelFun.getPidRaw(), state, idCardState, appName }
  return { ...who, ...account(), ...(app.isBrowser && { pwd: Config.pwd }), ...chosenPlatform() }
}

export function connectorEntryBody(): object {
  return { ...reloginBody(), ...chosenPlatform() }
}

export function reloginBody(): object {
  return { ...network(), ...ChannelFun.connectorEntryParam, ...account() }
}

export function reconnectBody(): object {
  const { accountID, isWhite, loginCookie, uid } = GlobalValue.userInfo
  const { sdkType, appName, phoneEmulator } = ChannelFun.connectorEntryParam ?? {}
  const channel = { gameID: Config.gameID, sdkType, qlpidraw: ChannelFun.getPidRaw(), pid: ChannelFun.getPid() }
  return { accountID, isWhite, ...channel, loginCookie: loginCookie || '', uid, appName, ...network(), phoneEmulator }
}

function network(): object {
  return { network: GlobalValue.getNetworkType4Collection(), netType: OpenTarnApi.getNetworkType() }
}

function account(): object {
  return { ...(Config.accountID > 0 && { accountID: Config.accountID }), ...(app.isBrowser && { pid: ChannelFun.getPid() }) }
}

function chosenPlatform(): object {
  return Config.serverPlatformType ? { selectPlatformType: Config.serverPlatformType } : {}
}
