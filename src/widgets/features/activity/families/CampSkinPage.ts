import { GameModeID, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import { askSure } from '#framework/ui/alerts'
import { CommUI } from '#framework/ui/CommUI'
import { Toasts } from '#framework/ui/Toasts'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { pointAt } from '#widgets/features/activity/pageContract'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

export const CAMPS = [RoleType.HUMAN, RoleType.GHOST] as const
export type Camp = (typeof CAMPS)[number]

export const END_TIME = 'yyyy年M月d日 h:mm'

/** Ticks a goal that is met. A tap changes nothing. */
export function tickGoal(goal: FuiButton, isMet: boolean): void {
  goal.changeStateOnClick = false
  goal.selected = isMet
}

/** A skin for a goal that has to be reached in both camps. The button claims it, or tells what is missing and offers a room of that camp. */
export abstract class CampSkinPage<Fields, Args> extends ActivityPage<Fields & { flag: number }, Args & { bonus: { skinList: { id: number }[] } }> {
  protected dbgInputWinCnt!: FuiObject
  private btnGetReward!: FuiButton
  private itemBox!: FuiComponent

  /** Shown when the goal is met in neither camp. */
  protected abstract readonly neitherMetText: string

  /** The cell has the size of its holder; false: its own. */
  protected readonly fitsCell: boolean = true

  /** What the player still needs in that camp; undefined when the goal is met. */
  protected abstract missingIn(camp: Camp): string | undefined

  /** Any other reason why the skin can't be claimed. */
  protected otherObstacle(): string | undefined {
    return undefined
  }

  /** The numbers of wins that a tester has typed; undefined if they are invalid. */
  protected abstract typedWins(): unknown

  protected override initView(): void {
    super.initView()
    const skin = RoleSkinConfig.inst.getTypeData(this.args.bonus.skinList[0].id)
    const cell = CommUI.itemBaseBox<ItemBaseBox>(this.itemBox)
    if (!this.fitsCell) cell.setScale(1, 1)
    cell.initView(ItemConfig.inst.getTypeData(skin?.itemId))
  }

  protected refresh(): void {
    const isReceived = this.record.flag === 1
    selectPage(this.content, 'received', isReceived)
    const isDue = !isReceived && !CAMPS.some((camp) => this.missingIn(camp)) && !this.otherObstacle()
    selectPageIfThere(this.btnGetReward, 'due', isDue)
    pointAt(this.btnGetReward, isDue)
  }

  @Click('dbgSetWinCnt', { optional: true })
  onDebugSetWins(): void {
    const winCnt = this.typedWins()
    if (winCnt !== undefined) this.send('setWinCnt', { winCnt })
  }

  @Click('btnGetReward')
  protected doGetReward(): void {
    const [camp, other] = CAMPS.filter((one) => this.missingIn(one))
    if (other) Toasts.show(this.neitherMetText)
    else if (camp) {
      const question = `${GlobalValue.campName[camp]}阵营${this.missingIn(camp)}即可领取皮肤\n赶快前往参加比赛吧！`
      askSure(question, () => CreateRoomRule.inst.openRoomWin(camp, GameModeID.free))
    } else if (this.otherObstacle()) Toasts.show(this.otherObstacle())
    else if (!this.showIfExpired()) this.send('getReward')
  }
}
