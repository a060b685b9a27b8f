import { afterEach, expect, test, vi } from 'vitest'
import type { Pupil } from '#modules/guide/testing'
import { newRole, withRoles } from '#server/newPlayer'
import { rowOf } from '#server/tables'

let pupil: Pupil | undefined

afterEach(() => pupil?.client.close())

test.for([
  ["in the middle of the ghost's", 'human', 200, 'words', 300],
  ["at the end of the ghost's", 'human', 500, 'ghostGuideEndComp', 701],
  ["in the middle of the humans'", 'ghost', 200, 'words', 300],
] as const)('when a friend begins a match %s lesson, which is his second, the player can finish that afterwards', async ([, first, id, hint, next]) => {
  vi.resetModules()
  const [{ Pupil }, { seatInBattle }] = await Promise.all([import('#modules/guide/testing'), import('#server/battle/testing')])
  const [done, running] = first === 'human' ? (['guide', 'guideG'] as const) : (['guideG', 'guide'] as const)
  const roles = withRoles([105, 308].map((role) => newRole(rowOf('role', role)!)))
  pupil = await Pupil.logIn(first, { ...(first === 'ghost' && roles), [done]: { id: 1250, isOver: true }, [running]: { id, isOver: false } })
  const { player, client } = pupil
  const { tester, server, errors } = client
  await pupil.follow(() => tester.sees(hint))

  seatInBattle(server.game, [{ player, as: 'human' }], { quiet: true })
  await tester.until(() => !tester.sees(hint), 1000)
  await pupil.follow(() => player.userInfo[running].id >= next)
  expect(errors).toEqual([])
})
