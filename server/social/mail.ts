/** The player's mailbox. */

import { DAY_SECONDS } from '#common/durations'
import type { MailRecord } from '#models/vo/MailInfo'
import type { Answer, Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { give, mergeBonuses, updateUser, waitsForRole } from '#server/belongings'
import type { EventHandler } from '#server/events'
import type { Game } from '#server/Game'
import { isSeasoned } from '#server/guestKinds'
import type { Player } from '#server/Player'
import { arrivalOf } from '#server/social/ties'

export type Letter = Pick<MailRecord, 'title' | 'content' | 'bonusInfo' | 'misc' | 'isForever'>

const [UNREAD, READ, TAKEN] = [1, 2, 3]
const KEPT_FOR = 30 * DAY_SECONDS
/** The longest until a client that takes all letters has asked for the next one. */
const NEXT_LETTER_MS = 300

const WELCOME: Letter = {
  title: '欢迎来到萤谷小镇',
  content: '灯已经为你点好了。收下这份见面礼，去和镇上的人打个招呼吧。',
  bonusInfo: { money: 500 },
  isForever: 1,
}

/** What has come for a seasoned guest, the oldest first. */
const LATER: Letter[] = [
  { title: '灯会期间的巡夜安排', content: '亲爱的灯客：<br>灯会期间，镇口的石桥整夜开放，更夫老周会在三更敲锣报时。<br>夜路湿滑，请结伴同行。' },
  {
    title: '满月纪念',
    content: '你来到小镇已经整整一个月了。<br>镇上的人凑了一份薄礼，还给你起了个称号，请一定收下。',
    bonusInfo: { smoney: 100, itemList: [{ id: 21, amount: 3 }], titleList: [{ id: 3, forever: 1 }] },
  },
  {
    title: '小镇问卷',
    content: '这些日子住得还习惯吗？<br>花两分钟告诉我们你的想法，填完有一份谢礼。',
    bonusInfo: { smoney: 50 },
    misc: { questionNaire: 1 },
  },
]

function posted(letter: Letter, rid: number, sendTime: number): MailRecord {
  return { isForever: 0, ...structuredClone(letter), rid: String(rid), state: UNREAD, sendTime, overTime: sendTime + KEPT_FOR }
}

export function mailsOf(player: Player): MailRecord[] {
  return player.part('mails', () => [
    posted(WELCOME, 1, player.userInfo.firstLoginTime),
    ...(isSeasoned(player.kind) ? LATER.map((letter, i) => posted(letter, i + 2, arrivalOf(player) - (LATER.length - i) * DAY_SECONDS)) : []),
  ])
}

export function sendMail(player: Player, letter: Letter, game: Game): MailRecord {
  const mails = mailsOf(player)
  const rids = player.part('mailRids', () => ({ last: 100 }))
  const mail = posted(letter, ++rids.last, game.seconds)
  mails.push(mail)
  game.push(player, 'addNewEmail', mail)
  updateUser(player, { newEmail: 1 }, game)
  return mail
}

function setState(player: Player, mail: MailRecord, state: number, game: Game): void {
  mail.state = state
  game.push(player, 'msgUpdateEmail', { rid: mail.rid, state })
}

/** What players have taken and not been shown yet. */
const unshown = new WeakMap<Player, readonly Body[]>()

function showTaken(player: Player, game: Game): void {
  game.push(player, 'msgBonus', mergeBonuses(unshown.get(player) ?? []))
  unshown.delete(player)
}

/**
 * Gives what is attached. false: it is taken already. Whoever takes all his letters does so one after another, and sees everything in one popup instead
 * of one for each.
 */
export function takeAttachments(player: Player, mail: MailRecord, game: Game): boolean {
  if (mail.state === TAKEN) return false
  setState(player, mail, TAKEN, game)
  if (!mail.bonusInfo) return true
  const taken = [...(unshown.get(player) ?? []), give(player, mail.bonusInfo, game)]
  unshown.set(player, taken)
  if (rewardsOf(player, game).every(isSurvey)) showTaken(player, game)
  else void game.background.pause(NEXT_LETTER_MS).then(() => unshown.get(player) === taken && showTaken(player, game))
  return true
}

const isSurvey = (mail: MailRecord) => !!mail.misc?.questionNaire
const isExpired = (mail: MailRecord, game: Game) => !mail.isForever && mail.overTime <= game.seconds
/** A survey is only done when it has been answered. */
const isDone = (mail: MailRecord) => mail.state === TAKEN || (mail.state === READ && !mail.bonusInfo && !isSurvey(mail))

function remove(player: Player, which: (mail: MailRecord) => boolean, game: Game): void {
  const mails = mailsOf(player)
  for (const mail of mails.filter(which)) {
    mails.splice(mails.indexOf(mail), 1)
    game.push(player, 'msgDeleteEmail', { rid: mail.rid })
  }
}

function withMail(answer: (player: Player, mail: MailRecord, game: Game) => ReturnType<Answer>): Answer {
  return (player, { rid }, game) => {
    remove(player, (mail) => isExpired(mail, game), game)
    const mail = mailsOf(player).find((one) => one.rid === String(rid))
    return mail ? answer(player, mail, game) : refuse('邮件不存在或已过期')
  }
}

/** The letters with something that the player can have. */
function rewardsOf(player: Player, game: Game): MailRecord[] {
  return mailsOf(player).filter((mail) => !isExpired(mail, game) && mail.state !== TAKEN && !!mail.bonusInfo && !waitsForRole(player, mail.bonusInfo))
}

/** Whoever has left the game with his mailbox open finds its dot again. The login's reply brings it. */
export const markRewards: EventHandler = (player, { type }, game) => {
  if (type === 'login' && rewardsOf(player, game).length > 0) player.userInfo.newEmail = 1
}

export const mailAnswers: Answers = {
  getAllEmail: (player, _request, game) => ({ code: 0, data: { allEmail: mailsOf(player).filter((mail) => !isExpired(mail, game)) } }),

  openEmailUi: (player, _request, game) => updateUser(player, { newEmail: 0 }, game),

  /** The mailbox keeps its dot while a reward waits. The open one would answer each new mark with `openEmailUi`. */
  closeEmailUi: (player, _request, game) => updateUser(player, { newEmail: Number(rewardsOf(player, game).length > 0) }, game),

  readEmail: withMail((player, mail, game) => {
    if (mail.state === UNREAD) setState(player, mail, READ, game)
  }),

  signEmail: withMail((player, mail, game) => {
    if (isSurvey(mail)) return refuse('填写问卷后才能领取')
    if (mail.state !== TAKEN && waitsForRole(player, mail.bonusInfo ?? {})) return refuse('请先获得该角色')
    return takeAttachments(player, mail, game) ? undefined : refuse('附件已经领取过了')
  }),

  deleteEmail: withMail((player, mail, game) => {
    if (!isDone(mail)) return refuse('请先领取附件')
    remove(player, (one) => one === mail, game)
  }),

  deleteBatchEmail: (player, _request, game) => remove(player, isDone, game),
}
