import { BATTLE_UI, bindToBattleUi, createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { LikePush } from '#battle/define/pushes'
import type { BattleLikeCountItem } from '#battle/hud/talk/likes/BattleLikeCountItem'
import { LikeLineStatus } from '#battle/hud/talk/likes/BattleLikeCountItem'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'

const MOST_LINES = 2

/** The likes that a player has just got, under his portrait. Those that find no room wait. */
export class BattleLikeCountCom extends FuiComponent {
  private readonly _dataList: LikePush[] = []
  /** From the top. */
  private readonly _showList: BattleLikeCountItem[] = []
  private readonly _itemList: BattleLikeCountItem[] = []

  setLikeData(like: LikePush): void {
    this._dataList.push(like)
    this.showLikeItem()
  }

  /** Every tick. */
  ecsUpdate(): void {
    const lines = this._showList
    while (lines[0]?.status === LikeLineStatus.Gone) lines.shift()
    if (lines[0]?.status === LikeLineStatus.Expired) {
      let place = 0
      for (const line of lines) {
        if (line.status === LikeLineStatus.Expired) line.hide()
        else line.turnUp(place++)
      }
    }
    this.showLikeItem()
  }

  private showLikeItem(): void {
    const like = this._showList.length < MOST_LINES ? this._dataList.shift() : undefined
    const line = like && this.freeLine(NoblePrivilegeConfig.inst.canShowLike(CombatApi.battleProxy.getRoleInfo(like.userID)?.noble))
    if (!like || !line) return
    line.setLikeItemData(like)
    line.setItemPos(this._showList.length)
    this._showList.push(line)
  }

  private freeLine(isNoble: boolean): BattleLikeCountItem | null {
    const free = this._itemList.find((line) => line.isNoble === isNoble && !this._showList.includes(line))
    if (free) return free
    const line = createBattleUi<BattleLikeCountItem>(isNoble ? 'BattleLikeCountNobleItem' : 'BattleLikeCountItem')
    if (line) this._itemList.push(this.addChild(line))
    return line
  }
}

bindToBattleUi(BattleLikeCountCom, BATTLE_UI, 'BattleLikeCountCom')
