/*
 * Compares the current level with the former one and lists what the former level had opened. With
 * level 2 and `hisLevel` 5 it shows 2, 5 and the privileges whose `openLevel` is at most 5. The
 * shop button opens the store.
 */
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { myNoble, privilegesAt } from '#modules/VIP/noble'
import { listPrivileges } from '#modules/VIP/PrivilegeBox'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { DialogWindow } from '#widgets/features/items/DialogWindow'

/** Shown after the VIP level has dropped. Lists the privileges of the former level. */
export class VIPDownWindow extends DialogWindow {
  private labLevel!: FuiObject
  private labOldLevel!: FuiObject
  private lstIcon!: FuiList

  override onStartUp(): void {
    const { level, hisLevel } = myNoble()
    this.labLevel.text = level
    // Without a former level, the current one stands in both places.
    this.labOldLevel.text = hisLevel || level
    listPrivileges(this.lstIcon, 'vipBox2', 'privBox', privilegesAt(hisLevel), hisLevel)
  }

  @Click('btnShop')
  onShop(): void {
    ModuleMgr.openModule(UIDefine.Store)
  }

  @Click('btnClose')
  onCloseClick(): void {
    this.closeWindow()
  }
}
