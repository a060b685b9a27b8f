/*
 * Holds one talent's state and shows it as locked, ready to activate, open or ready for an
 * upgrade. setData reads the talent's level and the role's level once and keeps them; the getters
 * answer from these copies, so they are current only as of the last setData.
 */
import { ItemId, ItemQuality } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { MyComponent } from '#framework/module/MyComponent'
import type { UiRoleGrowUpAttribItem } from '#modules/RoleBook/child/UiRoleGrowUpAttribItem'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged } from '#platform/ui/text/Tagged'
import { roleLevel } from '#tables/readers/RoleConfig'
import type { RoleTalentTypeData } from '#tables/readers/RoleTalentConfig'
import { selectPage } from '#widgets/selectPage'

/** Pages of "isLockC". */
enum Lock {
  OPEN,
  LOCKED,
  UNLOCKABLE,
}

/** A slot of the talents' board. */
export class UiRoleGrowUpItem extends MyComponent(FuiButton) {
  roleTalentTD: RoleTalentTypeData | undefined = undefined
  private attribItem!: UiRoleGrowUpAttribItem
  private txtLevel!: FuiObject
  private txtDesc!: FuiObject
  private talentLevel = 0
  private isReached = false

  get isOpen(): boolean {
    return this.talentLevel > 0
  }

  /**
   * Ready to activate: the role's level suffices, but the talent is still at level 0.
   */
  get unLockFlag(): boolean {
    return !this.isOpen && this.isReached
  }

  get isMaxQuality(): boolean {
    return this.talentLevel >= ItemQuality.Orange
  }

  setData(talent: RoleTalentTypeData | undefined): void {
    const talentLevel = talent ? MVCMgr.roleProxy.getRoleTalentInfo(talent.roleId, talent.talentId).talentLevel : 0
    // The state is written before the return for an empty slot, so a slot that loses its talent
    // also loses its open and ready flags.
    this.roleTalentTD = talent
    this.visible = !!talent
    this.talentLevel = talentLevel
    this.isReached = !!talent && roleLevel(talent.roleId) >= talent.level
    if (!talent) return
    const canPay = MVCMgr.itemProxy.getCanItemTotalAmount(ItemId.GROW_UP_POINT) >= talent.getUpCost(talentLevel)
    selectPage(this, 'qualityC', talentLevel)
    // For a talent that needs level 5, a role at level 4 gives LOCKED and at level 5 UNLOCKABLE;
    // from talent level 1 on it is OPEN whatever the role's level.
    selectPage(this, 'isLockC', this.isOpen ? Lock.OPEN : this.isReached ? Lock.UNLOCKABLE : Lock.LOCKED)
    selectPage(this, 'isUpC', this.isReached && this.isOpen && !this.isMaxQuality && canPay)
    this.txtLevel.text = talent.level
    this.txtDesc.text = Tagged.of(talent.analysysSimpleTalentDesc(talentLevel))
    this.attribItem.setAttribData(talent, talentLevel, this.isOpen)
  }
}
