/*
 * Keeps the mail list in step with the server's messages and answers the screens' questions about
 * it. Each `on…` method changes the list, runs new or changed records through `processData` for
 * the derived display fields, and then sends `MAIL_DATA_UPDATE`, upon which screens can read the
 * list again. Records are changed in place, so a mail that a screen holds shows later updates too.
 */
import { DateUtil } from '#common/DateUtil'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import type { MailInfo, MailRecord } from '#models/vo/MailInfo'
import { MailState } from '#models/vo/MailInfo'
import { BaseProxy } from '#platform/notify/BaseProxy'

/** The player's mails, the oldest first. */
export class MailProxy extends BaseProxy {
  static override readonly NAME = 'MailProxy'

  /** Id of a mail that is to be opened after the battle, because the server wants it shown; "": none. */
  serverOpenMailRid = ''
  private mailList: MailInfo[] = []

  // --- from the server

  onGetAll(mails: readonly MailRecord[] | Record<string, MailRecord> | null | undefined): void {
    // Replaces the whole list. Both an array and an object keyed by anything will do; null or
    // undefined empties the list.
    this.mailList = Object.values(mails ?? []).map((mail) => this.processData(mail))
    this.sendNotification(MainNotes.MAIL_DATA_UPDATE)
  }

  /** A mail that comes during the login may be in the list already. */
  onAdd(mail: MailRecord): void {
    const index = this.getIndexByRid(mail.rid)
    if (index >= 0) this.mailList.splice(index, 1)
    this.mailList.push(this.processData(mail))
    this.sendNotification(MainNotes.MAIL_DATA_UPDATE)
  }

  onUpdate(change: Partial<MailRecord> | null | undefined): void {
    if (!change?.rid) return
    const mail = this.getMailInfo(change.rid)
    // The merge comes first, so that dates and `hasBonus` are derived from the new values. It is
    // shallow: a change with `bonusInfo` replaces that object entirely.
    if (mail) this.processData(Object.assign(mail, change))
    this.sendNotification(MainNotes.MAIL_DATA_UPDATE)
  }

  onDelete({ rid }: { rid: string }): void {
    const index = this.getIndexByRid(rid)
    // Without the check, an unknown id would give index -1, and `splice` would remove the last
    // mail.
    if (index >= 0) this.mailList.splice(index, 1)
    this.sendNotification(MainNotes.MAIL_DATA_UPDATE)
  }

  private processData(mail: MailRecord): MailInfo {
    return Object.assign(mail, { sendTimeStr: dayOf(mail.sendTime), overTimeStr: dayOf(mail.overTime), hasBonus: this.judgeHasBonus(mail.bonusInfo) })
  }

  judgeHasBonus(bonusInfo: MailRecord['bonusInfo']): boolean {
    // An empty list or a zero counts as nothing: `{ itemList: [], money: 0 }` gives false, `{
    // itemList: [{ id: 1 }] }` gives true.
    return Object.values(bonusInfo ?? {}).some((value) => (Array.isArray(value) ? value.length > 0 : !!value))
  }

  // --- for the screens

  get allMail(): MailInfo[] {
    return this.mailList
  }

  get unreadMailCount(): number {
    return this.mailList.filter((mail) => mail.state === MailState.unread).length
  }

  getMailInfo(rid: string): MailInfo | undefined {
    return this.mailList[this.getIndexByRid(rid)]
  }

  getIndexByRid(rid: string): number {
    // Compared as text, so that 12 and '12' are the same id.
    return this.mailList.findIndex((mail) => String(mail.rid) === String(rid))
  }

  setTitleSensitiveWordReplaced(rid: string, title: string): void {
    const mail = this.getMailInfo(rid)
    if (mail) Object.assign(mail, { title, hasReplacedTitleSW: true })
  }

  setContentSensitiveWordReplaced(rid: string, content: string): void {
    const mail = this.getMailInfo(rid)
    if (mail) Object.assign(mail, { content, hasReplacedContentSW: true })
  }
}

function dayOf(seconds: number): string {
  return DateUtil.millisecondsToDate(seconds * 1000, 'yyyy/MM/dd')
}

MVCMgr.enter('mailProxy', MailProxy)
