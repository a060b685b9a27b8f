import { BundleDefine } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { showItemBoxes } from '#modules/FAQ/showItemBoxes'
import type { StrateItem } from '#modules/FAQ/strategies/StrateItem'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { RewardUtil } from '#session/rules/RewardUtil'
import type { TownWikiTypeData } from '#tables/readers/TownWikiConfig'
import { TownWikiConfig } from '#tables/readers/TownWikiConfig'
import { FingerTip } from '#widgets/marks/FingerTip'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** Between the picture of a reward and the end of its cell. */
const EDGE = 12

/** The strategies that the player has unlocked, each with its picture and, until he has taken it, its reward. */
export class Strategy extends MyFuiComponent {
  declare private lstItem: FuiList
  declare private lstBonus: FuiList
  declare private comImg: FuiComponent
  private list: TownWikiTypeData[] = []
  private curSel = -1

  override onConstruct(): void {
    super.onConstruct()
    this.lstItem.setVirtual()
    this.lstItem.itemRenderer = (i, item) => (item as StrateItem).setData(this.list[i], i === this.curSel)
    this.lstItem.onItemClick((item) => this.selItem(this.lstItem.childIndexToItemIndex(this.lstItem.getChildIndex(item))))
  }

  /** Without `reload` the order and the selection stay. Returns the number of entries. */
  updateList(reload: boolean): number {
    if (reload || this.curSel < 0) {
      this.list = TownWikiConfig.inst.getStrategyUnlockList().sort((a, b) => sortKeyOf(a) - sortKeyOf(b))
      this.curSel = -1
      LocalStorageMgr.instance.oldStrategyCount = this.list.length
      this.lstItem.numItems = this.list.length + 1
      this.lstItem.scrollToView(0)
      selectPage(this, 'empty', this.list.length === 0)
    }
    this.selItem(Math.max(0, this.curSel))
    return this.lstItem.numItems
  }

  private selItem(i: number): void {
    const row = this.list[i]
    if (!row) return
    const cache = MVCMgr.inputCacheProxy
    this.curSel = i
    cache.strategyDot = (cache.strategyDot ?? 0) | (1 << (row.index - 1))
    showPicture(this.comImg, BundleDefine.STRATEGY_ICON, row.res)
    this.showRewards(row)
    this.lstItem.numItems = this.list.length + 1
  }

  /** A tap on any of the rewards claims all of them. */
  private showRewards(row: TownWikiTypeData): void {
    const rewards = TownWikiConfig.inst.checkCanGet(row) ? RewardUtil.analysisBonus(row.bonus?.bonus ?? {}) : []
    for (const box of showItemBoxes(this.lstBonus, rewards)) {
      box.setShowTips(false)
      box.onClick(() => PlayerHandler.instance.townWikiHandle('getBonusFlag', { id: row.index }))
      const finger = FingerTip.on(box)
      // As large as elsewhere, also in a list that is drawn smaller.
      finger.setScale(1 / this.lstBonus.scaleX, 1 / this.lstBonus.scaleY)
      // Beside the reward, which has no words to say what it is.
      finger.x = box.width - EDGE
    }
  }
}

/** Entries with a reward come first, beginning with the newest; then the others, beginning with the oldest. */
function sortKeyOf(row: TownWikiTypeData): number {
  return TownWikiConfig.inst.checkCanGet(row) ? -row.index : row.index
}
