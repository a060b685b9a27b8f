import { GameModeID, LogId, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import { CMD } from '#net/CMD'
import type { FuiTransition } from '#platform/ui/FuiTransition'
import { GuidePopupWindow } from '#widgets/features/guide/GuidePopupWindow'

/** Gives a new ghost a hint, and another game. */
export class GhostGuideTrapWindow extends GuidePopupWindow {
  protected override initEvent(): void {
    super.initEvent()
    this.getTransition('t0').play()
  }

  @Click('enterBtn')
  onEnter(): void {
    if (this.exitTransition.playing) return
    CMD.instance.operlog(LogId.Log_1806)
    this.exitTransition.play(() => {
      this.startRoom(RoleType.GHOST, GameModeID.match5v1, { clientData: { matchUserId: GlobalValue.userInfo.userID } })
      GlobalValue.isGhostGuideEnter = true
    })
  }

  @Click('closeBtn')
  onCloseClick(): void {
    if (!this.exitTransition.playing) this.exitTransition.play(() => this.disposeModule())
  }

  private get exitTransition(): FuiTransition {
    return this.getTransition('t1')
  }
}
