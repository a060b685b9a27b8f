/*
 * Applies pushes about items to the model, the entities and the HUD. A push about a use is first
 * resolved to its hero, table row and bag item, and most handlers then run the scripts that the
 * row names for that stage. The body of the running use or charge is kept on the hero as
 * `clientUseItem` from its start until its end or cancellation. Bars are addressed by the item's
 * uid, so an ending can remove what a beginning has set. The take-over warning is separate and
 * keeps one window at a time.
 */
import { CombatApi } from '#battle/context/CombatApi'
import { isViewedUser } from '#battle/context/player'
import { playSound } from '#battle/context/sounds'
import { getSoundIdBySkin } from '#battle/context/variants'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { ProgressBarUIData } from '#battle/define/ProgressBarUIData'
import { BarRemoval } from '#battle/define/ProgressBarUIData'
import type { AddItemPush, ItemChargePush, ItemUsePush, TakeOverWarning } from '#battle/define/pushes'
import type { BagKind, GroundItemEntry, Id } from '#battle/define/snapshot'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { addPrompt, addScript, barBetween, myUserId, notify, placeOf } from '#battle/link/common'
import type { Body } from '#battle/link/Topic'
import { Topic } from '#battle/link/Topic'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import { battleTimeOf, passedTime } from '#common/BattleTime'
import { CallBackVo } from '#common/CallBackVo'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import { AlertBtnType, ItemSubType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { isMe } from '#common/users'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { Tagged } from '#platform/ui/text/Tagged'
import { listOf } from '#tables/listOf'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'

/** What a push about the use of an item refers to. */
interface ItemUse {
  hero: RoleEntity
  row: ItemTypeData
  /**
   * Undefined if the bag of the hero's owner has no item with this uid. Scripts and bars work
   * without it, and just the times on the item are skipped.
   */
  item: BagItemInfo | undefined
}

/** The bar type of keys, whose use is shown on the coffer bar. */
const KEY_BAR = 1
/** The `guideUid` of every item that appears on the ground. */
const GUIDE_ITEM = 1

/** Bags, items on the ground and their use; and the warning that the computer plays for an idle player. */
export class Items extends Topic {
  /**
   * These fields hold the plain methods without binding them, so they have to be called on the
   * topic for `this` to be right.
   */
  readonly $BATTLE_PREPARE_USE_ITEM = this.doBattlePrepareUseItem
  readonly $BATTLE_USE_ITEM = this.doBattleUseItem
  readonly $BATTLE_CANCEL_PREPARE_USE_ITEM = this.doCancelPrepareUseItem
  readonly $BATTLE_ILLEGAL_WARNING = this.createBattleIllegaWarningWindow

  private m_pIllegalWarningWindow: MyAlertWindow | undefined

  // --- bags and the ground

  $BATTLE_HERO_ADD_ITEM(body: AddItemPush): void {
    // A push without a user is about the player himself. The other bag handlers follow the same
    // rule.
    const userId = body.userID ?? myUserId()
    // The player's own tap has already played the sound.
    if (isViewedUser(userId) && !isMe(userId)) playPickSound(body.bag)
    this.model.addItem(userId, body)
  }

  $BATTLE_HERO_UPDATE_ITEM(body: Body<'BATTLE_HERO_UPDATE_ITEM'>): void {
    this.model.updateItem(body.userID ?? myUserId(), body)
  }

  $BATTLE_HERO_REMOVE_ITEM({ userID, uid }: Body<'BATTLE_HERO_REMOVE_ITEM'>): void {
    this.model.removeBagItem(userID ?? myUserId(), uid)
  }

  $BATTLE_HERO_MOVE_ITEM({ userID, bag, sourcePos, targetPos }: Body<'BATTLE_HERO_MOVE_ITEM'>): void {
    this.model.moveItem(userID ?? myUserId(), bag, sourcePos, targetPos)
    playPickSound(bag)
  }

  $BATTLE_BRO_ITEM_APPEAR(body: GroundItemEntry): void {
    const pos = placeOf(body.pos)
    const item = this.creator.createItem(body)
    if (item) item.guideUid = GUIDE_ITEM
    // Items placed for beginners appear silently. An entry with a colour gets the sound for keys.
    if (!body.tyroItem) playSound(body.color ? SoundEnum.DiaoLuoYaoshi : SoundEnum.DiaoLuoDaoJu, pos)
  }

  $BATTLE_BRO_ITEM_DISAPPEAR({ itemId }: Body<'BATTLE_BRO_ITEM_DISAPPEAR'>): void {
    this.creator.removeEntity(this.entityWith(itemId, 'itemComp'))
  }

  // --- using an item

  doBattlePrepareUseItem(body: ItemUsePush): void {
    // Runs before the lookup, so the hint closes even if the hero or the row is unknown.
    this.checkAiChase(body.heroUid)
    const use = this.useOf(body)
    if (!use) return
    const { hero, row, item } = use
    const attributes = hero.attributeComp
    const startTime = body.useStartTime ? battleTimeOf(body.useStartTime) : passedTime()
    // A missing end or an end of 0 falls back to the row: a start of 5000 with a use time of 20000
    // ends at 25000. Server stamps are converted to battle time first, so both ends are on the
    // same clock.
    const endTime = body.useEndTime && body.useEndTime > 0 ? battleTimeOf(body.useEndTime) : startTime + row.useTime
    this.checkBattleGroundGuide(hero.ownerBattleUserId, row.id)
    attributes.clientUseItem = body
    // Removes the skin effect of an earlier use before its key can be overwritten below. Otherwise
    // that effect could no longer be found.
    attributes.removeUseItemEffectKeyBySkin()
    if (item) {
      item.startTime = startTime
      item.useEndTime = endTime
    }
    // Comes before the check of the bar type, because items without a bar have scripts to run too.
    addScript(row.preUseItemClientScripts, hero, body)

    const type = row.getBarType()
    // A negative type means that the item has no bar. It gets no skin effect for the preparation
    // either.
    if (type < 0) return
    if (attributes.roleSkinTypeData.effectSuffix) attributes.useItemEffectKeyBySkin = this.effectOn(hero, CombatDefine.YINCHAN_SKIN_START)?.key ?? ''
    const bar = barBetween(startTime, endTime)
    if (bar) this.setBar(use, body.itemUid, { ...bar, soundId: getSoundIdBySkin(attributes, row.getBarSound()), type })
  }

  doBattleUseItem(body: ItemUsePush): void {
    this.checkAiChase(body.heroUid)
    const use = this.useOf(body)
    if (use) {
      const { hero, row } = use
      this.checkBattleGroundGuide(hero.ownerBattleUserId, row.id)
      if (row.subType === ItemSubType.GuiJu) CombatApi.hud(EcsDefine.HUD_MISC_UI)?.GhostUseItem(row)
      // Has to come before `endPreparing`, which removes the starting effect that this condition
      // looks for.
      if (hero.attributeComp.useItemEffectKeyBySkin) this.effectOn(hero, CombatDefine.YINCHAN_SKIN_FINISH)
      for (const id of listOf(row.promptList)) addPrompt(id, hero.ownerBattleUserId, { itemName: row.name })
      this.endPreparing(use, body, 'useItemClientScripts')
    }
    // Sent even if the hero or the row wasn't found, so listeners hear of the completion in either
    // case.
    notify(CombatDefine.BATTLE_ITEM_USE_COMPLETE, body)
  }

  doCancelPrepareUseItem(body: ItemUsePush): void {
    const use = this.useOf(body)
    if (!use) return
    // The end is reset here and not in `endPreparing`, because a completed use leaves the item's
    // times as they are.
    if (use.item) use.item.useEndTime = 0
    this.endPreparing(use, body, 'canclePreClientScripts')
  }

  /** Ends a use or a charge that has ended while the client was disconnected. */
  endMissedUse(body: ItemUsePush): void {
    // The push doesn't say which of the two it was. A row with scripts for the start of a charge
    // marks a charge.
    const isCharge = listOf(this.useOf(body)?.row.startEnergyClientScripts).length > 0
    if (isCharge) this.$BATTLE_CANCEL_ITEM_ENERGY_STORAGE(body)
    else this.doCancelPrepareUseItem(body)
  }

  $BATTLE_BEGIN_ITEM_ENERGY_STORAGE(body: ItemChargePush): void {
    // Without a hero or a row, `setCharge` gets no item and changes nothing.
    const use = this.useOf(body)
    if (use) use.hero.attributeComp.clientUseItem = body
    setCharge(use?.item, battleTimeOf(body.energyStorageStartTime), battleTimeOf(body.energyStorageTimeoutTime))
    addScript(use?.row.startEnergyClientScripts, use?.hero, body)
  }

  $BATTLE_CANCEL_ITEM_ENERGY_STORAGE(body: ItemUsePush): void {
    const use = this.useOf(body)
    // Zeros for both times mark the item as not charging. No bar is removed here, since the
    // beginning of a charge sets none.
    setCharge(use?.item, 0, 0)
    if (use) use.hero.attributeComp.clientUseItem = null
    addScript(use?.row.cancelEnergyClientScripts, use?.hero, body)
  }

  $BATTLE_BEGIN_ITEM_BACKWARD(body: ItemUsePush): void {
    const use = this.useOf(body)
    addScript(use?.row.backwardBeginClientScripts, use?.hero, body)
  }

  $BATTLE_FINISH_ITEM_BACKWARD(body: ItemUsePush): void {
    const use = this.useOf(body)
    addScript(use?.row.backwardFinishClientScripts, use?.hero, body)
  }

  /**
   * Needs both the hero and the table row, and gives undefined if either is missing. The bag item
   * is optional.
   */
  private useOf({ heroUid, itemId, itemUid }: ItemUsePush): ItemUse | undefined {
    const hero = this.hero(heroUid)
    const row = ItemConfig.inst.getTypeData(itemId)
    return hero && row ? { hero, row, item: this.bagItem(hero.ownerBattleUserId, itemUid) } : undefined
  }

  /**
   * Shared end of a completed and a cancelled use, which differ here in the scripts they run. The
   * hero's use is cleared first, so the scripts are added when he is no longer marked as using the
   * item.
   */
  private endPreparing(use: ItemUse, body: ItemUsePush, scripts: 'useItemClientScripts' | 'canclePreClientScripts'): void {
    use.hero.attributeComp.clientUseItem = null
    use.hero.attributeComp.removeUseItemEffectKeyBySkin()
    addScript(use.row[scripts], use.hero, body)
    this.setBar(use, body.itemUid, { isRemove: BarRemoval.ENTRY })
  }

  private setBar({ hero, row }: ItemUse, itemUid: Id, state: ProgressBarUIData): void {
    // The uid makes the key unique per item: uid 70 gives `BAR_TYPE_PRE_ITEM70`. A removal must
    // build the same key as the start, or the bar would stay.
    const record = { userId: hero.ownerBattleUserId, key: CombatDefine.BAR_TYPE_PRE_ITEM + itemUid, ...state }
    // A key without a colour can't be matched to a coffer and goes to the usual bar.
    const isForCoffer = row.getBarType() === KEY_BAR && !!row.keyColor
    if (isForCoffer) this.link.setCofeBoxBarUIData({ ...record, cofeBox: Number(row.keyColor) })
    // After a reconnect the usual bar shows it.
    if (!isForCoffer || state.isRemove) this.link.setProgressBarUIData(record)
  }

  /** Closes the hint that asks a new player who is chased to use an item. */
  checkAiChase(heroUid: Id): void {
    CombatApi.hud(EcsDefine.HUD_AI_CHASE_UI)?.useItem(heroUid)
  }

  checkBattleGroundGuide(userId: Id, itemId: number): void {
    if (isMe(userId)) CombatApi.hud(EcsDefine.HUD_BATTLE_GROUND_GUIDE_UI)?.useItem(itemId)
  }

  // --- the computer plays for an idle player

  createBattleIllegaWarningWindow({ content, button }: TakeOverWarning): void {
    // While a warning is showing, further pushes are dropped and the first text stays.
    if (this.m_pIllegalWarningWindow?.isShowing) return
    // Disposes of a window that is still held but no longer showing, before the field is
    // overwritten.
    this.closeTakeOverWarning()
    // The callback names `warning` before its declaration. That works because it is read when the
    // request calls back, long after the assignment.
    const comeBack = new CallBackVo(() => this.link.RequestSyncFrame(BattleServerRoute.closeAiTakeOver, null, () => this.forgetWarning(warning)))
    const warning = GameTextTipsMgr.getInstance().createAlert(Tagged.of(content), AlertBtnType.SURE, comeBack, { untracked: true }).setDragArea(true)
    if (button) warning.setBtnText(AlertBtnType.SURE, button)
    this.m_pIllegalWarningWindow = warning
  }

  closeTakeOverWarning(): void {
    // Does nothing without a window, so it can be called at any time. Clearing the field lets the
    // next push open a new warning.
    this.m_pIllegalWarningWindow?.dispose()
    this.m_pIllegalWarningWindow = undefined
  }

  /** Closes the warning, unless a reconnect has replaced it with another one meanwhile. */
  private forgetWarning(warning: MyAlertWindow): void {
    if (warning === this.m_pIllegalWarningWindow) this.closeTakeOverWarning()
  }
}

function playPickSound(bag: BagKind): void {
  playSound(bag === CombatDefine.BAG_TYPE_KEY ? SoundEnum.ShiQuYaoShi : SoundEnum.ShiQuDaoJu, { ignoreDistance: true })
}

function setCharge(item: BagItemInfo | undefined, startTime: number, timeoutTime: number): void {
  // The callers pass on whatever the lookup gave, so a missing item is expected here.
  if (!item) return
  item.energyStorageStartTime = startTime
  item.energyStorageTimeoutTime = timeoutTime
}
