/*
 * Turns what controls, scripts and widgets ask for into messages on the battle link. Most methods
 * shape a body and pass it to RequestSyncFrame; those that the simulation has to hear as well go
 * through `requestBoth` or call addGuideClientBattleData themselves. Replies return through
 * callbacks, where a missing or zero `code` counts as acceptance, and `onAccepted` puts the steps
 * that depend on it in front of the caller's callback. The class holds no state of its own:
 * wind-ups, answer timers and counters belong to the link, its skills and the model.
 */
import { guideClientBattle, isHumanFirstGame, isHumanGuide } from '#battle/context/battleKind'
import { CombatApi } from '#battle/context/CombatApi'
import { checkIsMyControlHero, logAction } from '#battle/context/player'
import { ATGuideDefine } from '#battle/define/ATGuideDefine'
import type { PickItemType } from '#battle/define/BattleEnums'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { PushName } from '#battle/define/pushes'
import type { ChatRequest, MinimapSignal, OpenBoxByItemRequest, OpenBoxRequest, PingRecord, RescueRequest, UseItemRequest } from '#battle/define/requests'
import type { Id } from '#battle/define/snapshot'
import { notify } from '#battle/link/common'
import { Topic } from '#battle/link/Topic'
import { BattleServerRoute as Route } from '#common/define/BattleServerRoute'
import type { clientCommHandleOperEnums } from '#common/define/Enums'
import { BattleChatChannel, BattleLikeType, CustomizeType, LogId, VoiceType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { Toasts } from '#framework/ui/Toasts'
import type { ReplyFn } from '#net/reply'
import { LOST } from '#net/reply'
import { now, wallNow } from '#platform/engine/time'

type Callback = ReplyFn | null

/** The requests of controls, scripts and widgets, except those about moves, skills and scene elements. */
export class Requests extends Topic {
  // --- doors

  openDoor(doorId: string, callback?: Callback): void {
    logAction(LogId.Log_1005, '开门')
    // The last argument names a push for the simulation only. The request to the server goes out
    // without it.
    this.requestBoth(Route.openDoor, { doorId }, callback, 'BATTLE_BOR_OPEN_DOOR_FINISH')
  }

  closeDoor(doorId: string, callback?: Callback): void {
    logAction(LogId.Log_1005, '关门')
    this.requestBoth(Route.closeDoor, { doorId }, callback, 'BATTLE_BRO_CLOSE_DOOR_FINISH')
  }

  // --- items

  useItem(itemUid: Id, use?: UseItemRequest | null, callback?: Callback): void {
    // Without a socket object nothing happens at all: no wind-up is broken, no timer starts and
    // the callback is never called.
    if (!this.link.m_pBattleScoket) return
    // `itemId` stands after the spread, so it wins over one in `use`. Spreading null or undefined
    // adds nothing.
    const request = { ...use, itemId: Number(itemUid) }
    this.model.removeControlEndTime()
    this.link.skills.useItemBreak()
    // Started before the request goes out, because the reply handler needs the handle. A refused
    // reply cancels it just as an accepted one does.
    const waiting = this.link.startAnswerTimer()
    logAction(LogId.Log_1010, request.id)
    this.requestBoth(Route.useItem, request, (reply) => {
      this.link.scope.cancel(waiting)
      callback?.(reply)
      // The caller's callback has already run when the listeners hear of the success, and a
      // refusal isn't announced to them.
      if (!reply.code) notify(ATGuideDefine.AT_GUIDE_USE_ITEM_SUCCESS, request)
    })
  }

  cancelUseItem(body?: object | null): void {
    this.requestBoth(Route.cancelUseItem, body ?? {})
  }

  finishEnergyStorageItem(body: { radian: number }): void {
    this.requestBoth(Route.finishEnergyStorageItem, body)
  }

  /** `itemId` is the item's row. The kind isn't sent, because the server decides between picking up and exchanging by itself. */
  pickItem(key: Id, itemId: number, _kind?: PickItemType, callback?: Callback): void {
    // The server gets the key as a number, while the row in `itemId` stays on the client and only
    // selects the explanation shown after success.
    this.link.RequestSyncFrame(Route.pickItem, { itemId: Number(key) }, (reply) => {
      callback?.(reply)
      // Refused tries count, too: the player knows the list by then.
      if (isHumanFirstGame()) this.model.pickItemNum++
      // A refused pick-up neither finishes a guide step nor opens the explanation.
      if (reply.code) return
      if (isHumanGuide()) notify(MainNotes.GUIDE_STEP_FINISH)
      this.link.getSetUICompDataByKey(EcsDefine.HUD_ITEM_USE_EXPLAIN_UI, { id: itemId })
    })
    // Runs right after the sending, without waiting for the reply. `requestBoth` doesn't fit,
    // because the simulation gets the key unconverted.
    this.link.addGuideClientBattleData(Route.pickItem, { itemId: key })
  }

  dropItem(itemUid: Id, callback?: Callback): void {
    this.link.RequestSyncFrame(Route.dropItem, { itemId: Number(itemUid) }, callback)
  }

  moveKey(sourcePos: number, targetPos: number, callback?: Callback): void {
    this.link.RequestSyncFrame(Route.moveKey, { sourcePos, targetPos }, callback)
  }

  /**
   * The uid goes out as given, without the conversion to a number that `dropItem` makes.
   */
  seeKeyItem(itemUid: Id, callback?: Callback): void {
    this.link.RequestSyncFrame(Route.seeKeyItem, { itemUid }, callback)
  }

  // --- boxes, rescues, traps

  openBox({ radian, boxId }: OpenBoxRequest, callback?: Callback): void {
    this.requestBoth(Route.openBox, { radian, boxId: Number(boxId) }, this.endingWindUp(callback))
  }

  openBoxByItem(request: OpenBoxByItemRequest, callback?: Callback): void {
    this.link.RequestSyncFrame(Route.openBoxByItem, request, this.endingWindUp(callback))
  }

  cancelOpenBox(boxId: Id): void {
    this.requestBoth(Route.cancelOpenBox, { boxId: Number(boxId) })
  }

  rescue(request: RescueRequest, callback?: Callback): void {
    // Two wrappers are nested here. On acceptance the log entry comes first, then the end of the
    // wind-up, then the caller's callback; on a refusal only the callback runs.
    const onReply = onAccepted(() => logAction(LogId.Log_1034), this.endingWindUp(callback))
    this.link.RequestSyncFrame(Route.rescue, request, onReply)
    // Called directly because `requestBoth` has no way to pass the fourth argument. The undefined
    // in front of it means that no echo is named.
    this.link.addGuideClientBattleData(Route.rescue, request, undefined, true)
  }

  dismantleEffect(effectUid: Id, request?: { radian?: number } | null, callback?: Callback): void {
    this.link.RequestSyncFrame(Route.handleEffect, { ...request, effectUid }, this.endingWindUp(callback))
  }

  // --- what the player has seen

  knowFiveElem(userID: Id): void {
    // In a guide battle on the client nothing is sent.
    if (!guideClientBattle()) this.link.NotifySyncFrame(Route.knowFiveElem, { userID })
  }

  recordColor(coffer: { boxId: Id }): void {
    this.link.RequestSyncFrame(Route.recordColor, coffer)
  }

  recordEscapeDoor(door: { boxId: Id }): void {
    this.link.RequestSyncFrame(Route.recordEscapeDoor, door)
  }

  /** `id` is the element's row. */
  touchSceneElement(id: number): void {
    this.link.RequestSyncFrame(Route.touchSceneElement, { id })
  }

  /** Reports whom an eliminated player watches from now on. */
  substitute(followed: { userID: Id }): void {
    this.link.RequestSyncFrame(Route.substitute, followed)
  }

  // --- talk

  /** Every message is sent to everybody. The receivers ignore those of another camp. */
  broadcastChannel(line: ChatRequest): void {
    if (!this.canSpeak()) return
    // `type` follows the spread, so a channel in `line` is overwritten. The reply is examined only
    // for a lost connection; any other refusal stays silent.
    this.requestBoth(Route.broadcastChannel, { ...line, type: BattleChatChannel.Entire }, ({ code }) => {
      if (code === LOST) Toasts.show('网络中断，刚才的发言可能没有发出')
    })
  }

  broadcastMinimap(signal: MinimapSignal): void {
    // Unlike chat, a signal is dropped without a toast. If no entity is viewed, the optional chain
    // gives undefined and the signal may pass.
    if (GlobalValue.isInSettlement || CombatApi.viewEntity?.attributeComp?.isDie) return
    if (checkIsMyControlHero(CombatApi.controlEntity?.key)) this.requestBoth(Route.broadcastMinimap, signal)
  }

  useSticker(customizeID: number): void {
    if (this.canSpeak()) this.link.RequestSyncFrame(Route.useSticker, { customizeType: CustomizeType.sticker, customizeID })
  }

  useSprayPaint(customizeID: number): void {
    if (this.canSpeak()) this.link.RequestSyncFrame(Route.useSprayLacquer, { customizeType: CustomizeType.sprayPaint, customizeID })
  }

  behaviorLike(userID: Id, likeType = BattleLikeType.LIKE): void {
    this.link.RequestSyncFrame(Route.behaviorLike, { userID, likeType })
  }

  changeVoiceStatus(kind: VoiceType, status: number): void {
    // Any kind other than Micro is sent as the loudspeaker.
    this.link.RequestSyncFrame(Route.changeVoiceStatus, { voiceType: kind === VoiceType.Micro ? 'microphone' : 'loudspeaker', status })
  }

  /** `flag`: 1 mutes the player, 0 ends that. */
  shieldVoice(shieldUserID: Id, flag: number): void {
    this.link.RequestSyncFrame(Route.shieldVoice, { shieldUserID, flag })
  }

  clientCommHandle(oper: clientCommHandleOperEnums, clientdata?: object): void {
    this.link.RequestSyncFrame(Route.clientCommHandle, { oper, clientdata })
  }

  // --- the quality of the connection

  /** The callback gets the engine times at which the ping was sent and answered. It isn't called if the connection was lost. */
  ping(callback: (sentAt: number, receivedAt: number) => void, shown?: Partial<PingRecord> | null): void {
    const sentAt = now()
    this.link.RequestSyncFrame(Route.ping, shown, ({ code, revTime }) => {
      // `revTime` is wall time and has to be moved to the engine clock. With now() at 5000,
      // wallNow() at 90080 and `revTime` at 90050, the reply is 30 old, so 4970 is reported. The
      // delay between arrival and this callback is thus not counted as ping. Without `revTime` the
      // present moment is used.
      if (code !== LOST) callback(sentAt, revTime ? now() - (wallNow() - revTime) : now())
    })
  }

  /**
   * The default is evaluated at each call, so it follows the current socket and is undefined while
   * there is none.
   */
  clientPing(ping: readonly number[], scoketType = this.link.m_pBattleScoket?.scoketType): void {
    this.link.RequestSyncFrame(Route.clientPing, { ping, scoketType })
  }

  sendFps(num: number): void {
    this.link.RequestSyncFrame(Route.fps, { num })
  }

  /** Called when the signal indicator changes its level. */
  pingCollect(ping: number, fps: number): void {
    this.clientPing([ping])
    this.sendFps(fps)
  }

  useNetWork(id: number): void {
    this.link.RequestSyncFrame(Route.useNetWork, { id })
  }

  /** Sends a request to the server, and to the simulation that replaces it in a battle without a server. */
  private requestBoth(route: string, msg: object, callback?: Callback, echo?: PushName): void {
    // The callback travels only with the server's request and the echo only with the simulation's
    // copy, so neither side gets both.
    this.link.RequestSyncFrame(route, msg, callback)
    this.link.addGuideClientBattleData(route, msg, echo)
  }

  /** Adds to the callback: if the server accepts, it has also interrupted the hero's wind-up. */
  private endingWindUp(callback?: Callback): ReplyFn {
    return onAccepted(() => this.link.skills.operateBreaksinging(), callback)
  }

  private canSpeak(): boolean {
    // Has a side effect: a refusal shows the toast, so ask only when something is about to be
    // sent. A guide battle needs no connection, but the socket object must exist there, too.
    const socket = this.link.m_pBattleScoket
    const canSpeak = socket !== undefined && (socket.isConnected() || guideClientBattle())
    if (!canSpeak) Toasts.show('网络断开，发送失败')
    return canSpeak
  }
}

/**
 * `step` runs before the callback and only on acceptance, whereas the callback gets refused
 * replies as well. Callers rely on this order when they nest wrappers.
 */
function onAccepted(step: () => void, callback?: Callback): ReplyFn {
  return (reply) => {
    if (!reply.code) step()
    callback?.(reply)
  }
}
