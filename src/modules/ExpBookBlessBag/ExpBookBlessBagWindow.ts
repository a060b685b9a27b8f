/*
 * Lists the owned roles of the chosen tab for sharing out an item entry. The start and each change
 * of tab end in showTab, which uses the tab's index as the camp. The counts are kept by the base
 * class, so they survive a change of tab.
 */
import { RoleType } from '#common/define/Enums'
import { Controller } from '#framework/module/bindings'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { ExpBookRoleCardItem } from '#modules/ExpBookBlessBag/child/ExpBookRoleCardItem'
import type { ExpBookBlessBagOpenParams } from '#modules/ExpBookBlessBag/SharingWindow'
import { SharingWindow } from '#modules/ExpBookBlessBag/SharingWindow'
import type { FuiController } from '#platform/ui/FuiController'
import { expToNextLevel, ownedRoles } from '#widgets/features/roles/roleFacts'

/**
 * A number, so that subtracting puts roles at the top level last.
 */
const isAtTop = (role: RoleInfo) => Number(expToNextLevel(role.level) === 0)

/** For both camps, with a tab for each. */
export class ExpBookBlessBagWindow extends SharingWindow {
  @Controller('btnC') private campTab!: FuiController

  protected override initComponents(): void {
    this.registerComponent('RoleCard', ExpBookRoleCardItem)
  }

  protected override initEvent(): void {
    // The base class listens for the cards' requests here.
    super.initEvent()
    this.campTab.onChanged(this.showTab, this)
  }

  override onStartUp(params: ExpBookBlessBagOpenParams): void {
    super.onStartUp(params)
    this.campTab.selectedIndex = RoleType.ALL
    this.showTab()
  }

  private showTab(): void {
    const camp: RoleType = this.campTab.selectedIndex
    const roles = ownedRoles(camp).sort((a, b) => isAtTop(a) - isAtTop(b) || b.level - a.level)
    this.showRoles(roles, camp)
  }
}
