/** The behaviors of bots that open boxes, rescue, flee and hide. */

import { EffectKind } from '#common/define/Enums'
import type { Ability } from '#server/battle/bots/abilities'
import { abilitiesOf, harms, heals, travels, useAt } from '#server/battle/bots/abilities'
import type { Behavior, Bot, Sighting } from '#server/battle/bots/Bot'
import { areaAt, shareBefore } from '#server/battle/Ground'
import { Battleground } from '#server/battle/modes/Battleground'
import type { Point } from '#server/battle/points'
import { distance, heading, least, nearest } from '#server/battle/points'
import { isDowned, isStanding } from '#server/battle/rules/conditions'
import { doesAny } from '#server/battle/rules/effectRows'
import type { Item } from '#server/battle/state'
import { BOTS, FRAME_MS, REACH } from '#server/battle/tuning'

/**
 * While the hero isn't standing this returns true, even when there is no friend to crawl to.
 * Without rescue in the mode `friend` stays undefined, and the bot just stops.
 */
export const crawl: Behavior = (bot) => {
  if (isStanding(bot.hero)) return false
  const friend = bot.match.mode.allowsRescue ? nearest(bot.hero.pos, bot.match.heroes.matesOf(bot.hero).filter(isStanding)) : undefined
  if (!friend || bot.isAt(friend.pos) || !bot.walker.goTo(friend.pos)) bot.walker.stop()
  return true
}

/**
 * Flight begins once the enemy is within `BOTS.fleeWithin`, but a set `fleeGoal` keeps it going
 * beyond that distance, so the bot doesn't waver at the border. It ends when `enemy` is null, or
 * when the enemy is far and no goal is left; then running stops too.
 */
export const flee: Behavior = (bot) => {
  const { enemy, hero } = bot
  if (!enemy || (distance(hero.pos, enemy.pos) > BOTS.fleeWithin && !bot.fleeGoal)) {
    bot.fleeGoal = null
    if (hero.isRunning) bot.perform('stopRun')
    return false
  }
  // A goal is kept until the bot is almost there or the enemy has the shorter way to it. With 900
  // for the enemy and 700 for the bot the head start is 200 and the goal stays; with 600 for the
  // enemy it is -100, and another is chosen.
  if (!bot.fleeGoal || bot.isAt(bot.fleeGoal, 2 * BOTS.reach) || headStartTo(bot, enemy, bot.fleeGoal) < 0) bot.fleeGoal = findFleeGoal(bot, enemy)
  if (!bot.fleeGoal || !bot.goTo(bot.fleeGoal)) bot.fleeGoal = null
  if (!hero.isRunning) bot.perform('startRun')
  // Shutting a door comes first. The bot defends itself only if that fails, the enemy is in sight
  // at this moment and no task is running.
  if (!closeDoorOn(bot, enemy) && bot.seesNow(enemy) && !hero.task) defend(bot, enemy)
  return true
}

/** How much shorter the bot's way to the place is than its enemy's. */
function headStartTo(bot: Bot, enemy: Sighting, place: Point): number {
  const { paths } = bot.walker
  return paths.length(enemy.pos, place) - paths.length(bot.hero.pos, place)
}

/**
 * Each candidate costs two path lengths, so only `BOTS.fleeChoices` random ones are compared. The
 * sign is turned because `least` picks the smallest value and the largest head start is wanted.
 * The best may still be negative; `flee` then chooses again on its next call. Null if no place
 * qualifies.
 */
function findFleeGoal(bot: Bot, enemy: Sighting): Point | null {
  const { ground, random } = bot.match
  const far = ground.places.box.filter((place) => !bot.avoids(place) && distance(bot.hero.pos, place) > BOTS.fleeWithin)
  return least(random.shuffle(far).slice(0, BOTS.fleeChoices), (place) => -headStartTo(bot, enemy, place)) ?? null
}

/**
 * Looks for an open door in reach on the line between the bot and its enemy. An ability that locks
 * doors is preferred to merely closing it.
 */
function closeDoorOn(bot: Bot, enemy: Sighting): boolean {
  const { pos, move } = bot.hero
  const door = bot.match.doors.all.find(({ isOpen, shape }) => isOpen && distance(pos, shape.middle) <= REACH.door && shareBefore(shape, pos, enemy.pos) < 1)
  // A door across the bot's own leg stays open; otherwise the bot would shut itself in with its
  // pursuer and `Walker` would have to open the door again.
  if (!door || (move && shareBefore(door.shape, pos, move.target) < 1)) return false
  const bolt = abilitiesOf(bot).find(({ effects }) => doesAny(effects, EffectKind.LockDoor))
  return bolt ? bolt.use({ doorId: door.id }) : bot.perform('closeDoor', { doorId: door.id })
}

function defend(bot: Bot, enemy: Sighting): void {
  // Healing has its own behavior, and locking needs a `doorId`, which only `closeDoorOn` supplies.
  const abilities = abilitiesOf(bot).filter((ability) => !heals(ability) && !doesAny(ability.effects, EffectKind.LockDoor))
  const getaway = abilities.find(travels)
  const { pos, move } = bot.hero
  // A getaway is aimed along the present leg, not at the enemy. If one is ready but the hero isn't
  // moving, nothing is used, and the other abilities wait too.
  if (getaway && move) getaway.use({ radian: heading(pos, move.target) })
  else if (!getaway) useAt(bot, abilities, enemy.pos)
}

/**
 * Sends no request; returning true just leaves a running task or cast undisturbed.
 */
export const continueTask: Behavior = ({ hero }) => !!hero.task || !!hero.cast

export const escapeByDoor: Behavior = (bot) => {
  const door = bot.match.elements.openEscapeDoor
  return !!door && bot.workAt(door.pos, 'sceneHandle', { uid: door.uid })
}

/** Only the nearest of the idle bots goes to rescue. */
export function rescue(bot: Bot, mates = bot.match.heroes.matesOf(bot.hero)): boolean {
  const { match, hero } = bot
  const downed = bot.choose(mates.filter((mate) => isDowned(mate) && !mate.rescuer))
  if (!downed) return false
  const isGuarded = match.heroes.enemiesOf(hero).some((enemy) => isStanding(enemy) && distance(enemy.pos, downed.pos) < BOTS.guardedWithin)
  // Mates who are busy or fleeing don't count as helpers, since waiting for them could leave the
  // downed hero alone. The comparison is strict: at 300 against a helper's 200 this bot stays
  // away, but at equal distances neither holds the other back.
  const helpers = match.bots.matesOf(bot).filter((other) => isStanding(other.hero) && !other.hero.task && !other.fleeGoal)
  if (isGuarded || helpers.some((other) => distance(other.hero.pos, downed.pos) < distance(hero.pos, downed.pos))) return false
  return bot.workAt(downed.pos, 'rescue', { targetHeroUid: downed.uid })
}

/**
 * Any loss of hp is enough. The abilities are looked up only for a hurt hero, and the walker stops
 * only once a remedy is found.
 */
export const heal: Behavior = (bot) => {
  const { hp, maxHp } = bot.hero.attribs
  const remedy = hp < maxHp && abilitiesOf(bot).find(heals)
  if (!remedy) return false
  bot.walker.stop()
  return remedy.use({})
}

/** The coffer that has come furthest first. */
export const useKey: Behavior = (bot) => {
  const { boxes, bags } = bot.match
  const keys = bags.itemsOf(bot.seat).filter((item) => colorOf(item))
  // A key is useless when no unfinished coffer has its colour. One is dropped per call, and
  // `fetch` doesn't pick it up again from the ground because it asks `isWanted` as well.
  const useless = keys.find((key) => !isWanted(bot, key))
  if (useless) return bot.perform('dropItem', { itemId: useless.uid })
  for (const coffer of boxes.unfinishedCoffers) {
    const key = keys.find((one) => colorOf(one) === coffer.color)
    if (!key || coffer.opening || boxes.isSealed(coffer) || bot.avoids(coffer.pos)) continue
    // An item with a colour of its own is used at the coffer. One whose colour comes only from its
    // row opens the coffer from where the bot stands.
    if (key.color) return bot.workAt(coffer.pos, 'openBox', { boxId: coffer.uid })
    bot.walker.stop()
    return bot.perform('openBoxByItem', { itemUid: key.uid })
  }
  return false
}

/** The colour of a key or a super key; 0 for other items. */
function colorOf({ color, row }: Item): number {
  // `||` matters here: a `color` of 0 must fall through to the row's `keyColor`.
  return color || Number(row.misc?.keyColor ?? 0)
}

function isWanted({ match }: Bot, item: Item): boolean {
  return !colorOf(item) || match.boxes.unfinishedCoffers.some(({ color }) => color === colorOf(item))
}

/** Keys before items, and nothing that another bot is going for. */
export const fetch: Behavior = (bot) => {
  const { bags, boxes, bots } = bot.match
  // Goals are compared by identity, so a `pos` counts as claimed only while the walker holds that
  // very object. A copied point would go unnoticed.
  const claimed = bots.matesOf(bot).map(({ walker }) => walker.goal)
  const finds = [
    ...bags.onGround.flatMap(({ item, pos, isGift }) => (isWanted(bot, item) && !isGift ? { item, pos, request: { itemId: item.uid } } : [])),
    ...boxes.all.flatMap(({ content, pos, uid, opening }) => (content && !opening ? { item: content, pos, request: { boxId: uid } } : [])),
  ].filter(({ item, pos }) => bags.hasRoom(bot.seat, item) && (!claimed.includes(pos) || bot.isAt(pos)))
  // Finds are ranked: what is in reach, keys for the fullest coffer, other keys, the rest. If the
  // fullest coffer has colour 3, a key of colour 3 at 900 beats one of colour 1 at 100, unless the
  // latter is already at hand.
  const atHand = finds.filter(({ pos }) => bot.isAt(pos))
  const [fullest] = boxes.unfinishedCoffers
  const find =
    bot.choose(atHand) ??
    bot.choose(finds.filter(({ item }) => colorOf(item) === fullest?.color)) ??
    bot.choose(finds.filter(({ item }) => colorOf(item))) ??
    bot.choose(finds)
  return !!find && bot.workAt(find.pos, 'boxId' in find.request ? 'openBox' : 'pickItem', find.request)
}

export const hide: Behavior = (bot) => {
  const patch = bot.choose(bot.match.ground.grass.map(({ middle }) => ({ pos: middle })))
  if (!patch || bot.isAt(patch.pos) || !bot.goTo(patch.pos)) bot.walker.stop()
  return true
}

// --- in the battleground

/** Leaves some boxes to others. */
export const collectItems: Behavior = (bot) => bot.match.bags.itemsOf(bot.seat, 'item').length < BOTS.armedWith && fetch(bot)

/** The bot is in a safe room before the fog comes, and stays there. */
export const seekShelter: Behavior = (bot) => {
  // Outside the battleground there are no rooms, so this returns false at once.
  const { mode } = bot.match
  const rooms = mode instanceof Battleground ? mode.safeRooms : []
  const room = least(rooms, ({ middle }) => bot.walker.paths.length(bot.hero.pos, middle))
  if (!room) return false
  const timeLeft = FRAME_MS * (mode.fields.duWuStartFrameId - bot.match.frame)
  // The way is turned into milliseconds: 1000 units at a speed of 200 take 5000, and
  // `BOTS.shelterEarly` is added. Once the fog has begun `timeLeft` is no longer positive, so the
  // bot remains under this behavior.
  if (timeLeft > BOTS.shelterEarly + (1000 * bot.walker.paths.length(bot.hero.pos, room.middle)) / bot.hero.attribs.moveSpeed) return false
  // The result is ignored, so that shooting doesn't keep the bot from walking on.
  shoot(bot)
  const isInside = areaAt(rooms, bot.hero.pos)
  // `isInside` holds the room itself, so this keeps only mates in the same room, and a rescue
  // can't lead through the fog.
  const matesInside = bot.match.heroes.matesOf(bot.hero).filter(({ pos }) => areaAt(rooms, pos) === isInside)
  if (isInside && (continueTask(bot) || rescue(bot, matesInside) || heal(bot))) return true
  if ((isInside && bot.isAt(room.middle, 3 * BOTS.reach)) || !bot.walker.goTo(room.middle)) bot.walker.stop()
  return true
}

/** At the beginning teams look for things and leave each other in peace, unless somebody has hurt the bot. */
export const shoot: Behavior = (bot) => {
  const { enemy, match, hero } = bot
  if (match.time < bot.peaceUntil && hero.attribs.hp === hero.attribs.maxHp) return false
  // Drawn once per call, so that all abilities are judged by the same rule.
  const isFancy = bot.dares(BOTS.abilityChance)
  const fits = (ability: Ability) => (isFancy ? !heals(ability) && !travels(ability) : harms(ability))
  return !!enemy && bot.seesNow(enemy) && useAt(bot, abilitiesOf(bot).filter(fits), enemy.pos)
}
