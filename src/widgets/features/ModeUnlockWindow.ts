import { above } from '#common/above'
import type { SelectModeID } from '#common/define/Enums'
import type { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { RoleConfig } from '#tables/readers/RoleConfig'

/** Tells that a mode has opened, and leads to it. */
export class ModeUnlockWindow extends MyModuleWindow {
  override fullScreen = true
  override adaptScreen = true
  private entry: SelectModeID | undefined = undefined

  /** `entry` of the mode selection. */
  override onStartUp(entry: SelectModeID, sound: SoundEnum): void {
    this.entry = entry
    above.SoundMgr?.instance.playEffect(sound)
  }

  @Click('btnGoto')
  onGoto(): void {
    const role = GlobalValue.userInfo.lastRoleId
    const campType = role && RoleConfig.inst.getTypeData(role.roleID)?.type
    // Not before: the lobby would open its next popup while nothing covers it.
    ModuleMgr.afterOpening(UIDefine.SelectMode, () => this.leave())
    ModuleMgr.openModule(UIDefine.SelectMode, false, { campType, selectModeId: this.entry, fingerTips: this.entry })
  }

  /** Disposed at once, because it is never shown again. */
  @Click('bg')
  @Click('btnClose')
  leave(): void {
    ModuleMgr.disposeModule(this.moduleMediator.moduleName)
  }
}
