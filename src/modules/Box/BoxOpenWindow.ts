/*
 * Plays the opening of a box, by taps or skipped, and ends in the reward screen. `onStartUp` loads
 * the animated box and gives it the rewards; taps pop cards until the box reports that it is
 * empty. That report, a tap with skipping on, and the tick itself all lead to `showRewards`. The
 * window closes itself once the reward screen is open.
 */
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { BoxInfo } from '#models/vo/userRecords'
import { BonusCard } from '#modules/Box/BonusCard'
import { BoxOpenBox } from '#modules/Box/BoxOpenBox'
import { storage } from '#platform/engine/storage'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { Bonus } from '#session/rules/RewardUtil'
import { RewardUtil } from '#session/rules/RewardUtil'
import { BoxConfig } from '#tables/readers/BoxConfig'

/** Storage key. The choice belongs to the device, not to the player. */
const SKIP_KEY = 'openBoxJump'

/**
 * Level 2 with variant 1 gives `0动画宝箱等级2_1`. Registering and loading both use this name, so they
 * can't drift apart.
 */
const boxComponent = (level: number, variant: number) => `0动画宝箱等级${level}_${variant}`

/** Shows how the rewards come out of an opened box, and then opens the reward screen. */
export class BoxOpenWindow extends MyModuleWindow {
  private lstCard!: FuiObject
  private ldrBox!: FuiLoader
  private btnJump!: FuiButton
  private comGet!: FuiObject
  private rewards: ItemInfo[] = []
  private areRewardsShown = false

  protected override initComponents(): void {
    // Three levels with two variants make six boxes, each backed by `BoxOpenBox`, which the cast
    // in `box` relies on.
    for (const level of [1, 2, 3]) for (const variant of [0, 1]) this.registerComponent(boxComponent(level, variant), BoxOpenBox)
    // These five must cover every quality up to `TOP_CARD`.
    for (const quality of [1, 2, 3, 4, 5]) this.registerComponent(`卡牌等级${quality}`, BonusCard)
  }

  private get box(): BoxOpenBox {
    return this.ldrBox.component as BoxOpenBox
  }

  override onStartUp(box: BoxInfo | undefined, bonus?: Bonus, storeBoxID?: number): void {
    // A box of the player comes first, otherwise the id of a store box is used. Without a row,
    // level 1 and variant 0 are shown.
    const row = BoxConfig.inst.getTypeData(box?.id ?? storeBoxID)
    this.rewards = RewardUtil.analysisBonus(bonus) ?? []
    this.areRewardsShown = false
    // The list would take the taps on the box, and while "comGet" is shown, the animation can't be skipped.
    this.lstCard.visible = this.comGet.visible = false
    this.ldrBox.clear()
    this.ldrBox.url = FuiPackage.itemUrl(UIDefine.Box, boxComponent(row?.boxType ?? 1, row?.subType ?? 0))
    this.box.setData(this.rewards, () => this.showRewards())
    // Skipping is on until the player turns it off, because a missing entry is not `'0'` either.
    this.btnJump.selected = storage.getItem(SKIP_KEY) !== '0'
  }

  private get skipsAnimation(): boolean {
    return this.btnJump.selected && !this.comGet.visible
  }

  @Click('comBg')
  @Click('ldrBox')
  onTap(): void {
    if (this.skipsAnimation) this.showRewards()
    else this.box.popupCard()
  }

  @Click('btnJump')
  onSkipTicked(): void {
    storage.setItem(SKIP_KEY, this.btnJump.selected ? '1' : '0')
    // Ticking it in the middle of the animation skips the rest at once.
    if (this.skipsAnimation) this.showRewards()
  }

  @Click('comClose')
  onCloseButton(): void {
    this.closeWindow()
  }

  private showRewards(): void {
    // Several ways lead here, and the reward screen must open only once for each start.
    if (this.areRewardsShown) return
    this.areRewardsShown = true
    this.box.visible = false
    ModuleMgr.openModule(UIDefine.ItemGain, true, { data: { itemList: this.rewards } })
  }

  $MODULE_OPEN_COMPLETE(id: string): void {
    // Waits for the reward screen, so that no gap shows between the two.
    if (id === UIDefine.ItemGain) this.closeWindow()
  }
}
