/*
 * Tells a tap from a long press on a skill icon. A touch starts a timer; if it runs out first, the
 * tips appear and the touch no longer counts as a tap, otherwise the end of the touch opens the
 * skill's film. isTap carries that decision between the handlers.
 */
import { LogId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyComponent } from '#framework/module/MyComponent'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { CMD } from '#net/CMD'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { SkinSoundMgr } from '#services/sound/SkinSoundMgr'
import { showSkillIcon } from '#widgets/features/roles/roleLooks'

const LONG_PRESS_MS = 200

/** The icon of a skill. A tap opens the skill's film, a long press shows its tips. */
export class UiRoleSkillIconItem extends MyComponent(FuiButton) {
  /**
   * When false, no timer is started, so even a long press counts as a tap.
   */
  showTips = true
  private iconContainer!: FuiComponent
  private skillID = 0
  private roleID = 0
  /** A touch began on the icon, and the tips haven't been shown. Touches that began elsewhere can end here, too. */
  private isTap = false

  override onConstruct(): void {
    super.onConstruct()
    this.on(FuiEvents.TOUCH_BEGIN, this.onPressBegin, this)
    this.on(FuiEvents.TOUCH_END, this.onPressEnd, this)
    this.on(FuiEvents.TOUCH_CANCEL, this.onPressEnd, this)
  }

  setData(skillID: number, roleID: number): void {
    this.skillID = skillID
    this.roleID = roleID
    showSkillIcon(this.iconContainer, skillID)
  }

  private onPressBegin(): void {
    // Drops a timer left from an earlier touch, so that one press can't show the tips twice.
    this.unScheduleAll()
    this.isTap = true
    if (this.showTips) this.scheduleOnce(this.showSkillTips, LONG_PRESS_MS, this)
  }

  private showSkillTips(): void {
    // Cleared first, so that letting go after the tips doesn't open the film as well.
    this.isTap = false
    const panel = GameTextTipsMgr.getInstance().createSkillInfoPanel(this.skillID, this.roleID)
    const { x, y } = this.localToGlobal()
    // The panel's bottom edge meets the icon's y: at y 500, a panel 120 high is placed at 380.
    // Without a panel, its height isn't read either.
    panel?.setPosition(x, y - panel.height)
  }

  private onPressEnd(): void {
    // Letting go before 200 ms must cancel the timer, or the tips would appear over the film.
    this.unScheduleAll()
    if (!this.isTap) return
    this.isTap = false
    CMD.instance.operlog(LogId.Log_2907)
    ModuleMgr.openModule(UIDefine.RoleSkillVideo, false, { roleID: this.roleID, skillID: this.skillID })
    SkinSoundMgr.inst.stopSound()
  }
}
