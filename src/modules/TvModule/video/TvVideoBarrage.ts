/*
 * Shows one comment and turns presses on its two buttons into events on the TV module's bus, so it
 * needs no reference to the window that listens there. Copying sends only the text, while
 * complaining sends the whole message, because the listener needs the sender as well.
 */
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { Click } from '#framework/module/bindings'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { BarrageMessage } from '#widgets/barrage/BarrageTxt'
import { BarrageTxt, isOwn } from '#widgets/barrage/BarrageTxt'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

export const tvBus = () => LocalEventDispatcher.getInst(UIDefine.TvModule)

/** A comment that moves across the screen. Its buttons send events to the video window, which has the input and the video. */
export class TvVideoBarrage extends BarrageTxt {
  private comVip!: FuiComponent

  override setBarrageData(message: BarrageMessage): void {
    super.setBarrageData(message)
    const level = message.noble?.level
    selectPage(this, 'my', isOwn(message))
    selectPage(this, 'vip', !!level)
    // A level of 0 counts as none, just like a missing noble record, and then no picture is
    // requested.
    if (level) showPicture(this.comVip, 'vipIcon', level)
  }

  @Click('btnCopy')
  onCopy(): void {
    tvBus().dispatchEvent(MainNotes.TVVIDEO_COPY_BARRAGE, this.message?.content)
  }

  @Click('btnCompl')
  onComplain(): void {
    tvBus().dispatchEvent(MainNotes.TVVIDEO_COMPLAIN_BARRAGE, this.message)
  }
}
