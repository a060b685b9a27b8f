/** What a player sees who buys, draws and earns: at the limits of shop and season pass, after refusals, and when his account changes meanwhile. */
import { expect, it } from 'vitest'
import type { Step } from '#app/tour/together/StepNotes'
import { close } from '#app/tour/together/StepNotes'
import { OnePlayer } from '#app/tour/together/testing'
import { ActivityId, ChatingType, GameModeID, ItemId, PassCheckTabType, StorePage, shopItem } from '#common/define/Enums'
import { BattleResult } from '#common/define/settlement'
import { UIDefine } from '#common/define/UIDefine'
import { DAY_MS, WEEK_MS } from '#common/durations'
import { UNLOCK } from '#content/tables/rows/mode'
import { MVCMgr } from '#framework/MVCMgr'
import type { BaseWindow } from '#framework/module/BaseWindow'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import type { Reply } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Body } from '#server/answers'
import { amountHeld, give, grant, takeItems } from '#server/belongings'
import { midnightBefore } from '#server/days'
import type { Fault } from '#server/Faults'
import { modeRecord } from '#server/guestKinds'
import { updateActivity } from '#server/handlers/activityHandler'
import { addPassExp, updatePass } from '#server/pass'
import { sendMail } from '#server/social/mail'
import type { Bonus } from '#session/rules/RewardUtil'
import { ModuleIconConfig } from '#tables/readers/ModuleIconConfig'
import { listOf, touchPointOf } from '#widgets/features/items/testing'
import { TreasureSubPage } from '#widgets/features/shop/StoreDefine'
import { StoreMgr } from '#widgets/features/shop/StoreMgr'

/**
 * Item id for hold, which puts nine of them into the bag so that the list of coupons has something
 * to scroll.
 */
const SKIN_COUPON = 132

/**
 * Shared by all cases. Its game, client and player are read through it inside the steps, when they
 * run, and not here, where the module is still loading.
 */
const one = new OnePlayer()
/**
 * Taken off the object and called without it, so OnePlayer must define them in a way that doesn't
 * depend on being called as its methods.
 */
const { account, later, open, wait } = one
/**
 * Arranges one fault and taps the button that runs into it, as a single step, so that no other
 * request of the case can use the fault up in between. The caller has to name the endpoint that
 * this button calls; with another one, the tap would simply go through.
 */
const fault = (title: string, refusal: Fault, button: string): Step => [
  title,
  () => {
    // Before the tap, because the request may leave as soon as the button is pressed.
    one.game.faults.add(refusal)
    return one.client.tester.tap(button)
  },
]
/**
 * Sets the amount of an item exactly, whatever earlier steps or draws have left. With 7 stones in
 * the bag, hold('he finds stones', ItemId.STONE, 4) takes the 7 and gives 4. With 0 it empties the
 * stock, which is how the cases for missing tickets and coupons begin.
 */
const hold = (title: string, id: number, amount: number): Step => [
  title,
  () => {
    // Takes away precisely what is held at this moment, so nothing remains to be added to the new
    // amount.
    takeItems(one.player, id, amountHeld(one.player, id), one.game)
    give(one.player, { itemList: [{ id, amount }] }, one.game)
  },
]

/**
 * Needs the module to be open and its list to have a scroll pane. Rows near the end are then in
 * view for the record or for the next tap.
 */
const scrollDown = (module: string, list: string): Step => ['scroll down', () => listOf(module, list).scrollPane!.scrollToBottom()]

/**
 * Sends from the server when the step runs, so a mail can arrive before the mailbox is opened or
 * while it is open; the mailbox case does both. Without bonusInfo it is a plain letter with
 * nothing to receive.
 */
const mail = (title: string, content: string, bonusInfo?: Bonus): Step => [
  `a mail: ${title}`,
  () => sendMail(one.player, { title, content, bonusInfo: bonusInfo as Body }, one.game),
]
/** In any window. */
const partsOf = <Part extends FuiObject>(name: string): Part[] =>
  MyLayerMgr.instance.windowLayer.children.flatMap((win) => FuiUtil.findChildRecursive<Part>(win as FuiComponent, name) ?? [])
/**
 * Finds a mail by its exact title, so 镇志 doesn't also match 镇志续. Only rows that are children of
 * the list at that moment are searched, and the first match is taken. The position doesn't matter,
 * which helps because new mails arrive between the steps.
 */
const read = (title: string): Step => [
  `read "${title}"`,
  () => one.client.tester.tapRow(partsOf<FuiList>('mailList').flatMap(({ children }) => children.filter((row) => (row as FuiButton).title === title))[0]),
]
/**
 * Both numbers count from 1, as a reader of the questionnaire would. Only children in the group
 * grpOption count as options, so a label among them doesn't shift the numbering. For example,
 * answer(2, 3) takes the child at index 1 and, of its options, the one at index 2. Answering the
 * same question again, as the mailbox case does, changes the earlier choice.
 */
const answer = (question: number, option: number): Step => [
  `answer question ${question} with option ${option}`,
  () =>
    one.client.tester.tapRow(
      partsOf<FuiList>('lstQuestion')[0]
        .getChildAt<FuiComponent>(question - 1)!
        .children.filter(({ group }) => group?.name === 'grpOption')[option - 1],
    ),
]

/**
 * Unlike the questions above, rows count from 0: payWithVouchers(0) pays for the first one. The
 * row must exist in the open list, or the renaming throws.
 */
const payWithVouchers = (row: number): Step => [
  `pay for row ${row}`,
  () => {
    // Rows of a list have no names of their own to tell them apart by. Giving this one a unique
    // name, such as row7, makes the path row7/btnTicket lead to its button and no other.
    listOf(UIDefine.RmbTicket, 'itemList').children[row].name = `row${row}`
    return one.client.tester.tap(`row${row}/btnTicket`)
  },
]

/** `hours`: after today's midnight. */
const clockReaches = (title: string, hours: number): Step => [
  title,
  async () => {
    // Jumps to 3 seconds before the wanted time, so that the moment itself passes while the game
    // is running, and the player sees the change happen. The midnight is in seconds, the jump in
    // milliseconds. For 24 hours the clock is set to 23:59:57 of today, for 36 to 11:59:57 of
    // tomorrow.
    one.skipTo(midnightBefore(one.game.seconds) * 1000 + hours * 3_600_000 - 3000)
    // The first 3 seconds lead up to the moment; the other 17 leave time for new stock or new
    // limits to arrive and be shown.
    await one.client.tester.wait(20_000)
  },
]

/** With few winners, their list stands still. */
const fewWinners: Step = ['few have won', () => one.game.faults.add({ at: 'WispwoldArea.treasureHandler.getBro', reply: { code: 0, arr: [] } as Reply })]

/**
 * Carries the touch from the step that presses btnShowRate to the one that lets go. They are two
 * steps so that what shows while the button is held gets into the record.
 */
let finger: number
const cases: Record<string, Step[]> = {
  'last level of the pass': [
    ['one level is missing', () => updatePass(one.player, { level: 99, exp: 0, lvReward: '' }, one.game)],
    open(UIDefine.PassCheck),
    'btnGrowUp',
    'btnBuyLevel',
    'BuyLevelWin/btnBuy',
    later('btnIknow'),
    'btnBuyLevel',
    'MainUI/btnClose',
    'btnBuyCheck',
    'BuyUpCheckWin/btnBuy',
    wait('a moment later', 3000),
    later('PassCheckAdvMainUI'),
  ],
  'first levels of the pass': [
    ['he has two levels', () => updatePass(one.player, { level: 2, exp: 900, lvReward: '' }, one.game)],
    ['and earns the third', () => addPassExp(one.player, 320, one.game)],
    later('btnGetReward'),
    'btnOneGet',
    later('rewardCom/btnSure'),
    ['a further level', () => addPassExp(one.player, 2000, one.game)],
    later('btnGetReward'),
    'rewardList/RewardItem',
    'btnBuyLevel',
    'levelSlider',
    ['he earns one of them', () => addPassExp(one.player, 1000, one.game)],
    later('btnIknow'),
    'BuyLevelWin/btnClose',
    ['close the pass', () => ModuleMgr.closeModule(UIDefine.PassCheck)],
    open(UIDefine.PassCheck),
  ],
  'end of the week': [
    ['the week is nearly full', () => updatePass(one.player, { weekExp: 10_900, refreshCnt: 7 }, one.game)],
    open(UIDefine.PassCheck, { type: PassCheckTabType.task }),
    'taskList/btnRefresh',
    'RefreshTaskWin/btnRefresh',
    ['a task is done', () => one.game.emit(one.player, { type: 'finishCombat', count: 1 })],
    [
      'the next week begins',
      async () => {
        // A full week ahead of the present clock lands in the following week on whatever weekday
        // the case runs, so no calculation of the weekday is needed here.
        one.skipTo(one.client.ports.clock.wall() + WEEK_MS)
        // Comes after the jump, so the finished combat already belongs to the new week, whereas
        // the one in the step before still counted for the old.
        one.game.emit(one.player, { type: 'finishCombat', count: 1 })
        // Gives the client time to receive and show the new state before the next tap on the
        // refresh button.
        await one.client.tester.wait(3000)
      },
    ],
    'taskList/btnRefresh',
    'RefreshTaskWin/btnRefresh',
  ],
  'goods of the pass': [
    ['the advanced pass, and one of the goods is sold out', () => updatePass(one.player, { adv: 1, exchangeLimit: { 1: 5 } }, one.game)],
    open(UIDefine.PassCheck, { type: PassCheckTabType.exchange }),
    scrollDown(UIDefine.PassCheck, 'itemList'),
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
    ['a frame for three days', () => give(one.player, { frameList: [{ id: 102, day: 3 }] }, one.game)],
    account('nine draws', () => ({ treasure: { ...one.player.userInfo.treasure, weekTimes: 9 }, emoney: 60 })),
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
    ['the discount has ended', () => one.client.ports.clock.setWall(one.client.ports.clock.wall() + 3_600_000)],
    'btnOpen',
    later('ItemGainUI/txtClose'),
    hold('a ticket', ItemId.TREASURE_TICKET, 1),
    account('the last box is reached', () => ({ treasure: { ...one.player.userInfo.treasure, weekTimes: 20 } })),
    [
      'Sunday evening',
      async () => {
        // Days until Sunday, which getDay counts as 0. On a Wednesday this is (7 - 3) % 7 = 4. On
        // a Sunday 7 % 7 gives 0, so the case stays on the same day instead of moving on by a
        // week.
        const daysLeft = (7 - new Date(one.client.ports.clock.wall()).getDay()) % 7
        // Lands at 22:00 on that Sunday: midnight of today in milliseconds, the missing days, and
        // 22 hours. Two hours of the week are left for the boxes, and the last step of this case
        // can then reach Monday by going to hour 24.
        one.skipTo(midnightBefore(one.game.seconds) * 1000 + daysLeft * DAY_MS + 22 * 3_600_000)
      },
    ],
    'comBox4',
    later('ItemGainUI/txtClose'),
    'comBox2',
    'TreasureReward/btnClose',
    'MainUI/btnFL',
    'TreasureReward/btnClose',
    account('a further discount', () => ({ treasure: { ...one.player.userInfo.treasure, dis: { 2: { value: 5, time: one.game.seconds + 600 } } } })),
    wait('a moment later', 3000),
    'MainUI/btnFL',
    'comBox5',
    later('ItemGainUI/txtClose'),
    clockReaches('Monday', 24),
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
    'cancelBtn',
    'btnBuy',
    'sureBtn',
    'lstPool/prize4',
    'tab8',
    fewWinners,
    'tab9',
    'MainUI/btnShop',
    hold('he finds stones', ItemId.STONE, 4),
    'prize3',
    'btnBuy',
    later('ItemGainUI/txtClose'),
    'prize2',
    'btnBuy',
    later('SkinHintCom'),
    later('ItemGainUI/txtClose'),
    'TreasureExchange/btnClose',
    'MainUI/btnShop',
    'TreasureExchange/btnClose',
    account('his money is gone', () => ({ emoney: 0 })),
    'MainUI/btnGift',
    'btnOK',
    'sureBtn',
  ],
  recharge: [
    account('points are missing for the next rank', () => ({ noble: { level: 3, hisLevel: 3, exp: 590, setUp: 0 } })),
    open(UIDefine.Store, { gotoPage: StorePage.EMoney }),
    account('he falls by a rank', () => ({ noble: { level: 2, hisLevel: 3, exp: 290, setUp: 0 } })),
    account('and rises again', () => ({ noble: { level: 3, hisLevel: 3, exp: 590, setUp: 0 } })),
    'comVip',
    'btnRule',
    'RuleUI/btnClose',
    'btnSetting',
    'SettingUI/btnClose',
    'btnBack',
    fault('the order is refused', { at: 'WispwoldArea.shopHandler.RMBbuy', reply: { code: 1, errMsg: '充值维护中' } }, 'product3'),
    wait('a moment later', 3000),
    fault('the connection is lost while he pays', { at: 'WispwoldArea.shopHandler.RMBbuy', drop: true }, 'product3'),
    wait('and comes back', 5000),
    later('ItemGainUI/txtClose'),
    wait('a moment later', 3000),
    'comBg',
    'btnIKnow',
    'btnClose',
    account('the next rank is near', () => ({ noble: { ...one.player.userInfo.noble, exp: 990 } })),
    'product3',
    later('ItemGainUI/txtClose'),
    wait('a moment later', 3000),
    'comBg',
    'btnIKnow',
    'btnClose',
    'comVip',
    'btnRule',
    'RuleUI/btnClose',
    'btnSetting',
    'SettingUI/btnClose',
    'btnRight',
    'btnBack',
    'comVip',
    'btnBack',
    account('a season card', () => ({ seasonCard: one.game.seconds + 3600 })),
    account('it has ended', () => ({ seasonCard: one.game.seconds - 1 })),
    [
      'he speaks in his new colours',
      async () => {
        // Comes last in the case, after the changes of rank and the end of the season card, so the
        // message is written with the account as all of them have left it.
        const { tester } = one.client
        ModuleMgr.openModule(UIDefine.Chating, false, { type: ChatingType.WorldChannel })
        // The text has to be in the field before sendBtn is tapped, hence the two awaited calls in
        // this order.
        await tester.type('inputCom/inputTxt', '晚上好')
        await tester.tap('sendBtn')
      },
    ],
  ],
  'a role from elsewhere': [
    open(UIDefine.Store, { gotoPage: StorePage.Human, gotoShopId: 108 }),
    'tab2',
    'tab1',
    ['it arrives', () => grant(one.player, { roleList: [{ id: 111 }] }, one.game)],
    later('SkinHintCom'),
    ['close the shop', () => ModuleMgr.closeModule(UIDefine.Store)],
    account('he gets money', () => ({ emoney: 5, money: 1_239_999 })),
    open(UIDefine.Store, { gotoPage: StorePage.Skin }),
    ['a skin arrives', () => grant(one.player, { skinList: [{ id: 10102 }] }, one.game)],
    later('SkinHintCom'),
    'goods10504/roleBgImg',
    close(UIDefine.RoleBook),
    close(UIDefine.Store),
    open(UIDefine.Store),
  ],
  'changing stock': [
    open(UIDefine.Store, { gotoPage: StorePage.BinFen }),
    'stock0',
    later('ItemGainUI/txtClose'),
    clockReaches('the hour comes', 20),
    'stock0',
    later('ItemGainUI/txtClose'),
    clockReaches('the next noon', 36),
    'btnRefresh1',
    'selectedBox',
    'sureBtn',
    wait('a moment later', 5000),
    [
      'again, but he doesn’t wait for the new stock',
      async () => {
        const { tester } = one.client
        // The same button as in the step before, where he stayed for 5 seconds. Here everything is
        // one step, because a pause between steps could let the new stock arrive before he leaves.
        await tester.tap('btnRefresh1')
        // The notice shows that the refresh was accepted. Leaving earlier would test an unanswered
        // request instead of stock that comes in while another page is open.
        await tester.reads('刷新成功')
        await tester.tap('tab8')
        // Ends the step only when goods of the other page are visible, so that the record shows
        // that page and not a state in between.
        await tester.until(() => tester.sees('goods50001'))
      },
    ],
    'tab10',
    wait('a moment later', 5000),
    'btnRefresh2',
    'cancelBtn',
    clockReaches('the next day', 24),
    'btnRefresh1',
  ],
  coupons: [
    open(UIDefine.Store, { gotoPage: StorePage.Money }),
    'goods60012',
    'MainUI/btnCancel',
    'goods60003',
    'btnSure',
    'sureBtn',
    later('ItemGainUI/txtClose'),
    'goods60012',
    'btnNoUse',
    'btnCancel',
    'goods60012',
    'btnCancel',
    account('he has enough only with a coupon', () => ({ emoney: 55 })),
    'goods60012',
    'btnSure',
    'cancelBtn',
    account('he has little money left', () => ({ emoney: 5 })),
    'goods60001',
    'sureBtn',
    'tab6',
    'goods60001',
    'sureBtn',
    'tab3',
    hold('many coupons for skins', SKIN_COUPON, 9),
    'goods11102/btnBuyRole',
    scrollDown(UIDefine.SelectCoupons, 'useList'),
    'btnCancel',
    'goods10803/btnBuyRole',
    'btnSure',
    'canleBtn',
    'tab1',
    'goods111/btnBuyRole',
    'btnSure',
    'canleBtn',
    'goods112/btnBuyRole',
  ],
  vouchers: [
    ['he has paid before', () => updateActivity(one.player, ActivityId.Rebate, { moneys: { 1: 6 }, flag: 0 }, one.game)],
    [
      'at the next login',
      () => {
        // Stands in for a new login without really going through one: the icon is taken away, then
        // all icons are checked again against the account. The payment from the step before must
        // already be there, because the check goes by the present state.
        ModuleMgr.removeModuleIcon(UIDefine.RmbTicket)
        ModuleIconConfig.inst.checkAllIcon()
      },
    ],
    open(UIDefine.RmbTicket),
    'btnGet',
    later('ItemGainUI/txtClose'),
    close(UIDefine.RmbTicket),
    hold('a few vouchers', ItemId.RMB_TICKET, 24),
    open(UIDefine.RmbTicket, { type: 1 }),
    payWithVouchers(1),
    'cancelBtn',
    payWithVouchers(7),
    'sureBtn',
    later('ItemGainUI/txtClose'),
    payWithVouchers(0),
    'sureBtn',
    hold('he gets more', ItemId.RMB_TICKET, 20),
  ],
  mailbox: [
    [
      'many mails',
      () => {
        // Seven plain letters, 第1天 to 第7天, make the list long enough to need scrolling later on.
        // They carry no gifts. They are sent before the two long letters and before the mailbox is
        // opened for the first time.
        for (let day = 1; day <= 7; day++) sendMail(one.player, { title: `第${day}天`, content: '今日无事。' }, one.game)
      },
    ],
    mail('镇志', '灯会记事。\n'.repeat(12)),
    mail('镇志续', '中秋记事。\n'.repeat(12)),
    open(UIDefine.Mail),
    mail('谢礼', '请收下。', { money: 50, itemList: [{ id: 21, amount: 3 }] }),
    read('谢礼'),
    'btnReceive',
    later('ItemGainUI/txtClose'),
    'MailDetailWindow/btnClose',
    read('镇志'),
    ['read on', () => partsOf<FuiComponent>('contentBox')[0].scrollPane!.scrollToBottom()],
    'MailDetailWindow/btnClose',
    read('镇志续'),
    'MailDetailWindow/btnClose',
    'btnDeleteReceived',
    mail('灯会', '今晚见。'),
    ['scroll down', () => partsOf<FuiList>('mailList')[0].scrollPane!.scrollToBottom()],
    read('欢迎来到萤谷小镇'),
    'MailDetailWindow/btnClose',
    read('小镇问卷'),
    'btnQues',
    answer(1, 1),
    answer(2, 1),
    'btnLeft',
    answer(2, 3),
    'btnSubmit',
    later('ItemGainUI/txtClose'),
    'MailDetailWindow/btnClose',
    close(UIDefine.Mail),
    open(UIDefine.Mail),
  ],
  'roles to pick': [
    open(UIDefine.SixSquare, () => ({ itemInfo: MVCMgr.itemProxy.getFirstItemByItemId(ItemId.FOUR_SQUARE) })),
    ...[0, 1, 2, 3, 4].map((row): Step => [`pick role ${row + 1}`, () => one.client.tester.tapRow(listOf(UIDefine.SixSquare, 'lstRole').children[row])]),
    close(UIDefine.SixSquare),
    hold('blessing bags', ItemId.JUNIOR_EXP_BLESS_BAG, 5),
    open(UIDefine.ExpBookBlessBag, () => ({ itemInfo: MVCMgr.itemProxy.getFirstItemByItemId(ItemId.JUNIOR_EXP_BLESS_BAG) })),
    ['scroll to the right', () => listOf(UIDefine.ExpBookBlessBag, 'roleList').scrollPane!.scrollToRight()],
    'tabHuman',
  ],
  'a box in the last slot': [
    account('it is opening', () => ({
      boxList: { 2: { id: 3, pos: 2, cd: 28_800, cTime: 1 }, 4: { id: 2, pos: 4, cd: 10_800, cTime: 2, time: one.game.seconds + 10_000 } },
    })),
    open(UIDefine.Box, { type: 2 }),
    open(UIDefine.Box, { pos: 4 }),
    ['an hour later', () => one.client.ports.clock.setWall(one.client.ports.clock.wall() + 3_600_000)],
  ],
  'gift bags': [
    ['the bag of a human', () => StoreMgr.inst.buyItem(401_010)],
    'btnBuyOne',
    later('ItemGainUI/txtClose'),
    scrollDown(UIDefine.BuyGiftBag, 'itemList'),
    'GifBagWindow3/btnClose',
    ['the bag of a ghost', () => StoreMgr.inst.buyItem(403_010)],
    'GifBagWindow3/btnClose',
    hold('a ticket for props', ItemId.DJ_TICKET1, 1),
    ['props', () => StoreMgr.inst.buyItem(shopItem.daoItemId)],
    'btnBuyOne',
    later('ItemGainUI/txtClose'),
    'GifBagWindow5/btnClose',
    ['props of ghosts', () => StoreMgr.inst.buyItem(shopItem.guiItemId)],
    [
      'hold btnShowRate',
      () => {
        // Pressed without release, unlike a tap. The id that press returns must be kept, since
        // release in the next step needs it to end this same touch. The point is spread because
        // press takes the coordinates as separate arguments.
        finger = one.client.ports.input.press(...touchPointOf(UIDefine.BuyGiftBag, 'btnShowRate'))
      },
    ],
    ['let go', () => one.client.ports.input.release(finger)],
  ],
  tabs: [
    account('one of today’s is left', () => ({ shopLimit: { 1: { 50012: 2 } } })),
    open(UIDefine.Store, { gotoPage: StorePage.Item, gotoShopId: 50_012 }),
    'goods50012',
    'sureBtn',
    later('ItemGainUI/txtClose'),
    clockReaches('the next day', 24),
    'tab3',
    scrollDown(UIDefine.StoreRolePanel, 'roleList'),
    'tab1',
    'tab8',
    'tab7',
    'card112',
    'btnBuyRole',
    'sureBtn',
    later('SkinHintCom'),
    'card10102',
    'tab2',
    'tab7',
  ],
  'gift of the day': [
    account('he has not won yet', () => ({ dayFirstWin: { ...one.player.userInfo.dayFirstWin, flag: 0 } })),
    open(UIDefine.FirstWin),
    'btnSend',
    'btnBack2',
    'btnGift',
    'btnBack4',
    'btnChange',
    'comHead',
    ['he wins', () => one.game.emit(one.player, { type: 'finishCombat', count: 1, result: BattleResult.WON })],
    'btnGift',
    'btnSendNow',
    'lstGift/GiftItem',
    [
      'choose another',
      async () => {
        // The last child of the window layer is the one on top, here the window where the gift is
        // chosen. It has to be open already, which the steps before see to.
        const win = MyLayerMgr.instance.windowLayer.children.at(-1) as BaseWindow
        // The items share the name GiftItem, so a path with that name can't single one out.
        // Renaming the first makes the next tap land on exactly this one.
        win.getChildRecursive<FuiList>('lstGift').children[0].name = 'first'
        // The list stays in the path, so a part called "first" anywhere else can't be hit by
        // mistake.
        await one.client.tester.tap('lstGift/first')
      },
    ],
    'SendGiftUI/btnSend',
    fault('his gift does not open', { at: 'WispwoldArea.everydayFirstWinHandler.getReward', reply: { code: 1, errMsg: '稍后再试' } }, 'sureBtn'),
    wait('a moment later', 3000),
    'btnGift',
  ],
  'gift sent from another device': [open(UIDefine.FirstWin), account('it is sent', () => ({ dayFirstWin: { ...one.player.userInfo.dayFirstWin, isSend: 1 } }))],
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

/** Where icons and dots tell what is new. */
const WITH_LOBBY = ['vouchers', 'mailbox']

// Each entry becomes a test of its own, but all of them go through the same player object, one
// after the other in the order written above.
it.each(Object.entries(cases))('%s', async (name, steps) => {
  // Set for every case and not just switched on, because the notes are shared: without the false,
  // the lobby would go on appearing in the records of the cases after "vouchers". The names in
  // WITH_LOBBY must match the keys of the cases exactly; a misspelt one would just leave the lobby
  // out.
  one.notes.isLobbyShown = WITH_LOBBY.includes(name)
  // Must come after the line above, since watch takes the notes while it plays the steps. The
  // case's name also names its file, so a renamed case looks for a different record.
  await expect(await one.watch(steps)).toMatchFileSnapshot(`records/shopping/${name}.txt`)
})
