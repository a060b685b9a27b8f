/*
 * Handles picked-up items and one chargeable item from touch to release. `useItem` stores the
 * item's id in `state.itemId` and starts the charge; `finishEnergyStorageItem` or `cancelUseItem`
 * reads that id for its table rows and sets it back to 0. Two timers in the shared state,
 * `endEnergyStorage` and `effectEndFrame`, are polled from outside: one cancels a charge held too
 * long, the other ends the effect of a use. The count of uses falls only after a release that is
 * aimed well enough.
 */
import type { UseItemRequest } from '#battle/define/requests'
import type { Id } from '#battle/define/snapshot'
import type { PushRows } from '#battle/extras/guide/server/PushRows'
import type { TimedActions } from '#battle/extras/guide/server/TimedActions'
import { pointAlong } from '#battle/frames/displacement'
import { Config } from '#common/Config'
import { GuideClientBattleRoute as Row } from '#common/define/GuideClientBattleRoute'

/** Uid of the only item that the player can use in a tutorial. */
const USABLE_UID = '20005'
const MAX_CHARGE_MS = 10_000
const COOL_DOWN_MS = 10_000
/** Shorter than a frame, so that the effect ends with the next one. */
const EFFECT_MS = 9
/** How far beside the target the player may aim. Generous, because he does it for the first time. */
const MAX_ERROR = Math.PI / 6

/** The picking up of items, and the tutorial's item. It is charged while the player holds his finger on it, and used when he lifts the finger. */
export class ChargedItem {
  constructor(
    private readonly rows: PushRows,
    private readonly actions: TimedActions,
  ) {}

  /**
   * The item disappears from the scene even if the table has no row that adds it to the bag.
   */
  pickItem(request: { itemId: Id }): void {
    const rows = this.rows
    rows.emit('BATTLE_HERO_ADD_ITEM', rows.body('BATTLE_HERO_ADD_ITEM', request.itemId), { userID: rows.world.userId })
    rows.world.emit('BATTLE_BRO_ITEM_DISAPPEAR', request)
  }

  useItem({ id = 0 }: UseItemRequest): void {
    // The count is that of the usable item, whichever id the request carries. With none left the
    // request does nothing and doesn't interrupt a box or rescue.
    if (!this.hasUses) return
    const rows = this.rows
    const { world, state } = rows
    state.itemId = id
    for (const status of rows.list(Row.BATTLE_USEITEM_ADD_STATUS, id)) rows.emit('BATTLE_ADD_STATUS', rows.statusBody('BATTLE_ADD_STATUS', status))
    const charge = rows.body('BATTLE_BEGIN_ITEM_ENERGY_STORAGE', id)
    // Without a charge row no new time limit is set, and the push below is not sent either.
    if (charge) state.endEnergyStorage = world.passedTime + MAX_CHARGE_MS
    rows.emit('BATTLE_BEGIN_ITEM_ENERGY_STORAGE', charge, { energyStorageStartTime: world.passedTime, energyStorageTimeoutTime: state.endEnergyStorage })
    this.actions.interrupt()
  }

  finishEnergyStorageItem({ radian }: { radian: number }): void {
    if (!this.hasUses) return
    const rows = this.rows
    const { itemId } = rows.state
    rows.emit('BATTLE_USE_ITEM', rows.usersBody('BATTLE_USE_ITEM', itemId))
    this.createEffect(itemId, radian)
    rows.clearStatuses(Row.BATTLE_USEITEM_CLEAR_STATUS, itemId)
    rows.doEmitRoute('BATTLE_BEGIN_ITEM_BACKWARD', itemId)
    // Whoever misses keeps the item and tries again.
    if (this.isAimedWell(itemId, radian)) {
      this.doHeroItemUseItem(itemId)
      if (itemId > 0) this.giveStatus(itemId)
    }
    // Reset last, after hit and miss alike. It also disarms `updateCancleUseItem`, as
    // `endEnergyStorage` keeps its old value here.
    rows.state.itemId = 0
  }

  /**
   * Reached by the player's request and by the time limit. The cool-down starts although no use is
   * taken from the item.
   */
  cancelUseItem(): void {
    const rows = this.rows
    const { itemId } = rows.state
    const coolDown = this.coolDown()
    const attribs = rows.usersBody(Row.BATTLE_HERO_UPDATE_CANCLE_ITEM, itemId)
    // The row decides which cool-down fields are sent: a row with `useCD` but no `useTime` gets
    // just `useCD`. Without a row the list is empty and nothing is sent.
    rows.emit('BATTLE_ATTRIBS_UPDATE', attribs, Object.fromEntries(Object.entries(coolDown).filter(([field]) => attribs && field in attribs)))
    rows.clearStatuses(Row.BATTLE_USEITEM_CLEAR_STATUS, itemId)
    rows.emit('BATTLE_CANCEL_ITEM_ENERGY_STORAGE', rows.usersBody('BATTLE_CANCEL_ITEM_ENERGY_STORAGE', itemId))
    rows.emit('BATTLE_HERO_UPDATE_ITEM', rows.usersBody('BATTLE_HERO_UPDATE_ITEM', itemId), coolDown)
    rows.state.itemId = 0
  }

  updateCancleUseItem(): void {
    const { state } = this.rows
    // Both tests are needed, because the time limit of a finished charge can still lie in the
    // state.
    if (state.itemId === 0 || !this.rows.isDue(state.endEnergyStorage)) return
    state.endEnergyStorage = 0
    this.cancelUseItem()
  }

  /** At this time `itemId` is 0, so these two rows have the id 0. */
  updateServerEffect(): void {
    const rows = this.rows
    if (!rows.isDue(rows.state.effectEndFrame)) return
    rows.state.effectEndFrame = 0
    rows.doEmitRoute('BATTLE_REMOVE_EFFECT', rows.state.itemId)
    rows.doEmitRoute('BATTLE_FINISH_ITEM_BACKWARD', rows.state.itemId)
  }

  private get hasUses(): boolean {
    return (this.rows.world.bagItem(USABLE_UID)?.useCnt ?? 0) > 0
  }

  private coolDown(): { useTime: number; useCD: number } {
    const { passedTime } = this.rows.world
    return { useTime: passedTime, useCD: passedTime + COOL_DOWN_MS }
  }

  /**
   * Compares the dot product of aim and target direction with the cosine of the allowed error. For
   * a target 10 units away the limit is 8.66: an aim 20 degrees off gives 9.40 and hits, 40
   * degrees off gives 7.66 and misses. A row without a target to be found accepts any aim, and so
   * does a target at the hero's own position.
   */
  private isAimedWell(itemId: number, radian: number): boolean {
    const { world } = this.rows
    const target = world.entity(this.rows.body(Row.BATTLE_FINISHENERGY_ADD_STATUS, itemId)?.targetUid as Id | undefined)?.positionComp
    if (!target) return true
    const [dx, dy] = [target.x - world.hero.positionComp.x, target.y - world.hero.positionComp.y]
    const aim = pointAlong({ x: 0, y: 0 }, radian, 1)
    return aim.x * dx + aim.y * dy >= Math.cos(MAX_ERROR) * Math.hypot(dx, dy)
  }

  private createEffect(itemId: number, radian: number): void {
    const rows = this.rows
    const { passedTime, hero } = rows.world
    const effect = rows.body('BATTLE_CREATE_EFFECT', itemId)
    if (!effect) return
    // Arms `updateServerEffect`. Without an effect row it stays unset, and no removal is sent.
    rows.state.effectEndFrame = passedTime + EFFECT_MS
    const createFrame = passedTime / Config.syncFrameTime
    rows.emit('BATTLE_CREATE_EFFECT', effect, { radian, pos: { x: hero.positionComp.sceneX, y: hero.positionComp.y }, createFrame, endFrame: createFrame + 1 })
  }

  private doHeroItemUseItem(itemId: number): void {
    const rows = this.rows
    const update = rows.body(Row.BATTLE_HERO_UPDATE_USE_ITEM, itemId)
    const item = update && rows.world.bagItem(String(update.uid))
    if (!item) return
    // From 2 uses to 1 the bag gets an update with a new cool-down; from 1 to 0 the item is
    // removed instead. If the row or the bag item is missing, nothing is counted.
    item.useCnt--
    if (item.useCnt === 0) rows.emit('BATTLE_HERO_REMOVE_ITEM', rows.usersBody('BATTLE_HERO_REMOVE_ITEM', itemId))
    else rows.emit('BATTLE_HERO_UPDATE_ITEM', update, { userID: rows.world.userId, ...this.coolDown(), useCnt: item.useCnt })
  }

  /**
   * Reads the same row as `isAimedWell`. The length comes from `dtime`, not `keepTime` as in
   * `PushRows.statusBody`: at 40000 a `dtime` of 5000 ends the status at 45000. Times that the row
   * leaves out are not added.
   */
  private giveStatus(itemId: number): void {
    const rows = this.rows
    const status = rows.usersBody(Row.BATTLE_FINISHENERGY_ADD_STATUS, itemId)
    const params = status?.params
    if (params?.applyTime !== undefined) params.applyTime = rows.world.passedTime
    if (params?.endTime !== undefined) params.endTime = rows.world.passedTime + (params.dtime ?? 0)
    rows.emit('BATTLE_ADD_STATUS', status)
  }
}
