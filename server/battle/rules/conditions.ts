/** What a hero's state allows. */
import type { StatusProp } from '#common/define/Enums'
import { RoleType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { TypeDefine } from '#common/define/TypeDefine'
import { distance } from '#server/battle/points'
import type { Attribs, Hero } from '#server/battle/state'
import type { Row } from '#server/tables'

export type ClientRule = keyof typeof StatusDefine

export function isHuman(hero: Hero): boolean {
  return hero.roleType === RoleType.HUMAN
}

export function isStanding(hero: Hero): boolean {
  return hero.attribs.hp > 0
}

export function isDowned(hero: Hero): boolean {
  return !isStanding(hero) && hero.seat.overTime === null
}

export function hasRule(status: Row<'status'>, rule: ClientRule): boolean {
  return !!status.clientRule?.includes(StatusDefine[rule])
}

/** Whether one of the hero's statuses has the rule. */
export function isUnder(hero: Hero, rule: ClientRule): boolean {
  for (const { row } of hero.statuses.values()) if (hasRule(row, rule)) return true
  return false
}

/** Whether the hero stands and has no status with this rule. */
export function isFree(hero: Hero, ban: ClientRule): boolean {
  return isStanding(hero) && !isUnder(hero, ban)
}

/** Whether the human hears the ghost, within that share of the usual range. Walls don't matter. */
export function hearsHeartbeat(human: Hero, ghost: Hero, share = 1): boolean {
  return distance(human.pos, ghost.pos) <= share * human.attribs.dangerWarning && !isUnder(ghost, 'STATUS_NO_SHOW_DANGERWARN')
}

export function isHidden(hero: Hero): boolean {
  return isUnder(hero, 'STATUS_TYPE_VISIBLE') || isUnder(hero, 'STATUS_TYPE_VISIBLE_CAMP')
}

export function isDisguised({ skinId, ownSkinId }: Hero): boolean {
  return skinId !== ownSkinId
}

/** Added up over what the player wears, statuses and their layers. A role that a mode lends him wears nothing. */
export function bonusOf(hero: Hero, property: StatusProp): number {
  let sum = (hero.role.id === hero.seat.roleId && hero.seat.bonuses?.[property]) || 0
  for (const { row, layers } of hero.statuses.values()) {
    for (const [one, value] of row.statusProps ?? []) if (one === property) sum += value * layers
  }
  return sum
}

/** The factor for a bonus in per cent; never so small that work would stop. */
export function factorOf(percent: number): number {
  return Math.max(0.1, 1 + percent / 100)
}

/** In scene units a second. */
export function speedsOf({ moveSpeed = 0, runSpeed = moveSpeed }: Row<'role'>): Pick<Attribs, 'moveSpeed' | 'runSpeed'> {
  return { moveSpeed: Math.floor(moveSpeed / TypeDefine.TABLE_UNITS), runSpeed: Math.floor(runSpeed / TypeDefine.TABLE_UNITS) }
}
