/*
 * Adds a second box with the slot numbers to the level popup, and a button that leaves for the
 * equipment module at the same role and slot.
 */
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import type { RoleLevelUpData } from '#models/RoleProxy'
import { LONG_TIMING, RoleLevelImproveWindow } from '#modules/RoleLevelImprovement/RoleLevelImproveWindow'
import type { FuiEvent } from '#platform/ui/FuiEvent'

/** Announces a new level that has opened a slot for equipment. */
export class RoleLevelAndSoltUpWindow extends RoleLevelImproveWindow {
  protected override readonly timing = LONG_TIMING

  override onStartUp(rise: RoleLevelUpData): void {
    // Must come first: it stores the rise that fillItem reads to choose the box's page.
    super.onStartUp(rise)
    const slot = rise.soltTD?.slotId
    // A rise from slot 2 to slot 3 gives 2 in txtOldId and 3 in both other texts.
    this.fillItem('activeSoltItem', { txtOldId: rise.lastSoltTD?.slotId, txtNewId: slot, txtCurId: slot })
  }

  @Click('btnGoEquip')
  onGoEquip(event: FuiEvent): void {
    event.stopPropagation()
    const { info, soltTD } = this.rise
    this.leaveFor(UIDefine.RoleEquip, { gotoPage: info.type, gotoRoleId: info.id, soltTD })
  }
}
