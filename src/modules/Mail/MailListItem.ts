import { UIButton } from '#framework/ui/UIButton'
import type { MailInfo } from '#models/vo/MailInfo'
import { isTaken, MailState, titleOf } from '#modules/Mail/mails'
import { turnTo } from '#widgets/turnTo'

export class MailListItem extends UIButton {
  setData(mail: MailInfo): void {
    this.title = titleOf(mail)
    this.getChild('txtDate').text = mail.sendTimeStr
    turnTo(this, 'bonus', mail.hasBonus ? 1 : 0)
    turnTo(this, 'read', mail.state === MailState.unread ? 0 : 1)
    turnTo(this, 'received', isTaken(mail) ? 1 : 0)
  }
}
