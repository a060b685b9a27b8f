import { ItemId, TrainingSpeedUpType, TrainingStatus } from '#common/define/Enums'
import { BattleResult } from '#common/define/settlement'
import type { Reply } from '#net/reply'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { amountHeld, give, pay, takeItems } from '#server/belongings'
import type { Game } from '#server/Game'
import { campOf, endFutureTimes, newOption, objectionToGym, playTraining, recordOf, statusOf, trainableRoles } from '#server/gym/camp'
import { countEvent, finishTrainingTask, progressOf, renewTasks } from '#server/gym/tasks'
import type { Player } from '#server/Player'
import { isAtTopLevel, ownedRole, raiseRole, withExp } from '#server/roleLevels'
import { rowOf } from '#server/tables'
import { TableFormula } from '#tables/TableFormula'

const { TRAINING_GYM_TICKET: TICKET, TRAINING_GYM_SPEED_UP: CARD } = ItemId
/** For each role. */
const REWARDS = { won: { gold: 120, exp: 150 }, lost: { gold: 60, exp: 80 } }
const MIN_VIP = 3
/** Seconds: between two paid renewals; by which a training's start may be moved to that of its replay; by which a replay may end early. */
const REFRESH_PAUSE_SECONDS = 10
const MAX_START_SHIFT_SECONDS = 15
const MAX_EARLY_END_SECONDS = 3
const NOT_TRAINING = '当前没有进行中的训练'

const SPEED_ROWS = new Map<unknown, string>([
  [TrainingSpeedUpType.ITEM_SPEED_UP, 'itemSpeedUpValue'],
  [TrainingSpeedUpType.VIP_SPEED_UP, 'vipSpeedUpValue'],
])

const setting = (id: string | undefined) => rowOf('trainingCamp', id)
const speedOf = (types: readonly unknown[]) => types.reduce<number>((speed, type) => speed * (setting(SPEED_ROWS.get(type))?.v_number ?? 1), 1)

function sendCamp(player: Player, game: Game): undefined {
  game.push(player, 'MSG_TRAINING_CAMP_UPDATE', recordOf(player, game))
}

function reward(player: Player, roleId: number, { gold, exp }: typeof REWARDS.won, game: Game): Body {
  const role = player.userInfo.roleData[roleId]
  const bonus = { gold, exp: role && !isAtTopLevel(role) ? exp : 0, oldLevel: role?.level, oldExp: role?.exp }
  give(player, { money: gold }, game)
  if (bonus.exp) raiseRole(player, roleId, withExp(role, exp), game)
  return bonus
}

/** Players whose training is being played, which takes a while beside matches. */
const starting = new WeakSet<Player>()

function objectionToTraining(player: Player, roleList: number[] | undefined, game: Game): Reply | undefined {
  const objection = objectionToGym(player)
  if (objection) return objection
  if (campOf(player).running || starting.has(player)) return refuse('已经有角色在训练中')
  if (!roleList?.every((id) => trainableRoles().includes(id) && ownedRole(player, id, game))) return refuse('角色无法参加训练')
  return amountHeld(player, TICKET) < roleList.length ? refuse('入场券不足') : undefined
}

async function train(player: Player, roleList: number[], game: Game): Promise<Reply> {
  starting.add(player)
  const running = await playTraining(player, roleList, game).finally(() => starting.delete(player))
  // The tickets may be gone by now.
  const objection = objectionToTraining(player, roleList, game)
  if (objection) return objection
  campOf(player).running = running
  takeItems(player, TICKET, roleList.length, game)
  game.emit(player, { type: 'startTrainingCamp', count: 1 })
  return { code: 0, training: running.training }
}

export const onEvent = countEvent

export function newDay(player: Player, game: Game): Body {
  renewTasks(player, game)
  endFutureTimes(player, game)
  return {}
}

export const WispwoldArea: Answers = {
  getTrainingList: () => ({ code: 0, roleTrainingList: trainableRoles() }),
  openTrainingCamp: (player, _request, game) => ({ code: 0, trainingCamp: recordOf(player, game) }),
  getTrainingTask: (player, _request, game) => ({ code: 0, ...progressOf(player, game) }),
  finishTrainingTask,

  /** `heroId` trains one role, an option all of its roles. */
  startTraining(player, { heroId, optionId = -1 }, game) {
    const roleList = heroId ? [heroId] : campOf(player).options[optionId]?.roleList
    return objectionToTraining(player, roleList, game) ?? train(player, roleList, game)
  },

  /** The player has only now begun to watch: the training's time counts from here. */
  updateTrainingTime(player, _request, game) {
    const { running } = campOf(player)
    if (!running || running.training.startTrainingTime) return undefined
    const late = game.seconds - running.training.startTime
    const shift = late <= MAX_START_SHIFT_SECONDS ? late : 0
    running.training.startTrainingTime = game.seconds
    running.training.startTime += shift
    running.earliestEnd += shift
    return sendCamp(player, game)
  },

  trainingSpeedUp(player, { speedUpType = 0 }, game) {
    const camp = campOf(player)
    if (!camp.running || statusOf(camp, game) !== TrainingStatus.RUNNING) return refuse(NOT_TRAINING)
    const { training } = camp.running
    const isCard = speedUpType === TrainingSpeedUpType.ITEM_SPEED_UP
    if (!SPEED_ROWS.has(speedUpType) || training.speedUp.includes(speedUpType)) return refuse('当前正在加速训练中')
    if (isCard ? amountHeld(player, CARD) < 1 : (player.userInfo.noble?.level ?? 0) < MIN_VIP) return refuse('无法加速')
    if (isCard) takeItems(player, CARD, 1, game)
    const passed = game.seconds - training.startTime
    const rest = Math.ceil((training.trainingTime - passed) / speedOf([speedUpType]))
    training.speedUp.push(speedUpType)
    training.trainingTime = passed + rest
    camp.running.earliestEnd = Math.min(camp.running.earliestEnd, game.seconds + Math.floor(rest / speedOf(training.speedUp)))
    return sendCamp(player, game)
  },

  /** Sends the reward first, because the client still needs the training's record to show it. */
  finishTraining(player, _request, game) {
    const camp = campOf(player)
    if (!camp.running) return refuse(NOT_TRAINING)
    if (game.seconds + MAX_EARLY_END_SECONDS < camp.running.earliestEnd) return refuse('训练还没有结束')
    const { roleList, result } = camp.running.training
    camp.running = null
    const bonus = Object.fromEntries(roleList.map((roleId) => [roleId, reward(player, roleId, result === BattleResult.WON ? REWARDS.won : REWARDS.lost, game)]))
    game.push(player, 'MSG_TRAINING_CAMP_BONUS', { bonus })
    return sendCamp(player, game)
  },

  /** Without an option the client asks for the free renewal, which `recordOf` makes when it is due. */
  refreshTraining(player, { optionId = -1 }, game) {
    const camp = campOf(player)
    if (game.seconds >= camp.refreshTime) return sendCamp(player, game)
    const option = camp.options[optionId]
    if (!option || game.seconds < camp.refreshCoolTime) return refuse('还不能更换组合')
    const cost = Math.ceil(TableFormula.compile(setting('refreshScript')?.v_list)?.call(camp.refreshTime - game.seconds) ?? 0)
    const refusal = pay(player, { smoney: cost }, game)
    if (refusal) return refusal
    camp.options[optionId] = newOption(player, 2 + (camp.lastOptionId % 2), game)
    camp.refreshCoolTime = game.seconds + REFRESH_PAUSE_SECONDS
    return sendCamp(player, game)
  },
}
