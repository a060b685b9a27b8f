/*
 * Draws one role with its count and turns taps into requests. A tap does not change the card:
 * requestCount sends the wished count over the module's bus, the window stores it and then calls
 * showCount on its cards. That way the limit on the total is worked out in one place, and one tap
 * updates the buttons of the other cards too.
 */
import type { RoleType } from '#common/define/Enums'
import { BundleDefine } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { RoleInfo } from '#models/vo/RoleInfo'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { defaultSkinOf, isAtWeekLimit } from '#widgets/features/roles/roleFacts'
import { inLevelFont } from '#widgets/features/roles/roleLooks'
import { BOTTOM, showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** Events on the module's bus. */
export const ExpBookRoleCardDefine = { SELECT_EXP_BOOK_COUNT: 'SELECT_EXP_BOOK_COUNT' } as const

export interface RoleCount {
  roleID: number
  /**
   * The new count, not the change: plus on a card with 2 sends 3.
   */
  count: number
}

const PICTURE_SCALE = 0.65

/** A role and how many it gets. The window keeps the counts: the card asks for a change and is drawn again. */
export class ExpBookSelectRoleCardItem extends MyFuiComponent {
  /**
   * Undefined on the cards that only fill up the list.
   */
  roleInfo: RoleInfo | undefined = undefined
  count = 0
  private box!: FuiComponent
  private txtName!: FuiObject
  private txtLevel!: FuiObject
  private txtNum!: FuiObject
  private btnAdd!: FuiButton
  private btnSub!: FuiButton

  override onConstruct(): void {
    super.onConstruct()
    this.box.setScale(PICTURE_SCALE, PICTURE_SCALE)
  }

  setRoleCardData(role: RoleInfo | undefined, page: RoleType): void {
    this.roleInfo = role
    selectPage(this, 'roleType', page)
    selectPage(this, 'empty', !role)
    selectPage(this, 'dayC', !!role && role.day > 0)
    selectPage(this, 'weekExpLimit', isAtWeekLimit(role))
    // The pages above are also set for an empty card, so old marks are gone before this return.
    if (!role) return
    this.txtName.text = role.typeData.name
    this.txtLevel.text = inLevelFont(role.level)
    showPicture(this.box, BundleDefine.SKIN_LARGE_IMG, defaultSkinOf(role.typeData).bigIcon, BOTTOM)
  }

  /** `maxCount`: what the counts of the other roles leave for this one. */
  showCount(count: number, maxCount: number): void {
    this.count = count
    this.txtNum.text = count
    this.btnSub.enabled = count > 0
    // With 10 to share and 7 given to other roles, maxCount is 3 and plus goes off at 3.
    this.btnAdd.enabled = count < maxCount
  }

  @Click('btnAdd')
  onAdd(): void {
    this.requestCount(this.count + 1)
  }

  @Click('btnSub')
  onSub(): void {
    this.requestCount(this.count - 1)
  }

  private requestCount(count: number): void {
    // Plus can be enabled on an empty card, as its count of 0 may be below the maximum, so the tap
    // is dropped here.
    if (!this.roleInfo) return
    const request: RoleCount = { roleID: this.roleInfo.id, count }
    LocalEventDispatcher.getInst(UIDefine.ExpBookBlessBag).dispatchEvent(ExpBookRoleCardDefine.SELECT_EXP_BOOK_COUNT, request)
  }
}
