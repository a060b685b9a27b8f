import { LogId } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { CMD } from '#net/CMD'
import { GhostGuideItemComp } from '#widgets/features/guide/GhostGuideItemComp'
import { GuidePopupWindow } from '#widgets/features/guide/GuidePopupWindow'

const REWARD_STEP = 701

/** Invites to the ghost's tutorial, and shows its rewards. */
export class GetHongYueWindow extends GuidePopupWindow {
  protected override initComponents(): void {
    this.registerComponent('itemComp', GhostGuideItemComp)
  }

  protected override initEvent(): void {
    super.initEvent()
    this.getChildRecursive('guideMc').visible = false
    this.getTransition('t0').play(() => this.hintOnTap('uiMask'))
    this.onRelease('enterBtn', () => this.enter())
  }

  override onStartUp(): void {
    if (this.contentPane) GhostGuideItemComp.showRewards(this.contentPane, REWARD_STEP)
  }

  @Click('closeBtn')
  onCloseClick(): void {
    this.disposeModule()
  }

  private enter(): void {
    CMD.instance.operlog(LogId.Log_1803)
    MVCMgr.facade.sendNotification(MainNotes.GUIDE_GET_HONGYUE_CLIEK)
    this.disposeModule()
  }
}
