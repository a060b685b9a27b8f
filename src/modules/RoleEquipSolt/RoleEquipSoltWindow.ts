/*
 * Fills a dialog from a role's type row and a level, and offers two ways out: closing it, or going
 * on to the equipment module at that role. onStartUp keeps the row in a field, where onGo later
 * finds the page and role id to pass on. The figure is made at the first start that has a role,
 * and is freed in dispose.
 */
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { RoleInfo } from '#models/vo/RoleInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { DialogWindow } from '#widgets/features/items/DialogWindow'
import { showRoleName } from '#widgets/features/items/showRoleName'
import { AT_ORIGIN, RoleFigure } from '#widgets/features/roles/RoleFigure'
import { selectPage } from '#widgets/selectPage'

export interface RoleEquipSoltOpenParams {
  roleInfo?: RoleInfo
  level?: number
}

const FIGURE_SCALE = 0.8

/** Tells the player that a role has a new equipment slot because of its level. */
export class RoleEquipSoltWindow extends DialogWindow {
  private uiCom!: FuiComponent
  private txtLevel!: FuiObject
  private dbBox!: FuiComponent
  private namePos!: FuiComponent
  private figure: RoleFigure | undefined = undefined
  private row: RoleTypeData | undefined = undefined

  override onStartUp({ roleInfo, level = 0 }: RoleEquipSoltOpenParams = {}): void {
    this.row = roleInfo?.typeData
    this.txtLevel.text = level
    // The field is already undefined here, so after a start without a role onGo opens RoleEquip
    // with neither page nor role.
    if (!this.row) return
    showRoleName(this.namePos, this.row)
    selectPage(this.uiCom, 'campC', this.row.type)
    this.dbBox.setScale(FIGURE_SCALE, FIGURE_SCALE)
    // One figure serves all starts of this window; a later start only shows another skin in it.
    this.figure ??= new RoleFigure(this.dbBox, AT_ORIGIN)
    this.figure.show(this.row.defaultSkin)
  }

  @Click('btnClose')
  onCloseClick(): void {
    ModuleMgr.closeModule(UIDefine.RoleEquipSolt)
  }

  @Click('btnGo')
  onGo(): void {
    const row = this.row
    ModuleMgr.closeModule(UIDefine.RoleEquipSolt)
    ModuleMgr.openModule(UIDefine.RoleEquip, true, { gotoPage: row?.type, gotoRoleId: row?.id })
  }

  override dispose(): void {
    this.figure?.free()
    super.dispose()
  }
}
