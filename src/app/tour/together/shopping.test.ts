/** What a player sees who buys, draws and earns: at the limits of shop and season pass, after refusals, and when his account changes meanwhile. */
import { afterAll, beforeAll, expect, it } from 'vitest'
import { enterLobby } from '#app/testing'
import { SameStart } from '#app/tour/SameStart'
import { sameEverywhere } from '#app/tour/sameEverywhere'
import type { Step } from '#app/tour/together/StepNotes'
import { StepNotes } from '#app/tour/together/StepNotes'
import { ChatingType, GameModeID, ItemId, PassCheckTabType, StorePage } from '#common/define/Enums'
import { BattleResult } from '#common/define/settlement'
import { UIDefine } from '#common/define/UIDefine'
import { DAY_MS, WEEK_MS } from '#common/durations'
import { UNLOCK } from '#content/tables/rows/mode'
import type { BaseWindow } from '#framework/module/BaseWindow'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import type { Reply } from '#net/reply'
import type { FuiList } from '#platform/ui/FuiList'
import type { Body } from '#server/answers'
import { give, grant, updateUser } from '#server/belongings'
import { midnightBefore } from '#server/days'
import type { Fault } from '#server/Faults'
import { modeRecord } from '#server/guestKinds'
import { amountHeld, takeItems } from '#server/items/portions'
import { addPassExp, updatePass } from '#server/pass'
import { TreasureSubPage } from '#widgets/features/shop/StoreDefine'

let client: Awaited<ReturnType<typeof enterLobby>>
let start: SameStart
let notes: StepNotes
beforeAll(async () => {
  const { server, ...options } = await sameEverywhere('seasoned')
  client = await enterLobby({ ...options, server: { ...server, maxMatches: 0 } })
  start = new SameStart(client)
  notes = new StepNotes(client.tester)
})
afterAll(() => client.close())

const game = () => client.server.game
const player = () => client.player
const open = (id: string, params?: object): Step => [`open ${id}`, () => ModuleMgr.openModule(id, false, params)]
const account = (title: string, fields: () => Body): Step => [title, () => updateUser(player(), fields(), game())]
const wait = (title: string, ms: number): Step => [title, () => client.tester.wait(ms)]
const fault = (title: string, one: Fault, button: string): Step => [
  title,
  () => {
    game().faults.add(one)
    return client.tester.tap(button)
  },
]
const hold = (title: string, id: ItemId, amount: number): Step => [
  title,
  () => {
    takeItems(player(), id, amountHeld(player(), id), game())
    give(player(), { itemList: [{ id, amount }] }, game())
  },
]
/** Popups ignore taps at first. */
const later = (button: string): Step => [
  `tap ${button}`,
  async () => {
    await client.tester.wait(3000)
    await client.tester.tap(button)
  },
]

/** With few winners, their list stands still. */
const fewWinners: Step = ['few have won', () => game().faults.add({ at: 'WispwoldArea.treasureHandler.getBro', reply: { code: 0, arr: [] } as Reply })]

const cases: Record<string, Step[]> = {
  'last level of the pass': [
    ['one level is missing', () => updatePass(player(), { level: 99, exp: 0, lvReward: '' }, game())],
    open(UIDefine.PassCheck),
    'btnGrowUp',
    'btnBuyLevel',
    'BuyLevelWin/btnBuy',
    later('btnOnlyKnow'),
    'btnBuyLevel',
    'MainUI/btnClose',
    'btnBuyCheck',
    'BuyUpCheckWin/btnBuy',
    wait('a moment later', 3000),
    later('PassCheckAdvMainUI'),
  ],
  'first levels of the pass': [
    ['he has two levels', () => updatePass(player(), { level: 2, exp: 900, lvReward: '' }, game())],
    ['and earns the third', () => addPassExp(player(), 320, game())],
    later('btnGetReward'),
    'btnOneGet',
    later('rewardCom/btnSure'),
    ['a further level', () => addPassExp(player(), 2000, game())],
    later('btnGetReward'),
    'rewardList/RewardItem',
    'btnBuyLevel',
    'levelSlider',
    ['he earns one of them', () => addPassExp(player(), 1000, game())],
    later('btnOnlyKnow'),
    'BuyLevelWin/btnClose',
    ['close the pass', () => ModuleMgr.closeModule(UIDefine.PassCheck)],
    open(UIDefine.PassCheck),
  ],
  'end of the week': [
    ['the week is nearly full', () => updatePass(player(), { weekExp: 10_900, refreshCnt: 7 }, game())],
    open(UIDefine.PassCheck, { type: PassCheckTabType.task }),
    'taskList/btnRefresh',
    'RefreshTaskWin/btnRefresh',
    ['a task is done', () => game().emit(player(), { type: 'finishCombat', count: 1 })],
    [
      'the next week begins',
      async () => {
        client.ports.clock.setWall(client.ports.clock.wall() + WEEK_MS)
        game().emit(player(), { type: 'finishCombat', count: 1 })
        await client.tester.wait(3000)
      },
    ],
    'taskList/btnRefresh',
    'RefreshTaskWin/btnRefresh',
  ],
  'goods of the pass': [
    ['the advanced pass, and one of the goods is sold out', () => updatePass(player(), { adv: 1, exchangeLimit: { 1: 5 } }, game())],
    open(UIDefine.PassCheck, { type: PassCheckTabType.exchange }),
    ['scroll down', () => ModuleMgr.getOpenedModule(UIDefine.PassCheck)!.mainWin!.getChildRecursive<FuiList>('itemList').scrollPane!.scrollToBottom()],
    'btnSellOut',
    'itemList/btnBuy',
    'winCom/sureBtn',
    later('ItemGainUI/txtClose'),
    hold('no coupons are left', ItemId.PASS_CHECK_QUAN, 0),
    'itemList/btnBuy',
    'winCom/sureBtn',
  ],
  draws: [
    fewWinners,
    hold('no tickets', ItemId.TREASURE_TICKET, 0),
    hold('a few stars', ItemId.STAR, 10),
    account('nine draws', () => ({ treasure: { ...player().userInfo.treasure, weekTimes: 9 }, emoney: 60 })),
    open(UIDefine.Store, { gotoPage: StorePage.Treasure }),
    'btnLook',
    'TreasureExchange/btnClose',
    'MainUI/btnOpen1',
    later('ItemGainUI/txtClose'),
    wait('a moment later', 3000),
    'MainUI/btnOpen2',
    'sureBtn',
    'btnAdd',
    'btnAdd',
    'btnOK',
    later('ItemGainUI/txtClose'),
    'MainUI/btnGift',
    'TreasureGiftBag/btnCancel',
    'MainUI/btnFL',
    'btnGetAll',
    later('ItemGainUI/txtClose'),
    ['the discount has ended', () => client.ports.clock.setWall(client.ports.clock.wall() + 3_600_000)],
    'btnOpen',
    later('ItemGainUI/txtClose'),
    hold('a ticket', ItemId.TREASURE_TICKET, 1),
    account('the last box is reached', () => ({ treasure: { ...player().userInfo.treasure, weekTimes: 20 } })),
    [
      'Sunday evening',
      async () => {
        const daysLeft = (7 - new Date(client.ports.clock.wall()).getDay()) % 7
        client.ports.clock.setWall(midnightBefore(game().seconds) * 1000 + daysLeft * DAY_MS + 22 * 3_600_000)
      },
    ],
  ],
  exchange: [
    fewWinners,
    open(UIDefine.Store, { gotoPage: StorePage.Treasure, subPage: TreasureSubPage.Exchange }),
    'btnBuy',
    later('skinCom/btnBattle'),
    'TreasureExchange/btnClose',
    later('TreasureExchange/btnClose'),
    'MainUI/btnShop',
    'prize2',
    'btnBuy',
  ],
  recharge: [
    account('points are missing for the next rank', () => ({ noble: { level: 3, hisLevel: 3, exp: 590, setUp: 0 } })),
    open(UIDefine.Store, { gotoPage: StorePage.EMoney }),
    fault('the order is refused', { at: 'WispwoldArea.shopHandler.RMBbuy', reply: { code: 1, errMsg: '充值维护中' } }, 'product3'),
    wait('a moment later', 3000),
    fault('the connection is lost while he pays', { at: 'WispwoldArea.shopHandler.RMBbuy', drop: true }, 'product3'),
    wait('and comes back', 5000),
    later('ItemGainUI/txtClose'),
    wait('a moment later', 3000),
    'comBg',
    'btnIKnow',
    'btnClose',
    [
      'he speaks in his new colours',
      async () => {
        const { tester, ports } = client
        ModuleMgr.openModule(UIDefine.Chating, false, { type: ChatingType.WorldChannel })
        await tester.tap('inputCom/inputTxt')
        await tester.until(() => ports.edit.focused)
        ports.edit.replace('晚上好')
        ports.edit.blur()
        await tester.tap('sendBtn')
      },
    ],
  ],
  'a role from elsewhere': [
    open(UIDefine.Store, { gotoPage: StorePage.Human }),
    ['it arrives', () => grant(player(), { roleList: [{ id: 111 }] }, game())],
    later('SkinHintCom'),
    ['close the shop', () => ModuleMgr.closeModule(UIDefine.Store)],
    account('he gets money', () => ({ emoney: 5 })),
    open(UIDefine.Store, { gotoPage: StorePage.Skin }),
  ],
  'changing stock': [
    open(UIDefine.Store, { gotoPage: StorePage.BinFen }),
    'stock0',
    later('ItemGainUI/txtClose'),
    [
      'the hour comes',
      async () => {
        client.ports.clock.setWall(midnightBefore(game().seconds) * 1000 + 20 * 3_600_000 - 3000)
        await client.tester.wait(8000)
      },
    ],
  ],
  'gift of the day': [
    account('he has not won yet', () => ({ dayFirstWin: { ...player().userInfo.dayFirstWin, flag: 0 } })),
    open(UIDefine.FirstWin),
    'btnSend',
    'btnBack2',
    'btnGift',
    'btnBack4',
    'btnChange',
    'headArea',
    ['he wins', () => game().emit(player(), { type: 'finishCombat', count: 1, result: BattleResult.WON })],
    'btnGift',
    'btnSendNow',
    'lstGift/GiftItem',
    [
      'choose another',
      async () => {
        const win = MyLayerMgr.instance.windowLayer.children.at(-1) as BaseWindow
        win.getChildRecursive<FuiList>('lstGift').children[0].name = 'first'
        await client.tester.tap('lstGift/first')
      },
    ],
    'SendGiftUI/btnSend',
    fault('his gift does not open', { at: 'WispwoldArea.everydayFirstWinHandler.getReward', reply: { code: 1, errMsg: '稍后再试' } }, 'sureBtn'),
    wait('a moment later', 3000),
    'btnGift',
  ],
  'gift sent from another device': [open(UIDefine.FirstWin), account('it is sent', () => ({ dayFirstWin: { ...player().userInfo.dayFirstWin, isSend: 1 } }))],
  'new modes': [
    account('he has just enough stars for the gym, and has not heard of any mode', () => ({
      frontIndex: '',
      modeData: { [GameModeID.free]: modeRecord(UNLOCK.gym, 0) },
    })),
    open(UIDefine.Mail),
    ['close it', () => ModuleMgr.closeModule(UIDefine.Mail)],
    wait('a moment later', 3000),
    'btnGoto',
    account('he rises far', () => ({ modeData: { [GameModeID.free]: modeRecord(60, 45) } })),
    ['close the modes', () => ModuleMgr.closeModule(UIDefine.SelectMode)],
    wait('a moment later', 3000),
    'btnClose',
    wait('a moment later', 3000),
    'btnClose',
    wait('a moment later', 3000),
  ],
}

it.each(Object.entries(cases))('%s', async (name, steps) => {
  await start.renew()
  await client.tester.wait(5000)
  await expect(await notes.take(steps)).toMatchFileSnapshot(`records/shopping/${name}.txt`)
  expect([client.errors.splice(0), client.serverLog.splice(0)]).toEqual([[], []])
})
