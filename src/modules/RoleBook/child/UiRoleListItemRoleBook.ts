/*
 * Shows one role as a row with its picture, level, experience bar and marks for ownership, free
 * use and news. setData reads the role's record anew each time and sets every part of the row,
 * since a row of a virtual list is used for one role after another. A role without a record is
 * drawn grey at level 1 with an empty bar.
 */
import { BundleDefine } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { MyComponent } from '#framework/module/MyComponent'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { hasRoleNews } from '#modules/RoleBook/seenMarks'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleLevelUpExpConfig } from '#tables/readers/RoleLevelUpExpConfig'
import { defaultSkinOf, expToNextLevel } from '#widgets/features/roles/roleFacts'
import { RedPointButton } from '#widgets/marks/RedPointButton'
import { showPicture, TOP_RIGHT } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** A role's trial cards have the ids from 900000 + 100 x its own on. */
const TRIAL_CARDS = { first: 900_000, perRole: 100, kinds: 20 }
const FULL_BAR = 100

/**
 * Role 12 owns the ids 901200 to 901219; one unexpired item in that range is enough.
 */
function hasTrialCard(roleId: number): boolean {
  const first = TRIAL_CARDS.first + TRIAL_CARDS.perRole * roleId
  return MVCMgr.itemProxy.itemList.some(({ id, expried }) => id >= first && id < first + TRIAL_CARDS.kinds && !expried)
}

export class UiRoleListItemRoleBook extends MyComponent(RedPointButton) {
  /**
   * Has no value until the first setData; the list's tap handler reads the role from here.
   */
  declare roleTypeData: RoleTypeData
  roleInfo: RoleInfo | undefined = undefined
  private roleImg!: FuiComponent
  private txtLevel!: FuiObject
  private levelBar!: FuiProgressBar

  setData(role: RoleTypeData): void {
    this.roleTypeData = role
    const record = MVCMgr.roleProxy.getRoleInfo(role.id)
    const level = record?.level ?? 0
    this.roleInfo = record
    selectPage(this, 'roleType', role.type)
    selectPage(this, 'ctrlOwn', !!record?.hasRole)
    selectPage(this, 'isGray', !record?.hasRole || level <= 0)
    // With a record, its remaining days decide alone; the bag is searched for a trial card only
    // when there is no record.
    selectPage(this, 'freeLabelC', record ? record.day > 0 : hasTrialCard(role.id))
    this.showLevel(level, record?.exp ?? 0)
    showPicture(this.roleImg, BundleDefine.ROLE_BTN_IMG, defaultSkinOf(role).roleBtnIcon, TOP_RIGHT)
    this.redDot = hasRoleNews(role)
  }

  private showLevel(level: number, exp: number): void {
    const isTop = level >= RoleLevelUpExpConfig.inst.maxLevel
    this.txtLevel.text = `Lv.${level || 1}`
    // At the top level there is no next step to measure, so max and value are both 100 and the bar
    // is full. Level 0 also takes 100 as max, which avoids asking for the step of a level below 1.
    this.levelBar.max = isTop || level <= 0 ? FULL_BAR : expToNextLevel(level)
    this.levelBar.value = isTop ? FULL_BAR : exp
  }
}
