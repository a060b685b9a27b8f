import { afterEach, expect, test, vi } from 'vitest'
import type { Pupil } from '#modules/guide/testing'

let pupil: Pupil | undefined

afterEach(() => pupil?.client.close())

test.for([
  ['in the middle', 200, 'words', 300],
  ['at the end', 500, 'ghostGuideEndComp', 701],
] as const)('when a friend begins a match %s of his second lesson, the player can finish that afterwards', async ([, id, hint, next]) => {
  vi.resetModules()
  const [{ Pupil }, { seatInBattle }] = await Promise.all([import('#modules/guide/testing'), import('#server/battle/testing')])
  pupil = await Pupil.logIn('human', { guide: { id: 1250, isOver: true }, guideG: { id, isOver: false } })
  const { player, client } = pupil
  const { tester, server, errors } = client
  await pupil.follow(() => tester.sees(hint))

  seatInBattle(server.game, [{ player, as: 'human' }], { quiet: true })
  await tester.until(() => !tester.sees(hint), 1000)
  await pupil.follow(() => player.userInfo.guideG.id >= next)
  expect(errors).toEqual([])
})
