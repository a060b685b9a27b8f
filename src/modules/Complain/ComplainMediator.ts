/*
 * Starts a report either in the game's own window or through the channel. With a channel function
 * no window opens at all.
 */
import { ChannelFun } from '#common/ChannelFun'
import { MainNotes } from '#common/define/MainNotes'
import type { ComplainParams } from '#modules/Complain/ComplainWindow'
import { ComplainWindow } from '#modules/Complain/ComplainWindow'
import { OverBattleMediator } from '#widgets/features/social/OverBattleMediator'

export class ComplainMediator extends OverBattleMediator<ComplainParams> {
  /** Some channels take reports themselves. */
  override startModule(params?: ComplainParams, isPreload = false): void {
    super.startModule(params, isPreload)
    if (!ChannelFun.reportViolation) {
      this.openOverBattle(ComplainWindow, 'MainUI', true)
      return
    }
    ChannelFun.reportViolation(String(params?.uid ?? params?.userID), params?.userName ?? '', params?.content ?? '')
    // The opening is reported as complete before the module closes, as no window is there to do
    // it.
    this.dispatchModuleOpenComplete()
    this.closeModule()
  }

  override onClose(): void {
    super.onClose()
    // Tells the other modules that reporting has ended.
    this.sendNotification(MainNotes.CLOSE_COMPLAIN_WIN)
  }
}
