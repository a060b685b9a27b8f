import { MainNotes } from '#common/define/MainNotes'
import type { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { SoundMgr } from '#services/sound/SoundMgr'

export interface PassCheckUpLevelOpenParams {
  delayCookie?: number
  /** 1: the player has got the advanced pass. Otherwise he has reached a new level. */
  type?: number
  oldLevel?: number
  level?: number
  /** true: afterwards the reward track plays the animation that opens its locks. */
  showLockAni?: boolean
}

/** A popup that ignores taps at first, because they were probably meant for the screen below. */
export class Celebration extends MyModuleWindow {
  protected uiCom!: FuiComponent
  private showLockAni = false

  protected begin({ showLockAni = false }: PassCheckUpLevelOpenParams, sound: SoundEnum, ignoreTapsMs: number): void {
    this.showLockAni = showLockAni
    this.uiCom.getTransition('t0').play()
    SoundMgr.instance.playEffect(sound)
    this.ignoresTaps = true
    this.unScheduleAll()
    this.scheduleOnce(() => {
      this.ignoresTaps = false
    }, ignoreTapsMs)
  }

  protected end(): void {
    const showLockAni = this.showLockAni
    ModuleMgr.closeModule(UIDefine.UiPassCheckUpLevel)
    if (showLockAni) MVCMgr.facade.sendNotification(MainNotes.PASS_CHECK_SHOW_LOCK)
  }
}
