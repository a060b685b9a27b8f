/*
 * Lets a scripted human play one seeded match through the HUD, and expects no errors and more than
 * one opening.
 */
import { expect, it } from 'vitest'
import { playWholeMatch } from '#battle/hud/controls/wholeMatch/testing'

it('plays a standard match to its end as a human, who searches boxes and opens coffers', async () => {
  const battle = await playWholeMatch({ as: 'human', seed: 8 })
  expect(battle.takeErrors()).toEqual([])
  expect(battle.seat.isTakenOver).toBe(false)
  expect(battle.seat.openings).toBeGreaterThan(1)
})
