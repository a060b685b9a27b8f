/** The layouts that a standard match doesn't reach, from records made by hand. */
import { expect, it, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { BATTLE_STATUS, DanUpdateType, GameModeID } from '#common/define/Enums'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { app } from '#platform/engine/App'
import { fuiConfig } from '#platform/ui/config'
import { findSight, sightsUnder } from '#platform/ui/sights'

const middleOf = (names: string) => findSight(sightsUnder(app.scene.root), names)!.x

it('shows the results of hunting and of a battleground, several gained levels and a new season', async () => {
  const { tester, errors, player } = await enterLobby({ screen: { width: 1560, height: 720 } })
  const record = (battleType: number, mode: GameModeID) => {
    const users = [player.userID, 'AI1', 'AI2'].map((userID, i) => {
      const roundScores = [{ score: 30 * (i + 1), roleType: 1 }]
      return [
        userID,
        {
          userID,
          userName: i === 1 ? 'WWWWWWWWWWWW' : `灯客${i}`,
          roleID: 101,
          skinId: 10101,
          camp: 1 + (i >> 1),
          roleType: 1,
          result: 1,
          mode,
          rankID: 2,
          roundScores,
          modeData: i === 0 ? { [GameModeID.match5v1]: {} } : {},
        },
      ]
    })
    const settlementData = { oldRoleLevel: 1, oldExp: 0, dropList: { totalExp: 900, addMoney: 70 } }
    return { battleStatus: 6, videoID: 9, battleType, battleMode: mode, teamRank: { 1: 1 }, settlementData, userData: Object.fromEntries(users) }
  }
  const unranked = ({ userData }: ReturnType<typeof record>) =>
    Object.fromEntries(Object.entries(userData).map(([userID, user]) => [userID, { ...(user as object), rankID: 0 }]))
  const hunting = { data: record(9, GameModeID.hunting) }
  const battleground = { data: record(8, GameModeID.battleground) }
  // The player is out, but his team plays on, so rank and rewards are open.
  const open = { data: { ...battleground.data, battleStatus: BATTLE_STATUS.RUNNING, teamRank: {}, settlementData: {}, userData: unranked(battleground.data) } }
  const weekIsFull = { data: { ...open.data, settlementData: { nowWeekExp: 1e9 } } }
  const season = { type: DanUpdateType.SEASON_RESET, data: { oldHumanStar: 95, newHumanStar: 40, oldGhostStar: 3, newGhostStar: 3 } }
  const cases: [module: string, params: object, names: string, text: string][] = [
    ['Evaluate', hunting, 'lblScore', '个30'],
    ['HuttingSettlement', hunting, 'item0/item1/scoreTxt', '得分：60'],
    ['HuttingSettlement', hunting, 'item0/item1/nameTxt', 'WWWWWWWWWWWW'],
    ['Evaluate', battleground, 'EvaluateLvUpFx/title', 'Lv.5'],
    ['GameoverAnim', battleground, 'rankNumTxt', '2'],
    ['Evaluate', battleground, 'rangkCom/txt', '1'],
    ['Settlement', battleground, 'teamComp/numTxt', '1'],
    ['Settlement', battleground, 'human1/moenyComp/numTxt', '70'],
    ['GameoverAnim', open, 'rankNumTxt', '-'],
    ['Evaluate', open, 'txtExp', '经验 赛后结算'],
    ['Evaluate', weekIsFull, 'txtExp', '经验 +0'],
    ['Evaluate', battleground, 'txtExp', '经验 +900'],
    ['DanUpdate', season, 'explanation', '段位已按上个赛季的成绩重新评定'],
  ]
  for (const [module, params, names, text] of cases) {
    ModuleMgr.openModule(module, false, params)
    await tester.until(() => ModuleMgr.moduleIsOpen(module))
    await tester.wait(3200)
    expect([module, tester.textOf(names), errors]).toEqual([module, text, []])
    if (module === 'Settlement') expect((middleOf('human1') + middleOf('human2')) / 2).toBeCloseTo(0.5)
    ModuleMgr.closeModule(module)
  }

  fuiConfig.skipsOptional = false
  ModuleMgr.openModule('Settlement' as string, false, battleground)
  await tester.until(() => ModuleMgr.moduleIsOpen('Settlement'))
  const opens = vi.spyOn(ModuleMgr, 'syncOpenModule')
  await tester.wait(3200)
  // A beginner has the lowest grade, a computer player none.
  expect(['human1', 'human2'].map((card) => tester.textOf(`${card}/labSection`))).toEqual(['青铜一段', undefined])
  for (const button of ['btnWatchRecord', 'btnWatch']) await tester.tap(button)
  await tester.until(() => opens.mock.calls.length > 0)
  expect(opens.mock.calls[0]).toEqual(['PersonalSet', true, { type: 'Record2', videoID: 9 }])
})
