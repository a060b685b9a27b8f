import { LogId } from '#common/define/enums/LogId'
import { RoleType } from '#common/define/enums/roles'
import { GameModeID } from '#common/define/enums/rooms'
import { GlobalValue } from '#common/GlobalValue'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { GuidePopupWindow } from '#widgets/features/guide/GuidePopupWindow'

/** Gives a new ghost a hint, and another game. */
export class GhostGuideTrapWindow extends GuidePopupWindow {
  private win!: FuiComponent

  protected override initEvent(): void {
    super.initEvent()
    this.registerButtons(this.win)
    this.getTransition('t0').play()
  }

  override buttonTrigger(name: string): void {
    const leaving = this.getTransition('t1')
    if (leaving.playing) return
    if (name === 'enterBtn') CMD.instance.operlog(LogId.Log_1806)
    leaving.play(() => (name === 'enterBtn' ? this._enter() : this.disposeModule()))
  }

  private _enter(): void {
    this.startRoom(RoleType.GHOST, GameModeID.match5v1, { clientData: { matchUserId: GlobalValue.userInfo.userID } })
    GlobalValue.isGhostGuideEnter = true
  }
}
