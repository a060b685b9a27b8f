/** The behaviors of bots that hunt. A ghost leaves downed heroes whom it may not kill, and gives up long chases, so that others can rescue them. */

import { TypeDefine } from '#common/define/TypeDefine'
import { abilitiesOf, finds, seals, useAt } from '#server/battle/bots/abilities'
import type { Behavior, Bot, Sighting } from '#server/battle/bots/Bot'
import { distance } from '#server/battle/points'
import { isStanding, isUnder } from '#server/battle/rules/conditions'
import { rangeOf } from '#server/battle/rules/Skills'
import type { Hero } from '#server/battle/state'
import { BOTS, HUNTING } from '#server/battle/tuning'

export const kill: Behavior = (bot) => {
  // In a hunt nobody can be helped up, but everybody rises by himself.
  if (bot.chase && !isStanding(bot.chase.target)) bot.avoid(bot.chase.target, bot.match.mode.allowsRescue ? BOTS.mercy : HUNTING.rising)
  const [victim] = bot.match.mode.killable()
  const skill = bot.hero.skills.find(({ row }) => row.skillType === TypeDefine.SKILL_TYPE_KILL)
  if (!victim || !skill || bot.avoids(victim) || bot.avoids(victim.pos) || isUnder(bot.hero, 'STATUS_TYPE_NO_USE_KILL')) return false
  setChase(bot, null)
  // Waits until the hero has recovered from his last blow.
  if (bot.hero.isHeld || !bot.match.skills.isReady(bot.hero, skill)) return true
  return bot.workAt(victim.pos, 'cast', { skillId: skill.row.id, targetHeroUid: victim.uid })
}

export const chase: Behavior = (bot) => {
  const { enemy } = bot
  setChase(bot, enemy?.hero ?? null)
  if (!enemy || !bot.chase) return false
  if (bot.match.time - bot.chase.since > BOTS.chasePatience[bot.level - 1]) {
    bot.avoid(enemy.hero)
    return false
  }
  if (bot.seesNow(enemy) && !strike(bot, enemy) && bot.dares(BOTS.abilityChance)) {
    const isNear = distance(bot.hero.pos, enemy.pos) <= BOTS.windUpWithin
    const abilities = abilitiesOf(bot).filter((ability) => !finds(ability) && !seals(ability) && (!ability.isSlow || isNear))
    useAt(bot, abilities, enemy.pos)
  }
  if (bot.isAt(enemy.pos)) bot.walker.stop()
  else if (!bot.walker.goTo(enemy.pos)) bot.avoid(enemy.hero)
  return true
}

/** Notes whom the bot hunts. With each hit the time after which it gives up begins anew. */
function setChase(bot: Bot, target: Hero | null): void {
  const { mode, time } = bot.match
  const before = bot.chase
  if (before && before.target !== target) mode.chaseChanged(before.target, false)
  if (target && before?.target !== target) mode.chaseChanged(target, true)
  const goesOn = before?.target === target && target.attribs.hp >= before.hp
  bot.chase = target && { target, since: goesOn ? before.since : time, hp: target.attribs.hp }
}

function strike(bot: Bot, enemy: Sighting): boolean {
  const attack = bot.hero.skills.find(({ row }) => row.skillType === TypeDefine.SKILL_TYPE_ATTACK)
  if (!attack || distance(bot.hero.pos, enemy.pos) > BOTS.strikeAt * rangeOf(attack.row)) return false
  const radian = bot.aimAt(enemy.pos)
  return bot.perform('cast', { skillId: attack.row.id, radian, clientData: { radian } })
}

export const investigate: Behavior = (bot) => {
  if (bot.reportedPos && (bot.isAt(bot.reportedPos) || !bot.goTo(bot.reportedPos))) bot.reportedPos = null
  return !!bot.reportedPos
}

/** With nobody in sight, the bot uses a skill that finds enemies, if possible at the place to which it is going. */
export const search: Behavior = (bot) => {
  const ability = bot.dares(BOTS.abilityChance) && abilitiesOf(bot).find(finds)
  if (ability) useAt(bot, [ability], ability.range && bot.roamGoal ? bot.roamGoal : bot.hero.pos)
  return false
}

/** Looks into some of the openings, by chance, and seals a coffer whose last stage has begun. */
export const guardCoffers: Behavior = (bot) => {
  const { boxes } = bot.match
  const coffer = boxes.unfinishedCoffers.find(({ opening }) => opening && !opening.isRemote && !bot.avoids(opening))
  if (!coffer?.opening) return false
  bot.avoid(coffer.opening, bot.match.mode.length)
  if (!bot.dares(BOTS.guardChance)) return false
  const seal = coffer.stages + 1 === coffer.row.openCount && abilitiesOf(bot).find(seals)
  if (seal) seal.use({})
  bot.reportedPos = coffer.pos
  return investigate(bot)
}

/** From coffer to coffer, and time and again back to the fullest; on a map without any, from one place for boxes or hiding to another. */
export const roam: Behavior = (bot) => {
  const { boxes, ground, random } = bot.match
  if (bot.roamGoal && !bot.isAt(bot.roamGoal) && bot.goTo(bot.roamGoal)) return true
  const [fullest, ...coffers] = boxes.unfinishedCoffers.map(({ pos }) => pos)
  const places = fullest ? coffers : [...ground.places.box, ...ground.grass.map(({ middle }) => middle)]
  const isDue = fullest && fullest !== bot.roamGoal && bot.dares(BOTS.guardChance)
  bot.roamGoal = (isDue ? fullest : random.pick(places.filter((place) => place !== bot.roamGoal))) ?? null
  return !!bot.roamGoal && bot.goTo(bot.roamGoal)
}
