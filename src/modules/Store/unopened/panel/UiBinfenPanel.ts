/*
 * Opens the shared binfen page through the delayed first fill, and hands user data updates from
 * the store bus to it until the panel is disposed.
 */
import { MainNotes } from '#common/define/MainNotes'
import { DelayedFirstFill } from '#modules/Store/unopened/panel/DelayedFirstFill'
import { listenOnStoreBus } from '#modules/Store/unopened/storeBus'
import { BinfenPage } from '#widgets/features/shop/binfen/BinfenPage'
import type { UserUpdate } from '#widgets/features/shop/StoreDefine'

export class UiBinfenPanel extends BinfenPage {
  private readonly firstFill = new DelayedFirstFill(this)
  private readonly stopListening = listenOnStoreBus({ [MainNotes.USER_DATA_UPDATE]: (update: UserUpdate) => this.onUserDataUpdate(update) })

  /** `playOpen`: the page has just been chosen. */
  initView(playOpen: boolean): Promise<void> {
    // Hidden before the fill is requested, so that cells from an earlier opening are out of sight
    // by then.
    this.lstItem.visible = false
    return this.firstFill.run(() => this.open(playOpen))
  }

  override dispose(): void {
    this.stopListening()
    super.dispose()
  }
}
