/*
 * Shows a mail's text and rewards, and the one action that suits its state: delete, claim or
 * survey. `setData` fills in what stays the same and reports an unread mail as read, then
 * `$MAIL_DATA_UPDATE` draws what can change, from the proxy's current entry. The attachments are
 * kept from `setData`, so a later update draws the same rewards.
 */
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { MailInfo } from '#models/vo/MailInfo'
import { MailState } from '#models/vo/MailInfo'
import { attachmentsOf, claim, contentOf, isDeletable, isSurvey, isTaken, titleOf, toastDeleted } from '#modules/Mail/mails'
import { isAccepted } from '#net/reply'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { RewardRow } from '#widgets/features/RewardRow'
import { SocialDialog } from '#widgets/features/social/SocialDialog'
import { selectPage } from '#widgets/selectPage'

/** Pages of "btnC". */
enum Action {
  /**
   * The values go to `selectPage` as numbers 0, 1 and 2, so their order has to match the pages.
   */
  delete,
  claim,
  survey,
}

/** One mail. It stays on the screen even if it is deleted meanwhile. */
export class MailDetailWindow extends SocialDialog {
  protected override frameOptions = { showClose: true }

  private lblContent!: FuiTextField
  private txtValidDate!: FuiTextField
  private bonusList!: FuiList

  declare private rewards: RewardRow
  declare private mail: MailInfo
  private attachments: ItemInfo[] = []

  protected override initEvent(): void {
    // What a package has put there isn't a reward.
    this.bonusList.removeChildren(0, -1, true)
    this.bonusList.defaultItem = FuiPackage.itemUrl(UIDefine.commui, 'ItemBox')
    this.rewards = new RewardRow(this.bonusList)
  }

  override onStartUp(mail: MailInfo): void {
    this.setData(mail)
  }

  override close(): void {
    this.hide()
  }

  setData(mail: MailInfo): void {
    this.mail = mail
    this.attachments = attachmentsOf(mail)
    if (this.windowFrame) this.windowFrame.title = titleOf(mail)
    this.lblContent.text = contentOf(mail)
    // The text field may still be scrolled down from the mail shown before.
    this.lblContent.parent?.scrollPane?.scrollToTop()
    if (mail.state === MailState.unread) PlayerHandler.instance.readEmail(mail.rid)
    this.$MAIL_DATA_UPDATE()
  }

  $MAIL_DATA_UPDATE(): void {
    const mail = MVCMgr.mailProxy.getMailInfo(this.mail.rid)
    if (!mail) return
    const open = isSurvey(mail) ? Action.survey : Action.claim
    this.txtValidDate.setVar('date', mail.overTimeStr).flushVars()
    this.rewards.show(this.attachments)
    selectPage(this, 'forever', !!mail.isForever)
    selectPage(this, 'bonus', this.attachments.length > 0)
    selectPage(this, 'received', isTaken(mail))
    // It has just been read, though the server may not have said so yet: the button mustn't change under the player's finger.
    const state = Math.max(mail.state, MailState.read)
    // `Math.max` lifts an unread mail to read and leaves higher states as they are. The check gets
    // a copy, so the proxy's mail keeps its real state.
    selectPage(this, 'btnC', isDeletable({ ...mail, state }) ? Action.delete : open)
  }

  @Click('btnReceive')
  onClaim(): void {
    // Kept for the time after the wait: by then the window may show another mail or be disposed,
    // and its page must not change for this one.
    const { mail } = this
    void this.guarded(`claim ${mail.rid}`, async () => {
      if ((await isAccepted(claim(mail))) && mail === this.mail && !this.isDisposed) selectPage(this, 'received', true)
    })
  }

  @Click('btnDelete')
  onDelete(): void {
    // While the window is fading out, a second tap would send the request again.
    if (this.trHide?.playing) return
    PlayerHandler.instance.deleteEmail(this.mail.rid, toastDeleted)
    this.hide()
  }

  @Click('btnQues')
  onSurvey(): void {
    // A mail without a questionnaire number opens the survey with 0.
    ModuleMgr.openModule(UIDefine.Survey, true, { questionNaire: Number(this.mail.misc?.questionNaire ?? 0), mailRid: this.mail.rid })
  }
}
