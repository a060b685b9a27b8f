import { LogId } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { showAlert } from '#framework/ui/alerts'
import type { MailInfo } from '#models/vo/MailInfo'
import { MailDetailWindow } from '#modules/Mail/MailDetailWindow'
import { MailListItem } from '#modules/Mail/MailListItem'
import { claim, isClaimable, isDeletable, isSurvey, toastDeleted } from '#modules/Mail/mails'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiList } from '#platform/ui/FuiList'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { queueKept } from '#session/rules/popups'
import { queuePopup } from '#widgets/features/queuePopup'
import { SocialDialog } from '#widgets/features/social/SocialDialog'
import { SteadyList } from '#widgets/features/social/SteadyList'
import { selectPage } from '#widgets/selectPage'

export interface MailParams {
  /** Record id of the mail that is opened at once. */
  openRid?: string
}

/** The buttons for all mails are only shown if at least this number can be claimed or deleted. */
const MIN_FOR_ALL_BUTTONS = 2
const BUTTON_GAP = 10

export class MailListWindow extends SocialDialog {
  protected override frameOptions = { showClose: true }

  private mailList!: FuiList
  private btnReceiveAll!: FuiButton
  private btnDeleteReceived!: FuiButton

  private mails: MailInfo[] = []
  declare private steady: SteadyList

  protected override initComponents(): void {
    this.registerComponent('MailListItem', MailListItem)
  }

  protected override initEvent(): void {
    this.steady = new SteadyList(this.mailList)
    this.mailList.itemRenderer = (index, row: MailListItem) => row.setData(this.mails[index])
    this.mailList.onItemClick((row) => this.openMail(this.mails[this.mailList.getChildIndex(row)]))
  }

  override onStartUp(params?: MailParams): void {
    this.$MAIL_DATA_UPDATE()
    const index = this.mails.findIndex(({ rid }) => String(rid) === String(params?.openRid))
    this.mailList.scrollToView(Math.max(0, index))
    // A moment later, because the list has to be on the screen first, or it would cover the mail.
    const mail = this.mails[index]
    if (mail) this.scheduleOnce(() => this.openMail(mail))
  }

  $MAIL_DATA_UPDATE(): void {
    this.steady.fill(() => this.showMails())
  }

  private showMails(): void {
    const { btnReceiveAll, btnDeleteReceived } = this
    this.mails = [...MVCMgr.mailProxy.allMail].sort((a, b) => a.state - b.state || b.sendTime - a.sendTime)
    this.mailList.numItems = this.mails.length
    selectPage(this, 'empty', this.mails.length === 0)
    btnReceiveAll.visible = this.mails.filter(isClaimable).length >= MIN_FOR_ALL_BUTTONS
    btnDeleteReceived.visible = this.mails.filter((mail) => isDeletable(mail) && !isSurvey(mail)).length >= MIN_FOR_ALL_BUTTONS
    btnDeleteReceived.x = btnReceiveAll.x + (btnReceiveAll.visible ? btnReceiveAll.width + BUTTON_GAP : 0)
  }

  private openMail(mail: MailInfo | undefined): void {
    if (!mail) return
    CMD.instance.operlog(LogId.Log_2702)
    this.moduleMediator.openModuleWindow(MailDetailWindow, 'MailDetailWindow', { startArgs: [mail] })
  }

  @Click('btnReceiveAll')
  onClaimAll(): void {
    void this.guarded('claim all', () => claimInTurn(this.mails.filter(isClaimable)))
  }

  @Click('btnDeleteReceived')
  onDeleteRead(): void {
    PlayerHandler.instance.deleteBatchEmail(toastDeleted)
  }
}

/** Claims one mail after another. A refusal ends this, and is shown after the rewards that were claimed until then. */
async function claimInTurn(mails: readonly MailInfo[]): Promise<void> {
  for (const mail of mails) {
    // It may have been claimed by hand meanwhile.
    const present = MVCMgr.mailProxy.getMailInfo(mail.rid)
    if (!present || !isClaimable(present)) continue
    const { code, errMsg } = await claim(mail)
    if (!code) continue
    if (errMsg) queuePopup(() => showAlert(errMsg), queueKept)
    return
  }
}
