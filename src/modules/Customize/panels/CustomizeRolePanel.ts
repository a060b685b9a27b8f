import { BundleDefine, CHANGE_ROLE_ENTRY_TYPE, FixType, LogId, LogType, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { EntryRow, RoleChoice } from '#modules/Customize/CustomizeData'
import type { CustomizeListItem } from '#modules/Customize/list/CustomizeListItem'
import { CustomizeBasePanel } from '#modules/Customize/panels/CustomizeBasePanel'
import { bindCampButtons, defaultRoleOf } from '#modules/Customize/panels/camps'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPageIfThere } from '#widgets/selectPage'

/** A page whose entries are shown on a role. Its layout says whether the player may choose the camp and the role. */
export abstract class CustomizeRolePanel extends CustomizeBasePanel {
  /** For the log of operations. */
  protected abstract readonly label: string
  private btnChangeRole?: FuiButton
  private iconBox?: FuiComponent

  private roleType = RoleType.HUMAN
  /** By camp: what the player has chosen since the window opened. */
  private readonly choices: Partial<Record<RoleType, RoleChoice>> = {}

  override onConstruct(): void {
    super.onConstruct()
    if (this.findChild('btnGhost')) bindCampButtons(this, this.label, (camp) => this.changeRoleType(camp))
    this.btnChangeRole?.onClick(this.onChangeRoleClick, this)
  }

  protected get choice(): RoleChoice {
    return this.choiceOf(this.roleType)
  }

  private choiceOf(camp: RoleType): RoleChoice {
    return this.choices[camp] ?? defaultRoleOf(camp)
  }

  onPanelLoaded(): void {
    this.changeRoleType(this.roleType)
  }

  /** The window passes the choice on to this panel and to the list, as it does with a role that was chosen on another screen. */
  private changeRoleType(camp: RoleType): void {
    MVCMgr.facade.sendNotification(MainNotes.CUSTOMIZE_ROLE_CHANGED, this.choiceOf(camp))
  }

  override onRoleChanged(choice: RoleChoice): void {
    this.roleType = choice.roleType
    this.choices[choice.roleType] = choice
    selectPageIfThere(this, 'roleType', choice.roleType)
  }

  onListItemSelected({ customizeData: { typeData } }: CustomizeListItem): void {
    const { roleId, skinId } = this.choice
    const [role, skin] = [RoleConfig.inst.getTypeData(roleId, false), RoleSkinConfig.inst.getTypeData(skinId, false)]
    if (this.iconBox && skin) showPicture(this.iconBox, BundleDefine.SKIN_LARGE_IMG, `${skinId}_s`).setFixed(FixType.NO_BORDER)
    this.updatePreview(typeData)
    this.updateDebugTxt(`角色：${roleId} ${role?.name} (${skinId} ${skin?.name})`, typeData)
  }

  protected updatePreview(entry: EntryRow): void {
    this.updatePreviewWithConfig(entry, this.choice.skinId)
  }

  private onChangeRoleClick(): void {
    CMD.instance.operlog(LogId.Log_3908, LogType.OutBattle, [this.label])
    ModuleMgr.openModule(UIDefine.ChangeRole, true, { camp: this.roleType, oldId: this.choice.roleId, entryType: CHANGE_ROLE_ENTRY_TYPE.CUSTOMIZE })
  }
}
