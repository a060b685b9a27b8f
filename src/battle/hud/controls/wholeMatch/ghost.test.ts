/*
 * Lets a scripted ghost play one seeded match through the HUD, and expects no errors and several
 * downed humans.
 */
import { expect, it } from 'vitest'
import { playWholeMatch } from '#battle/hud/controls/wholeMatch/testing'

it('plays a standard match to its end as the ghost, who strikes humans down', async () => {
  const battle = await playWholeMatch({ as: 'ghost', seed: 1 })
  expect(battle.takeErrors()).toEqual([])
  expect(battle.seat.isTakenOver).toBe(false)
  expect(battle.seat.downsDealt).toBeGreaterThan(1)
})
