import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import type { BehaviorTypeData } from '#tables/readers/BehaviorConfig'
import { BehaviorConfig } from '#tables/readers/BehaviorConfig'

const TAG = '行为日志'
/** A new player's first half hour. */
const FIRST_SECONDS = 1800
/** Key in the server's record of a player who is in the sample of new players. */
const SAMPLED_NEW_PLAYER = 2

/**
 * The table's row for something that the player did; undefined if it isn't to be logged. In a new player's first half
 * hour everything is logged, later only some of it, and only of a sample of players.
 */
export function findLoggedBehavior(id: number): BehaviorTypeData | undefined {
  const row = BehaviorConfig.inst.getTypeData(id)
  if (!row) {
    Log.e(TAG, '配置表中没有找到对应ID的行为日志，不做记录', id)
    return undefined
  }
  const [isLogged, reason] = decide(row)
  Log.d(TAG, reason, id)
  return isLogged ? row : undefined
}

function decide({ track }: BehaviorTypeData): [isLogged: boolean, reason: string] {
  const user = GlobalValue.userInfo
  if (!user) return [false, 'UserInfo获取失败，可能是未登录，不做记录']
  if (!user.actionLogData?.log) return [false, '后端下发actionLogData.log不为1，不做记录']
  if (user.isFirstLoginDay && user.todayOnlineTime <= FIRST_SECONDS) return [true, '首日前30分钟在线，准备记录']
  if (!user.actionLogData.types?.[SAMPLED_NEW_PLAYER]) return [false, '非首日前30分钟在线，非抽样的新增玩家，不做记录']
  if (track !== 1) return [false, '是抽样的新增玩家，但日志track不为1，不做记录']
  return [true, '是抽样的新增玩家，且日志track为1，准备记录']
}
