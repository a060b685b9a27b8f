import { afterEach, beforeAll, expect, it, vi } from 'vitest'
import { storyOf } from '#app/story/testing'
import { enterLobby } from '#app/testing'
import { readWords } from '#app/tour/readScreen'
import { ActivityId, ItemId, PassCheckTabType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { WEEK_MS } from '#common/durations'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { takeRewards } from '#modules/ItemGain/testing'
import type { PassCheckRewardItem } from '#modules/UiPassCheck/reward/PassCheckRewardItem'
import { countPassed } from '#modules/UiPassCheck/reward/track'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { addPassExp, passOf } from '#server/pass'
import { SoundMgr } from '#services/sound/SoundMgr'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { ItemTipsMgr } from '#widgets/cells/ItemTipsMgr'
import { listOf } from '#widgets/features/items/testing'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'

const chapter = storyOf()
const ROUTE = 'WispwoldArea.passCheckHandler.'

let client: Awaited<ReturnType<typeof enterLobby>>

beforeAll(async () => {
  // In the second week of a season.
  client = await enterLobby({ startDate: Date.UTC(2025, 9, 30, 4), server: { guest: 'seasoned' } })
})

afterEach(() => {
  expect([client.errors.splice(0), client.serverLog.splice(0)]).toEqual([[], []])
  const { inherited, ...held } = passOf(client.player)
  expect(GlobalValue.userInfo.passCheck).toMatchObject(held)
})

async function dismiss(button: string): Promise<void> {
  const { tester } = client
  await tester.until(() => tester.sees(button))
  await tester.wait(1100)
  await tester.tap(button)
  await tester.until(() => !tester.sees(button))
}

chapter('the reward track starts at the current level; a refused claim shows the reason, and a double tap claims once', async () => {
  const { tester, server, player } = client
  await tester.tap('UiPassCheckIconMediator')
  await tester.reads('本季进阶奖励')
  expect([tester.textOf('labelUpLevel/title'), tester.textOf('rewardCom/txtLock'), PassCheckModel.inst.levelRewardIdList]).toEqual(['100', '4', [9, 11]])
  expect(tester.sees('btnExpCard')).toBe(true)

  server.game.faults.add({ at: `${ROUTE}oneKeyGetLevelReward`, reply: { code: 1, errMsg: '服务器正忙' } })
  await tester.tap('btnOneGet')
  await tester.reads('服务器正忙')

  const answer = vi.spyOn(server.game, 'answer')
  const { money } = player.userInfo
  server.game.faults.add({ at: `${ROUTE}oneKeyGetLevelReward`, delay: 1000 })
  await tester.tap('btnOneGet')
  await tester.tap('btnOneGet')
  await tester.reads('进阶通行证还有更多奖励')
  expect([answer.mock.calls.filter(([, route]) => route.startsWith(ROUTE)).length, player.userInfo.money, tester.textOf('txtEmoney')]).toEqual([
    1,
    money + 200,
    '60',
  ])
  answer.mockRestore()
  await dismiss('rewardCom/btnSure')
  expect(tester.sees('btnOneGet')).toBe(false)

  // The tips of a reward go when the finger begins to scroll the track.
  const { input } = client.ports
  const { x, y } = listOf(UIDefine.PassCheck, 'rewardList').localToGlobal(400, 120)
  const finger = input.press(x, y)
  await tester.until(() => ItemTipsMgr.getInstance().isShowItemTips)
  input.move(finger, x - 60, y)
  await tester.wait(100)
  expect(ItemTipsMgr.getInstance().isShowItemTips).toBe(false)
  input.release(finger)
})

chapter('every kind of reward has its preview', async () => {
  const { tester } = client
  await tester.tap('btnBigReward')
  const list = listOf(UIDefine.PassCheck, 'rewardList')
  for (const [level, ...shown] of [
    [20, '灵石'],
    [40, '灯会常客', '(title_4)'],
    [50, '暮色绘卷'],
  ] as const) {
    const item = (list.children as PassCheckRewardItem[]).find(({ row }) => row?.level === level)!
    await tester.tapRow(item)
    await tester.wait(300)
    expect(readWords().get('UiPassCheck/MainUI')).toEqual(expect.arrayContaining([String(level), ...shown]))
  }
  await tester.tap('btnBigReward')
})

chapter('signing in opens the offer of the advanced pass; tasks count events and can be replaced; a challenge raises the level', async () => {
  const { tester, server, player } = client
  await tester.tap('btnTask')
  await tester.until(() => tester.sees('btnLeft'))
  expect(tester.sees('btnRight')).toBe(false)
  expect(tester.sees('btnWeekSign/FingerTip')).toBe(true)
  await tester.tap('btnWeekSign')
  await tester.reads('总价值')
  expect(tester.sees('btnWeekSign/FingerTip')).toBe(false)
  await tester.tap('BuyUpCheckWin/btnClose')
  await tester.tap('btnWeekSign')
  await tester.reads('本周签到奖励已领取')

  // The experience limit is higher in the second week.
  passOf(player).weekExp = 5000
  server.game.emit(player, { type: 'finishCombat', count: 1 })
  await tester.reads('已完成1次')
  expect([tester.textOf('txtWeekExp'), tester.textOf('taskList/txtExp')]).toEqual(['5210/5500', '210'])
  await tester.until(() => tester.textOf('uiCom/labelLevel') === '13')
  // The popup ignores early taps, but keeps them from the screen below.
  await tester.tap('btnRank')
  expect(ModuleMgr.moduleIsOpen(UIDefine.Rank)).toBe(false)
  await dismiss('btnIknow')
  const before = Object.keys(passOf(player).weekTask[2])
  const sounds = vi.spyOn(SoundMgr.instance, 'playEffect')
  await tester.tap('taskList/btnRefresh')
  expect(tester.textOf('RefreshTaskWin/txtCount')).toBe('剩余8次')
  await tester.tap('RefreshTaskWin/btnRefresh')
  await tester.until(() => PassCheckModel.inst.pass.refreshCnt === 1)
  expect(Object.keys(PassCheckModel.inst.pass.weekTask[2])).not.toEqual(before)
  expect(sounds).toHaveBeenCalledWith(SoundEnum.REFRESH_TASK)
  passOf(player).refreshCnt = 7
  await tester.wait(600)
  await tester.tap('taskList/btnRefresh')
  await tester.tap('RefreshTaskWin/btnRefresh')
  await tester.until(() => PassCheckModel.inst.pass.refreshCnt === 8)
  // 常来常往 isn't dealt, because the rest of the week may be too short for it.
  expect(Object.keys(PassCheckModel.inst.pass.weekTask[2])).not.toContain('8')
  expect(tester.sees('taskList/btnRefresh')).toBe(false)
  await tester.tap('btnLeft')
  expect([tester.textOf('txtWeek'), tester.sees('taskList/btnRefresh'), tester.sees('btnLeft')]).toEqual(['第1周任务', false, false])

  await tester.tap('btnChallenge')
  await tester.tap('btnGet')
  await dismiss('btnIknow')
  expect([passOf(player).level, tester.textOf('txtChallenge')]).toEqual([14, '2'])
  await tester.tap('btnClose')
  await tester.reads('第2周任务')
  expect(tester.textOf('btnChallenge')).toBe('2/5')
})

chapter('levels cost the shown price, and their popup opens the first new reward', async () => {
  const { tester, player, server } = client
  const { emoney } = player.userInfo
  await tester.tap('btnGrowUp')
  await tester.tap('PassCheckGrowUpUI/btnBuyLevel')
  await tester.tap('btnAdd')
  expect([tester.textOf('txtUpLevel'), tester.textOf('BuyLevelWin/btnBuy')]).toEqual(['21', '140'])
  // The player gets experience for a task while the dialog is open.
  addPassExp(player, 1000, server.game)
  await dismiss('btnIknow')
  expect([tester.textOf('txtUpLevel'), tester.textOf('BuyLevelWin/btnBuy')]).toEqual(['21', '120'])
  await tester.tap('BuyLevelWin/btnBuy')
  await dismiss('btnGetReward')
  expect([player.userInfo.emoney, tester.textOf('labelUpLevel/title')]).toEqual([emoney - 120, '17'])
})

chapter('some goods need the advanced pass; sold-out goods are listed last', async () => {
  const { tester, player } = client
  // The sample's activities begin in the month in which the content was built, which may be later than this day.
  ActivityConfig.inst.getTypeData(ActivityId.Rebate)!.startTime = '2025~1~1'
  ModuleMgr.disposeModule(UIDefine.PassCheck)
  ModuleMgr.openModule(UIDefine.PassCheck, false, { type: PassCheckTabType.exchange })
  await tester.reads('进阶通行证专享')
  await tester.tap('btnBuyCheck')
  await tester.tap('btnBuyExp')
  await dismiss('txtClose')
  await dismiss('btnIknow')
  expect([passOf(player).adv, passOf(player).level, MVCMgr.itemProxy.getItemTotalAmount(ItemId.EXP_ADV_PASS_CHECK)]).toEqual([1, 31, 0])
  expect(tester.words()).not.toContain('进阶通行证专享')

  // Popups that open after a payment.
  for (const id of [UIDefine.VIP, UIDefine.RechargeRebate]) {
    await tester.until(() => ModuleMgr.moduleIsOpen(id))
    ModuleMgr.disposeModule(id)
  }
  // The cheapest goods come last.
  listOf(UIDefine.PassCheck, 'itemList').scrollPane!.scrollToBottom()
  await tester.tap('itemList/btnBuy')
  await tester.tap('sureBtn')
  expect(await takeRewards(tester)).toEqual([expect.stringContaining('×1')])
  GlobalValue.userInfo.passCheck.exchangeLimit![1] = passOf(player).exchangeLimit[1] = 5
  expect(PassCheckModel.inst.exchangeList.map(({ id }) => id)).toEqual([2, 3, 4, 5, 6, 7, 8, 9, 1])
  // The pass was bought in this tab, so the reward track hasn't opened its locks yet.
  await tester.tap('btnReward')
  const locks = () =>
    listOf(UIDefine.PassCheck, 'rewardList').children.map(
      (item) => (item as FuiComponent).getChild<FuiComponent>('itemIcon').getController('isLock').selectedIndex,
    )
  expect(locks()).toContain(2)
  await tester.wait(1100)
  expect(new Set(locks())).toEqual(new Set([0]))
  await tester.tap('btnExchange')
  await tester.reads('限购:5/5')
  expect(tester.words()).toContain('限购:0/10')
})

it('counts the rewards that were scrolled past, and the experience up to the top level', () => {
  const rows = Array.from({ length: 20 }, (_, i) => ({ level: i + 1, bigReward: false, advance: [3, 8].includes(i), canGetReward: ![1, 3, 8].includes(i) }))
  expect(countPassed(rows, 14, { level: 20, adv: 0 })).toEqual({ claimable: 11, locked: 2 })
  const { level, exp } = GlobalValue.userInfo.passCheck
  expect(PassCheckModel.inst.maxLevelNeedExp).toBe(1000 * (100 - level) - exp)
})

chapter('a new week keeps the level; a new season keeps only the inherited level of the advanced pass', async () => {
  const { tester, server, player } = client
  const now = server.game.now()
  // Nothing runs out on the way, with a popup that says so.
  Object.assign(player.userInfo, { titles: {}, frames: {} })
  const skipTo = async (time: number, words: string) => {
    server.game.options.now = () => time
    await tester.tap('btnTask')
    await tester.reads(words)
  }
  await skipTo(now + WEEK_MS, '第2周任务')
  await tester.tap('btnRight')
  await tester.reads('第3周任务')
  expect(passOf(player)).toMatchObject({ vs: 1, level: 31, adv: 1, flag: 0, weekExp: 0, refreshCnt: 0 })
  // The season ends while its rewards and levels are open.
  await tester.tap('btnReward')
  const dates = tester.textOf('txtCheckTime')
  await tester.tap('btnBuyLevel')
  server.game.options.now = () => now + 13 * WEEK_MS
  await tester.until(() => !tester.sees('BuyLevelWin'))
  await tester.tap('btnBigReward')
  await tester.reads('松间雪-松涛')
  expect(tester.textOf('txtCheckTime')).not.toBe(dates)
  await skipTo(now + 13 * WEEK_MS, '第2周任务')
  expect(passOf(player)).toMatchObject({ vs: 2, level: 1, adv: 0, lvReward: '', inherited: 4 })
  expect([PassCheckModel.inst.hasFinishNum, PassCheckModel.inst.pass.exchangeLimit]).toEqual([0, {}])
})

chapter('the second season has its own tasks, levels, prices, previews, challenges and goods', async () => {
  const { tester, server, player } = client
  server.game.emit(player, { type: 'finishCombat', count: 1 })
  await tester.reads('提灯再行')
  await tester.reads('已完成1次')
  expect([tester.textOf('levelCom/txtExp'), tester.textOf('levelCom/txtMaxExp')]).toEqual(['252', '/1200'])

  await tester.tap('btnBuyLevel')
  expect([tester.textOf('BuyLevelWin/btnBuy'), tester.textOf('txtLevel')]).toEqual(['180', '10'])
  const { emoney } = player.userInfo
  await tester.tap('BuyLevelWin/btnBuy')
  await dismiss('btnIknow')
  expect(player.userInfo.emoney).toBe(emoney - 180)

  await tester.tap('btnChallenge')
  await tester.reads('重访小镇')
  expect(tester.textOf('txtMaxNum')).toBe('6')
  await tester.tap('btnGrowUp')
  await tester.reads('下赛季进阶后可继承0级')
  expect(tester.textOf('txtMaxLevel')).toBe('25')
  await tester.tap('btnExchange')
  await tester.until(() => tester.count('ExchItem') > 0 || tester.sees('itemList/btnBuy'))
  expect(PassCheckModel.inst.exchangeList).toHaveLength(5)

  ModuleMgr.disposeModule(UIDefine.PassCheck)
  ModuleMgr.openModule(UIDefine.PassCheck)
  await tester.reads('松间雪-松涛')
  await tester.tap('btnOneGet')
  await dismiss('rewardCom/btnSure')
  expect(PassCheckModel.inst.levelRewardIdList).toEqual([])
})

chapter('a second task is replaced only when the first one is done, because the question names the price', async () => {
  const { tester, server } = client
  await tester.tap('btnTask')
  await tester.until(() => tester.sees('taskList/btnRefresh'))
  server.game.faults.add({ at: `${ROUTE}refreshWeekTask`, delay: 3000 })
  const rows = listOf(UIDefine.PassCheck, 'taskList').children.filter((row) => (row as FuiComponent).getChild('btnRefresh').visible)
  await tester.tapRow(rows[0], 'btnRefresh')
  await tester.tap('RefreshTaskWin/btnRefresh')
  await tester.tapRow(rows[1], 'btnRefresh')
  await tester.reads('上一笔还在确认，请稍候')
  expect(tester.sees('RefreshTaskWin/btnRefresh')).toBe(false)
  await tester.until(() => PassCheckModel.inst.pass.refreshCnt === 1)
  // The question closes with the pass.
  await tester.wait(600)
  await tester.tapRow(rows[1], 'btnRefresh')
  await tester.until(() => tester.sees('RefreshTaskWin/btnRefresh'))
  ModuleMgr.closeModule(UIDefine.PassCheck)
  expect(tester.sees('RefreshTaskWin/btnRefresh')).toBe(false)
})
