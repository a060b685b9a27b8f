/** What activities show over the days: half done, claimable and claimed, while their pages are open, on the next day, in their last hour and after their end. */
import { beforeAll, expect, it } from 'vitest'
import type { Step } from '#app/tour/together/StepNotes'
import { OnePlayer } from '#app/tour/together/testing'
import { ActivityModuleType, GameModeID, ItemId, RoleType } from '#common/define/Enums'
import { BattleResult } from '#common/define/settlement'
import { UIDefine } from '#common/define/UIDefine'
import { PRODUCTS } from '#content/tables/rows/shopRMB'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { Activity36RoomItem } from '#modules/Activity36/child/Activity36RoomItem'
import type { Body } from '#server/answers'
import { amountHeld, give, takeItems, updateRole } from '#server/belongings'
import type { GameEvent } from '#server/events'
import { modeRecord } from '#server/guestKinds'
import { updateActivity } from '#server/handlers/activityHandler'
import { finishTask } from '#server/handlers/advancedTestHandler'
import { closeCenter, openTab } from '#widgets/features/activity/testing'
import { listOf, touchPointOf } from '#widgets/features/items/testing'

/**
 * One instance serves all the cases: the helpers below and `watch` at the end all reach the same
 * player, client and game through it.
 */
const one = new OnePlayer()
/**
 * These are called without `one.` in front, so they have to work when detached from the instance.
 * They also run while `cases` is being built, before any hook, so they may only prepare steps.
 * That is why the fields for `account` come as functions.
 */
const { account, later, open } = one
// The lobby's icons come and go with the activities.
beforeAll(() => {
  // While this flag is false, `StepNotes.take` deletes the lobby's window from what it notes after
  // each step, and changes to those icons would leave no trace in the records.
  one.notes.isLobbyShown = true
})
/**
 * `one.client` is read when the step runs, not when the table is built. What `openTab` returns is
 * handed back, so that `take` can await it before it looks at the screen.
 */
const page = (id: number): Step => [`open activity ${id}`, () => openTab(one.client, id)]
/**
 * A constant rather than a function, as it takes no arguments. Many cases share this one tuple,
 * which is fine because it holds no state.
 */
const back: Step = ['back to the lobby', () => closeCenter(one.client)]
/**
 * Changes the player's activity record on the server's side, without a tap. `fields` is called
 * only when its turn comes, so it may read what earlier steps have left behind.
 */
const record = (title: string, id: number, fields: () => Body): Step => [title, () => updateActivity(one.player, id, fields(), one.game)]
/**
 * Emits a game event directly, as if the player had done the thing. `count` stands before the
 * spread, so a count inside `event` would win; the Omit type keeps callers from passing one there.
 * The cast tells the compiler that the two parts make a whole event.
 */
const happens = (title: string, event: Omit<GameEvent, 'count'>, count = 1): Step => [title, () => one.game.emit(one.player, { count, ...event } as GameEvent)]
/**
 * The amount travels as the event's count: `pays('he pays half of it', PRODUCTS.oneYuan, 3)` emits
 * a recharge with count 3. The first charge takes two such steps, 3 + 3 = 6, so that the page is
 * also noted half way.
 */
const pays = (title: string, productID: number, yuan: number): Step => happens(title, { type: 'recharge', productID }, yuan)
/** Rewards, new skins and roles close in this way, but ignore taps at first. */
const goOn: Step = [
  'tap beside the popup',
  async () => {
    // The wait has to come before the tap, or the popup would ignore it and still cover the screen
    // in the next step.
    await one.client.tester.wait(3000)
    // A bare point near the left edge, because there is no named object to tap beside a popup.
    // Nothing checks that a popup is open: without one, the tap goes to whatever lies there. Each
    // run taps once, so a case with more to dismiss lists `goOn` again.
    one.client.ports.input.tap(8, 360)
  },
]
/** The seconds before and after a time of the servers' clock, "2026-01-20 00:00". */
const timeComes = (time: string, title = time): Step => [
  title,
  async () => {
    // "2026-01-16 00:00" becomes "2026-01-16T00:00+08:00", and the clock is set two seconds
    // earlier, to 23:59:58 on the 15th. The explicit offset keeps the result independent of the
    // machine's time zone. Stopping short of the moment lets an open page live through the change
    // instead of finding it already done.
    one.skipTo(Date.parse(`${time.replace(' ', 'T')}+08:00`) - 2000)
    // Two of these eight seconds lead up to the time and six follow it, so the notes are taken
    // after the page has had time to react.
    await one.client.tester.wait(8000)
  },
]

/** A button in a row of a list. `tap` would take that of the last row. */
const inRow = (module: string, list: string, row: number, button = ''): Step => [
  `tap ${button} in row ${row} of ${list}`.replace('  ', ' '),
  () => one.client.tester.tapRow(listOf(module, list).children[row - 1], button),
]
/**
 * `operation` is the handler and its method, such as 'activityHandler.doActivity'; the prefix is
 * added below. Fault and tap share one step, so they make one entry in the notes. Each case that
 * uses this taps the same button again in the next step, which records the second try as well.
 */
const refused = (button: string, operation: string): Step => [
  `tap ${button}, and the server refuses`,
  async () => {
    // The fault must be in place before the tap, because the tap is what sends the request that it
    // answers.
    one.game.faults.add({ at: `WispwoldArea.${operation}`, reply: { code: 1, errMsg: '服务器正忙' } })
    await one.client.tester.tap(button)
  },
]
/**
 * The list is looked up when the step runs, so its module must be open by then. A list without a
 * scroll pane would throw here, as the `!` only quiets the compiler.
 */
const scrollDown = (module: string, list: string): Step => [`scroll ${list} down`, () => listOf(module, list).scrollPane!.scrollToBottom()]

/**
 * No battle is played: only the event of a finished one is emitted, with the default count of 1.
 * It names the side but no role, so a case that needs a certain role calls `happens` itself with a
 * `roleID`, as the one with role 112 does.
 */
const won = (title: string, roleType: RoleType) => happens(title, { type: 'finishCombat', mode: GameModeID.free, roleType, result: BattleResult.WON })

/**
 * Carries the touch from the step that presses to the step that lets go. It lives outside the
 * table because the two are separate closures, and they are separate so that the screen is noted
 * while the button is held.
 */
let finger: number
/**
 * Each key names both a test and its record file, so renaming a case makes it look for another
 * file. Steps run in the order given, and later ones rely on the pages, rewards and dates that
 * earlier ones left. Within a case, the times only go forward. The whole table is built on
 * loading, so anything that needs the client or the player's present data belongs inside a
 * function.
 */
const cases: Record<string, Step[]> = {
  riddles: [page(44), account('he can pay for one draw', () => ({ emoney: 60, smoney: 60, money: 60 })), 'btnRun5', 'btnRun'],
  'first charge': [
    page(1),
    pays('he pays half of it', PRODUCTS.oneYuan, 3),
    pays('he pays the rest', PRODUCTS.oneYuan, 3),
    back,
    page(1),
    'btnReward1',
    goOn,
    goOn,
    'btnCome',
    'btnReward0',
    timeComes('2026-01-16 00:00'),
    'btnReward0',
    goOn,
    goOn,
    back,
  ],
  'weekend gifts': [
    page(19),
    'btnBuy',
    goOn,
    later('MainUI/btnClose'),
    'btnGet',
    goOn,
    'btnBuy',
    goOn,
    later('MainUI/btnClose'),
    'btnRight',
    'btnLeft',
    'btnBuy',
    timeComes('2026-01-17 00:00'),
    '$claimable',
    goOn,
    'btnRight',
    back,
    timeComes('2026-01-18 00:00'),
    page(19),
    timeComes('2026-02-14 12:00'),
    'btnRight',
    inRow(UIDefine.Activity19, 'lstList', 9, '$claimable'),
  ],
  dolls: [
    ['he has no keys', () => takeItems(one.player, ItemId.TAOWA_KEY, amountHeld(one.player, ItemId.TAOWA_KEY), one.game)],
    page(23),
    [
      'hold btnRate',
      () => {
        // A tap by name would not leave the button held, so this presses at the button's touch
        // point and keeps the number that `release` needs. The step before has opened the page,
        // without which there would be no button to find.
        finger = one.client.ports.input.press(...touchPointOf(UIDefine.ActivityCenter, 'btnRate'))
      },
    ],
    ['let go', () => one.client.ports.input.release(finger)],
    'btnOpen',
    goOn,
    goOn,
    'btnBonusGet',
    'btnOpen',
    'btnAdd',
    'btnCancel',
    'btnOpen',
    'btnAdd',
    'btnSub',
    'btnSub',
    'btnOK',
    goOn,
    refused('btnOpen', 'activityHandler.doActivity'),
    'btnOpen',
    goOn,
    goOn,
    page(24),
    page(23),
    'btnBonusGet',
    timeComes('2026-01-16 00:00'),
    back,
    page(23),
  ],
  'first days': [
    account('he is new', () => ({
      firstLoginTime: one.game.seconds - 3600,
      campMaxRoleLevel: { [RoleType.HUMAN]: 1, [RoleType.GHOST]: 1 },
      modeData: { [GameModeID.free]: modeRecord(0, 0) },
      followNum: 0,
      townWiki: { flag: 0, index: 0 },
    })),
    record('and has no rewards', 5, () => ({ finish: {}, task: {}, index: 0 })),
    page(5),
    account('he follows somebody', () => ({ followNum: 1 })),
    '$claimable',
    goOn,
    account('he has done the rest', () => ({ townWiki: { flag: 0, index: 2 }, modeData: { [GameModeID.free]: modeRecord(2, 0) } })),
    'firstDayTask/btnGet',
    'btnOneKey',
    goOn,
    back,
    timeComes('2026-01-16 00:00'),
    account('three stars', () => ({ modeData: { [GameModeID.free]: modeRecord(3, 0) } })),
    page(5),
    timeComes('2026-01-17 00:00'),
    inRow(UIDefine.NewPlayerTask, 'dayList', 1),
    inRow(UIDefine.NewPlayerTask, 'dayList', 3),
    page(7),
    account('a ghost gets better', () => ({ campMaxRoleLevel: { [RoleType.HUMAN]: 1, [RoleType.GHOST]: 2 } })),
    page(5),
  ],
  'daily tasks': [
    page(7),
    'box1/btnBox',
    goOn,
    'box2/btnBox',
    happens('he buys something', { type: 'shopBuy' }),
    won('he wins', RoleType.HUMAN),
    '$claimable',
    goOn,
    '$claimable',
    goOn,
    'box2/btnBox',
    goOn,
    scrollDown(UIDefine.Activity7, 'lstTask'),
    page(2),
    page(7),
    timeComes('2026-01-16 00:00'),
    back,
    happens('he buys something today', { type: 'shopBuy' }),
    later('btnIknow'),
    page(7),
    scrollDown(UIDefine.Activity7, 'lstTask'),
    back,
    won('he wins today', RoleType.GHOST),
  ],
  'month card': [
    page(16),
    'weekCom/btnBuy',
    goOn,
    later('MainUI/btnClose'),
    later('cancelBtn'),
    'btnGet',
    goOn,
    back,
    timeComes('2026-01-16 00:00'),
    page(16),
    'btnGet',
    goOn,
    timeComes('2026-01-22 13:00'),
  ],
  'end of the season': [
    record('a task is nearly done', 14, () => ({ task: { 1: { num: 5 }, 2: { num: 2 } } })),
    ['he is told', () => ActivityMgr.openActivity(14, { moduleType: ActivityModuleType.STANDALONE })],
    'btnDetail',
    won('he wins', RoleType.HUMAN),
    goOn,
    timeComes('2026-01-19 00:00', 'the last day'),
    back,
    ['he is told again', () => ActivityMgr.openActivity(14, { moduleType: ActivityModuleType.STANDALONE })],
    'cboxDontShow',
    'btnClose',
  ],
  'offers of a few days': [
    page(40),
    'btnCashBack2',
    page(18),
    page(40),
    page(25),
    timeComes('2026-01-21 23:00', 'the last hour of the challenge'),
    page(18),
    timeComes('2026-01-22 00:00', 'its end'),
    '$claimable',
    goOn,
    back,
    timeComes('2026-04-15 00:00', 'the end of the gifts'),
    page(1),
  ],
  'ways out of a center': [
    page(33),
    'RuleUI/btnClose',
    account('he loses stars', () => ({
      modeData: {
        ...one.player.userInfo.modeData,
        [GameModeID.match5v1]: { ...one.player.userInfo.modeData[GameModeID.match5v1], humanStar: 20, ghostStar: 0 },
      },
    })),
    'btnRefresh',
    page(45),
    'btnGo',
    'btnClose',
    page(18),
    account('he last played a role without equipment', () => {
      // One object serves below both as the human role and as the last one played, so the two
      // entries agree.
      const role = { roleID: 102, skinID: 10201 }
      // The spread keeps the other entries, such as the ghost's role, which a bare object would
      // leave out. It reads `useRole` at the time of the step, so earlier changes are kept too.
      return { useRole: { ...one.player.userInfo.useRole, [RoleType.HUMAN]: role, last: role } }
    }),
    'btnGo',
    'MainWindow/btnClose',
    page(29),
    'btnTask1',
  ],
  'open rooms': [
    page(36),
    [
      'the third room closes',
      () => {
        // Index 2 is the third row. The room is taken from the row on the client's screen, not
        // from the server's list, so it is certain to be one that the player sees. The cast is
        // needed because a list's children have a general type.
        const { roomInfo } = listOf(UIDefine.Activity36, 'lstRoom').children[2] as Activity36RoomItem
        // The room is closed on the server while the page stays open. The next step taps row 3,
        // which is `children[2]` again, to note what the player gets when he tries that place.
        one.game.rooms.dissolve(one.game.rooms.find(roomInfo.roomID)!)
      },
    ],
    inRow(UIDefine.Activity36, 'lstRoom', 3),
    [
      'two residents meet',
      () => {
        // Collects the room numbers of all the rows shown, whatever their order.
        const ids = listOf(UIDefine.Activity36, 'lstRoom').children.map((row) => (row as Activity36RoomItem).roomInfo.roomID)
        // Puts the first resident who is in no room yet into the shown room with the highest
        // number: of 101, 103 and 102 it would be 103. Choosing by number makes the choice
        // independent of how the list is sorted. It needs at least one row and one free resident;
        // with no rows, `Math.max` gives -Infinity, which is no room's number.
        one.game.rooms.enter(one.game.residents.find((resident) => !one.game.rooms.of(resident))!, one.game.rooms.find(Math.max(...ids))!, {})
      },
    ],
    page(31),
    page(36),
  ],
  packs: [
    record('one pack is sold out', 21, () => ({ buyLimit: { 4: { 1: 1 } } })),
    page(22),
    back,
    record('both are', 21, () => ({ buyLimit: { 4: { 1: 1, 2: 2 } } })),
    page(22),
  ],
  'season skin': [page(12), won('the tenth win', RoleType.HUMAN), 'btnGetReward', goOn, goOn],
  'skins and maps': [
    page(15),
    won('the ghost wins', RoleType.GHOST),
    record('and again', 15, () => ({ winCnt: [5, 3] })),
    'btnGetReward',
    goOn,
    page(35),
    'btnGet',
    goOn,
    back,
    page(11),
  ],
  'reward guide': [
    account('the seventh day', () => ({ totalLoginDay: 7 })),
    open(UIDefine.RewardGuide),
    'btnGet',
    goOn,
    'btnPageDown',
    'btnPageUp',
    inRow(UIDefine.RewardGuide, 'lstItem', 1, 'btnGet'),
    goOn,
    'btnPageDown',
    'btnClose',
    account('the eighth day', () => ({ totalLoginDay: 8 })),
    open(UIDefine.RewardGuide),
    'btnGet',
  ],
  trials: [
    open(UIDefine.AdvancedTest),
    ['one is passed', () => finishTask(one.player, 1, one.game)],
    ['all of its grade are passed', () => [2, 3].map((id) => finishTask(one.player, id, one.game))],
    'btnRecv',
    goOn,
    'btnRecv',
    goOn,
    'btnRecv',
    goOn,
  ],
  'last trials': [
    account('only the last grade is left', () => ({ advancedTest: { finishTask: [1, 2, 3], waitAward: [], index: 0 } })),
    open(UIDefine.AdvancedTest),
    ['it is passed', () => [4, 5].map((id) => finishTask(one.player, id, one.game))],
    'btnGetNew',
    goOn,
    'btnRecv',
    goOn,
    'btnRecv',
    goOn,
    ['close them', () => ModuleMgr.closeModule(UIDefine.AdvancedTest)],
    open(UIDefine.AdvancedTest),
    'btnTestGhost',
    'btnTabNew',
    'btnTabTest',
    ['close them again', () => ModuleMgr.closeModule(UIDefine.AdvancedTest)],
    open(UIDefine.AdvancedTest),
  ],
  'gift for a first win': [
    account('he has won', () => ({ dayFirstWin: { ...one.player.userInfo.dayFirstWin, flag: 1, isSend: 0 } })),
    'FirstWinIconMediator',
    'btnSend',
    ['type 灯', () => one.client.tester.type('SendGiftUI/txtContent', '灯')],
    ['delete it', () => one.client.tester.type('SendGiftUI/txtContent', '')],
  ],
  'first win': [
    account('he has won and sent his gift', () => ({ dayFirstWin: { ...one.player.userInfo.dayFirstWin, flag: 1, isSend: 1 } })),
    'FirstWinIconMediator',
    refused('btnGift', 'everydayFirstWinHandler.getReward'),
    'btnGift',
    'GetGiftUI/btnClose',
    'btnSend',
    timeComes('2026-01-16 00:00'),
    account('he wins and sends again', () => ({ dayFirstWin: { ...one.player.userInfo.dayFirstWin, flag: 1, isSend: 1 } })),
    'GetGiftUI/btnClose',
    'FirstWinUI/btnClose',
    'FirstWinIconMediator',
    'FirstWinUI/btnClose',
  ],
  'season pass': [
    'UiPassCheckIconMediator',
    'rewardCom',
    ['close it again', () => ModuleMgr.closeModule(UIDefine.PassCheck)],
    won('he wins', RoleType.HUMAN),
    open(UIDefine.PassCheck),
    inRow(UIDefine.PassCheck, 'rewardList', 2),
    inRow(UIDefine.PassCheck, 'rewardList', 1),
    'btnBigReward',
    inRow(UIDefine.PassCheck, 'rewardList', 2),
    inRow(UIDefine.PassCheck, 'rewardList', 4),
    'btnTask',
    'btnLeft',
    'btnReward',
    'btnTask',
    inRow(UIDefine.PassCheck, 'taskList', 2, 'btnRefresh'),
    'btnCancel',
    inRow(UIDefine.PassCheck, 'taskList', 3, 'btnRefresh'),
    'RefreshTaskWin/btnRefresh',
    inRow(UIDefine.PassCheck, 'taskList', 2, 'btnRefresh'),
    'RefreshTaskWin/btnRefresh',
    'btnBuyLevel',
    'btnAdd',
    'BuyLevelWin/btnClose',
    'btnBuyLevel',
    'BuyLevelWin/btnClose',
    'btnExchange',
    inRow(UIDefine.PassCheck, 'itemList', 6, 'btnBuy'),
    'winCom/sureBtn',
    goOn,
    inRow(UIDefine.PassCheck, 'itemList', 5, 'btnBuy'),
    'winCom/canleBtn',
    ['close the pass', () => ModuleMgr.closeModule(UIDefine.PassCheck)],
    open(UIDefine.PassCheck),
    inRow(UIDefine.PassCheck, 'rewardList', 3),
    later('rewardCom/btnSure'),
    inRow(UIDefine.PassCheck, 'rewardList', 2),
    later('rewardCom/btnSure'),
  ],
  'advanced pass': [
    ['the role of a skin is only borrowed', () => updateRole(one.player, 101, { forever: 0 }, one.game)],
    open(UIDefine.PassCheck, { openLevel: 100 }),
    ['he owns it again', () => updateRole(one.player, 101, { forever: 1 }, one.game)],
    'btnTask',
    'btnLeft',
    'btnWeekSign',
    'BuyUpCheckWin/btnClose',
    'btnReward',
    'btnOneGet',
    later('rewardCom/btnSure'),
    'btnBuyCheck',
    'BuyUpCheckWin/btnBuy',
    goOn,
    ['close the thanks for the payment', () => [UIDefine.VIP, UIDefine.RechargeRebate].map((id) => ModuleMgr.disposeModule(id))],
    'rewardCom',
    'btnOneGet',
    later('upRewardCom/btnSure'),
    'btnTask',
    'btnExchange',
    ['he has more coupons', () => give(one.player, { itemList: [{ id: ItemId.PASS_CHECK_QUAN, amount: 50 }] }, one.game)],
    inRow(UIDefine.PassCheck, 'itemList', 3, 'btnBuy'),
    'winCom/addBtn',
    'winCom/sureBtn',
    goOn,
    inRow(UIDefine.PassCheck, 'itemList', 3, 'btnBuy'),
  ],
  'login rewards': [
    account('the second day', () => ({ totalLoginDay: 2, sevenDaysFlag: 1, sevenDaysGet: 0 })),
    'SevenDaysLoginIconMediator',
    'day2Select',
    'SelectRewardWindow/btnClose',
    'day2Select',
    'btnGetJianying',
    goOn,
    account('the third day', () => ({ totalLoginDay: 3 })),
    refused('day3', 'sevenDaysLoginHandler.getReward'),
    'day3',
    goOn,
    account('the last day', () => ({ totalLoginDay: 8, sevenDaysFlag: 0b1111111 })),
    'day8',
    goOn,
    goOn,
  ],
  'a new role and its tasks': [
    page(30),
    ['he gets the role', () => give(one.player, { roleList: [{ id: 111 }] }, one.game)],
    goOn,
    page(29),
    ['he gets that of the other offer for a day', () => give(one.player, { roleList: [{ id: 112, day: 1 }] }, one.game)],
    goOn,
    ['he gets that of the other offer', () => give(one.player, { roleList: [{ id: 112 }] }, one.game)],
    goOn,
    page(30),
    happens('a match with one of them', { type: 'finishCombat', mode: GameModeID.free, roleType: RoleType.HUMAN, roleID: 112 }),
    '$claimable',
    '$claimable',
    'level1',
    goOn,
    'level2',
    goOn,
    page(29),
    'btnTask1',
    goOn,
    timeComes('2026-01-16 00:00'),
    page(30),
  ],
  'the dolls end': [page(23), timeComes('2026-03-16 00:00'), 'btnOpen', 'sureBtn'],
}

// Every entry becomes a test of its own, with its key in place of `%s`. They share `one`, so they
// must run one after the other; running them concurrently would mix their taps and clock changes.
it.each(Object.entries(cases))('%s', async (name, steps) => {
  // The notes are complete before they are compared. The outer `await` matters as well: the file
  // is compared asynchronously, and without it the test could end before a difference is reported.
  // The name goes into the path as it is, as in "records/activities/first charge.txt", so a slash
  // in a key would lead to another folder.
  await expect(await one.watch(steps)).toMatchFileSnapshot(`records/activities/${name}.txt`)
})
