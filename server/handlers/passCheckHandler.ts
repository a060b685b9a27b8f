/*
 * Runs the season pass of a player: its levels and their rewards, weekly tasks, challenges, the
 * weekly sign-in and the exchange of goods. Events feed the tasks and challenges, whose experience
 * raises the level, and levels reached are claimed through bits in `lvReward`. `newDay` moves the
 * player to the pass of the current time and settles the old season first. The handlers share the
 * object that `passOf` gives; some steps change it in place and push the change themselves, others
 * go through `updatePass` or `addPassExp`.
 */
import { ByteTool } from '#common/ByteTool'
import { ItemId } from '#common/define/Enums'
import { seasonAt } from '#content/tables/calendar'
import { PRODUCTS } from '#content/tables/rows/shopRMB'
import type { Reply } from '#net/reply'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { amountHeld, give, grant, isCount, mergeBonuses, pay, takeItems, waitsForRole } from '#server/belongings'
import type { EventHandler } from '#server/events'
import { stepsOf } from '#server/events'
import type { Game } from '#server/Game'
import type { GuestKind } from '#server/guestKinds'
import { isSeasoned } from '#server/guestKinds'
import type { Player } from '#server/Player'
import { postRewards } from '#server/PlayerActivity'
import { addPassExp, levelPrice, levelRow, passAt, passOf, passTables, seasonOf, TOP_LEVEL, updatePass, withExp } from '#server/pass'

const SIGN_IN_EXP = { plain: 300, advanced: 500 }
/** Levels that the dearer edition adds. */
const GRAND_LEVELS = 10
/**
 * At level 12 with rewards claimed up to 7, the free rewards of levels 8 to 12 are still there to
 * be claimed.
 */
const SEASONED = { level: 12, exp: 600, weekExp: 900, claimedUpTo: 7 }
const TAKEN = '奖励已领取'

export function userInfo(kind: GuestKind, seconds: number): Body {
  const passCheck = passAt(1000 * seconds)
  if (!isSeasoned(kind)) return { passCheck }
  const { claimedUpTo, ...figures } = SEASONED
  const claimed = passTables.levels(passCheck).filter(({ level = 0, advance }) => level <= claimedUpTo && !advance)
  // The first three challenges start in three different states: finished and paid, done but not
  // yet claimed, and just begun with a count of 1.
  const [done, ready, begun] = passTables.challenges(passCheck)
  const challengeTask = { [done.id!]: { num: done.num, finish: 1 }, [ready.id!]: { num: ready.num }, [begun.id!]: { num: 1 } }
  return { passCheck: { ...passCheck, ...figures, lvReward: withClaimed('', claimed), challengeTask } }
}

/**
 * Weeks begin on Mondays, seasons on any day. The client's pass follows a push of its own. Passes of other seasons are kept: the clock of this computer may
 * have been wrong, and then the player goes on with the one that he had.
 */
export function newDay(player: Player, game: Game): Body {
  const isNewSeason = seasonAt(game.now()).id !== passOf(player).vs
  const others = player.part<Record<number, Body>>('otherPasses', () => ({}))
  // Must come before `passAt`, which is given the old pass and so sees the levels gained here.
  if (isNewSeason) claimChallenges(player)
  const pass = passAt(game.now(), passOf(player), others)
  if (isNewSeason) {
    closeSeason(player, pass, game)
    // Copied after `closeSeason`, so the kept pass already marks the rewards sent by letter as
    // claimed and can't pay them again if the player returns to it.
    others[passOf(player).vs] = { ...passOf(player) }
    // The pass that now runs must not also lie among the others.
    delete others[pass.vs]
  }
  // Compares the objects, not their contents: if `passAt` hands back the same one, there is
  // nothing to update.
  if (pass !== passOf(player)) updatePass(player, pass, game)
  return {}
}

/** The experience of challenges that are done counts before the season closes, for the levels that its letter pays and the next season inherits. */
function claimChallenges(player: Player): void {
  const pass = passOf(player)
  for (const task of passTables.challenges(pass)) {
    const progress = pass.challengeTask[task.id!]
    // A challenge without progress counts as not done, because undefined is never at least the
    // goal. One already finished is skipped, so it can't pay twice.
    if (!isDone(task, progress) || progress.finish) continue
    progress.finish = 1
    Object.assign(pass, withExp(player, task.exp!))
  }
}

/** One letter tells what ends with the season and what goes on, and brings the rewards that were left. */
function closeSeason(player: Player, { inherited }: Body, game: Game): void {
  const before = passOf(player)
  const levels = levelsLeft(player, passTables.levels(before))
  // Taken before the next step marks these levels as claimed, after which they would no longer be
  // found as left.
  const left = levels.map(({ bonus }) => bonus)
  before.lvReward = withClaimed(before.lvReward, levels)
  const news = [
    !left.every((bonus) => waitsForRole(player, bonus)) && '之前达成却还没领的奖励，都装在信里。',
    before.adv && '之前的进阶通行证已经到期。',
    inherited > 0 && `本赛季购买进阶通行证，可继承${inherited}级。`,
  ].filter(Boolean)
  postRewards(player, { title: '通行证换季', content: ['新赛季的通行证开始了。', ...news].join('<br>') }, left, game, news.length > 0)
}

// --- events

export const onEvent: EventHandler = (player, event, game) => {
  // Comes before the pass is read below, so tasks and challenges count on the pass with its new
  // level.
  if (event.type === 'recharge' && [PRODUCTS.pass, PRODUCTS.grandPass].includes(event.productID)) advance(player, event.productID === PRODUCTS.grandPass, game)
  const pass = passOf(player)
  for (const task of passTables.tasks(pass)) countForWeek(player, task, stepsOf(event, task.taskType, task.condition), game)
  for (const { id: taskID = 0, num: goal = 0, taskType, condition } of passTables.challenges(pass)) {
    const before = pass.challengeTask[taskID]?.num ?? 0
    // With a goal of 5, a count of 4 and 3 steps, the result is 5, not 7. Once the goal is reached
    // `num` can't grow, so `updateChallenge`, which replaces the entry, doesn't wipe out its
    // `finish`.
    const num = Math.min(goal, before + stepsOf(event, taskType, condition))
    if (num > before) updateChallenge(player, taskID, { num }, game)
  }
}

/** Called when the advanced pass was bought. Removes its item, which only informs the client. Levels from the last season count from now on. */
function advance(player: Player, isGrand: boolean, game: Game): void {
  const { level, inherited = 0 } = passOf(player)
  takeItems(player, isGrand ? ItemId.EXP_ADV_PASS_CHECK : ItemId.ORDINARY_ADV_PASS_CHECK, 1, game)
  // Level 20 with 5 inherited becomes 25, or 35 for the dearer edition, but never more than
  // `TOP_LEVEL`. `inherited` is set to 0 so that a second purchase doesn't add those levels again.
  updatePass(player, { adv: 1, inherited: 0, level: Math.min(TOP_LEVEL, level + inherited + (isGrand ? GRAND_LEVELS : 0)) }, game)
}

/** How often the player can still finish the task in this week. */
function timesLeft({ weekTaskFinishCnt }: Body, { id, weekMaxCnt }: Body): number {
  // A `weekMaxCnt` of 0 or none means no limit, hence infinity.
  return (weekMaxCnt || Number.POSITIVE_INFINITY) - (weekTaskFinishCnt[id] ?? 0)
}

/** A task that is done pays at once and begins again, until it or the week has reached its limit. */
function countForWeek(player: Player, task: Body, steps: number, game: Game): void {
  const { id: taskID, num, exp, quotiety = 0 } = task
  const { week, weekTask, weekExp, weekTaskFinishCnt } = passOf(player)
  const { weekExpLimit, incWeekExpLimit } = seasonOf(player)
  // The week's room for experience grows with the season: a limit of 1000 with an increase of 100
  // gives 1200 in week 3, less what was earned already.
  const [data, left, room] = [weekTask[week][taskID], timesLeft(passOf(player), task), weekExpLimit + incWeekExpLimit * (week - 1) - weekExp]
  if (steps === 0 || !data || left <= 0 || !(room > 0)) return
  const times = Math.min(left, Math.floor((data.num + steps) / num))
  // With a goal of 5, a count of 3 and 9 more steps, the task is done twice and 2 steps carry
  // over. If those were the last two times allowed, the count stays at 5 and shows it as complete.
  data.num = times === left ? num : data.num + steps - times * num
  game.push(player, 'msgUpdatePassCheckWeekTask', { week, taskID, data })
  if (times === 0) return
  // With `exp` 100 and `quotiety` 10, one completion in week 3 brings 120 and two bring 240. If
  // only 150 fit into the week, 150 are paid, yet both completions are counted.
  const gain = Math.min(room, times * Math.floor(exp + quotiety * (week - 1)))
  addPassExp(player, gain, game, { weekExp: weekExp + gain, weekTaskFinishCnt: { ...weekTaskFinishCnt, [taskID]: (weekTaskFinishCnt[taskID] ?? 0) + times } })
}

const isDone = ({ num: goal }: Body, progress: Body | undefined): progress is Body => progress?.num >= goal

function updateChallenge(player: Player, taskID: number, data: Body, game: Game): void {
  // Replaces the whole entry: whoever wants to keep `num` or `finish` has to pass it along.
  passOf(player).challengeTask[taskID] = data
  game.push(player, 'msgUpdatePassCheckChallengeTask', { taskID, data })
}

// --- rewards and purchases

function withClaimed(flags: string, levels: readonly Body[]): string {
  // One bit for each level, numbered by the level itself. The given text isn't changed; the caller
  // stores the result.
  return levels.reduce<string>((bits, { level }) => ByteTool.setBytesBit(bits, level, 1), flags)
}

/** Those of the levels that are reached but not claimed. */
function levelsLeft(player: Player, levels: readonly Body[]): Body[] {
  const { level, adv, lvReward } = passOf(player)
  // Advanced rows need the bought pass. Without it they are left out rather than marked, so they
  // can still be claimed after a later purchase.
  return levels.filter((row) => row.level <= level && (adv || !row.advance) && !ByteTool.getBytesBit(lvReward, row.level))
}

function claimLevels(player: Player, wanted: readonly Body[], game: Game): Reply | undefined {
  const due = levelsLeft(player, wanted)
  // A skin waits for its role, which the page offers beside it.
  const levels = due.filter(({ bonus }) => !waitsForRole(player, bonus))
  // Tells apart rewards that wait for a role from none at all. When only some wait, the others are
  // paid and the waiting ones stay unmarked.
  if (levels.length === 0) return refuse(due.length > 0 ? '请先获得该角色' : '没有可以领取的奖励')
  updatePass(player, { lvReward: withClaimed(passOf(player).lvReward, levels) }, game)
  game.push(player, 'msgUpdatePassCheckBonus', { bonus: give(player, mergeBonuses(levels.map(({ bonus }) => bonus)), game) })
  return undefined
}

export const WispwoldArea: Answers = {
  // A level without a row becomes an empty list, which `claimLevels` refuses like one with nothing
  // to claim.
  getLevelReward: (player, { level }, game) => claimLevels(player, [levelRow(passOf(player), level) ?? []].flat(), game),
  oneKeyGetLevelReward: (player, _request, game) => claimLevels(player, passTables.levels(passOf(player)), game),

  weekSign(player, _request, game) {
    const { flag, adv } = passOf(player)
    if (flag) return refuse('本周签到奖励已领取')
    // The flag is set in the same update as the experience, and it blocks a second sign-in.
    addPassExp(player, adv ? SIGN_IN_EXP.advanced : SIGN_IN_EXP.plain, game, { flag: 1 })
  },

  getChallengeTaskReward(player, { taskID = 0 }, game) {
    const task: Body | undefined = passTables.challenges(passOf(player)).find(({ id }) => id === taskID)
    const progress = passOf(player).challengeTask[taskID]
    if (!task || !isDone(task, progress)) return refuse('任务尚未完成')
    if (progress.finish) return refuse(TAKEN)
    updateChallenge(player, taskID, { ...progress, finish: 1 }, game)
    return addPassExp(player, task.exp, game)
  },

  buyLevel(player, { level = 0 }, game) {
    // Going from level 12 to 15 costs three times the price of a level. The present level or a
    // lower one gives 0 or less and is refused.
    const count = level - passOf(player).level
    if (!levelRow(passOf(player), level) || count <= 0) return refuse('无法购买该等级')
    const refusal = pay(player, { emoney: count * levelPrice() }, game)
    if (refusal) return refusal
    // The experience gathered towards the next level is kept, except at the top, where it is set
    // to 0.
    updatePass(player, { level, exp: level < TOP_LEVEL ? passOf(player).exp : 0 }, game)
  },

  refreshWeekTask(player, { taskID = 0 }, game) {
    const { week, weekTask, refreshCnt } = passOf(player)
    const { refreshCntMax, refreshWeekTaskCost } = seasonOf(player)
    const tasks = passTables.tasks(passOf(player)).filter(({ noRefresh }) => !noRefresh)
    // Days with a login can't be caught up on late in a week.
    const others = tasks.filter((task) => task.taskType !== 'loginDay' && !weekTask[week][task.id!] && timesLeft(passOf(player), task) > 0)
    if (!weekTask[week][taskID] || !tasks.some(({ id }) => id === taskID) || others.length === 0) return refuse('该任务不能刷新')
    if (refreshCnt >= refreshCntMax) return refuse('本周的刷新次数已用完')
    // The price depends on how many refreshes were made this week: the first takes entry 0 of the
    // list, the next entry 1.
    const refusal = pay(player, { smoney: refreshWeekTaskCost[refreshCnt] }, game)
    if (refusal) return refusal
    // The choice isn't random but moves on with the count: after 4 refreshes and with 3 tasks to
    // choose from, it is the one at index 1.
    const newTaskID = others[refreshCnt % others.length].id!
    // The old task loses its progress, and the new one starts from 0.
    delete weekTask[week][taskID]
    weekTask[week][newTaskID] = { num: 0 }
    game.push(player, 'msgUpdatePassCheckWeekTask', { week, oldTaskID: taskID, newTaskID, data: weekTask[week][newTaskID] })
    updatePass(player, { refreshCnt: refreshCnt + 1 }, game)
  },

  exchange(player, { id = 0, amount }, game) {
    const goods: Body | undefined = passTables.goods(passOf(player)).find((row) => row.id === id)
    const { adv, exchangeLimit } = passOf(player)
    const taken = (exchangeLimit[id] ?? 0) + amount
    if (!goods || !isCount(amount)) return refuse('没有这件物品')
    if (goods.advance && !adv) return refuse('购买进阶通行证后解锁兑换')
    // A limit of 0 or none means that the goods can be exchanged without end. Otherwise `taken`
    // includes this request: 3 taken and 2 wanted exceed a limit of 4.
    if (goods.exchangeLimitAmount > 0 && taken > goods.exchangeLimitAmount) return refuse('该物品已达兑换上限')
    if (amountHeld(player, goods.exchangeCostItemId) < goods.exchangeCostAmount * amount) return refuse('通行券数量不足')
    takeItems(player, goods.exchangeCostItemId, goods.exchangeCostAmount * amount, game)
    updatePass(player, { exchangeLimit: { ...exchangeLimit, [id]: taken } }, game)
    grant(player, { itemList: [{ id: goods.exchangeItemId, amount: goods.exchangeItemAmount }] }, game, amount)
  },
}
