/** Reports, likes and the way to the replay, when the server refuses, is late or is cut off. */
import { expect, it } from 'vitest'
import { enterLobby } from '#app/testing'
import { ComplainBeType, GameModeID, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { TipOffHandler } from '#session/handlers/TipOffHandler'

const LIKE = 'WispwoldArea.playerHandler.like'

it('marks only likes and reports that the server has accepted, and sends one request for two taps', async () => {
  const { tester, errors, player, server } = await enterLobby()
  const { faults } = server.game
  const users = [player.userID, 'AI1', 'AI2'].map((userID) => {
    return [userID, { userID, userName: '灯客', roleID: 101, skinId: 10101, camp: 1, roleType: RoleType.HUMAN, result: 1, mode: GameModeID.free }]
  })
  const data = { frameId: 1, battleStatus: 6, battleType: 3, videoID: 1, userData: Object.fromEntries(users) }
  ModuleMgr.openModule(UIDefine.Settlement, false, { data, delayCookie: 0 })
  await tester.until(() => tester.sees('human3'))
  await tester.wait(1500)

  faults.add({ at: LIKE, drop: true })
  await tester.tap('human2/btnLike')
  await tester.wait(8000)
  expect([tester.count('btnLike'), tester.sees('boxComp')]).toEqual([2, true])
  faults.add({ at: LIKE, delay: 5000, reply: { code: 0 } })
  faults.add({ at: LIKE, reply: { code: 1, errMsg: '问了两次' } })
  for (let i = 0; i < 2; i++) await tester.tap('human2/btnLike')
  await tester.until(() => !tester.sees('human2/btnLike'))
  expect([tester.sees('human3/btnLike'), tester.sees('boxComp'), tester.words().includes('问了两次')]).toEqual([true, false, false])

  const report = async (userID: string) => {
    void TipOffHandler.instance.cmdTipOff({ beUserID: userID, ids: [1], beType: ComplainBeType.PLAYER })
    await tester.wait(500)
    return [tester.sees('human2/btnComplain'), tester.sees('human3/btnComplain'), tester.sees('btnComplain')]
  }
  await tester.tap('btnComplain')
  faults.add({ at: 'WispwoldArea.tipOffHandler.tipOff', reply: { code: 1, errMsg: '稍后再试' } })
  expect(await report('AI1')).toEqual([true, true, true])
  expect(await report('AI1')).toEqual([false, true, true])
  expect(await report('AI2')).toEqual([false, false, false])
  expect(tester.sees('human3/btnLike')).toBe(true)

  await tester.tap('btnWatchRecord')
  await tester.tap('btnWatch')
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.Settlement))
  await tester.wait(1000)
  expect([tester.sees('btnWatch'), ModuleMgr.moduleIsOpen(UIDefine.PersonalSet), errors]).toEqual([false, true, []])
})
