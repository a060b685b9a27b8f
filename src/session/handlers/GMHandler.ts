import type { FUNCTION_SWITCH } from '#common/define/Enums'
import { Toasts } from '#framework/ui/Toasts'
import { BaseMyHandler } from '#net/BaseMyHandler'
import { gmPushes } from '#session/handlers/gmPushes'
import type { Callback } from '#session/handlers/replies'
import { passReply, withoutMessage, withRefusal } from '#session/handlers/replies'

/** The player's report to which an action responds; null: there is none. */
type TipOffRid = string | number | null

const CALL = 'callingGMMethods'

/** Tools of the game managers. Penalties are in hours; -1: for ever. Their reasons have the form "reason@contact". */
export class GMHandler extends BaseMyHandler {
  static readonly instance = new GMHandler()
  protected override prefix = 'connector.GMHandler.'

  protected override initBroadcast(): void {
    for (const [name, listener] of Object.entries(gmPushes)) this.m_pClientPomelo?.Broadcast(name, listener)
  }

  /** `userID`: an id or a name. */
  cmdSearchUser(userID: string, callback?: Callback): void {
    this.sendClientRequest(CALL, { methods: 'searchUser', userID }, withoutMessage(callback))
  }

  cmdKickUser(userID: string, reason: string, tipOffRid: TipOffRid, callback?: Callback): void {
    this.call('kickUser', { userID, reason, tipOffRid }, callback)
  }

  cmdGagUser(userID: string, gagHour: number, gagReason: string, tipOffRid: TipOffRid, callback?: Callback): void {
    this.call('gagUser', { userID, gagHour, gagReason, tipOffRid }, callback)
  }

  /** Sends a penalty without hours, which ends the earlier one. */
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
      passReply(callback, reply)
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
