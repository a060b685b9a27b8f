import { ItemSubType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { MailInfo } from '#models/vo/MailInfo'
import { MailState } from '#models/vo/MailInfo'
import type { Reply } from '#net/reply'
import { isAccepted } from '#net/reply'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { RewardUtil } from '#session/rules/RewardUtil'
import { oneLine } from '#widgets/features/profile/playerName'

const TITLE_UNITS = 20

export function isSurvey(mail: MailInfo): boolean {
  return !!mail.misc?.questionNaire
}

export function isTaken(mail: MailInfo): boolean {
  return mail.hasBonus && mail.state === MailState.taken
}

/** The reward of a survey is given when the answers are sent. */
export function isClaimable(mail: MailInfo): boolean {
  return mail.hasBonus && mail.state !== MailState.taken && !isSurvey(mail)
}

export function isDeletable(mail: MailInfo): boolean {
  return mail.state === MailState.taken || (mail.state === MailState.read && !mail.hasBonus && !isSurvey(mail))
}

export function titleOf({ title }: MailInfo): string {
  return StringUtil.subChineseStr(oneLine(title), TITLE_UNITS)
}

/** Writers of mails also type "</br>". */
export function contentOf({ content }: MailInfo): string {
  return (content ?? '').replace(/<\/?br\s*\/?>/g, '\n')
}

/** The attachments without titles that the player has. */
export function attachmentsOf(mail: MailInfo): ItemInfo[] {
  const isOwned = ({ itemTypeData }: ItemInfo) => itemTypeData?.subType === ItemSubType.Title && !!GlobalValue.userInfo.titles?.[itemTypeData.refTitleId ?? 0]
  return (RewardUtil.analysisBonus(mail.hasBonus ? mail.bonusInfo : null) ?? []).filter((item) => !isOwned(item))
}

/** By mail. Whoever claims it meanwhile gets the same answer. */
const claims = new Map<MailInfo['rid'], Promise<Reply>>()

export async function claim({ rid }: MailInfo): Promise<Reply> {
  const answer = claims.get(rid) ?? new Promise<Reply>((answered) => PlayerHandler.instance.signEmail(rid, answered))
  claims.set(rid, answer)
  const reply = await answer
  claims.delete(rid)
  // The push that says so can come later than the answer.
  if (!reply.code) MVCMgr.mailProxy.onUpdate({ rid, state: MailState.taken })
  return reply
}

export function toastDeleted(reply: Reply): void {
  if (isAccepted(reply)) Toasts.show('删除成功')
}
