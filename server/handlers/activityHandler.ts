/** Answers the requests of all activities. The rules of each are a file in `activities/`. */
import { PRIVILEGE } from '#common/define/Enums'
import type { Reply } from '#net/reply'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import type { EventHandler } from '#server/events'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import type { ActivityRules } from '#server/PlayerActivity'
import { PlayerActivity, recordsOf } from '#server/PlayerActivity'
import { rows } from '#server/tables'

const files = import.meta.glob<{ default?: ActivityRules | ActivityRules[] }>(['../activities/*.ts', '!../activities/*.test.ts'], { eager: true })
const allRules = Object.values(files).flatMap((file) => file.default ?? [])

const FOR_TESTERS = ['reset', 'resetData', 'addCnts', 'setWinCnt', 'tstAddNum']

/** An activity without a file has a record that only says whether it was seen. */
function rulesOf(id: number): ActivityRules {
  return allRules.find((rules) => rules.id === id) ?? { id }
}

/** As a new account has it, also for guests who came with a past. */
class NewActivity extends PlayerActivity {
  override get isSeasoned(): boolean {
    return false
  }
}

function begin(activity: PlayerActivity): void {
  activity.begin({ commIndex: 0, ...rulesOf(activity.id).createRecord?.(activity) })
}

function follow(activity: PlayerActivity): void {
  const { refresh, rewards } = rulesOf(activity.id)
  // What is reached later would look like a reward that waits.
  if (!activity.isClosed) refresh?.(activity)
  activity.follow(rewards)
}

/** Those that have begun, each with the player's record. A row may be closed after its end: its letters are still sent. */
function activitiesOf(player: Player, game: Game): PlayerActivity[] {
  const activities = rows('activity').map(({ id = 0 }) => new PlayerActivity(id, player, game))
  // Only at his first login does a guest with a past have something in them.
  const isFirst = !Object.hasOwn(player.record.parts, 'activities')
  for (const activity of activities) {
    if (activity.isOutdated) {
      follow(activity)
      activity.forget()
    }
    if (activity.hasBegun && !activity.record) begin(isFirst ? activity : new NewActivity(activity.id, player, game))
  }
  return activities.filter(({ record, hasBegun, hasEnded }) => record && (hasBegun || hasEnded))
}

function catchUp(player: Player, game: Game): PlayerActivity[] {
  const activities = activitiesOf(player, game)
  for (const activity of activities) follow(activity)
  return activities
}

export function newDay(player: Player, game: Game): Body {
  for (const activity of activitiesOf(player, game)) if (!activity.hasEnded) rulesOf(activity.id).newDay?.(activity)
  catchUp(player, game)
  return {}
}

/** Called after a login and a reconnect, whose replies contain no activities. */
export function pushAllActivities(player: Player, game: Game): void {
  catchUp(player, game)
  game.push(player, 'msgActivityUpdate', { isAllActivity: true, ...recordsOf(player) })
}

export function updateActivity(player: Player, id: number, fields: Body, game: Game): void {
  new PlayerActivity(id, player, game).update(fields)
}

export const onEvent: EventHandler = (player, event, game) => {
  if (!game.players.includes(player)) return
  for (const activity of catchUp(player, game)) {
    const { onEvent, productID, rewards } = rulesOf(activity.id)
    const isItsSale = !!productID && event.type === 'recharge' && event.productID === productID
    if (!activity.hasEnded || isItsSale) onEvent?.(activity, event)
    if (activity.hasEnded && isItsSale) activity.postAll(rewards)
  }
}

/** Why the product can't be ordered, if an activity sells it. */
export function refusalOfProduct(player: Player, product: number, game: Game): Reply | undefined {
  const seller = allRules.find(({ productID }) => productID === product)
  return seller && new PlayerActivity(seller.id, player, game).refusal
}

function reset({ id, player, game }: PlayerActivity): void {
  begin(new NewActivity(id, player, game))
}

/** Also for activities that have ended. */
const commonOpers: ActivityRules['opers'] & object = {
  /** Flags count from 1. */
  setCommIndex(activity, { flag = 0 }) {
    if (!(flag >= 1 && flag <= 31)) return refuse('该活动不支持此操作')
    activity.update({ commIndex: activity.record.commIndex | (1 << (flag - 1)) })
  },
  reset,
  resetData: reset,
}

export const WispwoldArea: Answers = {
  doActivity(player, request, game) {
    const { activityID, oper = '' } = request
    const activity = catchUp(player, game).find(({ id }) => id === activityID)
    // Centers list some before their first day, and looking at them is no mistake.
    if (!activity) return oper === 'setCommIndex' ? undefined : refuse('活动未开启')
    const opers = { ...commonOpers, ...rulesOf(activity.id).opers }
    const isBarred = FOR_TESTERS.includes(oper) && player.userInfo.privilege !== PRIVILEGE.G_MANAGE
    if (isBarred || !Object.hasOwn(opers, oper)) return refuse('该活动不支持此操作')
    return (!Object.hasOwn(commonOpers, oper) && activity.refusal) || opers[oper](activity, request)
  },
}
