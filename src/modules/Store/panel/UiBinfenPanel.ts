import { MainNotes } from '#common/define/MainNotes'
import { FirstShow } from '#modules/Store/panel/FirstShow'
import { hearOnStoreBus } from '#modules/Store/storeBus'
import { BinfenPage } from '#widgets/features/shop/binfen/BinfenPage'
import type { UserUpdate } from '#widgets/features/shop/StoreDefine'

export class UiBinfenPanel extends BinfenPage {
  private readonly firstShow = new FirstShow(this)
  private readonly stopHearing = hearOnStoreBus({ [MainNotes.USER_DATA_UPDATE]: (update: UserUpdate) => this.onUserDataUpdate(update) })

  /** `playOpen`: the page has just been chosen. */
  initView(playOpen: boolean): Promise<void> {
    this.lstItem.visible = false
    return this.firstShow.run(() => this.open(playOpen))
  }

  override dispose(): void {
    this.stopHearing()
    super.dispose()
  }
}
