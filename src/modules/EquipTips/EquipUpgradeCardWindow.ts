/*
 * Remembers at the start whether the card's subtype is the one for ghosts, and uses that when the
 * button is tapped to pick the page of the equipment module.
 */
import { ItemSubType, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { DialogWindow } from '#widgets/features/items/DialogWindow'
import { ownsGhost } from '#widgets/features/items/equipment'

/** Explains an upgrade card, and leads to the equipment that it can be used on. */
export class EquipUpgradeCardWindow extends DialogWindow {
  protected override opensLobby = false
  protected override frameOptions = { title: '提 示', showClose: true }
  private isForGhosts = false

  override onStartUp({ itemInfo }: { itemInfo?: ItemInfo }): void {
    // Without an item the card counts as one for humans.
    this.isForGhosts = itemInfo?.itemTypeData.subType === ItemSubType.ShuJudgeUpgradeCard
  }

  @Click('btnSelectEquip')
  onSelect(): void {
    // A player without a ghost gets a message instead of the module; the window closes in both
    // cases.
    if (this.isForGhosts && !ownsGhost()) Toasts.show('你当前还没有审判者，无需升级诡术装备')
    else ModuleMgr.openModule(UIDefine.RoleEquip, true, { gotoPage: this.isForGhosts ? RoleType.GHOST : RoleType.HUMAN })
    this.closeWindow()
  }
}
