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
  /** 1: the advanced pass; else a new level. */
  type?: number
  oldLevel?: number
  level?: number
  /** Afterwards the track opens its locks. */
  showLockAni?: boolean
}

/** A popup that ignores taps at first, because they probably belong to the action that brought it. */
export class Celebration extends MyModuleWindow {
  override showModal = false
  protected uiCom!: FuiComponent
  private showLockAni = false

  protected begin({ showLockAni = false }: PassCheckUpLevelOpenParams, sound: SoundEnum, deafMs: number): void {
    this.showLockAni = showLockAni
    this.uiCom.getTransition('t0').play()
    SoundMgr.instance.playEffect(sound)
    this.touchable = false
    this.unScheduleAll()
    this.scheduleOnce(() => {
      this.touchable = true
    }, deafMs)
  }

  protected end(): void {
    const showLockAni = this.showLockAni
    ModuleMgr.closeModule(UIDefine.UiPassCheckUpLevel)
    if (showLockAni) MVCMgr.facade.sendNotification(MainNotes.PASS_CHECK_SHOW_LOCK)
  }
}
