/** The server's list of the player's battles. Times are in seconds. */
import { DateUtil } from '#common/DateUtil'
import type { GameModeID, RoleType } from '#common/define/Enums'
import { isMe } from '#common/users'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { CommConfig } from '#tables/readers/CommConfig'

export interface Participant {
  userID: string | number
  roleID: number
  mode: GameModeID
  camp: RoleType
  status?: number
  result?: number
  teamResult?: number
  /** The final place, in modes that have one. */
  rankID?: number
  titleList?: { id: number }[]
}

export interface CombatRecord {
  id: number
  videoID: number | string
  mode: GameModeID
  startTime: number
  /** undefined while the battle runs. */
  endTime?: number
  misc?: { users?: Participant[] }
  feedBack?: { userIDs?: (string | number)[] }
}

/** Pages of a row's "state". Those from `Won` to `CalledOff` are the numbers of results. */
enum Outcome {
  Running,
  Won,
  Lost,
  Draw,
  BothLost,
  Fled,
  Unknown,
  CalledOff,
  First,
  Placed,
}

const OUTCOME_NAMES = ['比赛中', '胜利', '失败', '平局', '双输', '逃跑', '', '终止']
const STILL_PLAYING = 1
/** A battle without a result that began longer ago is left out, because the server has lost it. */
const MAX_BATTLE_SECONDS = 1800

export function ownEntry(record: CombatRecord): Participant | undefined {
  return record.misc?.users?.find(({ userID }) => isMe(userID))
}

/** The newest first. */
export function listedRecords(records: readonly CombatRecord[]): CombatRecord[] {
  const isListed = (record: CombatRecord) => {
    const own = ownEntry(record)
    return own && (own.result || own.teamResult || DateUtil.secondsLeft(record.startTime + MAX_BATTLE_SECONDS) >= 0)
  }
  return records.filter(isListed).sort((a, b) => b.startTime - a.startTime)
}

export function outcomeOf({ rankID, status, result, teamResult }: Partial<Participant>): { state: Outcome; words: string } {
  if (rankID) return { state: rankID === 1 ? Outcome.First : Outcome.Placed, words: `第${rankID}名` }
  let state: Outcome = teamResult && teamResult < OUTCOME_NAMES.length ? teamResult : Outcome.Unknown
  if (result === Outcome.Fled && state !== Outcome.CalledOff) state = Outcome.Fled
  if (status === STILL_PLAYING) state = Outcome.Running
  return { state, words: OUTCOME_NAMES[state] }
}

/** Also decides whether feedback about the battle can be sent. */
export function hasReplay({ endTime }: CombatRecord, own: Participant): boolean {
  const isFinished = own.teamResult !== Outcome.CalledOff && outcomeOf(own).state !== Outcome.Running
  return isFinished && !!endTime && endTime * 1000 > LocalStorageMgr.instance.lastHideRecordTime && !!CommConfig.inst.isOpenRecord
}
