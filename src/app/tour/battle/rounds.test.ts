/** What a player sees while a round lasts, and what is left of it in the next one. */

import { expect, it } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import type { Steps } from '#app/tour/battle/testing'
import { BATTLEGROUND, CHILLED, endRound, HUNT, OPEN_GROUND, playScene } from '#app/tour/battle/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { give, tap } from '#battle/hud/controls/testing'
import { passedTime } from '#common/BattleTime'
import { DamageType, RoleType } from '#common/define/Enums'
import type { Battleground } from '#server/battle/modes/Battleground'
import { LIFE } from '#server/battle/tuning'

const [BANDAGE, FIREWORK] = [801, 805]

/** The clock's, within four seconds. */
async function countTicks(battle: TestBattle): Promise<number> {
  const { log } = battle.client.ports.audio
  // The log goes on growing and is not cleared, so only entries past this length fall into the
  // four seconds.
  const before = log.length
  await battle.wait(4000)
  return log.slice(before).filter(({ clip }) => clip === 'click').length
}

/**
 * Uses up all rescues first, so that the hit that follows is final. Two hits of the default 300
 * take a hero down, so 900 does it in one. scene.hit strikes in the ghost's name, so somebody must
 * be hunting already.
 */
const catchForGood: Steps[string] = (scene) => {
  const { match, seat } = scene.battle
  for (let i = 0; i < LIFE.maxRescues; i++) match.life.revive(seat.hero, seat.hero.attribs.hp)
  scene.hit(seat, 900)
}

/**
 * Steps run in this order in one battle, and each builds on the state the last one left. playScene
 * waits 400 ms after a step and then notes the screen under its key.
 */
const HUNTING: Steps = {
  'another team hunts': async ({ battle }) => {
    const { mode, seats } = battle.match
    const { camp } = battle.seat
    // Puts the player's camp last: for camp 2 the order becomes 1, 3, 2. Two calls of endRound
    // later it is his own team's turn.
    Object.assign(mode, { order: [...[1, 2, 3].filter((one) => one !== camp), camp] })
    await battle.until(() => seats.some(({ hero }) => hero.roleType === RoleType.GHOST))
  },
  'it sees everybody': ({ battle }) => battle.wait(25_000),
  'and no longer': ({ battle }) => battle.wait(5000),
  'the player is caught for good': catchForGood,
  'the second round': endRound,
  'he searches a box, and is chilled': async (scene) => {
    const { match, seat } = scene.battle
    await scene.battle.wait(2000)
    await scene.stand(match.boxes.all[0].pos, 40)
    // Given before the tap, so that the search is slow from its start and still under way when the
    // note is taken.
    match.statuses.give(seat.hero, CHILLED)
    await scene.battle.wait(600)
    tap(scene.battle, 'openBoxBtn')
  },
  'he is caught for good again': catchForGood,
  'his own team hunts': endRound,
  'a moment later': async ({ battle }) => expect(await countTicks(battle)).toBe(0),
  'the player hits two of them, and catches one': ({ battle: { match, seat }, rivals: [one, other] }) => {
    const hit = { caster: seat.hero, cause: {}, radian: 0 }
    // 100 only wounds the first rival, while 900 catches the second. The player is the caster, as
    // his team hunts by now.
    match.life.hit(one.hero, 100, hit)
    match.life.hit(other.hero, 900, hit)
  },
  'ten seconds are left': async ({ battle }) => {
    // Changes only the client's finish time, to ten seconds from now; the server's round keeps its
    // length. At least three ticks must follow within four seconds, where the step before expected
    // none.
    CombatApi.battleProxy.huntingRoundFinishTime = passedTime() + 10_000
    expect(await countTicks(battle)).toBeGreaterThan(2)
  },
}

/**
 * Follows one fog cycle and the start of the next. The waits let the match's own clock bring on
 * the rooms and the fog, so a step added or lengthened shifts what later notes show.
 */
const FOG: Steps = {
  'safe rooms are named': ({ battle }) => battle.wait(15_000),
  'everybody goes there': async ({ battle }) => {
    // Relies on the wait before it: the destructuring throws if no safe room has been chosen yet.
    const [{ middle }] = (battle.match.mode as Battleground).safeRooms
    for (const { userID } of battle.match.seats) await battle.place(middle, userID)
  },
  fog: ({ battle }) => battle.wait(15_000),
  'the player is down': ({ battle }) => battle.match.life.damage(battle.seat.hero, 600, DamageType.DenseFog),
  'bleeding on': ({ battle }) => battle.wait(5000),
  'somebody comes to rescue': async ({ battle, mates: [mate] }) => {
    // The mate has to be beside the fallen player before he asks to rescue him. The request only
    // starts a task, which the next step cancels.
    await battle.place(battle.seat.hero.pos, mate.userID)
    battle.match.act(mate.userID, 'rescue', { targetHeroUid: battle.seat.hero.uid, radian: 0 })
  },
  'but is interrupted': (scene) => scene.battle.match.tasks.cancel(scene.mates[0].hero),
  'he tries again': ({ battle, mates: [mate] }) => {
    battle.match.act(mate.userID, 'rescue', { targetHeroUid: battle.seat.hero.uid, radian: 0 })
    // Returned so that playScene waits for it; this time the rescue runs until the client's own
    // hero has hp again.
    return battle.until(() => battle.hero.attributeComp.hp > 0)
  },
  'alone, with a bandage': async ({ battle }) => {
    await battle.place(OPEN_GROUND)
    await give(battle, BANDAGE)
  },
  'an enemy comes near': ({ battle, rivals: [rival] }) => battle.place({ x: OPEN_GROUND.x + 200, y: OPEN_GROUND.y }, rival.userID),
  'with a firework': ({ battle }) => give(battle, FIREWORK),
  'he throws it': ({ battle }) => tap(battle, 'itemIconBox1'),
  'the second round': ({ battle }) => battle.until(() => CombatApi.sceneProxy.roundNum === 2, 60_000),
  'safe rooms are named again': ({ battle }) => battle.wait(15_000),
  'fog again': ({ battle }) => battle.wait(15_000),
}

it.each([
  ['rounds of a hunt', HUNTING, HUNT],
  ['rounds with fog', FOG, BATTLEGROUND],
])('%s', async (name, steps, options) => {
  // The inner await plays the whole battle and yields its notes, the outer one waits for the
  // comparison with the file.
  await expect(await playScene(options, steps)).toMatchFileSnapshot(`records/${name}.txt`)
})
