/*
 * Shows the tip for a configured time, with a sound, and leads to the activity center when it is
 * tapped. Showing and hiding each clear the timer and stop the opposite animation, so the last
 * call wins. From a room the way leads through the match handler, which gets the last step as a
 * callback.
 */
import { LogId } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import { SoundMgr } from '#services/sound/SoundMgr'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { CommConfig } from '#tables/readers/CommConfig'

/** The tip that an activity has a reward to claim. */
export class TopNewRewardTipCom extends MyFuiComponent {
  private btn!: FuiButton

  override onConstruct(): void {
    super.onConstruct()
    this.visible = false
  }

  /** If the tip is shown already, it only stays longer. */
  showTip(): void {
    this.unScheduleAll()
    // The configured duration is in seconds, the timer takes milliseconds.
    this.scheduleWhenSeen(() => this.hideTip(), CommConfig.inst.acNewRewardTipDuration * 1000)
    // A tip that is standing there gets a new timer but no second animation or sound. One that is
    // playing `hide` is brought back in full.
    if (this.visible && !this.isPlaying('hide')) return
    this.visible = true
    this.getTransition('hide').stop()
    this.getTransition('click').stop()
    this.getTransition('show').play(() => {
      // Hiding turns touches off, so they have to come back here, once the tip has fully arrived.
      this.touchable = true
    })
    this.btn.setState('up')
    SoundMgr.instance.playEffect(SoundEnum.ACTIVITY_NEW_REWARD)
  }

  hideTip(isTapped = false): void {
    this.unScheduleAll()
    this.touchable = false
    this.getTransition('show').stop()
    this.getTransition(isTapped ? 'click' : 'hide').play(() => {
      this.visible = false
    })
  }

  @Click('btn')
  onBtnClick(): void {
    CMD.instance.operlog(LogId.Log_2041)
    // A tap during these animations is logged but leads nowhere.
    if (this.isPlaying('show') || this.isPlaying('hide')) return
    if (ModuleMgr.moduleIsOpen(UIDefine.RoomModule)) MatchHandler.instance.pauseRoom(leaveRoomForCenter)
    else ModuleMgr.openModule(UIDefine.ActivityCenter)
    // The tip leaves at once, without waiting for the answer about the room.
    this.hideTip(true)
  }

  private isPlaying(transition: string): boolean {
    return this.getTransition(transition).playing ?? false
  }
}

/** The room is closed last, so that the player never sees an empty screen. */
function leaveRoomForCenter(): void {
  // The lobby has to lie beneath the activity center before the room goes.
  if (!ModuleMgr.moduleIsOpen(UIDefine.HudMain)) ModuleMgr.syncOpenModule(UIDefine.HudMain)
  ModuleMgr.syncOpenModule(UIDefine.ActivityCenter).syncCloseModule(UIDefine.RoomModule)
}
