/*
 * Reminds the player of vouchers that his payments have earned. `checkCreateSkin` makes the
 * decision to show the icon; after that, notifications can only remove it, and a press takes away
 * the red dot but not the icon.
 */
import { RedDotType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { dayNumber } from '#common/serverDays'
import { paidByPhase, rebateRecord, rebateRules } from '#widgets/features/offers/rebate'
import { BaseModuleIconMediator } from '#widgets/icons/BaseModuleIconMediator'

/** Shown if the player has unclaimed vouchers when he logs in, until he claims them. */
export class RmbTicketIcon extends BaseModuleIconMediator {
  override checkCreateSkin(): boolean {
    // Without `gongCeTime` the start is NaN, and a comparison with NaN is false, so the icon isn't
    // created.
    const isDue = dayNumber() >= Number(rebateRules().gongCeTime?.startTime)
    return isDue && paidByPhase().some((yuan) => yuan > 0) && rebateRecord().flag !== 1
  }

  override initView(): void {
    this.redDotType(RedDotType.EXCLAM)
  }

  override listNotificationInterests(): string[] {
    return [MainNotes.UPDATE_USER_ACTIVITY_INFO]
  }

  override handleNotification(): void {
    if (rebateRecord().flag === 1) this.removeIcon()
  }

  override onIconClick(): void {
    super.onIconClick()
    this.redDotType(RedDotType.NONE)
  }
}
