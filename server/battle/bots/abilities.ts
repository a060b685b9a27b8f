/** Skills and items as bots use them. What an ability is good for follows from its effects. */

import { EffectKind } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Bot } from '#server/battle/bots/Bot'
import type { Point } from '#server/battle/points'
import { distance } from '#server/battle/points'
import { doesAny, effectRows } from '#server/battle/rules/effectRows'
import { rangeOf } from '#server/battle/rules/Skills'
import { BOTS } from '#server/battle/tuning'
import type { Request } from '#server/requests'

export interface Ability {
  effects: readonly number[] | undefined
  /** 0 when it isn't aimed. */
  range: number
  /** It acts only after a wind-up, so a target near the edge of its range gets away. */
  isSlow?: boolean
  use(aim: Request): boolean
}

/** The skills and items that are ready. Bots of the lowest level use no skills. */
export function abilitiesOf(bot: Bot): Ability[] {
  const { match, hero, seat } = bot
  const skills = hero.skills.filter((skill) => bot.level > 1 && skill.row.skillType === TypeDefine.SKILL_TYPE_ACTIVE && match.skills.isReady(hero, skill))
  const items = match.bags.itemsOf(seat, 'item').filter((item) => match.items.isReady(item))
  return [
    ...skills.map(({ row }): Ability => {
      const use = (aim: Request) => bot.perform('cast', { skillId: row.id, ...aim })
      return { effects: row.effects, range: rangeOf(row), isSlow: !!row.singingTime, use }
    }),
    ...items.map(({ row, uid }): Ability => {
      const isCharged = !!row.startEnergyClientScripts?.length
      const use = (aim: Request) => bot.perform('useItem', { itemId: uid, ...aim }) && (!isCharged || bot.perform('finishEnergyStorageItem', aim))
      return { effects: row.effects, range: row.requireArg?.radius ?? 0, use }
    }),
  ]
}

export function heals({ effects }: Ability): boolean {
  return effectRows(effects).some(({ applyScript, applyArg }) => applyScript === EffectKind.Heal && applyArg.hp > 0)
}

export function travels({ effects }: Ability): boolean {
  return doesAny(effects, EffectKind.Move, EffectKind.Summon)
}

export function harms({ effects }: Ability): boolean {
  return doesAny(effects, EffectKind.Damage)
}

export function seals({ effects }: Ability): boolean {
  return doesAny(effects, EffectKind.Seal)
}

/** Tells where enemies are; of no use against one in sight. */
export function finds({ effects }: Ability): boolean {
  return doesAny(effects, EffectKind.Reveal)
}

/** Uses one of the abilities that reach the point. */
export function useAt(bot: Bot, abilities: readonly Ability[], point: Point): boolean {
  const ability = bot.match.random.pick(abilities.filter(({ range }) => distance(bot.hero.pos, point) <= (range || BOTS.fleeWithin)))
  if (!ability) return false
  const radian = bot.aimAt(point)
  return ability.use(ability.range ? { radian, pos: point, clientData: { radian } } : {})
}
