/** What the files of `activities/` use. */
import type { MoneyName } from '#common/define/Enums'
import { DAY_SECONDS, UTC8_SECONDS } from '#common/durations'
import type { Reply } from '#net/reply'
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import { grant, mergeBonuses, pay, waitsForRole } from '#server/belongings'
import { midnightBefore } from '#server/days'
import type { GameEvent } from '#server/events'
import type { Game } from '#server/Game'
import { isSeasoned } from '#server/guestKinds'
import type { Player } from '#server/Player'
import type { Request } from '#server/requests'
import type { Letter } from '#server/social/mail'
import { sendMail } from '#server/social/mail'
import { rowOf } from '#server/tables'

/** By activity id. */
export function recordsOf(player: Player): Record<number, Body> {
  return player.part('activities', () => ({}))
}

/** An activity may come back under its number. Each of these runs has a record of its own. */
interface Run {
  /** The second in which the player's record began. */
  begun: number
  /** It has ended for the player, and a letter has brought what was left. */
  isClosed: boolean
}

/** By activity id; beside the records, because the client gets those. */
function runsOf(player: Player): Record<number, Run> {
  return player.part('activityRuns', () => ({}))
}

/** Whatever a player does asks for the dates of all activities, so each is read only once. */
const seconds = new Map<unknown, number>()

/** Rows write their dates in UTC+8. Without one there is no limit. */
function secondOf(date: unknown): number {
  if (!seconds.has(date)) {
    const [year, month, ...rest] = String(date).split('~').map(Number)
    seconds.set(date, Date.UTC(year, month - 1, ...rest) / 1000 - UTC8_SECONDS)
  }
  return seconds.get(date)!
}

/** What can be taken once: how it stands, the bonus, which may be empty, and what the record notes of it. */
export type Reward<Fields = Body> = [state: { isReached: unknown; isClaimed: unknown }, bonus: Body | undefined, noted: Partial<Fields>]

/** The reward with that key, as it stands now. */
export type RewardOf<Fields = Body> = (activity: PlayerActivity<Fields>, key: number) => Reward<Fields>

/** All rewards of an activity. The letter has words of its own if there are some. */
export type Rewards<Fields = Body> = [keysOf: (activity: PlayerActivity<Fields>) => readonly number[], rewardOf: RewardOf<Fields>, words?: Letter]

/** One activity of one player. Other handlers make their own to change its record. */
export class PlayerActivity<Fields = Body> {
  constructor(
    readonly id: number,
    readonly player: Player,
    readonly game: Game,
  ) {}

  get record(): Fields {
    return recordsOf(this.player)[this.id] as Fields
  }

  /** `activityRuleArg` of its row. */
  get args(): Body {
    return this.row?.activityRuleArg ?? {}
  }

  /** Older accounts have no runs yet. Their records were in use at the last login. */
  private get run(): Run {
    const runs = runsOf(this.player)
    runs[this.id] ??= { begun: this.player.userInfo.loginTime, isClosed: !!(this.record as { isClosed?: number }).isClosed }
    return runs[this.id]
  }

  /** Whether it is open, and its first day has come. */
  get hasBegun(): boolean {
    return !!this.row?.isOpen && !(this.game.seconds < secondOf(this.row.startTime))
  }

  get isFirstDay(): boolean {
    return this.run.begun >= midnightBefore(this.game.seconds)
  }

  /** Whether the record is from an earlier run than the one of the row's dates. */
  get isOutdated(): boolean {
    return !!this.record && this.run.begun < secondOf(this.row?.startTime)
  }

  /** By the player's own `endTime`, or the dates of its row. */
  get hasEnded(): boolean {
    const { endTime } = (this.record ?? {}) as { endTime?: number }
    return (!!endTime && endTime <= this.game.seconds) || this.game.seconds > this.lastSecond || this.isOutdated
  }

  /** It has ended, and its letter was sent. */
  get isClosed(): boolean {
    return !!this.record && this.hasEnded && this.run.isClosed
  }

  /** By its row. Only 妙趣套娃 has a last day of its own, by which the client goes. */
  get lastSecond(): number {
    const { overDate } = this.args
    if (overDate) return midnightBefore(secondOf(overDate.replaceAll('-', '~'))) + DAY_SECONDS - 1
    return secondOf(this.row?.endTime) || Number.MAX_SAFE_INTEGER
  }

  /** Whether it was open in that second, if one is known. The dates of an earlier run aren't. */
  wasOpenAt(second = Number.NaN): boolean {
    return this.isOutdated || !(second < secondOf(this.row?.startTime) || second > this.lastSecond)
  }

  /** Why the player can't take part now. */
  get refusal(): Reply | undefined {
    if (!this.record || !this.hasBegun) return refuse('活动未开启')
    return this.hasEnded ? refuse('活动已结束') : undefined
  }

  /** Whoever comes only after the end has nothing to get. */
  begin(record: Fields): void {
    const { player, id } = this
    recordsOf(player)[id] = record as Body
    runsOf(player)[id] = { begun: this.game.seconds, isClosed: false }
    this.run.isClosed = this.hasEnded
    this.push()
  }

  /**
   * Sends what is left when the activity has ended, once. If it hasn't after all, it goes on: its row has another end now, or the clock of this computer
   * was ahead.
   */
  follow(rewards?: Rewards<Fields>): void {
    const { run, hasEnded } = this
    if (hasEnded && !run.isClosed) this.postAll(rewards)
    run.isClosed = hasEnded
    run.begun = Math.min(run.begun, this.game.seconds)
  }

  /** Sends all rewards that are reached and not taken, for an activity that has ended. */
  postAll(rewards?: Rewards<Fields>): void {
    if (!rewards) return
    const [keysOf, rewardOf, words] = rewards
    this.postLeft(keysOf(this), rewardOf, words)
  }

  /** The next run begins anew. */
  forget(): void {
    delete recordsOf(this.player)[this.id]
    delete runsOf(this.player)[this.id]
  }

  /** Centers list an activity from a role level on. */
  get isListed(): boolean {
    return this.player.userInfo.maxRoleLevel >= (this.row?.level ?? 0)
  }

  private get row() {
    return rowOf('activity', this.id)
  }

  get isSeasoned(): boolean {
    return isSeasoned(this.player.kind)
  }

  /** Changes the record, and pushes the whole record to the client. */
  update(fields: Partial<Fields>): void {
    const before = JSON.stringify(this.record)
    Object.assign(this.record as object, fields)
    if (JSON.stringify(this.record) !== before) this.push()
  }

  push(): void {
    this.game.push(this.player, 'msgActivityUpdate', { [this.id]: this.record })
  }

  grant(bonus: Body): void {
    grant(this.player, bonus, this.game)
  }

  /** A skin waits for its role, because without it the player would get essence. */
  private refusalFor(bonus: Body): Reply | undefined {
    return waitsForRole(this.player, bonus) ? refuse('请先获得该角色') : undefined
  }

  /** Gives the bonus and notes that in the record, or refuses. */
  claim(...[{ isReached, isClaimed }, bonus, noted]: Reward<Fields>): Reply | undefined {
    if (!bonus) return refuse('该奖励不存在')
    if (isClaimed) return refuse('奖励已领取')
    if (!isReached) return refuse('尚未达成领取条件')
    const refusal = this.refusalFor(bonus)
    if (refusal) return refusal
    this.update(noted)
    if (Object.keys(bonus).length > 0) this.grant(bonus)
  }

  /** A letter brings those of the rewards that are reached but not taken. */
  postLeft(keys: readonly number[], rewardOf: RewardOf<Fields>, words?: Letter): void {
    const left = keys.flatMap((key) => {
      const [{ isReached, isClaimed }, bonus, noted] = rewardOf(this, key)
      if (!bonus || !isReached || isClaimed) return []
      this.update(noted)
      return [bonus]
    })
    const name = this.row?.activityName
    postRewards(this.player, words ?? { title: `${name}的奖励`, content: `${name}已经结束。<br>你达成了却还没领的奖励，都装在这封信里。` }, left, this.game)
  }

  /** Gives the bonus for the price and notes that in the record, or refuses. */
  sell(currency: keyof typeof MoneyName, price: number, bonus: Body, noted: Partial<Fields>): Reply | undefined {
    const refusal = this.refusalFor(bonus) ?? this.pay(currency, price)
    if (refusal) return refusal
    return this.claim({ isReached: true, isClaimed: false }, bonus, noted)
  }

  /** Takes the price, or refuses. */
  pay(currency: keyof typeof MoneyName, price: number): Reply | undefined {
    return pay(this.player, { [currency]: price }, this.game)
  }
}

/** The default export of a file in `activities/`, or a list of these for twins. */
export interface ActivityRules<Fields = Body> {
  id: number
  /** A new player's record of the activity. */
  createRecord?(activity: PlayerActivity<Fields>): Fields
  /** What can be taken once. At the activity's end a letter brings what is reached and not taken, and all that was paid for. */
  rewards?: Rewards<Fields>
  /** Brings the record up to date with the clock and the player: at the login, before an operation and after an event. */
  refresh?(activity: PlayerActivity<Fields>): void
  /** Runs once a day, before that day's first `refresh`. */
  newDay?(activity: PlayerActivity<Fields>): void
  onEvent?(activity: PlayerActivity<Fields>, event: GameEvent): void
  /** What it sells for real money. After the end it can't be ordered any more, and a letter brings all of what was ordered before and is paid only then. */
  productID?: number
  /** By `oper` of "doActivity". Nothing returned counts as { code: 0 }. */
  // biome-ignore lint/suspicious/noConfusingVoidType: an answer may simply end
  opers?: Record<string, (activity: PlayerActivity<Fields>, request: Request) => Reply | void>
}

/** An entry of a list or record of the tables, by a key that a client has sent. */
export function entryOf<Entry = Body>(entries: Record<number, Entry> | undefined, key: unknown): Entry | undefined {
  return Number.isInteger(key) ? entries?.[key as number] : undefined
}

const WAITS_FOR_ROLE = '你达成的奖励里有皮肤，要穿在它的角色身上。<br>我们一直替你留着，等你有了那位角色，它就随信寄到。'
const ROLE_IS_THERE = '你已经有了这款皮肤的角色。<br>它一直替你留着，请收下。'

/** Rewards with a skin whose role the player lacks. A letter that he can't claim yet would keep him from claiming all letters at once. */
function keptFor(player: Player): { title: string; bonusInfo: Body }[] {
  return player.part('keptRewards', () => [])
}

/** For what is reached but not taken when something ends: one letter with all of it. Of skins whose role the player lacks it only tells that they are kept. `isNews`: the words are worth a letter by themselves. */
export function postRewards(player: Player, words: Letter, bonuses: readonly Body[], game: Game, isNews = false): void {
  const [waiting, ready] = [true, false].map((waits) => bonuses.filter((bonus) => waitsForRole(player, bonus) === waits))
  if (ready.length > 0) sendMail(player, { ...words, bonusInfo: mergeBonuses(ready) }, game)
  else if (isNews) sendMail(player, words, game)
  if (waiting.length === 0) return
  keptFor(player).push(...waiting.map((bonusInfo) => ({ title: words.title, bonusInfo })))
  sendMail(player, { title: words.title, content: WAITS_FOR_ROLE }, game)
}

/** For a feature's `newDay`: what the player has reached on his last day and not taken. */
export function postLeftOfDay(player: Player, name: string, bonuses: readonly Body[], game: Game): void {
  const content = `上次的${name}，你有达成了却没领的奖励。<br>它们都装在这封信里，新的一天已经开始了。`
  postRewards(player, { title: `${name}的奖励`, content }, bonuses, game)
}

/** For each request in the lobby: sends the kept rewards whose role has come. */
export function postKept(player: Player, game: Game): void {
  const kept = keptFor(player)
  for (const reward of kept.filter(({ bonusInfo }) => !waitsForRole(player, bonusInfo))) {
    kept.splice(kept.indexOf(reward), 1)
    sendMail(player, { ...reward, content: ROLE_IS_THERE, isForever: 1 }, game)
  }
}

/** For the `refresh` of activities in which something waits for the day after `time`. It lies ahead if the clock of this computer was wrong then. */
export function keepTimePast(activity: PlayerActivity<{ time: number }>): void {
  activity.update({ time: Math.min(activity.record.time, activity.game.seconds) })
}

/**
 * For the `refresh` of activities that are open once, for `keepDays` of each player. The days begin when a center lists the activity, and
 * end at midnight, or with the activity. `endTime` is 0 until then.
 */
export function beginOwnDays(activity: PlayerActivity<{ endTime: number }>): void {
  const { record, args, game, lastSecond } = activity
  if (record.endTime || !activity.isListed || activity.hasEnded) return
  const lastDay = Math.min(midnightBefore(game.seconds) + (args.keepDays - 1) * DAY_SECONDS, midnightBefore(lastSecond - 1))
  activity.update({ endTime: lastDay + DAY_SECONDS })
}
