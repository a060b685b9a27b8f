/** The order of the cards on the settlement screen, and the titles and badges on them. */
import { EvaluateId } from '#common/define/Enums'
import type { IBattleSettlement, SettlementUser } from '#common/define/settlement'
import { isMe } from '#common/users'
import { EvaluateConfig } from '#tables/readers/EvaluateConfig'
import { countOf, holdsTitle, usersOf } from '#widgets/features/results/record'
import { EvaluateType } from '#widgets/features/results/scoreLines'

const IN_PLAY = 1
/** Used like the id of an event, for the sum of all skills. */
export const SKILL_BADGE = -1
const AFTER_ALL_ELEMENTS = 99

export const isInPlay = ({ status }: SettlementUser) => status === IN_PLAY
const meFirst = (a: SettlementUser, b: SettlementUser) => Number(isMe(b.userID)) - Number(isMe(a.userID))

/** After the battle: the player himself first, then by the number of opened hallways, the lowest first. */
export function compareHumanData(a: SettlementUser, b: SettlementUser): number {
  return meFirst(a, b) || countOf(a, EvaluateId.HUMAN_OPEN_HALLWAY) - countOf(b, EvaluateId.HUMAN_OPEN_HALLWAY)
}

/** During the battle: first those still in play, by element, then the others, by the time when they left. The player himself comes first in his group. */
export function compareHumanDataInBattle(a: SettlementUser, b: SettlementUser): number {
  const placeOf = (user: SettlementUser) => (isInPlay(user) ? user.fiveElemId || AFTER_ALL_ELEMENTS : (user.overTime ?? 0))
  return Number(isInPlay(b)) - Number(isInPlay(a)) || meFirst(a, b) || placeOf(a) - placeOf(b)
}

/** Each title is kept by only one of its holders: the player himself, else the last one. Changes the record. */
export function handleTitleData(users: readonly SettlementUser[], ids: readonly number[]): void {
  for (const id of ids) {
    const holders = users.filter((user) => holdsTitle(user, id))
    const titleHolder = holders.find(({ userID }) => isMe(userID)) ?? holders.at(-1)
    for (const user of holders) if (user !== titleHolder) user.titleList = user.titleList?.filter((title) => title.id !== id)
  }
}

/** The events in which nobody has a higher score. */
export function badgesOf(user: SettlementUser, record: IBattleSettlement): number[] {
  const typeOf = (id: number) => EvaluateConfig.inst.getTypeData(id, false)?.type
  const idsOf = ({ evaluate }: SettlementUser) => Object.keys(evaluate ?? {}).map(Number)
  const scoreOf = (one: SettlementUser, id: number): number =>
    id === SKILL_BADGE ? idsOf(one).reduce((sum, own) => sum + (typeOf(own) === EvaluateType.Skill ? scoreOf(one, own) : 0), 0) : (one.evaluate?.[id]?.[1] ?? 0)
  const ids = idsOf(user).filter((id) => EvaluateConfig.inst.getTypeData(id, false) && typeOf(id) !== EvaluateType.Skill)
  if (scoreOf(user, SKILL_BADGE) > 0) ids.push(SKILL_BADGE)
  return ids.filter((id) => usersOf(record).every((other) => scoreOf(other, id) <= scoreOf(user, id)))
}
