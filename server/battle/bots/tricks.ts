import { EffectKind } from '#common/define/Enums'
/** How bots use skills and items. What one is good for is read from its effects. */
import type { Bot } from '#server/battle/bots/Bot'
import type { Point } from '#server/battle/points'
import { distance } from '#server/battle/points'
import type { Request } from '#server/battle/requests'
import { doesAny, effectRows } from '#server/battle/rules/effectRows'
import { rangeOf, SkillKind } from '#server/battle/rules/Skills'
import { BOTS } from '#server/battle/tuning'

export interface Trick {
  effects: readonly number[] | undefined
  /** 0 when it isn't aimed. */
  range: number
  /** It acts only after a wind-up, so a target near the edge of its range gets away. */
  isSlow?: boolean
  use(aim: Request): boolean
}

/** What is ready. Bots of the lowest level cast no skills. */
export function tricksOf(bot: Bot): Trick[] {
  const { match, hero, seat } = bot
  const skills = hero.skills.filter((skill) => bot.level > 1 && skill.row.skillType === SkillKind.Active && match.skills.isReady(hero, skill))
  const items = match.bags.itemsOf(seat, 'item').filter((item) => match.items.isReady(item))
  return [
    ...skills.map(({ row }): Trick => {
      const use = (aim: Request) => bot.play('cast', { skillId: row.id, ...aim })
      return { effects: row.effects, range: rangeOf(row), isSlow: !!row.singingTime, use }
    }),
    ...items.map(({ row, uid }): Trick => {
      const isCharged = !!row.startEnergyClientScripts?.length
      const use = (aim: Request) => bot.play('useItem', { itemId: uid, ...aim }) && (!isCharged || bot.play('finishEnergyStorageItem', aim))
      return { effects: row.effects, range: row.requireArg?.radius ?? 0, use }
    }),
  ]
}

export function heals({ effects }: Trick): boolean {
  return effectRows(effects).some(({ applyScript, applyArg }) => applyScript === EffectKind.Heal && applyArg.hp > 0)
}

export function travels({ effects }: Trick): boolean {
  return doesAny(effects, EffectKind.Move, EffectKind.Summon)
}

export function harms({ effects }: Trick): boolean {
  return doesAny(effects, EffectKind.Damage)
}

export function seals({ effects }: Trick): boolean {
  return doesAny(effects, EffectKind.Seal)
}

/** Tells where enemies are; of no use against one in sight. */
export function finds({ effects }: Trick): boolean {
  return doesAny(effects, EffectKind.Reveal)
}

/** Uses one of the tricks that reach the point. */
export function useAt(bot: Bot, tricks: readonly Trick[], point: Point): boolean {
  const trick = bot.match.chance.pick(tricks.filter(({ range }) => distance(bot.hero.pos, point) <= (range || BOTS.fleeWithin)))
  if (!trick) return false
  const radian = bot.aimAt(point)
  return trick.use(trick.range ? { radian, pos: point, clientData: { radian } } : {})
}
