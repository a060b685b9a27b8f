import { EffectKind } from '#common/define/Enums'
/** The habits of those who open, rescue, flee and hide. */
import type { Bot, Habit, Sighting } from '#server/battle/bots/Bot'
import { harms, heals, travels, tricksOf, useAt } from '#server/battle/bots/tricks'
import { areaAt, shareBefore } from '#server/battle/Ground'
import { Battleground } from '#server/battle/modes/Battleground'
import type { Point } from '#server/battle/points'
import { distance, heading, least, nearest } from '#server/battle/points'
import { isDowned, isStanding } from '#server/battle/rules/conditions'
import { doesAny } from '#server/battle/rules/effectRows'
import type { Item } from '#server/battle/state'
import { BOTS, REACH } from '#server/battle/tuning'

export const crawl: Habit = (bot) => {
  if (isStanding(bot.hero)) return false
  const friend = bot.match.mode.allowsRescue ? nearest(bot.hero.pos, bot.match.heroes.matesOf(bot.hero).filter(isStanding)) : undefined
  if (!friend || bot.isAt(friend.pos) || !bot.walker.goTo(friend.pos)) bot.walker.stop()
  return true
}

export const flee: Habit = (bot) => {
  const { foe, hero } = bot
  if (!foe || (distance(hero.pos, foe.pos) > BOTS.fleeWithin && !bot.refuge)) {
    bot.refuge = null
    if (hero.isRunning) bot.play('stopRun')
    return false
  }
  if (!bot.refuge || bot.isAt(bot.refuge, 2 * BOTS.reach) || leadOn(bot, foe, bot.refuge) < 0) bot.refuge = refugeFrom(bot, foe)
  if (!bot.refuge || !bot.goTo(bot.refuge)) bot.refuge = null
  if (!hero.isRunning) bot.play('startRun')
  if (!closeDoorOn(bot, foe) && bot.seesNow(foe) && !hero.task) fend(bot, foe)
  return true
}

/** How much sooner than its enemy the bot would reach the place, in length of way. */
function leadOn(bot: Bot, foe: Sighting, place: Point): number {
  const { paths } = bot.walker
  return paths.length(foe.pos, place) - paths.length(bot.hero.pos, place)
}

function refugeFrom(bot: Bot, foe: Sighting): Point | null {
  const { ground, chance } = bot.match
  const far = ground.places.box.filter((place) => !bot.shuns(place) && distance(bot.hero.pos, place) > BOTS.fleeWithin)
  return least(chance.shuffled(far).slice(0, BOTS.refuges), (place) => -leadOn(bot, foe, place)) ?? null
}

function closeDoorOn(bot: Bot, foe: Sighting): boolean {
  const { pos, move } = bot.hero
  const door = bot.match.doors.all.find(({ isOpen, shape }) => isOpen && distance(pos, shape.middle) <= REACH.door && shareBefore(shape, pos, foe.pos) < 1)
  if (!door || (move && shareBefore(door.shape, pos, move.target) < 1)) return false
  const bolt = tricksOf(bot).find(({ effects }) => doesAny(effects, EffectKind.Bar))
  return bolt ? bolt.use({ doorId: door.id }) : bot.play('closeDoor', { doorId: door.id })
}

function fend(bot: Bot, foe: Sighting): void {
  const tricks = tricksOf(bot).filter((trick) => !heals(trick) && !doesAny(trick.effects, EffectKind.Bar))
  const getaway = tricks.find(travels)
  const { pos, move } = bot.hero
  if (getaway && move) getaway.use({ radian: heading(pos, move.target) })
  else if (!getaway) useAt(bot, tricks, foe.pos)
}

export const carryOn: Habit = ({ hero }) => !!hero.task || !!hero.cast

export const escapeByDoor: Habit = (bot) => {
  const door = bot.match.elements.openEscapeDoor
  return !!door && bot.workAt(door.pos, 'sceneHandle', { uid: door.uid })
}

/** Only the nearest of the idle bots goes to rescue. */
export const rescue: Habit = (bot) => {
  const { match, hero } = bot
  const downed = bot.choose(match.heroes.matesOf(hero).filter((mate) => isDowned(mate) && !mate.rescuer))
  if (!downed) return false
  const isGuarded = match.heroes.enemiesOf(hero).some((enemy) => isStanding(enemy) && distance(enemy.pos, downed.pos) < BOTS.guardedWithin)
  const helpers = match.bots.matesOf(bot).filter((other) => isStanding(other.hero) && !other.hero.task && !other.refuge)
  if (isGuarded || helpers.some((other) => distance(other.hero.pos, downed.pos) < distance(hero.pos, downed.pos))) return false
  return bot.workAt(downed.pos, 'rescue', { targetHeroUid: downed.uid })
}

export const heal: Habit = (bot) => {
  const { hp, maxHp } = bot.hero.attribs
  const remedy = hp < maxHp && tricksOf(bot).find(heals)
  if (!remedy) return false
  bot.walker.stop()
  return remedy.use({})
}

/** The coffer that has come furthest first. */
export const useKey: Habit = (bot) => {
  const { boxes, bags } = bot.match
  const keys = bags.itemsOf(bot.seat).filter((item) => colorOf(item))
  const useless = keys.find((key) => !isWanted(bot, key))
  if (useless) return bot.play('dropItem', { itemId: useless.uid })
  for (const coffer of boxes.unfinishedCoffers) {
    const key = keys.find((one) => colorOf(one) === coffer.color)
    if (!key || coffer.opening || boxes.isSealed(coffer) || bot.shuns(coffer.pos)) continue
    if (key.color) return bot.workAt(coffer.pos, 'openBox', { boxId: coffer.uid })
    bot.walker.stop()
    return bot.play('openBoxByItem', { itemUid: key.uid })
  }
  return false
}

/** The colour of a key or a super key; 0 for other items. */
function colorOf({ color, row }: Item): number {
  return color || Number(row.misc?.keyColor ?? 0)
}

function isWanted({ match }: Bot, item: Item): boolean {
  return !colorOf(item) || match.boxes.unfinishedCoffers.some(({ color }) => color === colorOf(item))
}

/** Keys before items, and nothing that another bot is going for. */
export const fetch: Habit = (bot) => {
  const { bags, boxes, bots } = bot.match
  const claimed = bots.matesOf(bot).map(({ walker }) => walker.goal)
  const finds = [
    ...bags.lying.flatMap(({ item, pos, isGift }) => (isWanted(bot, item) && !isGift ? { item, pos, request: { itemId: item.uid } } : [])),
    ...boxes.all.flatMap(({ content, pos, uid, opening }) => (content && !opening ? { item: content, pos, request: { boxId: uid } } : [])),
  ].filter(({ item, pos }) => bags.hasRoom(bot.seat, item) && (!claimed.includes(pos) || bot.isAt(pos)))
  const atHand = finds.filter(({ pos }) => bot.isAt(pos))
  const [fullest] = boxes.unfinishedCoffers
  const find =
    bot.choose(atHand) ??
    bot.choose(finds.filter(({ item }) => colorOf(item) === fullest?.color)) ??
    bot.choose(finds.filter(({ item }) => colorOf(item))) ??
    bot.choose(finds)
  return !!find && bot.workAt(find.pos, 'boxId' in find.request ? 'openBox' : 'pickItem', find.request)
}

export const hide: Habit = (bot) => {
  const patch = bot.choose(bot.match.ground.grass.map(({ middle }) => ({ pos: middle })))
  if (!patch || bot.isAt(patch.pos) || !bot.goTo(patch.pos)) bot.walker.stop()
  return true
}

// --- in the battleground

/** Leaves some boxes to others. */
export const arm: Habit = (bot) => bot.match.bags.itemsOf(bot.seat, 'item').length < BOTS.armedWith && fetch(bot)

/** Once the safe rooms are known, the bot goes into one and stays there. */
export const seekShelter: Habit = (bot) => {
  const { mode } = bot.match
  const rooms = mode instanceof Battleground ? mode.safeRooms : []
  const room = least(rooms, ({ middle }) => bot.walker.paths.length(bot.hero.pos, middle))
  if (!room) return false
  shoot(bot)
  const isInside = areaAt(rooms, bot.hero.pos)
  if (isInside && (carryOn(bot) || heal(bot))) return true
  if ((isInside && bot.isAt(room.middle, 3 * BOTS.reach)) || !bot.walker.goTo(room.middle)) bot.walker.stop()
  return true
}

/** At the beginning teams look for things and leave each other in peace, unless somebody has hurt the bot. */
export const shoot: Habit = (bot) => {
  const { foe, match, hero } = bot
  if (match.time < bot.peaceUntil && hero.attribs.hp === hero.attribs.maxHp) return false
  return !!foe && bot.seesNow(foe) && useAt(bot, tricksOf(bot).filter(harms), foe.pos)
}
