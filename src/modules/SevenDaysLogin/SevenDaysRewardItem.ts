import { LogId, LogType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { CommUI } from '#framework/ui/CommUI'
import { Toasts } from '#framework/ui/Toasts'
import { CMD } from '#net/CMD'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { SevenDaysLoginHandler } from '#session/handlers/SevenDaysLoginHandler'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { SevenDaysLoginConfig } from '#tables/readers/SevenDaysLoginConfig'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { showItemCell } from '#widgets/features/items/cells'
import { selectPage } from '#widgets/selectPage'

/** Pages of a tile's "state". */
enum DayState {
  CLAIMED,
  WAITING,
  CLAIMABLE,
}

function stateOf(day: number): DayState {
  const user = GlobalValue.userInfo
  if (user.isReceivedSevenDaysReward(day)) return DayState.CLAIMED
  return day === user.firstDayOfNewSevenDaysReward ? DayState.CLAIMABLE : DayState.WAITING
}

/** The reason in a toast's words and in those of the behaviour log; undefined: the day can be claimed. */
function reasonNotToClaim(day: number): [toast: string, logWord: string] | undefined {
  const { totalLoginDay, firstDayOfNewSevenDaysReward: due } = GlobalValue.userInfo
  if (stateOf(day) === DayState.CLAIMED) return ['该奖励已领取', '已领过']
  if (day > totalLoginDay) return ['还没到领取时间呢', '没到时间']
  return day === due ? undefined : [`请先领取第${due}天的奖励`, `第${due}天还没领`]
}

/** A day and its reward, or both rewards if the player has the choice. A press on a reward shows its description. */
export class SevenDaysRewardItem extends FuiButton {
  state = DayState.WAITING
  private day = 0
  private readonly unseen: ItemBaseBox[] = []

  setData(day: number, itemIds: readonly number[]): void {
    this.day = day
    const cells = itemIds.map((id, i) => this.showItem(id, i, itemIds.length))
    const words = this.findChild('txtName')
    if (words) words.text = cells.map((cell) => cell.itemTypeData?.name).join(' 或 ')
    this.state = stateOf(day)
    selectPage(this, 'state', this.state)
  }

  /** Packages that draw the reward themselves have no place for a cell. There a part of the tile shows the description. */
  private showItem(id: number, i: number, count: number): ItemBaseBox {
    const place = this.findChild<FuiComponent>(`box${i}`)
    if (place) return showItemCell(place, id)
    this.unseen[i] ??= CommUI.itemBaseBox<ItemBaseBox>(this)
    const cell = this.unseen[i]
    const width = this.width / count
    cell.alpha = 0
    cell.setScale(width / cell.initWidth, this.height / cell.initHeight)
    cell.setPosition(width * i, 0)
    cell.initView(ItemConfig.inst.getTypeData(id))
    return cell
  }

  /** Called at a tap. false: the day can't be claimed, and a toast has said why. */
  checkClaimable(): boolean {
    const [toast, logWord = '可领取'] = reasonNotToClaim(this.day) ?? []
    if (toast) Toasts.show(toast)
    CMD.instance.operlog(LogId.Log_2811, LogType.OutBattle, [`第${this.day}天`, logWord])
    return !toast
  }

  claim(): void {
    const isReversed = SevenDaysLoginConfig.inst.getTypeData(this.day)?.reverseRewards && GlobalValue.userInfo.sevenDaysGet === 1
    this.touchable = false
    SevenDaysLoginHandler.instance.getReward(this.day, Number(isReversed), () => {
      if (!this.isDisposed) this.touchable = true
    })
  }
}
