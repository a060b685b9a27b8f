/*
 * Tests the label of a ranking period and then walks through the ranking in a simulated lobby. The
 * second test is one long session: its steps build on the windows, tabs and server data that
 * earlier steps have left, so their order can't be changed freely. No error may have been
 * collected by the end.
 */
import { expect, it } from 'vitest'
import { enterLobby } from '#app/testing'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { periodLabel } from '#modules/Rank/rankPages'

// Months count from 0, so 4 is May, in the period that starts in April, and 10 is November.
it.each([
  [new Date(2030, 4, 5), '04月01日到06月30日'],
  [new Date(2030, 10, 20), '10月01日到12月31日'],
])('shows the period of %s', (now, label) => {
  expect(periodLabel('[""1:1"",""4:1"",""7:1"",""10:1""]', now)).toBe(label)
})

it('lists players, refreshes, shows its rewards and changes the role; the notice about a ban counts down', async () => {
  const { tester, errors, server, player } = await enterLobby({ server: { guest: 'seasoned' } })
  const tap = async (names: string) => {
    await tester.tap(names)
    await tester.wait(400)
  }
  await tap('btnRank')
  // It is seen again after it has faded out, although packages needn't have an opening animation.
  ModuleMgr.getOpenedModule('Rank')!.mainWin!.trShow = null
  await tap('btnBack')
  await tap('btnRank')
  await tester.tap('lstRank/labName')
  await tap('PersonalInfoWindow/btnClose')
  expect([tester.words(), tester.textOf('comDown/labValue')]).toEqual([expect.stringMatching(/夜航船.*霜降/s), '6'])
  await tap('lstRank/btnFollow')
  await tester.reads('已关注')
  await tap('lstRank/btnFollow')
  expect(tester.sees('PersonalInfoWindow')).toBe(false)
  // With the count at 0, the refreshed line must tell what the player still needs for a place.
  player.userInfo.achievement.ach[1].num = 0
  await tap('btnRefresh')
  await tester.reads('成功刷新排行榜')
  expect(tester.textOf('comDown/labRequire')).toBe('救援1次可上榜')
  await tap('btnRefresh')
  await tester.reads('点击太频繁啦')

  await tap('btnRankBonus')
  await tester.reads('4-10')
  await tap('btnClose')
  await tap('btnHelp')
  await tap('comDown')
  await tap('tabGhost')
  // This tab must list the two players the other way round than the first one did.
  expect(tester.words()).toMatch(/霜降.*夜航船/s)
  await tap('tabRole')
  await tap('btnRoleChange')
  await tap('tabGhosts')
  await tap('lstList/comName')
  expect([tester.sees('lstList'), tester.sees('lstRoleRank/labName')]).toEqual([false, true])
  await tap('btnBack')

  server.game.push(player, 'msgPunishCredit', { matchPunishTime: server.game.seconds + 4 })
  await tester.reads('00:00:02')
  await tester.until(() => !tester.sees('txtBackTime'))
  // 3725 seconds are 01:02:05, so the expected text appears about two seconds later.
  server.game.push(player, 'msgPunishCredit', { matchPunishTime: server.game.seconds + 3725 })
  await tester.reads('01:02:03')
  await tap('btnCredit')
  expect([tester.textOf('txtScore'), tester.words()]).toEqual(['100', expect.stringContaining('信誉优秀')])
  await tap('btnClose')
  expect([tester.sees('txtBackTime'), errors]).toEqual([false, []])
})
