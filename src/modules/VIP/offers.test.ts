/*
 * Plays through the paid offers, the VIP windows and the cards by tapping the interface of one
 * logged-in client, with the server in reach of the test. The cases share that client and its
 * player, so order matters: the VIP case expects level 5 from the season card, and the
 * lost-connection case counts down from the 30 claims of the card bought with vouchers. Some cases
 * change server data directly and wait until the client shows it. The last two check pure
 * calculations.
 */
import { afterAll, afterEach, expect, it } from 'vitest'
import { storyOf } from '#app/story/testing'
import { ActivityId, ActivityModuleType, ItemId } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { takeRewards } from '#modules/ItemGain/testing'
import { CardPage, offerOf } from '#modules/MonthCard/MonthCardUI'
import { progressOf } from '#modules/VIP/noble'
import { updateUser } from '#server/belongings'
import { updateActivity } from '#server/handlers/activityHandler'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { closeCenter, openTab } from '#widgets/features/activity/testing'
import { belongingsAroundLogin, cutDuring, enterSeasoned, listOf } from '#widgets/features/items/testing'

const chapter = storyOf()
const client = await enterSeasoned()
const { tester, server, player } = client
const { game } = server
const user = () => GlobalValue.userInfo

async function tapAway(button: string): Promise<void> {
  await tester.tap(button)
  await tester.wait(400)
}

/** Closes the popups of a new skin, and the reward screen. */
async function passPopupsUntil(wanted: string): Promise<void> {
  // Gives up silently after 20 taps, so a missing screen shows as a failure of a step that
  // follows.
  for (let taps = 0; taps < 20 && !tester.sees(wanted); taps++) {
    client.ports.input.tap(4, 400)
    await tester.wait(1500)
  }
}

/** Names the rows, so that the tester can tap them. */
function nameRows(module: string, list: string): void {
  // Names belong to the cells, so the list must be filled before this is called. Afterwards
  // `row1/btnCheck` means the button in the second row.
  for (const [i, row] of listOf(module, list).children.entries()) row.name = `row${i}`
}

// `splice(0)` also empties both logs, so an error fails the case in which it was logged and not
// the next one as well.
afterEach(() => expect([client.serverLog.splice(0), client.errors.splice(0)]).toEqual([[], []]))
afterAll(() => client.close())

chapter('the one-yuan pack can be bought once; the rebate is shown after the purchase', async () => {
  await openTab(client, 13)
  await tester.tap('btnBuy')
  expect(await takeRewards(tester)).toContain('中级经验书×2')
  await tester.until(() => tester.sees('costRmb'))
  expect(['costRmb', 'txtRmb', 'txtEmoney'].map((name) => tester.textOf(name))).toEqual(['1Y', '1Y', '2'])
  await tapAway('btnClose')
  expect(ModuleMgr.moduleIsOpen('ActivityCenter')).toBe(false)
})

chapter('the season card raises the VIP level, activates its gifts, and gives a reward once a day', async () => {
  ModuleMgr.openModule('MonthCard')
  await tester.reads('省360元')
  await tester.tap('seasonCom/btnBuy')
  await takeRewards(tester)
  await tester.reads('点击查看新的特权')
  // `VIPUpWindow` ignores taps on its background for the first 2500 ms, while only the emblem is
  // shown.
  await tester.wait(2500)
  await tester.tap('comBg')
  await tapAway('btnSet')
  await tester.until(() => tester.sees('costRmb'))
  await tapAway('MainUI/btnClose')
  // The dialogs come one after another in this order. The last asks whether to go to the settings;
  // declining it keeps the card page in front for the daily claim.
  for (const [words, button] of [
    ['幕眼已生效\n剩余有效时间1天', 'sureBtn'],
    // 90 days, or 91 while the client's clock lags behind a whole second.
    ['流景已生效\n剩余有效时间9', 'sureBtn'],
    ['是否前往设置', 'cancelBtn'],
  ]) {
    await tester.reads(words)
    await tapAway(button)
  }
  expect(user()).toMatchObject({ noble: { level: 5 }, headFrameID: 103, raceFrameID: 302, backgroundFrameID: 8002 })
  await tester.tap('seasonCom/btnGet')
  expect(await takeRewards(tester)).toContain('朱玉×40')
  expect(tester.textOf('seasonCom/txtTips')).toContain('今日已领取')
  await tapAway('btnClose')
})

chapter('the first charge gives one package today and the other tomorrow', async () => {
  await openTab(client, 1)
  await tester.tap('btnReward1')
  await tester.wait(1000)
  await passPopupsUntil('btnCome')
  await tester.reads('明天还可以领取五行者礼包')
  await tapAway('btnCome')
  await tester.tap('btnReward0')
  await tester.reads('请明天再来领取哦')
  // Moves the activity's time back by one day, so that the second package falls due without a real
  // wait.
  updateActivity(player, 1, { time: game.seconds - DAY_SECONDS }, game)
  await tester.until(() => !tester.words().includes('明日可领'))
  await tester.tap('btnReward0')
  await tester.until(() => MVCMgr.activityProxy.getFirstChargeState().finish)
  await passPopupsUntil('txtClose')
  await takeRewards(tester)
  expect([10504, 30802].map((id) => MVCMgr.roleProxy.getSkinInfo(id)?.forever)).toEqual([1, 1])
  await closeCenter(client)
})

chapter('vouchers can be claimed once, and pay for a card and emoney', async () => {
  const vouchers = () => MVCMgr.itemProxy.getItemTotalAmount(ItemId.RMB_TICKET)
  const shop = () => tester.words('RmbTicketStore').split('\n')
  // Removes the icon, which the next login would do.
  ModuleMgr.removeModuleIcon('RmbTicket')
  ModuleMgr.loadModuleIcon('RmbTicket')
  await tester.tap('RmbTicketIconMediator')
  await tester.reads('89Y')
  await tester.tap('btnGet')
  expect(await takeRewards(tester)).toEqual(['抵用金×178'])
  expect(tester.words('RmbTicketGet')).toContain('89Y')
  await tapAway('btnClose')
  expect(tester.sees('RmbTicketIconMediator')).toBe(false)

  ModuleMgr.openModule('Bag', false, { itemID: ItemId.RMB_TICKET })
  await tester.tap('useBtn')
  // The player held 5 before the 178 were claimed.
  await tester.until(() => shop().includes('183'))
  nameRows('RmbTicket', 'itemList')
  await tester.tap('row0/btnTicket')
  await tester.reads('确认花费1抵用金兑换10珠玉？')
  await tester.tap('sureBtn')
  expect(await takeRewards(tester)).toEqual(['朱玉×10'])
  await tester.tap('row6/btnTicket')
  await tester.tap('sureBtn')
  await takeRewards(tester)
  // 183 less 1 for the first exchange and 30 for the card leaves 152. The card brings 30 claims,
  // and its button is gone.
  expect([vouchers(), user().monthCardRewardCnt, tester.sees('row6/btnTicket')]).toEqual([152, 30, false])
  await tester.wait(500)
  expect(ModuleMgr.moduleIsOpen('RechargeRebate')).toBe(false)
  await tester.tap('row0/btnTicket')
  // The connection breaks during the payment; 151 afterwards shows that the voucher was taken once
  // and not twice.
  await cutDuring(client, 'playerHandler.multiplePay', () => tester.tap('sureBtn'))
  expect(shop()).toContain('151')
  ModuleMgr.disposeAllModule(['HudMain', 'TopLayerModule'])
})

chapter("if the connection is lost while a card's reward is claimed, it is given once", async () => {
  const { emoney } = user()
  ModuleMgr.openModule('MonthCard')
  await cutDuring(client, 'monthAndWeeklyCardHandler.getReward', () => tester.tap('monthCom/btnGet'))
  // One of the 30 claims from the voucher card is used, so the interrupted claim counted exactly
  // once.
  expect([user().monthCardRewardCnt, user().emoney > emoney, tester.sees('monthCom/btnGet')]).toEqual([29, true, false])
  await tapAway('btnClose')
})

it('the client has the same data as after a new login', async () => {
  // Compares what the client has gathered from the replies so far with what a fresh login gives,
  // which catches an update that one side has missed.
  const [before, after] = await belongingsAroundLogin(client, player)
  expect(before).toEqual(after)
})

chapter('the page of the rebate shows what the server has counted, which begins anew after a claim', async () => {
  await openTab(client, ActivityId.Rebate)
  expect(tester.textOf('txtRmb')).toBe('C0Y')
  // Changed on the server while the page is open: it must follow without being opened again.
  updateActivity(player, ActivityId.Rebate, { moneys: { 1: 30 }, flag: 1 }, game)
  await tester.until(() => tester.textOf('txtRmb') === 'C30Y')
  await closeCenter(client)
})

chapter('hiding a privilege takes its decoration off, and showing it brings it back; after a refusal the switch returns to its old state', async () => {
  await tester.tap('btnVip')
  await tester.until(() => tester.textOf('labCurLevel') === 'v5')
  await tester.tap('btnRight')
  expect(tester.textOf('txtPreviewLv')).toBe('v6')
  const { noble } = player.userInfo
  // From page 6, level 7 takes the view up to 7. Back at level 5 the view stays there, because the
  // window keeps the higher of the player's level and the one on view.
  for (const level of [7, 5]) {
    updateUser(player, { noble: { ...noble, level } }, game)
    await tester.until(() => tester.textOf('labCurLevel') === `v${level}`)
    expect(tester.textOf('txtPreviewLv')).toBe('v7')
  }
  await tester.tap('btnSetting')
  await tester.reads('显示聊天字色')
  nameRows('VIP', 'lstSetting')
  // Refuses the first request only; the second tap below goes through.
  game.faults.add({ at: 'WispwoldArea.playerHandler.nobleSet', reply: { code: 1, errMsg: '稍后再试' } })
  await tester.tap('row1/btnCheck')
  await tester.reads('稍后再试')
  // 402 is the colour from the VIP level and 401 the default one. After the refusal nothing may
  // have been taken off.
  expect(user().chatContentFrameID).toBe(402)
  await tester.tap('row1/btnCheck')
  await tester.until(() => user().chatContentFrameID === 401)
  expect(user().noble?.setUp).toBe(2)
  await tester.tap('row1/btnCheck')
  // The switch puts no frame on when showing, so 402 has to come back through `nobleSet`.
  await tester.until(() => user().chatContentFrameID === 402 && user().noble?.setUp === 0)
  await tapAway('SettingUI/btnClose')
  expect(tester.sees('row1/btnCheck')).toBe(false)
  ModuleMgr.closeModule('VIP')
  await tester.wait(400)
})

it('a lower VIP level is announced once', async () => {
  updateUser(player, { noble: { level: 2, hisLevel: 5, exp: 100, setUp: 0 } }, game)
  // `vipDownNotice` stays set between the two openings, so only the first one brings the dialog.
  for (const isTold of [true, false]) {
    await tester.tap('btnVip')
    // Expected in both rounds, so these words belong to the main window and don't prove that the
    // dialog is there.
    await tester.reads('充值即可恢复贵族')
    await tester.wait(1000)
    expect(tester.sees('labOldLevel')).toBe(isTold)
    ModuleMgr.closeModule('VIP')
    await tester.wait(400)
  }
})

it.each([1, 13, 16])('offer %i can stand alone, and is left again', async (id) => {
  ActivityMgr.openActivity(id, { moduleType: ActivityModuleType.STANDALONE })
  await tester.tap('MainUI/btnClose')
  await tester.wait(400)
  expect(ModuleMgr.moduleIsOpen(ActivityConfig.inst.getTypeData(id)!.moduleName)).toBe(false)
})

it('the cards stand in the middle, or fill a center without a close button of their own, in whatever order they are opened', async () => {
  const sight = () => {
    const { x, contentPane } = ModuleMgr.getOpenedModule('MonthCard')!.mainWin!
    // Alone, the window is centred and has its own close button; in the center it starts at 0 and
    // has none. The second round checks that each form is restored after the other.
    return [x > 0, !!contentPane?.findChild('btnClose')]
  }
  for (const _ of ['first', 'again']) {
    ModuleMgr.openModule('MonthCard')
    await tester.until(() => tester.sees('MainUI/btnClose'))
    expect(sight()).toEqual([true, true])
    await tapAway('MainUI/btnClose')
    await openTab(client, 16)
    expect(sight()).toEqual([false, false])
    await closeCenter(client)
  }
})

it('cards that are drawn for the whole screen fill it, on any device', async () => {
  const { designScreeWidth } = GlobalValue
  const { screen } = client.ports
  // So that our own, smaller drawing counts as one.
  Reflect.set(GlobalValue, 'designScreeWidth', 1000)
  ModuleMgr.openModule('MonthCard')
  await tester.until(() => tester.sees('MainUI/btnClose'))
  const sizes = async (width: number) => {
    screen.resize(width, 720)
    await tester.wait(100)
    const { x, y, contentPane } = ModuleMgr.getOpenedModule('MonthCard')!.mainWin!
    return [x, y, contentPane?.width, contentPane?.height]
  }
  expect([await sizes(1560), await sizes(1280)]).toEqual([
    [0, 0, 1560, 720],
    [0, 0, 1280, 720],
  ])
  await tapAway('MainUI/btnClose')
  Reflect.set(GlobalValue, 'designScreeWidth', designScreeWidth)
  ModuleMgr.disposeModule('MonthCard')
})

it('an advanced pack is shown as sold out when its limit is reached', async () => {
  ActivityMgr.openActivity(42)
  await tester.tap('ghostCom/btnBuy')
  await tester.reads('内含四件二级诡术')
  await tester.tap('sureBtn')
  await takeRewards(tester)
  expect([tester.sees('humanCom/btnBuy'), tester.sees('ghostCom/btnBuy')]).toEqual([true, false])
})

it.each<[daysLeft: number, claimsLeft: number, isClaimedToday: boolean, page: CardPage]>([
  [0, 5, false, CardPage.Buy],
  [3, 0, false, CardPage.Renew],
  [3, 3, true, CardPage.Renew],
  [31, 31, true, CardPage.Claim],
  [3, 3, false, CardPage.Claim],
])('a month card with %i days and %i claims, claimed today %s, offers page %i', (daysLeft, claimsLeft, isClaimedToday, page) => {
  // Without days left the page is Buy, even with 5 claims open. At 3 days, a claim still due today
  // comes before Renew; at 31 days a card claimed today stays on Claim.
  expect(offerOf({ name: '月卡', day: 30, totalRMB: 120, shengRMB: 90 }, { daysLeft, claimsLeft, isClaimedToday }).page).toBe(page)
})

it('the bar shows the progress to the shown level if it is higher than the next one', () => {
  const need = (level: number) => [0, 100, 200, 400, 600, 1000][level]
  // From level 2 (200) to level 5 (1000) there are 800 points, of which 300 - 200 = 100 are
  // reached: 12.5 percent, with 700 missing.
  expect(progressOf({ level: 2, exp: 300 }, 5, need)).toEqual({ target: 5, missing: 700, percent: 12.5 })
  expect(progressOf({ level: 2, exp: 300 }, 2, need).target).toBe(3)
})
