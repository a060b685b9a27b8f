/*
 * Passes likes from a waiting queue to at most two visible lines. Each line changes its own status
 * by timer and animation, and ecsUpdate reads it to drop finished lines, move the rest up and fill
 * the free place. Lines are kept and reused after they have gone.
 */
import { BATTLE_UI, bindToBattleUi, createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { LikePush } from '#battle/define/pushes'
import type { BattleLikeCountItem } from '#battle/hud/talk/likes/BattleLikeCountItem'
import { LikeLineStatus } from '#battle/hud/talk/likes/BattleLikeCountItem'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'

const MAX_LINES = 2

/** The likes that a player has just got, under his portrait. The others wait until there is room. */
export class BattleLikeCountCom extends FuiComponent {
  private readonly dataList: LikePush[] = []
  /** From the top. */
  private readonly showList: BattleLikeCountItem[] = []
  /**
   * Every line made so far, shown or not. Those missing from showList are free for reuse.
   */
  private readonly itemList: BattleLikeCountItem[] = []

  override onConstruct(): void {
    super.onConstruct()
    this.touchable = false
  }

  setLikeData(like: LikePush): void {
    this.dataList.push(like)
    this.showLikeItem()
  }

  /** Called in every tick. */
  ecsUpdate(): void {
    const lines = this.showList
    while (lines[0]?.status === LikeLineStatus.Gone) lines.shift()
    if (lines[0]?.status === LikeLineStatus.Expired) {
      let place = 0
      // With the first line expired and the second still shown, the first fades out upwards and
      // the second glides from 25 to 0. An expired line keeps its place in showList until it is
      // Gone, so no new one comes in before that.
      for (const line of lines) {
        if (line.status === LikeLineStatus.Expired) line.hide()
        else line.turnUp(place++)
      }
    }
    this.showLikeItem()
  }

  private showLikeItem(): void {
    const like = this.showList.length < MAX_LINES ? this.dataList.shift() : undefined
    const line = like && this.getUnusedLine(NoblePrivilegeConfig.inst.canShowLike(CombatApi.battleProxy.getRoleInfo(like.userID)?.noble))
    if (!like || !line) return
    line.setLikeItemData(like)
    // The length before the push is the new line's place: 0 for the first, 1 for the second.
    line.setItemPos(this.showList.length)
    this.showList.push(line)
  }

  private getUnusedLine(isNoble: boolean): BattleLikeCountItem | null {
    // Noble and ordinary lines are different package items, so one can't stand in for the other.
    const free = this.itemList.find((line) => line.isNoble === isNoble && !this.showList.includes(line))
    if (free) return free
    const line = createBattleUi<BattleLikeCountItem>(isNoble ? 'BattleLikeCountNobleItem' : 'BattleLikeCountItem')
    if (line) this.itemList.push(this.addChild(line))
    return line
  }
}

bindToBattleUi(BattleLikeCountCom, BATTLE_UI, 'BattleLikeCountCom')
