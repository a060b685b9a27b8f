/*
 * Shows one suggestion and sends the player's like for it. setData has to run before a like, since
 * onLike uses the id and activity stored there. The number of likes is kept beside its text, so
 * that an accepted like can be added without another request; the window's refresh goes through
 * setZanNum too and keeps both in step.
 */
import { CharBitOperation } from '#common/CharBitOperation'
import { FixType } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { Toasts } from '#framework/ui/Toasts'
import { isAccepted } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged } from '#platform/ui/text/Tagged'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { activityRecord } from '#tables/activityRecord'
import type { ThanksTypeData } from '#tables/readers/ThanksConfig'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

/** A suggestion, its reply and its likes. The package decides how high it is. */
export class ThanksItem extends MyFuiComponent {
  private comHead!: FuiComponent
  private labComment!: FuiObject
  private labReply!: FuiObject
  private btnZan!: FuiButton
  private index = 0
  private activityID = 0
  private likes = 0

  setData(entry: ThanksTypeData, activityID: number, likes: number): void {
    this.index = Number(entry.id)
    this.activityID = activityID
    const picture = ImageLoaderCom.inside(this.comHead)
    picture.setFixed(FixType.SHOW_ALL)
    picture.loadUrl(entry.avatar)
    this.showTexts(StringUtil.replaceWrapLine(entry.comment), StringUtil.replaceWrapLine(entry.reply))
    this.setZanNum(likes)
    // The record holds a set of bits for each phase, and a set bit means that the entry has been
    // liked. The table counts bits from 1 and GetBit from 0, so an entry with bit 3 is looked up
    // at 2.
    this.btnZan.enabled = !new CharBitOperation(activityRecord(activityID)?.bits?.[entry.phase]).GetBit(entry.bit - 1)
  }

  private showTexts(comment: string, reply: string): void {
    this.labComment.text = comment
    // If both are a single line, an empty line between them.
    this.labReply.text = Tagged.of(`${comment}${reply}`.includes('\n') ? reply : `\n${reply}`)
  }

  setZanNum(likes: number): void {
    this.likes = likes
    // An entry without likes has no text on its button rather than a zero.
    this.btnZan.title = likes > 0 ? `${likes}人点赞` : ''
  }

  @Click('btnZan')
  onLike(): void {
    // The row takes no taps until the answer is there, so a quick second tap can't send another
    // like.
    this.touchable = false
    ActivityHandler.instance.doActivityGiveALike(this.activityID, this.index, (code) => {
      const isDone = isAccepted(code)
      if (isDone) Toasts.show('感谢支持，小镇有你更精彩！')
      // The thanks are shown even if the row has gone, for instance after a change of phase; what
      // follows touches the row itself.
      if (this.isDisposed) return
      this.touchable = true
      if (!isDone) return
      // Counted here without asking the server: 6 becomes 7. A refused like leaves number and
      // button as they were.
      this.setZanNum(this.likes + 1)
      this.btnZan.enabled = false
      this.btnZan.getTransition('t0').play()
    })
  }
}
