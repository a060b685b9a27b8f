import type { UseItemRequest } from '#battle/define/requests'
import type { Id } from '#battle/define/snapshot'
import type { Handling } from '#battle/extras/guide/server/Handling'
import type { Stage } from '#battle/extras/guide/server/Stage'
import { Config } from '#common/Config'
import { GuideClientBattleRoute as Row } from '#common/define/GuideClientBattleRoute'

/** Uid of the only bag entry that a tutorial lets the player use. */
const USABLE_UID = '20005'
const LONGEST_CHARGE = 10_000
const COOL_DOWN = 10_000
/** ms; so it ends with the next frame. */
const EFFECT_TIME = 9

/** Picking things up, and the tutorial's item, which is charged while it is held and acts when it is let go. */
export class ChargedItem {
  constructor(
    private readonly stage: Stage,
    private readonly handling: Handling,
  ) {}

  pickItem(request: { itemId: Id }): void {
    const stage = this.stage
    stage.emit('BATTLE_HERO_ADD_ITEM', stage.body('BATTLE_HERO_ADD_ITEM', request.itemId), { userID: stage.world.userId })
    stage.world.emit('BATTLE_BRO_ITEM_DISAPPEAR', request)
  }

  useItem({ id = 0 }: UseItemRequest): void {
    if (!this.hasUses) return
    const stage = this.stage
    const { world, state } = stage
    state.itemId = id
    for (const status of stage.list(Row.BATTLE_USEITEM_ADD_STATUS, id)) stage.emit('BATTLE_ADD_STATUS', stage.statusBody('BATTLE_ADD_STATUS', status))
    const charge = stage.body('BATTLE_BEGIN_ITEM_ENERGY_STORAGE', id)
    if (charge) state.endEnergyStorage = world.now + LONGEST_CHARGE
    stage.emit('BATTLE_BEGIN_ITEM_ENERGY_STORAGE', charge, { energyStorageStartTime: world.now, energyStorageTimeoutTime: state.endEnergyStorage })
    this.handling.interrupt()
  }

  finishEnergyStorageItem({ radian }: { radian: number }): void {
    if (!this.hasUses) return
    const stage = this.stage
    const { itemId } = stage.state
    stage.emit('BATTLE_USE_ITEM', stage.usersBody('BATTLE_USE_ITEM', itemId))
    this.createEffect(itemId, radian)
    stage.clearStatuses(Row.BATTLE_USEITEM_CLEAR_STATUS, itemId)
    stage.doEmitRoute('BATTLE_BEGIN_ITEM_BACKWARD', itemId)
    this.doHeroItemUseItem(itemId)
    if (itemId > 0) this.giveStatus(itemId)
    stage.state.itemId = 0
  }

  cancelUseItem(): void {
    const stage = this.stage
    const { itemId } = stage.state
    const coolDown = this.coolDown()
    const attribs = stage.usersBody(Row.BATTLE_HERO_UPDATE_CANCLE_ITEM, itemId)
    stage.emit('BATTLE_ATTRIBS_UPDATE', attribs, Object.fromEntries(Object.entries(coolDown).filter(([field]) => attribs && field in attribs)))
    stage.clearStatuses(Row.BATTLE_USEITEM_CLEAR_STATUS, itemId)
    stage.emit('BATTLE_CANCEL_ITEM_ENERGY_STORAGE', stage.usersBody('BATTLE_CANCEL_ITEM_ENERGY_STORAGE', itemId))
    stage.emit('BATTLE_HERO_UPDATE_ITEM', stage.usersBody('BATTLE_HERO_UPDATE_ITEM', itemId), coolDown)
    stage.state.itemId = 0
  }

  updateCancleUseItem(): void {
    const { state } = this.stage
    if (state.itemId === 0 || !this.stage.isDue(state.endEnergyStorage)) return
    state.endEnergyStorage = 0
    this.cancelUseItem()
  }

  /** The item isn't held any more, so these two rows are found under the id 0. */
  updateServerEffect(): void {
    const stage = this.stage
    if (!stage.isDue(stage.state.effectEndFrame)) return
    stage.state.effectEndFrame = 0
    stage.doEmitRoute('BATTLE_REMOVE_EFFECT', stage.state.itemId)
    stage.doEmitRoute('BATTLE_FINISH_ITEM_BACKWARD', stage.state.itemId)
  }

  private get hasUses(): boolean {
    return (this.stage.world.bagItem(USABLE_UID)?.useCnt ?? 0) > 0
  }

  private coolDown(): { useTime: number; useCD: number } {
    const { now } = this.stage.world
    return { useTime: now, useCD: now + COOL_DOWN }
  }

  private createEffect(itemId: number, radian: number): void {
    const stage = this.stage
    const { now, hero } = stage.world
    const effect = stage.body('BATTLE_CREATE_EFFECT', itemId)
    if (!effect) return
    stage.state.effectEndFrame = now + EFFECT_TIME
    const createFrame = now / Config.syncFrameTime
    stage.emit('BATTLE_CREATE_EFFECT', effect, { radian, pos: { x: hero.positionComp.sceneX, y: hero.positionComp.y }, createFrame, endFrame: createFrame + 1 })
  }

  private doHeroItemUseItem(itemId: number): void {
    const stage = this.stage
    const update = stage.body(Row.BATTLE_HERO_UPDATE_USE_ITEM, itemId)
    const item = update && stage.world.bagItem(String(update.uid))
    if (!item) return
    item.useCnt--
    if (item.useCnt === 0) stage.emit('BATTLE_HERO_REMOVE_ITEM', stage.usersBody('BATTLE_HERO_REMOVE_ITEM', itemId))
    else stage.emit('BATTLE_HERO_UPDATE_ITEM', update, { userID: stage.world.userId, ...this.coolDown(), useCnt: item.useCnt })
  }

  private giveStatus(itemId: number): void {
    const stage = this.stage
    const status = stage.usersBody(Row.BATTLE_FINISHENERGY_ADD_STATUS, itemId)
    const params = status?.params
    if (params?.applyTime !== undefined) params.applyTime = stage.world.now
    if (params?.endTime !== undefined) params.endTime = stage.world.now + (params.dtime ?? 0)
    stage.emit('BATTLE_ADD_STATUS', status)
  }
}
