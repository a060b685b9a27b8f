import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { RoleInfo } from '#models/vo/RoleInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { DialogWindow } from '#widgets/features/items/DialogWindow'
import { showRoleName } from '#widgets/features/items/showRoleName'
import { RoleFigure } from '#widgets/features/roles/RoleFigure'
import { selectPage } from '#widgets/selectPage'

export interface RoleEquipSoltOpenParams {
  roleInfo?: RoleInfo
  level?: number
}

/** Presents a role whose level has opened a slot. */
export class RoleEquipSoltWindow extends DialogWindow {
  private txtLevel!: FuiObject
  private dbBox!: FuiComponent
  private namePos!: FuiComponent
  private _figure: RoleFigure | undefined
  private _row: RoleTypeData | undefined

  override onStartUp({ roleInfo, level = 0 }: RoleEquipSoltOpenParams = {}): void {
    this._row = roleInfo?.typeData
    this.txtLevel.text = level
    if (!this._row) return
    showRoleName(this.namePos, this._row)
    selectPage(this, 'campC', this._row.type)
    this._figure ??= new RoleFigure(this.dbBox)
    this._figure.show(this._row.defaultSkin)
  }

  @Click('btnClose')
  onCloseClick(): void {
    ModuleMgr.closeModule(UIDefine.RoleEquipSolt)
  }

  @Click('btnGo')
  onGo(): void {
    const row = this._row
    ModuleMgr.closeModule(UIDefine.RoleEquipSolt)
    ModuleMgr.openModule(UIDefine.RoleEquip, true, { gotoPage: row?.type, gotoRoleId: row?.id })
  }

  override dispose(): void {
    this._figure?.free()
    super.dispose()
  }
}
