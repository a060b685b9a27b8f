/** The habits of those who hunt. A ghost leaves the downed whom it may not kill, and gives up long chases: so rescues happen. */
import type { Bot, Habit, Sighting } from '#server/battle/bots/Bot'
import { finds, seals, tricksOf, useAt } from '#server/battle/bots/tricks'
import { distance } from '#server/battle/points'
import { rangeOf, SkillKind } from '#server/battle/rules/Skills'
import type { Hero } from '#server/battle/state'
import { BOTS } from '#server/battle/tuning'

export const kill: Habit = (bot) => {
  const [victim] = bot.match.mode.killable()
  const skill = bot.hero.skills.find(({ row }) => row.skillType === SkillKind.Kill)
  if (!victim || !skill || bot.shuns(victim.pos)) return false
  follow(bot, null)
  // Waits until the hero has recovered from his last blow.
  if (bot.hero.isHeld || !bot.match.skills.isReady(bot.hero, skill)) return true
  return bot.workAt(victim.pos, 'cast', { skillId: skill.row.id, targetHeroUid: victim.uid })
}

export const chase: Habit = (bot) => {
  const { foe } = bot
  follow(bot, foe?.hero ?? null)
  if (!foe || !bot.chase) return false
  if (bot.match.time - bot.chase.since > BOTS.chasePatience[bot.level - 1]) {
    bot.shun(foe.hero)
    return false
  }
  if (bot.seesNow(foe) && !strike(bot, foe) && bot.match.chance.next() < BOTS.trickChance) {
    const isNear = distance(bot.hero.pos, foe.pos) <= BOTS.windUpWithin
    const tricks = tricksOf(bot).filter((trick) => !finds(trick) && !seals(trick) && (!trick.isSlow || isNear))
    useAt(bot, tricks, foe.pos)
  }
  if (bot.isAt(foe.pos)) bot.walker.stop()
  else if (!bot.walker.goTo(foe.pos)) bot.shun(foe.hero)
  return true
}

/** Notes whom the bot hunts; each hit renews its patience. */
function follow(bot: Bot, prey: Hero | null): void {
  const { mode, time } = bot.match
  const before = bot.chase
  if (before && before.prey !== prey) mode.chaseChanged(before.prey, false)
  if (prey && before?.prey !== prey) mode.chaseChanged(prey, true)
  const goesOn = before?.prey === prey && prey.attribs.hp >= before.hp
  bot.chase = prey && { prey, since: goesOn ? before.since : time, hp: prey.attribs.hp }
}

function strike(bot: Bot, foe: Sighting): boolean {
  const attack = bot.hero.skills.find(({ row }) => row.skillType === SkillKind.Attack)
  if (!attack || distance(bot.hero.pos, foe.pos) > BOTS.strikeAt * rangeOf(attack.row)) return false
  const radian = bot.aimAt(foe.pos)
  return bot.play('cast', { skillId: attack.row.id, radian, clientData: { radian } })
}

export const investigate: Habit = (bot) => {
  if (bot.rumour && (bot.isAt(bot.rumour) || !bot.goTo(bot.rumour))) bot.rumour = null
  return !!bot.rumour
}

/** With nobody in sight: lets a skill find somebody, or watch the place to which the bot is going. */
export const search: Habit = (bot) => {
  const trick = bot.match.chance.next() < BOTS.trickChance && tricksOf(bot).find(finds)
  if (trick) useAt(bot, [trick], trick.range && bot.stroll ? bot.stroll : bot.hero.pos)
  return false
}

/** Looks into some of the openings, by chance, and seals a coffer whose last stage has begun. */
export const guardCoffers: Habit = (bot) => {
  const { boxes, chance } = bot.match
  const coffer = boxes.unfinishedCoffers.find(({ opening }) => opening && !opening.isRemote && !bot.shuns(opening))
  if (!coffer?.opening) return false
  bot.shun(coffer.opening, bot.match.mode.length)
  if (chance.next() >= BOTS.guardChance[bot.level - 1]) return false
  const seal = coffer.stages + 1 === coffer.row.openCount && tricksOf(bot).find(seals)
  if (seal) seal.use({})
  bot.rumour = coffer.pos
  return investigate(bot)
}

/** From coffer to coffer, and time and again back to the fullest; on a map without any, from one place for boxes or hiding to another. */
export const roam: Habit = (bot) => {
  const { boxes, ground, chance } = bot.match
  if (bot.stroll && !bot.isAt(bot.stroll) && bot.goTo(bot.stroll)) return true
  const [fullest, ...coffers] = boxes.unfinishedCoffers.map(({ pos }) => pos)
  const places = fullest ? coffers : [...ground.places.box, ...ground.grass.map(({ middle }) => middle)]
  const isDue = fullest && fullest !== bot.stroll && chance.next() < BOTS.guardChance[bot.level - 1]
  bot.stroll = (isDue ? fullest : chance.pick(places.filter((place) => place !== bot.stroll))) ?? null
  return !!bot.stroll && bot.goTo(bot.stroll)
}
