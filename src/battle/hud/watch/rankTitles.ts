import type { RankTitle } from '#battle/define/snapshot'
import { RoleConfig } from '#tables/readers/RoleConfig'

/** By user id. */
export type RankTitles = Readonly<Record<string, RankTitle | undefined>>

/** Ranking lists: the player's place follows. */
const LISTS = new Map([
  ['1', '五行榜No.'],
  ['2', '审判榜No.'],
  ['5', '救助榜No.'],
  ['8', '淘汰榜No.'],
  ['11', '豪气榜No.'],
  ['14', '魅力榜No.'],
])

/** Titles for the best players of this battle. */
const BESTS = new Map([
  ['saveCnt', '救人最多'],
  ['openSafeBoxCnt', '开玄关最多'],
  ['evaluateTotalScore', '得分最高'],
  ['skinScore', '全场最炫'],
])

/** "" for no title, and for one that this client doesn't know. */
export function getBattleRankTitleStr({ rankName = '', rankID = 0 }: RankTitle = {}): string {
  const name = String(rankName)
  const roleId = /role([^t]*)/.exec(name)?.[1]
  if (roleId !== undefined) return `全服第${rankID}${RoleConfig.inst.getTypeData(Number(roleId), false)?.name ?? ''}`
  const list = LISTS.get(name)
  return list ? list + rankID : (BESTS.get(name) ?? '')
}
