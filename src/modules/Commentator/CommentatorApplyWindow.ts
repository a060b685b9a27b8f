/*
 * Lists those who have applied to be commentator and lets the owner ignore or accept each of them.
 * The window asks the server for the records, keeps them in `applicants` and lets the list draw
 * its rows from that array. A row that ignores someone reports it on the module's bus, and the
 * window then filters the array and redraws. Accepting closes the module, either at once or after
 * the server has agreed to a replacement.
 */
import { UIDefine } from '#common/define/UIDefine'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { askSure } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import type { MemberRecord } from '#models/vo/rooms'
import { CommentatorEvent } from '#modules/Commentator/CommentatorEvent'
import { PersonRow } from '#modules/Commentator/PersonRow'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { closeIfOpen } from '#session/closeIfOpen'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { SocialDialog } from '#widgets/features/social/SocialDialog'

const close = () => closeIfOpen(UIDefine.Commentator)
const bus = () => LocalEventDispatcher.getInst(UIDefine.Commentator)

class CommentatorApplyItem extends PersonRow {
  /**
   * Both fields are undefined until the renderer has called `setData`, hence the checks in the tap
   * handlers.
   */
  private applicant: MemberRecord | undefined = undefined
  private owner: CommentatorApplyWindow | undefined = undefined

  setData(applicant: MemberRecord, owner: CommentatorApplyWindow): void {
    this.applicant = applicant
    this.owner = owner
    this.showPerson(applicant)
  }

  @Click('btnIgnore')
  onIgnore(): void {
    if (!this.applicant) return
    const { userID } = this.applicant
    MatchHandler.instance.ignoreCommentator(userID)
    // The row doesn't remove itself; the window listens for this event and shortens the list.
    bus().dispatchEvent(CommentatorEvent.UPDATE_IGNORE_EVENT, { userID, item: this })
  }

  @Click('btnAgree')
  onAgree(): void {
    if (!this.applicant || !this.owner) return
    const { userID, userName = '' } = this.applicant
    // Taken before the question is asked, so that an agreement arriving late closes the module
    // only if it is still the same opening.
    const isSameOpening = this.owner.rememberOpening()
    const agreed = () => {
      if (isSameOpening()) close()
    }
    // The applicant may have left since the list was loaded. Neither a seat nor a place in the
    // audience means a toast and no request.
    const room = MVCMgr.roomProxy
    if (!room.isInRoom(userID) && !room.getAudienceByuserID(userID)) Toasts.show(`${userName}已离开房间，无法成为解说员`)
    else if (room.commentator) askSure('房间已有解说员\n是否撤掉原解说员，变更新解说员？', () => MatchHandler.instance.agreeCommentator(userID, agreed))
    else {
      // Nobody has to be replaced, so the module closes without waiting for the answer, unlike in
      // the branch above.
      MatchHandler.instance.agreeCommentator(userID)
      close()
    }
  }
}

/** The applications for commentator, for the owner of the room. */
export class CommentatorApplyWindow extends SocialDialog {
  private applyList!: FuiList
  private txtEmpty?: FuiTextField
  private applicants: MemberRecord[] = []

  protected override initComponents(): void {
    this.registerComponent('ApplyItem', CommentatorApplyItem)
  }

  protected override initView(): void {
    super.initView()
    // Reads the array at drawing time, so the index is valid only while `applicants` and
    // `numItems` agree.
    this.applyList.itemRenderer = (index, row) => (row as CommentatorApplyItem).setData(this.applicants[index], this)
    this.applyList.setVirtual()
    bus().addEventListener(CommentatorEvent.UPDATE_IGNORE_EVENT, this.onIgnored, this)
  }

  override onStartUp(): void {
    // Drops the rows of the previous opening until the new answer is there.
    this.list([])
    // `list([])` has just shown the text for an empty list. It is hidden again because nothing is
    // known before the answer comes.
    if (this.txtEmpty) this.txtEmpty.visible = false
    this.refresh()
  }

  private onIgnored({ userID }: { userID: string }): void {
    this.list(this.applicants.filter((one) => one.userID !== userID))
  }

  private list(applicants: MemberRecord[]): void {
    // The array must be set before `numItems`, since setting the count makes the list call the
    // renderer.
    this.applicants = applicants
    this.applyList.numItems = applicants.length
    if (this.txtEmpty) this.txtEmpty.visible = applicants.length === 0
  }

  @Click('btnRefresh')
  refresh(): void {
    MatchHandler.instance.getCommentatorsApplyList((records) => {
      // The answer may come after the window is gone. The records are keyed by user ID, and the
      // key is spread in last, so it wins over a `userID` inside the record.
      if (!this.isDisposed) this.list(Object.entries(records).map(([userID, record]) => ({ ...record, userID })))
    })
  }

  @Click('btnClear')
  onClear(): void {
    MatchHandler.instance.cleanCommentatorsApplyList()
  }

  @Click('btnClose')
  onClose(): void {
    close()
  }
}
