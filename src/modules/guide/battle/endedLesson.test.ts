import { afterEach, expect, test, vi } from 'vitest'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import type { Pupil } from '#modules/guide/testing'
import { newRole, withRoles } from '#server/newPlayer'
import { rowOf } from '#server/tables'
import type { BattleKind } from '#session/battle/battleRecords'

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

test('a lesson whose record comes late doesn’t take the place of the match that a friend has begun', async () => {
  vi.resetModules()
  const [{ Pupil }, { seatInBattle }, { LoadMgr }, { ModuleMgr }, { JsonAsset }] = await Promise.all([
    import('#modules/guide/testing'),
    import('#server/battle/testing'),
    import('#framework/load/LoadMgr'),
    import('#framework/module/ModuleMgr'),
    import('#platform/engine/assets/JsonAsset'),
  ])
  pupil = await Pupil.logIn('human', { guide: { id: 1250, isOver: true }, guideG: { id: 0, isOver: false } })
  const { player, client } = pupil
  const loader = LoadMgr.getInstance()
  const load = loader.loadRes.bind(loader)
  let arrive: (() => void) | undefined
  vi.spyOn(loader, 'loadRes').mockImplementation((...request) => {
    if (request[2] === JsonAsset) arrive = () => load(...request)
    else load(...request)
  })
  await pupil.follow(() => !!arrive)

  const opening = vi.spyOn(ModuleMgr, 'openModule')
  const battles = () => opening.mock.calls.flatMap(([id, , battle]) => (id === UIDefine.BattleModule ? [(battle as BattleKind).battleType] : []))
  seatInBattle(client.server.game, [{ player, as: 'human' }], { quiet: true })
  await client.tester.until(() => battles().length > 0)
  await client.tester.wait(3000)
  arrive!()
  await client.tester.wait(5000)
  expect(battles()).toEqual([TypeDefine.BATTLE_TYPE_NORMAL])
})
