import { beforeAll, expect, it } from 'vitest'
import { enterLobby } from '#app/testing'
import { BATTLE_STATUS, DanUpdateType, RoleType } from '#common/define/Enums'
import { BattleResult } from '#common/define/settlement'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Star2Config } from '#tables/readers/Star2Config'
import { sampleSettlement } from '#widgets/features/results/sampleSettlement'

let client: Awaited<ReturnType<typeof enterLobby>>

beforeAll(async () => {
  client = await enterLobby({ server: { guest: 'manager' } })
})

it('greets the manager with a new season, which he confirms, and with a ban', async () => {
  const { tester, errors, serverLog, player } = client
  await tester.until(() => tester.sees('humanDanCom'))
  await tester.wait(3500)
  expect([tester.words(), tester.count('lit')]).toEqual([expect.stringContaining('黄金一段'), 4])
  await tester.tap('btnOK')
  await tester.until(() => !tester.sees('humanDanCom'))
  await tester.wait(500)
  expect(player.record.parts.rankedSeason).not.toHaveProperty('reset')
  await tester.reads('后才可参赛')
  await tester.tap('btnIKnow')
  await tester.until(() => !tester.sees('txtBackTime'))
  expect([errors, serverLog]).toEqual([[], []])
})

it.each([
  ['rises', 4, 6, ['pickUp', 'reward']],
  ['falls', 6, 4, ['pickUp']],
])('a level that %s has its own sound', async (_, oldHumanStar, newHumanStar, clips) => {
  const { tester, ports } = client
  const data = sampleSettlement()
  Object.assign(data.settlementData!, { oldHumanStar, newHumanStar })
  ports.audio.log.length = 0
  ModuleMgr.openModule(UIDefine.DanUpdate, false, { type: DanUpdateType.LEVEL_SETTLEMENT, data })
  await tester.until(() => tester.sees('oldLevelName'))
  const old = tester.textOf('oldLevelName')
  await tester.until(() => tester.sees('newLevelName'))
  await tester.wait(1500)
  expect([old, tester.textOf('newLevelName')]).toEqual([oldHumanStar, newHumanStar].map((star) => Star2Config.inst.getDataByStar(star)?.name))
  expect(ports.audio.log.map(({ clip }) => clip)).toEqual(clips)
  ModuleMgr.closeModule(UIDefine.DanUpdate)
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.DanUpdate))
})

it('a star that one battle has taken shines again after the next', async () => {
  const { tester } = client
  const starsAfter = async (changeStarScore: number) => {
    const data = sampleSettlement()
    Object.assign(data.settlementData!.dropList!, { changeStarScore })
    ModuleMgr.openModule(UIDefine.DanUpdate, false, { type: DanUpdateType.SETTLEMENT, data })
    await tester.until(() => tester.sees('starGroup'))
    await tester.wait(5000)
    const count = tester.count('lit')
    await tester.tap('btnOK')
    await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.DanUpdate))
    return count
  }
  const before = await starsAfter(20)
  expect([await starsAfter(-70), await starsAfter(20)]).toEqual([before - 1, before])

  // The top grade counts its stars without an end.
  const top = sampleSettlement()
  Object.assign(top.settlementData!, { oldHumanStar: 195, newHumanStar: 195 })
  ModuleMgr.openModule(UIDefine.DanUpdate, false, { type: DanUpdateType.SETTLEMENT, data: top })
  await tester.until(() => tester.sees('danCom'))
  expect(tester.words('danCom')).toContain('105')
  await tester.wait(5000)
  await tester.tap('btnOK')
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.DanUpdate))

  // A beginner loses nothing.
  const data = sampleSettlement()
  Object.assign(data.settlementData!, { oldHumanStar: 8, newHumanStar: 8 })
  data.teamResult = { [RoleType.HUMAN]: BattleResult.LOST, [RoleType.GHOST]: BattleResult.WON }
  data.settlementData!.dropList!.changeStarScore = 0
  ModuleMgr.openModule(UIDefine.DanUpdate, false, { type: DanUpdateType.SETTLEMENT, data })
  await tester.reads('青铜段位失败不掉星')
  expect([tester.words('danCom'), tester.count('lit')]).toEqual([expect.stringContaining('青铜二段'), 4])
  await tester.wait(1000)
  await tester.tap('btnOK')
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.DanUpdate))

  // While others play on, nothing has been decided.
  ModuleMgr.openModule(UIDefine.DanUpdate, false, { type: DanUpdateType.SETTLEMENT, data: { ...data, battleStatus: BATTLE_STATUS.RUNNING, teamResult: {} } })
  await tester.reads('赛后结算')
  expect(tester.words()).not.toContain('失败不掉星')
})
