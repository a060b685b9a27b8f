import type { FUNCTION_SWITCH } from '#common/define/Enums'
import { Toasts } from '#framework/ui/Toasts'
import { BaseMyHandler } from '#net/BaseMyHandler'
import { gmPushes } from '#session/handlers/gmPushes'
import type { Callback } from '#session/handlers/replies'
import { silently, tell, withRefusal } from '#session/handlers/replies'

/** The report that an action answers; null: it was the manager's own idea. */
type TipOffRid = string | number | null

const CALL = 'callingGMMethods'

/** Tools of the game managers. Penalties last hours, -1 for ever; their reasons are "reason@whom to ask". */
export class GMHandler extends BaseMyHandler {
  static readonly instance = new GMHandler()
  protected override prefix = 'connector.GMHandler.'

  protected override initBroadcast(): void {
    for (const [name, listener] of Object.entries(gmPushes)) this.m_pClientPomelo?.Broadcast(name, listener)
  }

  /** By id or by name. */
  cmdSearchUser(userID: string, callback?: Callback): void {
    this.sendClientRequest(CALL, { methods: 'searchUser', userID }, silently(callback))
  }

  cmdKickUser(userID: string, reason: string, tipOffRid: TipOffRid, callback?: Callback): void {
    this.call('kickUser', { userID, reason, tipOffRid }, callback)
  }

  cmdGagUser(userID: string, gagHour: number, gagReason: string, tipOffRid: TipOffRid, callback?: Callback): void {
    this.call('gagUser', { userID, gagHour, gagReason, tipOffRid }, callback)
  }

  /** A penalty without hours lifts the one before it. */
  cmdUnGagUser(userID: string, tipOffRid: TipOffRid, callback?: Callback): void {
    this.call('gagUser', { userID, tipOffRid }, callback)
  }

  cmdSealUser(userID: string, sealReason: string, sealHour: number, tipOffRid: TipOffRid, callback?: Callback): void {
    this.call('sealUser', { userID, sealHour, sealReason, tipOffRid }, callback)
  }

  cmdUnSealUser(userID: string, tipOffRid: TipOffRid, callback?: Callback): void {
    this.call('sealUser', { userID, tipOffRid }, callback)
  }

  cmdWarningUser(userID: string, reason: string, tipOffRid: TipOffRid, callback?: Callback): void {
    this.call('warningUser', { userID, reason, tipOffRid }, callback)
  }

  /** `data`: the players of the battle room that the manager is in. */
  cmdGetBattleUsers(callback?: Callback): void {
    this.call('getBattleUsers', {}, callback)
  }

  cmdEnterBattleRoom(callback?: Callback): void {
    this.call('enterBattleRoom', {}, callback)
  }

  cmdDismissBattleRoom(reason: string, tipOffRid: TipOffRid, callback?: Callback): void {
    this.call('dismissBattleRoom', { reason, tipOffRid }, callback)
  }

  cleanBattleRoomChat(callback?: Callback): void {
    this.sendClientRequest(CALL, { methods: 'cleanBattleRoomChat' }, (reply) => {
      tell(callback, reply)
      if (reply.code && reply.errMsg) Toasts.show('进入房间后，才能使用该功能')
    })
  }

  /** `data`: the reports against that player. */
  cleanSelectTipOff(userID: string, callback?: Callback): void {
    this.call('selectTipOff', { userID }, callback)
  }

  selectUserTableName(userID: string, callback?: Callback): void {
    this.sendClientRequest('callingMethods', { methods: 'selectUserTableName', userID }, withRefusal(callback))
  }

  /** `type` 1 switches off. `nationalType` 0: for the players in China, 1: for all others. */
  functionSwitch(ids: readonly FUNCTION_SWITCH[], type: number, nationalType: number, callback?: Callback): void {
    this.call('functionSwitch', { ids, type, nationalType }, callback)
  }

  private call(methods: string, fields: object, callback?: Callback): void {
    this.sendClientRequest(CALL, { methods, ...fields }, withRefusal(callback))
  }
}
