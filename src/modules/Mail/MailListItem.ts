import { UIButton } from '#framework/ui/UIButton'
import type { MailInfo } from '#models/vo/MailInfo'
import { MailState } from '#models/vo/MailInfo'
import { isTaken, titleOf } from '#modules/Mail/mails'
import { selectPage } from '#widgets/selectPage'

export class MailListItem extends UIButton {
  setData(mail: MailInfo): void {
    this.title = titleOf(mail)
    this.getChild('txtDate').text = mail.sendTimeStr
    selectPage(this, 'bonus', mail.hasBonus)
    selectPage(this, 'read', mail.state !== MailState.unread)
    selectPage(this, 'received', isTaken(mail))
  }
}
