/** A player's gym: the line-ups on offer, and the training that runs. Only time stamps are kept; the state is worked out when asked. */
import { GameModeID, RoleType, SelectModeID, TrainingStatus } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Training, TrainingCampRecord, TrainingOption } from '#models/vo/trainingCamp'
import type { Reply } from '#net/reply'
import { refuse } from '#server/answers'
import type { MatchPlan } from '#server/battle/Match'
import { botCard, planOf } from '#server/battle/seating'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { ownedRole } from '#server/roleLevels'
import { rowOf, rows } from '#server/tables'

const OPTION_SIZES = [2, 3, 2]
/** Seconds. */
const RENEWAL = 3600

export interface Running {
  training: Training & Required<Pick<Training, 'roleList' | 'speedUp'>>
  /** From this seed the record can be made again after a restart. */
  seed: number
  /**
   * From this second on the reward can be had. A client that joins a sped-up training skips by the shortened time and
   * still plays fast, so it reaches the end before the training's own time is up.
   */
  earliestEnd: number
}

export interface Camp {
  options: TrainingOption[]
  lastOptionId: number
  refreshTime: number
  refreshCoolTime: number
  running: Running | null
}

export function campOf(player: Player): Camp {
  return player.part<Camp>('trainingCamp', () => ({ options: [], lastOptionId: 0, refreshTime: 0, refreshCoolTime: 0, running: null }))
}

/** A refusal until the player's level in the free mode has opened the gym. */
export function objectionToGym({ userInfo }: Player): Reply | undefined {
  const { condition, conditionDesc } = rowOf('selectMode', SelectModeID.placeGameHuman) ?? {}
  const { humanStar = 0, ghostStar = 0 } = userInfo.modeData[GameModeID.free] ?? {}
  return Math.max(humanStar, ghostStar) < (condition?.maxStar ?? 0) ? refuse(conditionDesc ?? '') : undefined
}

export function trainableRoles(): number[] {
  return rows('role')
    .filter(({ isShow, trainingOpen }) => isShow && trainingOpen !== '0')
    .map(({ id }) => id)
}

/** The record for the client. Options whose time is over are renewed first. */
export function recordOf(player: Player, game: Game): TrainingCampRecord {
  const camp = campOf(player)
  if (game.seconds >= camp.refreshTime) {
    camp.options = OPTION_SIZES.map((size) => newOption(player, size, game))
    camp.refreshTime = game.seconds + RENEWAL
  }
  const { options, refreshTime, refreshCoolTime, running } = camp
  if (running) game.records.promise(String(running.training.videoId), () => planFor(running.training.roleList, running.seed), running.training.startTime * 1000)
  return { trainingStatus: statusOf(camp, game), training: running?.training ?? ({} as Training), options, refreshTime, refreshCoolTime }
}

/** What lies farther ahead than it ever does was noted while this computer's clock was ahead: new line-ups are due, and a training is over. */
export function endFutureTimes(player: Player, game: Game): void {
  const camp = campOf(player)
  if (camp.refreshTime > game.seconds + RENEWAL) camp.refreshTime = camp.refreshCoolTime = 0
  const { running } = camp
  if (!running || running.training.startTime <= game.seconds) return
  running.training.startTime = game.seconds - running.training.trainingTime
  running.earliestEnd = game.seconds
}

export function statusOf({ running }: Camp, game: Game): TrainingStatus {
  if (!running) return TrainingStatus.IDLE
  return game.seconds < running.training.startTime + running.training.trainingTime ? TrainingStatus.RUNNING : TrainingStatus.FINISHED
}

/** The roles are some of the player's own humans; if he has fewer than two, they are chosen from all humans. */
export function newOption(player: Player, size: number, game: Game): TrainingOption {
  const humans = trainableRoles().filter((id) => rowOf('role', id)?.type === RoleType.HUMAN)
  const owned = humans.filter((id) => ownedRole(player, id, game))
  const roleList = game.random.shuffle(owned.length > 1 ? owned : humans).slice(0, size)
  return { trainingId: ++campOf(player).lastOptionId, roleList }
}

/** Bots play the whole match at first; the training lasts as long as it did. */
export async function playTraining(player: Player, roleList: number[], game: Game): Promise<Running> {
  const seed = game.random.seed()
  const videoId = `gym${player.userID}-${seed}`
  const match = await game.records.playBeside(videoId, planFor(roleList, seed), game.now())
  const trainees = roleList.map((roleId) => match.seatOf(traineeID(roleId))!)
  const counts = trainees.map(({ roleId, downsDealt, stages, rescues, eliminations }) => [
    roleId,
    { knockDownCnt: downsDealt, openSafeBoxCnt: stages, saveCnt: rescues.length, weedOutCnt: eliminations },
  ])
  const length = Math.ceil(match.time / 1000)
  const training = {
    videoId,
    startTime: game.seconds,
    videoTime: length,
    trainingTime: length,
    roleList,
    speedUp: [],
    roleIdMapHeroUid: Object.fromEntries(trainees.map(({ roleId, hero }) => [roleId, hero.uid])),
    AINames: match.seats.map(({ card }) => card.userName),
    result: match.outcome?.teamResult[trainees[0].roleType],
    settlement: JSON.stringify(Object.fromEntries(counts)),
  }
  return { training, seed, earliestEnd: game.seconds + length }
}

const traineeID = (roleId: number) => `trainee${roleId}`

function planFor(roleList: readonly number[], seed: number): MatchPlan {
  const names: string[] = []
  const entrants = roleList.map((roleId) => {
    const card = botCard(roleId, names)
    names.push(card.userName)
    return { userID: traineeID(roleId), card, camp: Number(rowOf('role', roleId)?.type), roleId, isBot: true }
  })
  return planOf({ mode: GameModeID.free, battleType: TypeDefine.BATTLE_TYPE_NORMAL }, entrants, seed, seed)
}
