/*
 * Checks helpers that battle code calls: the angle towards a point, the range of sounds and the
 * picking of ground items. Except for the angles, each test enters a battle of its own and leaves
 * it at the end, because `CombatApi` keeps the running battle in static fields that the next one
 * uses too.
 */
import { expect, it } from 'vitest'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { pickItem } from '#battle/context/pickUp'
import { playSound } from '#battle/context/sounds'
import { rowLike } from '#battle/world/testing'
import { SoundEnum } from '#common/define/SoundEnum'
import { CommConfig } from '#tables/readers/CommConfig'
import { MusicConfig } from '#tables/readers/MusicConfig'

// The expected angles go from -90 down to -360, so the last direction is -360 and not 0. A target
// on the role's own spot gives -90, like one at (10, 0).
it.for([
  [0, 0, -90],
  [10, 0, -90],
  [0, 10, -180],
  [-10, 0, -270],
  [0, -10, -360],
])('a role turns towards (%i, %i) at %i degrees', ([sceneX, sceneY, angle]) => {
  expect(CombatMath.getNewAng({ sceneX, sceneY }, { sceneX: 0, sceneY: 0 })).toBeCloseTo(angle)
})

it('plays a sound only within hearing', async () => {
  const battle = await enterBattle({ quiet: true })
  const { sceneX, sceneY: y } = battle.hero.positionComp
  const edge = sceneX + CommConfig.inst.soundPxLimit
  // The edge itself is still heard and one pixel further isn't, unless the distance is ignored or
  // the hero is the source. A `limit` replaces the common one: 51 is too far for 50.
  const places = [{ x: edge }, { x: edge + 1 }, { x: edge + 1, ignoreDistance: true }, { x: sceneX + 51, limit: 50 }, { x: edge + 1, source: battle.hero }]
  expect(places.map((place) => playSound(SoundEnum.ShiQuDaoJu, { y, ...place }) !== null)).toEqual([true, false, true, false, true])
  await battle.leave()
})

it('a dynamic loop sounds from each of its hosts by distance, and ends with its host', async () => {
  const battle = await enterBattle({ quiet: true })
  const { creator } = CombatApi
  const loop = rowLike(MusicConfig.inst, SoundEnum.Scene_Wind, { isDynamic: true, loopNum: 0, soundRange: 100 })
  // With a `soundRange` of 100, the item at 50 is within hearing and the one at 5000 isn't.
  const [near, far] = [50, 5000].map((dx, index) => {
    const { x, y } = battle.seat.hero.pos
    return creator.createItem({ uid: 900 + index, cid: 800, color: 1, pos: { x: x + dx, y } })
  })
  // `near` hosts two loops, so its removal has to end both.
  const items = [near, far, near].map((host) => playSound(loop, { host })!)
  await battle.until(() => items.every(({ loadComplete }) => loadComplete), 2000)
  await battle.frames(2)
  // The loop out of range reads as 'error' although its loading is complete.
  expect(items.map((item) => item.getState())).toEqual(['playing', 'error', 'playing'])
  creator.removeEntity(near)
  await battle.until(() => !near?.isAlive, 2000)
  expect(items.map((item) => item.getState())).toEqual(['error', 'error', 'error'])
  await battle.leave()
})

it('picks a ground item once for a double tap, and asks for a slot when the bag is full', async () => {
  const battle = await enterBattle({ quiet: true })
  const { creator, battleProxy } = CombatApi
  // The server doesn't know the key, so taps don't pick it up.
  const entity = creator.createItem({ uid: 900, cid: 800, color: 1, pos: battle.seat.hero.pos })
  const tapAfter = async (ms: number) => {
    battle.client.ports.clock.spend(ms)
    pickItem({ entity })
  }
  // The taps fall at 0, 299 and 300 ms. Two messages are expected for the three, so one close
  // repeat is dropped.
  for (const ms of [0, 299, 1]) await tapAfter(ms)
  await battle.frames(2)
  expect(battle.sent('pickItem')).toHaveLength(2)

  // Keys 910 and 911 take the slots 0 and 1, which fills the bag.
  for (const index of [0, 1]) battleProxy.addItem(battle.userID, { bag: 'key', index, item: { uid: 910 + index, cid: 800, color: 2 } })
  await tapAfter(300)
  await battle.tester.reads('请选择要替换的钥匙')
  // Still two messages: this tap sends nothing, and the entity is kept while the player chooses a
  // slot.
  expect([battle.sent('pickItem').length, battleProxy.pickClickEntity === entity]).toEqual([2, true])
  await battle.leave()
})
