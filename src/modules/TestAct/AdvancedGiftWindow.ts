/*
 * Offers the advanced gifts on an activity page with one row for each camp. The two rows get their
 * camp once, when the view is set up; after that a refresh only has them show their limit again,
 * so a change of data never rebinds a row.
 */
import { ActivityId, RoleType } from '#common/define/Enums'
import type { FieldInterests } from '#models/activity/BaseActivityWindow'
import { AdvancedGiftItemBox } from '#modules/TestAct/AdvancedGiftItemBox'
import { AdvancedGiftListItem } from '#modules/TestAct/AdvancedGiftListItem'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'

/** A pack for each camp. */
export class AdvancedGiftWindow extends ActivityPage {
  private humanCom!: AdvancedGiftListItem
  private ghostCom!: AdvancedGiftListItem

  override get listFieldInterests(): FieldInterests {
    return [ActivityId.AdvancedGifts]
  }

  protected override initComponents(): void {
    // Both children use the same class; what tells them apart is the role that initView hands
    // them.
    for (const item of ['HumanCom', 'GhostCom']) this.registerComponent(item, AdvancedGiftListItem)
    this.registerComponent('ItemBox', AdvancedGiftItemBox)
  }

  protected override initView(): void {
    super.initView()
    this.humanCom.setGiftData(RoleType.HUMAN)
    this.ghostCom.setGiftData(RoleType.GHOST)
  }

  protected refresh(): void {
    this.humanCom.showLimit()
    this.ghostCom.showLimit()
  }
}
