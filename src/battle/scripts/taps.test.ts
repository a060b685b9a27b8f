/** Where a tap sends what can also be aimed, while an opponent stands behind. */
import { beforeAll, expect, it } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { battleClient, enterBattle } from '#app/battles/testing'
import { give, skillButton, slotOf, tap } from '#battle/hud/controls/testing'
import type { BattleOptions } from '#server/battle/testing'

const HERE = { x: 900, y: 960 }
/**
 * On the side of smaller x, so anything that moves ahead or flees must gain x.
 */
const BEHIND = { x: HERE.x - 170, y: HERE.y }
const [FIREBOLT, BLINK, KITE, DOUBLE] = [1041, 308_501, 815, 810]

beforeAll(() => battleClient({ draw: false }))

async function enter(options: BattleOptions) {
  // Starts without items, so that a test holds just those it gives itself.
  const battle = await enterBattle({ ...options, quiet: true, itemIds: [] })
  const opponent = battle.match.seats.find(({ camp }) => camp !== battle.seat.camp)!
  await battle.place(BEHIND, opponent.userID)
  // The short walk turns the hero away from the opponent. He is put back afterwards, so the tests
  // can count from `HERE`.
  await battle.walk(0, 100)
  await battle.place(HERE)
  battle.match.skills.startCoolDowns(battle.seat.hero, 0)
  await battle.wait(500)
  return { battle, opponent: opponent.hero }
}

async function tapItem(battle: TestBattle, id: number): Promise<void> {
  tap(battle, slotOf(battle, await give(battle, id)))
  await battle.wait(1000)
}

it('a shot hits the ghost, a double walks ahead, and a kite carries its hero away from him', async () => {
  const { battle, opponent } = await enter({ roleId: 104 })
  tap(battle, skillButton(battle, FIREBOLT))
  await battle.wait(1000)
  // The opponent stands behind the hero, so a shot fired straight ahead would not give him this
  // status.
  expect(opponent.statuses.has(FIREBOLT)).toBe(true)
  await battle.walk(0, 100)
  await tapItem(battle, DOUBLE)
  // The double is the hero that has an owner.
  expect(battle.match.heroes.all.find(({ owner }) => owner)!.pos.x).toBeGreaterThan(battle.seat.hero.pos.x + 100)
  await tapItem(battle, KITE)
  expect(battle.seat.hero.pos.x).toBeGreaterThan(HERE.x + 300)
  await battle.leave()
})

it('a ghost jumps to the human', async () => {
  const { battle } = await enter({ as: 'ghost', roleId: 308 })
  tap(battle, skillButton(battle, BLINK))
  await battle.frames(4)
  // The jump ends exactly on the opponent's place, although he is behind.
  expect(battle.seat.hero.pos).toEqual(BEHIND)
  await battle.leave()
})
