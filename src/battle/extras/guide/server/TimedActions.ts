/*
 * Keeps track of the box being opened and the teammate being rescued, and pushes their start, end
 * or cancellation. Requests start an action by writing to the shared state, and the server's
 * update then polls that state: a box ends by its progress, a rescue by the clock. A null
 * `boxEntity` and a `rescueFinishTime` of 0 mean that nothing is under way, so each ending has to
 * restore them.
 */
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntityType } from '#battle/define/EntityType'
import type { OpenBoxRequest, RescueRequest } from '#battle/define/requests'
import type { PushRows } from '#battle/extras/guide/server/PushRows'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import { GuideClientBattleRoute } from '#common/define/GuideClientBattleRoute'
import { MainNotes } from '#common/define/MainNotes'

/** A box with this progress, in percent, counts as open. */
const OPEN_PROGRESS = 99
const BY_MOVING = 2
const RESCUE_MS = 10_000

/** The actions of the hero that take some time: opening a box and rescuing a teammate. */
export class TimedActions {
  constructor(private readonly rows: PushRows) {}

  /** Called when the hero casts a skill or uses an item. */
  interrupt(): void {
    this.cancelOpenBox()
    this.docancelRescue()
  }

  // --- boxes

  openBox({ radian, boxId }: OpenBoxRequest): void {
    const { world, state } = this.rows
    // An unknown box is stored as null. The pushes below still go out, but there is then nothing
    // to finish or cancel.
    state.boxEntity = world.entity(boxId) ?? null
    world.emit('BATTLE_BRO_OPEN_BOX', { userID: world.userId, radian, boxId })
    this.rows.doEmitRoute('BATTLE_OPEN_BOX_SPEED', boxId)
  }

  /** Ends the opening when the box is open. `BoxSystem` advances the progress. */
  updateOpenBox(): void {
    const rows = this.rows
    const { world, state } = rows
    const box = state.boxEntity
    if (!box?.boxComp || box.boxComp.progress < OPEN_PROGRESS) return
    // Cleared before the pushes, so that the next update doesn't open the same box again.
    state.boxEntity = null
    if (box.type !== EntityType.CofferBox) world.emit('BATTLE_BRO_BOX_DISAPPEAR', { boxId: box.key })
    const found = rows.body('BATTLE_BRO_ITEM_APPEAR', box.key)
    // A negative coordinate in the row stands for the hero's own place, and x and y are checked
    // separately. With the hero at (30, 40), a row with (-1, 200) puts the item at (30, 200).
    if (found?.pos && found.pos.x < 0) found.pos.x = world.hero.positionComp.sceneX
    if (found?.pos && found.pos.y < 0) found.pos.y = world.hero.positionComp.sceneY
    rows.emit('BATTLE_BRO_ITEM_APPEAR', found)
    rows.emit('BATTLE_HERO_REMOVE_ITEM', rows.usersBody('BATTLE_HERO_REMOVE_ITEM', box.key))
    world.emit('BATTLE_BRO_OPEN_BOX_FINISH', { boxId: box.key, userID: world.userId })
  }

  checkMoveState(): void {
    if (this.rows.world.hero.roleMoveComp.isMove) this.cancelOpenBox()
  }

  cancelOpenBox(): void {
    const { world, state } = this.rows
    // Makes repeated calls harmless: `checkMoveState` comes here in every update while the hero
    // moves.
    if (!state.boxEntity) return
    world.emit('BATTLE_BRO_CANCEL_OPEN_BOX', { userID: world.userId, boxId: state.boxEntity.key, interruptType: BY_MOVING })
    state.boxEntity = null
    world.hero.displayComp.unflagAngleBool(CombatDefine.FORBID_ANGLE_BY_OPENBOX)
    if (world.hero.roleMoveComp.isMove) world.notify(MainNotes.CALC_MOVE_PATH)
  }

  // --- rescues

  /** Returns false if a rescue is under way already. */
  rescue({ targetHeroUid, radian }: RescueRequest): boolean {
    const rows = this.rows
    const { world, state } = rows
    if (state.rescueFinishTime) return false
    // A rescue begun at 1000 is due at 11000; at 10999 nothing happens yet.
    state.rescueFinishTime = world.passedTime + RESCUE_MS
    state.rescueHeroUid = String(targetHeroUid)
    rows.emit('BATTLE_BRO_RESCUE_START', rows.body('BATTLE_BRO_RESCUE_START', targetHeroUid), {
      startTime: world.passedTime,
      finishTime: state.rescueFinishTime,
      radian,
    })
    return true
  }

  updateresCueFinish(): void {
    const rows = this.rows
    // Both values are read before `resetRescue` empties them, because the pushes below still need
    // the hero's id.
    const { rescueFinishTime, rescueHeroUid: rescued } = rows.state
    if (!rows.isDue(rescueFinishTime)) return
    this.resetRescue()
    rows.doEmitRoute('BATTLE_BRO_REVIVE', rescued)
    // The row is looked up under a different name from the push that it is sent as.
    rows.emit('BATTLE_ATTRIBS_UPDATE', rows.body(GuideClientBattleRoute.BATTLE_ATTRIBS_UPDATE_START, rescued))
    rows.doEmitRoute('BATTLE_BRO_RESCUE_FINISH', rescued)
  }

  private docancelRescue(): void {
    const { world, state } = this.rows
    // The id is empty unless a rescue is under way, so casting or using an item at other times
    // sends no cancellation.
    if (state.rescueHeroUid) world.emit('BATTLE_BRO_RESCUE_CANCEL', { heroUid: world.hero.key, targetHeroUid: state.rescueHeroUid })
    this.resetRescue()
  }

  /**
   * Shared by the finished and the cancelled rescue. Without it `rescue` would refuse every later
   * request, as it takes any finish time other than 0 for a running rescue.
   */
  private resetRescue(): void {
    const { state } = this.rows
    state.rescueFinishTime = 0
    state.rescueHeroUid = ''
    state.routeCbFlagDic.delete(BattleServerRoute.rescue)
  }
}
