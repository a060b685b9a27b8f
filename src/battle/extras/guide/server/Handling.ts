/*
 * Keeps track of the two lengthy actions that other actions can break off. An open box is held in
 * `state.boxEntity` until its progress is full, the hero moves or something interrupts; a rescue
 * is held as a finish time and the uid of the rescued hero. The update methods have to be called
 * regularly, as they alone notice that a box or a rescue is finished. Each ending clears the
 * state, so it is reported once.
 */
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntityType } from '#battle/define/EntityType'
import type { OpenBoxRequest, RescueRequest } from '#battle/define/requests'
import type { Stage } from '#battle/extras/guide/server/Stage'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import { GuideClientBattleRoute } from '#common/define/GuideClientBattleRoute'
import { MainNotes } from '#common/define/MainNotes'

/** Percent. */
const OPEN = 99
const BY_MOVING = 2
const RESCUE_TIME = 10_000

/** What takes the hero's hands: opening a box, and rescuing a teammate. */
export class Handling {
  constructor(private readonly stage: Stage) {}

  /** Called when the hero casts a skill or uses an item. */
  interrupt(): void {
    this.cancelOpenBox()
    this.docancelRescue()
  }

  // --- boxes

  openBox({ radian, boxId }: OpenBoxRequest): void {
    const { world, state } = this.stage
    // An unknown box leaves null here, so there is nothing to finish or cancel later, though both
    // pushes still go out.
    state.boxEntity = world.entity(boxId) ?? null
    world.emit('BATTLE_BRO_OPEN_BOX', { userID: world.userId, radian, boxId })
    this.stage.doEmitRoute('BATTLE_OPEN_BOX_SPEED', boxId)
  }

  /** The box system raises the progress. */
  updateOpenBox(): void {
    const stage = this.stage
    const { world, state } = stage
    const box = state.boxEntity
    if (!box?.boxComp || box.boxComp.progress < OPEN) return
    // Cleared before the pushes, so `checkMoveState` finds no box to cancel later in the same
    // update.
    state.boxEntity = null
    if (box.type !== EntityType.CofferBox) world.emit('BATTLE_BRO_BOX_DISAPPEAR', { boxId: box.key })
    const found = stage.body('BATTLE_BRO_ITEM_APPEAR', box.key)
    // A negative coordinate in the row stands for the hero's own, each axis by itself: x -1 and y
    // 40 put the item at the hero's x and at 40.
    if (found?.pos && found.pos.x < 0) found.pos.x = world.hero.positionComp.sceneX
    if (found?.pos && found.pos.y < 0) found.pos.y = world.hero.positionComp.sceneY
    stage.emit('BATTLE_BRO_ITEM_APPEAR', found)
    stage.emit('BATTLE_HERO_REMOVE_ITEM', stage.usersBody('BATTLE_HERO_REMOVE_ITEM', box.key))
    world.emit('BATTLE_BRO_OPEN_BOX_FINISH', { boxId: box.key, userID: world.userId })
  }

  checkMoveState(): void {
    if (this.stage.world.hero.roleMoveComp.isMove) this.cancelOpenBox()
  }

  /**
   * Does nothing without an open box, so callers needn't check. The push gives moving as the
   * reason even if a cast, an item or the player's request is the cause.
   */
  cancelOpenBox(): void {
    const { world, state } = this.stage
    if (!state.boxEntity) return
    world.emit('BATTLE_BRO_CANCEL_OPEN_BOX', { userID: world.userId, boxId: state.boxEntity.key, interruptType: BY_MOVING })
    // Has to follow the push, which still reads the box's key.
    state.boxEntity = null
    world.hero.displayComp.unflagAngleBool(CombatDefine.FORBID_ANGLE_BY_OPENBOX)
    // The hero's direction was blocked until the line above, so a hero who is already moving needs
    // his path worked out again.
    if (world.hero.roleMoveComp.isMove) world.notify(MainNotes.CALC_MOVE_PATH)
  }

  // --- rescues

  /** false: one is under way. */
  rescue({ targetHeroUid, radian }: RescueRequest): boolean {
    const stage = this.stage
    const { world, state } = stage
    // The running rescue stays as it is; a second request can neither restart nor redirect it.
    if (state.rescueFinishTime) return false
    state.rescueFinishTime = world.now + RESCUE_TIME
    state.rescueHeroUid = String(targetHeroUid)
    stage.emit('BATTLE_BRO_RESCUE_START', stage.body('BATTLE_BRO_RESCUE_START', targetHeroUid), {
      startTime: world.now,
      finishTime: state.rescueFinishTime,
      radian,
    })
    return true
  }

  updateresCueFinish(): void {
    const stage = this.stage
    // The uid is taken out first because `forgetRescue` empties it, and the three pushes below
    // still need it.
    const { rescueFinishTime, rescueHeroUid: rescued } = stage.state
    if (!stage.isDue(rescueFinishTime)) return
    this.forgetRescue()
    stage.doEmitRoute('BATTLE_BRO_REVIVE', rescued)
    stage.emit('BATTLE_ATTRIBS_UPDATE', stage.body(GuideClientBattleRoute.BATTLE_ATTRIBS_UPDATE_START, rescued))
    stage.doEmitRoute('BATTLE_BRO_RESCUE_FINISH', rescued)
  }

  private docancelRescue(): void {
    const { world, state } = this.stage
    // An empty uid means that there is no rescue, so an interruption without one sends nothing.
    if (state.rescueHeroUid) world.emit('BATTLE_BRO_RESCUE_CANCEL', { heroUid: world.hero.key, targetHeroUid: state.rescueHeroUid })
    this.forgetRescue()
  }

  /**
   * Shared by finishing and cancelling. The finish time of 0 lets `rescue` accept the next
   * request, and the empty uid keeps `docancelRescue` from reporting an old one.
   */
  private forgetRescue(): void {
    const { state } = this.stage
    state.rescueFinishTime = 0
    state.rescueHeroUid = ''
    state.routeCbFlagDic.delete(BattleServerRoute.rescue)
  }
}
