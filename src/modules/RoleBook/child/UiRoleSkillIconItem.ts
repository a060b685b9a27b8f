import { LogId } from '#common/define/enums/LogId'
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

/** ms */
const LONG_PRESS = 200

/** A tap opens the skill's film; a longer press explains it instead. */
export class UiRoleSkillIconItem extends MyComponent(FuiButton) {
  showTips = true
  private iconContainer!: FuiComponent
  private _skillID = 0
  private _roleID = 0
  private _isLongPress = false

  override onConstruct(): void {
    super.onConstruct()
    this.on(FuiEvents.TOUCH_BEGIN, this._pressBegan, this)
    this.on(FuiEvents.TOUCH_END, this._pressEnded, this)
    this.on(FuiEvents.TOUCH_CANCEL, this._pressEnded, this)
  }

  setData(skillID: number, roleID: number): void {
    this._skillID = skillID
    this._roleID = roleID
    showSkillIcon(this.iconContainer, skillID)
  }

  private _pressBegan(): void {
    this.unScheduleAll()
    this._isLongPress = false
    if (this.showTips) this.scheduleOnce(this._explain, LONG_PRESS, this)
  }

  private _explain(): void {
    this._isLongPress = true
    const panel = GameTextTipsMgr.getInstance().createSkillInfoPanel(this._skillID, this._roleID)
    const { x, y } = this.localToGlobal()
    panel?.setPosition(x, y - panel.height)
  }

  private _pressEnded(): void {
    this.unScheduleAll()
    if (this._isLongPress) return
    CMD.instance.operlog(LogId.Log_2907)
    ModuleMgr.openModule(UIDefine.RoleSkillVideo, false, { roleID: this._roleID, skillID: this._skillID })
    SkinSoundMgr.inst.stopSound()
  }
}
