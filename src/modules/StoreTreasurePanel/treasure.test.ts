/*
 * Plays through the treasure tab as a player would: taps on named elements, then checks of texts,
 * open modules and belongings. The tests share one session, so coins, luck and bought prizes carry
 * over from one test to the next and the order matters; where a test needs a certain state, it
 * sets it with setUser or takeAll. Entries in `faults` delay, refuse or silence single requests,
 * which makes double taps and lost answers repeatable. Math.random is pinned, so the prize of a
 * draw is known beforehand.
 */
import { afterAll, expect, it, vi } from 'vitest'
import { ItemId } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { takeRewards } from '#modules/ItemGain/testing'
import { enterAsShopper } from '#modules/Store/testing'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'

/**
 * Runs once for the whole file, before any test is registered.
 */
const { tester, server, player, untilGone, held, answer, setUser, takeAll, queueIsFree } = await enterAsShopper()
const user = GlobalValue.userInfo
const { faults } = server.game
const DRAW = 'WispwoldArea.treasureHandler.luckDraw'
/**
 * A function, because the button texts change with tickets and discounts and have to be read anew
 * for each check.
 */
const prices = () => [tester.textOf('btnOpen1'), tester.textOf('btnOpen2')]

// The last prize of the pool, which has no screen of its own.
const random = vi.spyOn(Math, 'random').mockReturnValue(0.99)
afterAll(() => random.mockRestore())

it('shows each kind of prize, and the prizes of other players with their names as plain text', async () => {
  // The markup in the name has to come out literally in the banner; if it were parsed, the `[b]`
  // would be missing from the title.
  for (const { userInfo } of server.game.residents) userInfo.userName = '[b]灯客'
  await tester.tap('btnShop')
  await tester.tap('tab9')
  await tester.reads('幸运地获得')
  expect(tester.textOf('comBanner/title')).toContain('[b]灯客幸运地获得')
  // Prize 1 is tapped last, so the checks below see the state after that tap.
  for (const id of [2, 3, 4, 5, 6, 1]) await tester.tap(`prize${id}`)
  expect([tester.sees('btnLook'), tester.textOf('txtLuck1'), tester.textOf('txtFL2')]).toEqual([true, '36', '10'])
})

it('a draw uses tickets first, and only once for a double tap; then come the book, the prizes and a new discount', async () => {
  expect(prices()).toEqual(['1', '5'])
  // The delay keeps the first request unanswered while the second tap arrives.
  faults.add({ at: DRAW, delay: 2500 })
  await tester.tap('btnOpen2')
  await tester.tap('btnOpen2')
  await tester.until(() => ModuleMgr.moduleIsOpen(UIDefine.StoreTreasureOpenBook))
  // The book has to open before the list of gains, so ItemGain must still be closed here.
  expect(ModuleMgr.moduleIsOpen(UIDefine.ItemGain)).toBe(false)
  expect(await takeRewards(tester)).toEqual(['铜钱×2500'])
  await tester.reads('夺宝价格降低了')
  await untilGone('TreasureZheAni')
  // The tickets are used up, so the buttons show prices in star coins. The 36 is the discounted
  // price: eight tenths of the full 45 that a later test expects.
  expect([prices(), held(ItemId.TREASURE_TICKET), user.treasure?.weekTimes]).toEqual([['10', '36'], 0, 12])

  const stars = held(ItemId.STAR)
  await tester.tap('btnOpen1')
  await takeRewards(tester)
  // The amount taken has to equal the 10 that the button showed.
  expect(stars - held(ItemId.STAR)).toBe(10)
})

it('the player’s own rare prize is announced among those of the others', async () => {
  // Zero picks the rare prize. The value goes back to 0.99 after the draw, because the later tests
  // count on the last prize of the pool.
  random.mockReturnValue(0)
  await tester.tap('btnOpen1')
  await takeRewards(tester)
  random.mockReturnValue(0.99)
  await tester.reads(`${user.userName}幸运地获得`)
})

it('the full price is shown again when a discount ends', async () => {
  // The discount ends five seconds from now by the server's clock, and the wait of 8000 ms leaves
  // three seconds to spare. Key 2 belongs to the second button, whose price is checked.
  await setUser({ treasure: { ...user.treasure, dis: { 2: { value: 8, time: server.game.seconds + 5 } } } })
  await tester.until(() => prices()[1] === '45', 8000)
})

// Each row has a name, a step that prepares the disturbance, and a step that waits for its
// outcome.
it.each([
  ['a refusal', () => faults.add({ at: DRAW, reply: { code: 1, errMsg: '奖池更新中' } }), () => tester.reads('奖池更新中')],
  [
    'an answer that never comes',
    () => faults.add({ at: DRAW, silent: true }),
    async () => {
      // The notice about the pending result comes first, and the rewards still follow although the
      // draw was never answered.
      await tester.reads('操作结果正在确认')
      await takeRewards(tester)
    },
  ],
  [
    'the disposal of its animation',
    () => {},
    async () => {
      // The animation has to be open before it can be disposed of halfway.
      await tester.until(() => ModuleMgr.moduleIsOpen(UIDefine.StoreTreasureOpenBook))
      ModuleMgr.disposeModule(UIDefine.StoreTreasureOpenBook)
      await takeRewards(tester)
    },
  ],
  [
    'the disposal of the tab',
    () => faults.add({ at: DRAW, delay: 4000 }),
    async () => {
      // The draw is answered after 4000 ms, so the tab is left and disposed of while the request
      // is still under way. The rewards must appear all the same, and tapping tab9 brings the tab
      // back for the second draw.
      await tester.tap('tab8')
      ModuleMgr.disposeModule(UIDefine.StoreTreasurePanel)
      await takeRewards(tester)
      await tester.tap('tab9')
    },
  ],
])('after %s the popup queue is free and the next draw works', async (_what, prepare, outcome) => {
  // Every case starts from the same luck and weekly count, whatever the case before it has left
  // behind.
  await setUser({ treasure: { luckyValue: 40, weekTimes: 10, reward: 1 } })
  prepare()
  await tester.tap('btnOpen1')
  await outcome()
  // A popup that was never released would block the rewards of the next draw, so the queue is
  // checked before that draw.
  await queueIsFree()
  await tester.tap('btnOpen1')
  await takeRewards(tester)
})

it('the odds depend on the current luck each time they are shown', async () => {
  // Luck 0 gives 1.0% and luck 80 gives 10.0%. The window is closed after each round, so the
  // second round shows that the odds are worked out again on opening.
  for (const [luckyValue, chance] of [
    [0, '1.0%'],
    [80, '10.0%'],
  ] as const) {
    await setUser({ treasure: { ...user.treasure, luckyValue } })
    await tester.tap('btnHelp')
    await tester.reads(chance)
    expect(tester.count('TreasureHelpRate')).toBe(8)
    await answer('TreasureHelp/btnClose')
  }
})

it('the weekly boxes can be claimed one by one or all at once', async () => {
  await setUser({ treasure: { luckyValue: 0, weekTimes: 12, reward: 0 } })
  await tester.tap('btnFL')
  // Both claims are held back for five seconds, so the second box is tapped while the first is
  // still unanswered.
  faults.add({ at: 'WispwoldArea.treasureHandler.getReward', delay: 5000, times: 2 })
  await tester.tap('comBox1')
  await tester.tap('comBox2')
  expect(await takeRewards(tester)).toEqual(['铜钱×500'])
  await takeRewards(tester)
  // `reward` has one bit for each claimed box: boxes 1 and 2 give 0b11, and claiming the rest adds
  // the third bit.
  expect(user.treasure?.reward).toBe(0b11)
  await tester.tap('btnGetAll')
  await takeRewards(tester)
  // Box 4 can't be claimed after 12 draws, so the tap leaves the mask at 0b111.
  await tester.tap('comBox4')
  expect([user.treasure?.reward, tester.textOf('txtOpenCount2')]).toEqual([0b111, '3'])
  faults.add({ at: DRAW, delay: 2500 })
  await tester.tap('btnOpen')
  await tester.tap('btnOpen')
  await takeRewards(tester)
  await queueIsFree()
  // The count falls from 3 to 2: two taps during the delay use up one draw.
  expect(tester.textOf('txtOpenCount2')).toBe('2')
  await answer('TreasureReward/btnClose')
})

it('if there are too few star coins, the player can buy some, but only as many as he can pay', async () => {
  await takeAll(ItemId.STAR)
  // A portion costs 10, so 35 pays for three portions and the highest amount is 30.
  await setUser({ emoney: 35 })
  await tester.tap('btnFL')
  await tester.tap('btnOpen')
  await tester.reads('您的星币不足，是否前往获取？')
  await answer('cancelBtn')
  await answer('TreasureReward/btnClose')
  await tester.tap('btnOpen2')
  await tester.reads('您的星币不足，是否前往获取？')
  await tester.tap('sureBtn')
  await tester.until(() => tester.textOf('txtMoneyCount') === '30')
  await tester.tap('btnAdd')
  await tester.reads('你当前的朱玉最多能购买3份')
  // One step down gives 20, and the tap on the slider brings the amount back to 30.
  await tester.tap('btnSub')
  await tester.tap('slCount')
  await tester.until(() => tester.textOf('txtMoneyCount') === '30')
  faults.add({ at: 'WispwoldArea.treasureHandler.buy', delay: 1500 })
  // Two steps down from 30 leave 10. The double tap on btnOK must pay once: 35 - 10 = 25, with 10
  // star coins received.
  await tester.tap('btnSub')
  await tester.tap('btnSub')
  await tester.tap('btnOK')
  await tester.tap('btnOK')
  await takeRewards(tester)
  expect([user.emoney, held(ItemId.STAR), tester.sees('btnOK')]).toEqual([25, 10, false])

  // With 9 the player can't pay for even one portion. The window still offers 10, and the shortage
  // is reported on btnOK.
  await setUser({ emoney: 9 })
  await tester.tap('moneyBox/star')
  await tester.until(() => tester.textOf('txtMoneyCount') === '10')
  await tester.tap('btnOK')
  await tester.reads('朱玉不足')
  await answer('cancelBtn')
  await answer('TreasureGiftBag/btnClose')
})

it('prizes can be tried, and bought for stones', async () => {
  // The room is replaced by a mock, so that btnPlay can be checked by its arguments without
  // starting a battle.
  const room = vi.spyOn(CreateRoomRule.inst, 'openRoomWin').mockReturnValue()
  await tester.tap('btnLook')
  await tester.tap('TreasureExchange/prize2')
  await tester.tap('btnVideo')
  await tester.reads('伸出鬼手')
  ModuleMgr.closeModule(UIDefine.RoleSkillVideo)
  await tester.wait(400)
  await tester.tap('btnPlay')
  expect(room.mock.calls).toMatchObject([[2, 1, -1, -1, { tryRoleID: 301, skinID: 30102, battleType: TypeDefine.BATTLE_TYPE_TRY_TO_PLAY }]])
  room.mockRestore()

  const stones = held(ItemId.STONE)
  await tester.tap('TreasureExchange/prize4')
  await tester.tap('btnBuy')
  // One stone is paid, and the server side and the client have to agree on the new balance.
  expect([await takeRewards(tester), stones - held(ItemId.STONE), player.userInfo.smoney]).toEqual([['青玉×800'], 1, user.smoney])
  await tester.tap('TreasureExchange/prize3')
  await tester.tap('btnBuy')
  await takeRewards(tester)
  // With no stones left, the next purchase has to end in the notice, and confirming it closes the
  // exchange.
  await takeAll(ItemId.STONE)
  await tester.tap('btnBuy')
  await tester.reads('很抱歉，您的灵石不足')
  await tester.tap('sureBtn')
  await untilGone('TreasureExchange')
  // The frame that was bought is also a prize of the draw.
  expect(tester.textOf('prize5/')).toBe('已拥有')
})

it('after the trial of a prize the player is back in the exchange, and from the shop he returns to the lobby', async () => {
  await tester.tap('moduleBox/btnShop')
  await tester.tap('TreasureExchange/prize2')
  await tester.tap('btnPlay')
  await tester.until(() => tester.sees('settingBtn'))
  // The exchange must stay hidden during the trial, so the check comes after a pause and not right
  // at the start.
  await tester.wait(5000)
  expect(tester.sees('TreasureExchange')).toBe(false)
  await tester.tap('settingBtn')
  await tester.tap('btnExit')
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.BattleModule))
  // Closing the exchange here works only if it came back by itself after the battle.
  await answer('TreasureExchange/btnClose')
  await tester.tap('MainWindow/btnClose')
  await tester.until(() => tester.sees('btnStartGame'))
})
