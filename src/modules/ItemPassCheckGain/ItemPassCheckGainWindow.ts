/*
 * Shows the rewards just taken from the pass, on one of two pages. onStartUp picks the page by
 * whether the player has the advanced pass, and showRewards fills the list on it. Without the
 * advanced pass, showOffer also fills a row with the rewards of that pass, their worth and a role
 * figure. Both lists are virtual, so cards are rendered again while the player scrolls.
 */
import { MainNotes } from '#common/define/MainNotes'
import { SoundEnum } from '#common/define/SoundEnum'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { ItemPassCheckGainBox } from '#modules/ItemPassCheckGain/ItemPassCheckGainBox'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { SoundMgr } from '#services/sound/SoundMgr'
import type { Bonus } from '#session/rules/RewardUtil'
import { RewardUtil } from '#session/rules/RewardUtil'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'
import { isSkinReward, mergedRewardsOf } from '#widgets/features/pass/passRewards'
import { RewardRow } from '#widgets/features/RewardRow'
import { AT_ORIGIN, RoleFigure } from '#widgets/features/roles/RoleFigure'
import { selectPage } from '#widgets/selectPage'

export interface PassCheckGainOpenParams {
  delayCookie?: number
  data?: { bonus?: Bonus }
}

/** A longer list begins at the left edge and scrolls. */
const MAX_CENTRED = 5

/** Shows rewards of the pass. Players without the advanced pass also see what they would get with it. */
export class ItemPassCheckGainWindow extends MyModuleWindow {
  private rewardCom!: FuiComponent
  private upRewardCom!: FuiComponent
  private figure!: RoleFigure
  private advancedRewards!: RewardRow

  protected override initComponents(): void {
    this.registerComponent('ItemPassGainBox', ItemPassCheckGainBox)
  }

  protected override initView(): void {
    super.initView()
    this.figure = new RoleFigure(this.getChildRecursive('dbBox'), AT_ORIGIN)
    this.advancedRewards = new RewardRow(this.getChildRecursive('rewardList'))
    for (const page of [this.rewardCom, this.upRewardCom]) {
      page.getChild('btnSure').onClick(() => this.closeWindow())
      page.getChild<FuiComponent>('itemReward').getChild<FuiList>('itemList').setVirtual()
    }
  }

  override onStartUp(params?: PassCheckGainOpenParams): void {
    // Without parameters nothing is filled or played, and the pages stay as they were.
    if (!params) return
    const { adv } = PassCheckModel.inst.pass
    const page = adv ? this.upRewardCom : this.rewardCom
    selectPage(this, 'advC', !!adv)
    showRewards(page.getChild('itemReward'), RewardUtil.analysisBonus(params.data?.bonus ?? {}) ?? [])
    if (!adv) this.showOffer()
    page.getTransition('t0').play()
    SoundMgr.instance.playEffect(SoundEnum.Item_Got)
  }

  private showOffer(): void {
    const model = PassCheckModel.inst
    const { pass, season, maxLevel } = model
    // Levels up to and including the current one, as long as getLeReward has nothing for them. The
    // reward row and the sum in "txtEmoney" both come from this list and so stay in step.
    const levels = model.getUpLevelTdList().filter(({ level }) => level <= pass.level && !pass.getLeReward(level))
    const skinsFirst = (a: ItemInfo, b: ItemInfo) => Number(isSkinReward(b)) - Number(isSkinReward(a))
    // Each later criterion counts only if the earlier ones are equal: skins first, then higher
    // quality, then the smaller id. Of two rewards that aren't skins, quality 4 comes before
    // quality 3.
    this.advancedRewards.show(mergedRewardsOf(levels).sort((a, b) => skinsFirst(a, b) || b.itemTypeData.quality - a.itemTypeData.quality || a.id - b.id))
    this.getChildRecursive('txtEmoney').text = levels.reduce((sum, { emoney }) => sum + (emoney || 0), 0)
    const isTop = pass.level >= maxLevel
    selectPage(this.getChildRecursive<FuiComponent>('roleCom'), 'roleC', isTop)
    // The list of roles is read by level: the entry for the top level once the player has reached
    // it, else the one for level 1. Without a season the figure isn't touched.
    if (season) this.figure.show(season.roleList[isTop ? maxLevel : 1])
  }

  @Click('btnBuy')
  onBuy(): void {
    this.closeWindow()
    MVCMgr.facade.sendNotification(MainNotes.PASS_CHECK_BUY_UP_DATA)
  }

  override onHide(): void {
    // This also runs when the player has the advanced pass and showOffer never gave the figure a
    // role, so `free` has to cope with an unused figure.
    this.figure.free()
    super.onHide()
  }
}

function showRewards(view: FuiComponent, rewards: readonly ItemInfo[]): void {
  const list = view.getChild<FuiList>('itemList')
  let isFirstFill = true
  // Five rewards are still centred, the sixth switches the page.
  selectPage(view, 'posC', rewards.length > MAX_CENTRED)
  list.numItems = 0
  list.itemRenderer = (index, card: ItemPassCheckGainBox) => card.initView(rewards[index], index, isFirstFill)
  list.numItems = rewards.length
  // Cards rendered from now on, such as those that scroll into view, show at once. With the flag
  // left on, each would stay invisible for 600 ms or more.
  isFirstFill = false
}
