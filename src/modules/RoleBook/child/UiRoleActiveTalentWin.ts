/*
 * Shows one talent and sends the request to activate it. setActiveTalentData stores the talent
 * with its callback and sets the button; onActivate works on what was stored, waits for the
 * answer, then reports success and closes. The window can be filled again during that wait, so the
 * stored object also serves to tell one filling from the next.
 */
import type { CallBackVo } from '#common/CallBackVo'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { OwnedWindow } from '#framework/module/OwnedWindow'
import { Toasts } from '#framework/ui/Toasts'
import type { RoleInfo } from '#models/vo/RoleInfo'
import type { UiRoleGrowUpAttribItem } from '#modules/RoleBook/child/UiRoleGrowUpAttribItem'
import { isAccepted } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged } from '#platform/ui/text/Tagged'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import type { RoleTalentTypeData } from '#tables/readers/RoleTalentConfig'
import { selectPage } from '#widgets/selectPage'

/** Describes a talent, and activates it. */
export class UiRoleActiveTalentWin extends OwnedWindow {
  private attribItem!: UiRoleGrowUpAttribItem
  private txtContent!: FuiObject
  private txtLevel!: FuiObject
  private txtNeedLevel!: FuiObject
  private btnActive!: FuiButton
  /**
   * A new object for each filling, so comparing references shows whether the window was filled
   * again, even with the same talent.
   */
  private shown: { talent: RoleTalentTypeData; callback: CallBackVo | null } | null = null

  /** `callback`: when the talent has been activated. `isDetail`: the talent is active already. */
  setActiveTalentData(talent: RoleTalentTypeData, role: RoleInfo | undefined, callback: CallBackVo | null = null, isDetail = false): void {
    // A role without a record counts as level 1, which reaches a talent of level 1 but not one of
    // level 5.
    const isReached = (role?.level ?? 1) >= talent.level
    this.shown = { talent, callback }
    this.attribItem.setAttribData(talent, 1, true)
    this.txtContent.text = Tagged.of(talent.analysysTalentDeac(1))
    this.txtLevel.text = talent.level
    this.txtNeedLevel.text = `${talent.level} 级`
    this.btnActive.enabled = isReached
    selectPage(this, 'isEnC', isReached)
    selectPage(this, 'isDetailC', isDetail)
  }

  @Click('btnActive')
  async onActivate(): Promise<void> {
    const shown = this.shown
    // The button can be enabled for a role without a record, yet nothing is sent for it.
    if (!shown || !MVCMgr.roleProxy.getRoleInfo(shown.talent.roleId)) return
    const { talentId, roleId } = shown.talent
    const agreed = await this.guarded(`activate ${roleId}/${talentId}`, () =>
      isAccepted((answered) => PlayerHandler.instance.upRoleTalent(talentId, roleId, answered)),
    )
    if (!agreed) return
    Toasts.show('成功激活成长属性')
    // The window may have been disposed during the wait; the toast still appears, but the callback
    // is dropped.
    if (this.isDisposed) return
    shown.callback?.apply()
    // If another talent was filled in meanwhile, the window stays open for it.
    if (shown === this.shown) this.hide()
  }

  @Click('btnCancel')
  @Click('btnSure')
  onDone(): void {
    this.hide()
  }
}
