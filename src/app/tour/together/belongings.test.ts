/** What a player sees of his belongings while they change: in the bag, on his roles, in boxes, and when he uses things up. */
import { expect, it } from 'vitest'
import type { Spot } from '#app/monkey/spots'
import { spots } from '#app/monkey/spots'
import type { Step } from '#app/tour/together/StepNotes'
import { OnePlayer } from '#app/tour/together/testing'
import { CustomizeType, GiftGoodsType, ItemId, ItemSubType } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { UIDefine } from '#common/define/UIDefine'
import { DAY_SECONDS } from '#common/durations'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { app } from '#platform/engine/App'
import type { Body } from '#server/answers'
import { grant, updateRole } from '#server/belongings'
import type { Fault } from '#server/Faults'
import { amountHeld, takeItems } from '#server/items/portions'
import { updatePass } from '#server/pass'
import { ShopConfig } from '#tables/readers/ShopConfig'
import { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { cardOfRole } from '#widgets/features/items/EquipCard'
import { forgetFlag, listOf, tapItem, touchPointOf } from '#widgets/features/items/testing'

/**
 * One object stands for the player, his client and his game, and all the cases below share it. The
 * helpers read `one.player`, `one.game` and `one.client` inside the functions they return, so the
 * values are looked up when a step runs and not while the table of cases is built at load time. A
 * helper that read them outside that function would take whatever was there before any test had
 * begun. Because the object is shared, the cases must run one after another and not concurrently.
 */
const one = new OnePlayer()
/**
 * These are called bare further down, without `one` in front, so they have to work without a
 * `this` of their own. Each returns something that fits into a list of steps.
 */
const { account, later, open, wait } = one
/**
 * Goes straight to the module manager instead of tapping a close button, so a case can leave a
 * panel whatever its button is called. The title holds the id, which is how the step appears in
 * the record.
 */
const close = (id: string): Step => [`close ${id}`, () => ModuleMgr.closeModule(id)]
/**
 * Changes the role on the server's side, as if it had happened by itself, and leaves the client to
 * catch up. `fields` is a function so that a case may work out values from the game's state at the
 * moment the step runs.
 */
const role = (title: string, id: number, fields: () => Body): Step => [title, () => updateRole(one.player, id, fields(), one.game)]
/**
 * Hands over all the pairs in a single grant, so several things arrive as one gain. For example
 * `[4011, 1], [121, 2]` becomes `[{ id: 4011, amount: 1 }, { id: 121, amount: 2 }]`. Separate
 * steps are needed where the gains should come one by one.
 */
const get = (title: string, ...itemList: [id: number, amount: number][]): Step => [
  title,
  () => grant(one.player, { itemList: itemList.map(([id, amount]) => ({ id, amount })) }, one.game),
]
/**
 * Without an amount he loses all that he holds, counted when the step runs, so earlier steps that
 * used some up are taken into account. The titles tell what is left and not what is taken: "and
 * one prop" takes 4 of item 801, while "he has no tools" gives no amount and takes all of item
 * 811. An amount of 0 would stay 0, since `??` falls back on a missing value alone.
 */
const lose = (title: string, id: number, amount?: number): Step => [title, () => takeItems(one.player, id, amount ?? amountHeld(one.player, id), one.game)]
/** Cells have no names of their own. */
const pick = (title: string, module: string, list: string, fits: (item: ItemInfo) => boolean): Step => [
  `tap ${title}`,
  () => tapItem(one.client, listOf(module, list), fits),
]
/**
 * The list is looked up when the step runs, so an earlier step must have opened the bag. Matching
 * by id and not by position keeps a step valid when the cells change their order.
 */
const inBag = (title: string, id: number) => pick(title, UIDefine.Bag, 'itemList', (item) => item.id === id)
/**
 * Lets the server turn down the request that a button sends. `at` in the fault names the handler
 * that refuses and `reply` is the answer the client gets, for example code 1 with a message for
 * `unlockBox`. Both cases that use it tap the same button again right afterwards, so the record
 * shows the refusal and then the next try.
 */
const refused = (button: string, refusal: Fault): Step => [
  `tap ${button}, which is refused`,
  () => {
    // The fault has to be in place before the tap, because the tap is what sets off the request.
    one.game.faults.add(refusal)
    // Returned so that whoever runs the step can wait for the tap to finish before going on.
    return one.client.tester.tap(button)
  },
]
/**
 * Taps a row by its place, for lists whose rows can't be told apart by name. The index counts from
 * 0 but the title counts from 1: `row('lstBox', 0)` is recorded as "tap row 1 of lstBox".
 */
const row = (list: string, index: number): Step => [
  `tap row ${index + 1} of ${list}`,
  () => {
    // Keeps the spots whose direct parent bears the list's name, so a button deeper inside a row
    // does not count as a row. The index counts what is left in the order `spots()` gives, which
    // need not be the index in the list's data. With too few spots the entry is undefined and
    // taking it apart throws, so the step fails instead of tapping somewhere else.
    const { x, y } = spots().filter(({ object }) => object?.parent?.name === list)[index]
    // Spots are given as fractions of the canvas while the input port wants canvas units, hence
    // the size. On a canvas 1000 wide and 600 high, a spot at 0.25 and 0.5 is tapped at 250 and
    // 300.
    const { width, height } = app.getCanvasSize()
    // Goes through the input port by position, unlike the plain string steps, which give a name.
    one.client.ports.input.tap(x * width, y * height)
  },
]
/** Shows tips for as long as the finger is there. */
const hold = (what: string, index: number, fits: (spot: Spot) => boolean): Step[] => {
  // Shared by the two steps below: the first stores the finger it puts down and the second lifts
  // that same one. Each call of `hold` has its own variable, so two holds in a row don't mix up
  // their fingers. The steps belong together and in this order, which is why the result is a list
  // that the cases spread. Leaving out the second step would keep the finger down for the rest of
  // the case.
  let finger = 0
  return [
    [
      `hold ${what} ${index + 1}`,
      () => {
        // As with rows, the index counts from 0 among the spots that fit, and the step throws if
        // there are too few. The search runs at the press and not earlier, so it finds what is on
        // the screen by then.
        const { x, y } = spots().filter(fits)[index]
        const { width, height } = app.getCanvasSize()
        // The finger is still down when this step ends, so what the press brought up can be seen
        // before "let go" takes it away.
        finger = one.client.ports.input.press(x * width, y * height)
      },
    ],
    ['let go', () => one.client.ports.input.release(finger)],
  ]
}
/**
 * Both conditions are needed. The path leaves out item boxes of other panels that may be on the
 * screen, and the class leaves out other spots of the same panel, such as `txtClose`.
 */
const holdReward = (index: number) => hold('reward', index, ({ object, path }) => path.includes('ItemGainUI') && object instanceof ItemBaseBox)
/**
 * Here the parent's name is enough, as the icons are direct children of their list. `holdSkill(1)`
 * is recorded as "hold skill 2".
 */
const holdSkill = (index: number) => hold('skill', index, ({ object }) => object?.parent?.name === 'skillIconList')
/**
 * The title quotes the text but not the field, so a case that writes into two fields would not
 * show in its record which was which.
 */
const write = (field: string, text: string): Step => [`write "${text}"`, () => one.client.tester.type(field, text)]
/** His roles for a time, which ends after so many seconds. */
const borrowed = (title: string, seconds: number, ...ids: number[]): Step => [
  title,
  () => {
    // The end is counted from the game's clock when the step runs, in seconds, while `wait` takes
    // milliseconds. In "borrowed roles" the loan lasts 20 seconds and the wait is 25,000 ms, so
    // the time is surely over 5 seconds before the next tap. With `3 * DAY_SECONDS`, as for the
    // books, the role stays borrowed throughout the case. `forever` and `day` are set to 0 along
    // with it, so that the three fields agree on a loan with an end.
    for (const id of ids) updateRole(one.player, id, { forever: 0, day: 0, endTime: one.game.seconds + seconds }, one.game)
  },
]

/**
 * Each key is the name of a test and also of its record, so renaming a case makes it look for
 * another file, and a key must be fit for a file name. Within a case the order matters: a step
 * relies on the panels, choices and amounts that earlier ones left behind. Functions passed to
 * `open` or `account` put off reading state until their step. Times have to fit each other too: in
 * "boxes" the first box is ready after 6 seconds and the wait is 8000 ms, so shortening the wait
 * below 6000 would tap a box that isn't ready.
 */
const cases: Record<string, Step[]> = {
  'new in the bag': [
    get('he gets three things', [4011, 1], [121, 2], [4201, 1]),
    wait('a moment later', 2000),
    ...holdReward(0),
    ...holdReward(1),
    later('ItemGainUI/txtClose'),
    open(UIDefine.Bag),
    'tabFiveEleBtn',
    close(UIDefine.Bag),
    open(UIDefine.Bag),
    get('he gets a present', [101, 1]),
    later('ItemGainUI/txtClose'),
    get('he gets a card for seven days', [5102, 1]),
    later('ItemGainUI/txtClose'),
    get('he gets another present', [102, 1]),
    later('giveBtn'),
    get('he gets two things', [101, 1], [121, 1]),
  ],
  'used from the bag': [
    open(UIDefine.Bag, () => ({ itemID: ItemId.STONE })),
    'useBtn',
    close(UIDefine.Store),
    open(UIDefine.Bag, () => ({ itemID: 4121 })),
    'useBtn2',
    close(UIDefine.RoleEquip),
    open(UIDefine.Bag, () => ({ itemID: 4301 })),
    'useBtn2',
    close(UIDefine.RoleEquip),
    open(UIDefine.Bag, () => ({ itemID: 4201 })),
    'useBtn2',
    close(UIDefine.RoleEquip),
    open(UIDefine.Bag, () => ({ itemID: ItemId.GUI_SHU_2 })),
    'useBtn',
    'btnAdd',
    'btnAdd',
    'btnSure',
    later('LevelUpUI/bgCom'),
    'useBtn',
    'btnCancel',
    open(UIDefine.Bag, () => ({ itemID: ItemId.DAO_SHU_3 })),
    'useBtn',
    'btnSure',
  ],
  'several of a kind': [
    open(UIDefine.Bag, () => ({ itemID: 4014 })),
    'sellBtn',
    'cancelBtn',
    open(UIDefine.Bag, () => ({ itemID: 121 })),
    'sellBtn',
    'addBtn',
    'confirmBtn',
    later('ItemGainUI/txtClose'),
    open(UIDefine.Bag, () => ({ itemID: 122 })),
    'useBtn',
    'addBtn',
    'confirmBtn',
    later('ItemGainUI/txtClose'),
    'useBtn',
    'cancelBtn',
    open(UIDefine.Bag, () => ({ itemID: 120 })),
    'useBtn',
    'cancelBtn',
    later('ItemGainUI/txtClose'),
    'useBtn',
    'sureBtn',
    later('ItemGainUI/txtClose'),
    open(UIDefine.Bag, () => ({ itemID: 142 })),
    open(UIDefine.Bag, () => ({ itemID: 141 })),
    'exchBtn',
    'cancelBtn',
    open(UIDefine.Bag, () => ({ itemID: 4014 })),
  ],
  'borrowed roles': [
    borrowed('his ghosts and one human are borrowed', 20, 301, 302, 308, 105),
    open(UIDefine.RoleEquip, () => ({ gotoRoleId: 301 })),
    wait('their time ends', 25_000),
    'btnHumanPage',
    close(UIDefine.NoGhost),
    close(UIDefine.RoleEquip),
    open(UIDefine.Bag, () => ({ itemID: 4201 })),
    'useBtn2',
    inBag('a piece of the lost human', 4131),
    'useBtn2',
    open(UIDefine.Bag, () => ({ itemID: 10_501 })),
    'useBtn',
    'sureBtn',
  ],
  boxes: [
    account('a box is nearly ready', () => ({
      boxList: {
        1: { id: 2, pos: 1, cd: 10_800, cTime: one.game.seconds, time: one.game.seconds + 6 },
        3: { id: 3, pos: 3, cd: 28_800, cTime: one.game.seconds },
      },
    })),
    open(UIDefine.Box, () => ({ type: 2 })),
    row('lstBox', 0),
    wait('its time ends', 8000),
    'comContent2/btnOpen',
    'btnJump',
    'comBox',
    'comBox',
    later('ItemGainUI/txtClose'),
    row('lstBox', 0),
    refused('btnUnlock', { at: 'WispwoldArea.boxHandler.unlockBox', reply: { code: 1, errMsg: '稍后再试' } }),
    'btnUnlock',
    row('lstBox', 0),
    lose('his tickets are gone', ItemId.BOX_TICKET),
    account('and nearly all his jade', () => ({ smoney: 5 })),
    'btnBuyUnlock',
  ],
  'full box slots': [
    account('two boxes are ready', () => ({
      boxList: { 1: { id: 1, pos: 1, cd: 0, cTime: 1 }, 2: { id: 1, pos: 2, cd: 0, cTime: 2 }, 3: { id: 3, pos: 3, cd: 28_800, cTime: 3 } },
    })),
    open(UIDefine.Box, () => ({ type: 1 })),
    row('lstBox', 0),
    'btnJump',
    'comBg',
    'comBg',
    later('ItemGainUI/txtClose'),
    row('lstBox', 1),
    '宝箱界面/btnClose',
    'btnOpen',
    'comContent2/btnOpen',
    'comBg',
    'comBg',
    later('ItemGainUI/txtClose'),
    close(UIDefine.Box),
    open(UIDefine.Box, () => ({ type: 1 })),
  ],
  'a new slot': [
    role('a role rises to level 35', 101, () => ({ level: 35, newSlot: 1 })),
    later('btnGoEquip'),
    wait('a moment later', 3000),
    role('another rises too', 106, () => ({ level: 6 })),
    later('LevelUpUI/bgCom'),
    'roleList/RoleItem',
    'btnGift',
    'btnBuyOne',
    later('ItemGainUI/txtClose'),
    'btnBuySome',
    later('ItemGainUI/txtClose'),
    close(UIDefine.BuyGiftBag),
    row('roleList', 0),
    'btnGift',
  ],
  upgrade: [
    open(UIDefine.RoleEquip, () => ({ gotoRoleId: 101 })),
    'slot2',
    'btnUpgradeEquip',
    'btn2',
    pick('a piece that another role wears', UIDefine.ItemUpdate, 'itemList', ({ id }) => id === 4002),
    'btnSure',
    'btn4',
    pick('a piece of level 4', UIDefine.ItemUpdate, 'itemList', ({ id }) => id === 4014),
    pick('a card', UIDefine.ItemUpdate, 'itemList', ({ id }) => id === 4902),
    'updateBtn',
    'selectedBox',
    'sureBtn',
    wait('a moment later', 5000),
    'txtClose',
    pick('another card, too little for the next level', UIDefine.ItemUpdate, 'itemList', ({ id }) => id === 4902),
    'updateBtn',
    pick('a worn piece of level 4, enough for the last level', UIDefine.ItemUpdate, 'itemList', ({ id }) => id === 4004),
    'btnTips',
    'btnCancel',
    pick('it after all', UIDefine.ItemUpdate, 'itemList', ({ id }) => id === 4004),
    'btnTips',
    'btnSure',
    pick('a card, which is too much', UIDefine.ItemUpdate, 'itemList', ({ id }) => id === 4902),
    pick('the piece again', UIDefine.ItemUpdate, 'itemList', ({ id }) => id === 4004),
    pick('the piece once more', UIDefine.ItemUpdate, 'itemList', ({ id }) => id === 4004),
    'updateBtn',
    wait('a moment later', 5000),
    'txtClose',
    'uiCom/backBtn',
    row('equipList', 1),
    'slot4',
    'btnUpgradeEquip',
    'btn3',
  ],
  'ghost upgrade': [
    open(UIDefine.Bag, () => ({ itemID: 4025 })),
    'tabJudgeBtn',
    inBag('a piece of level 4', 4224),
    inBag('a piece of level 2', 4212),
    'updateBtn',
    'btn3',
    pick('a piece that a role wears', UIDefine.ItemUpdate, 'itemList', ({ id }) => id === 4203),
    'btnSure',
    refused('uiCom/updateBtn', { at: 'WispwoldArea.itemHandler.feedEquip', reply: { code: 1, errMsg: '稍后再试' } }),
    'uiCom/updateBtn',
    wait('a moment later', 3000),
    close(UIDefine.ItemUpdate),
    inBag('a piece of level 1', 4201),
    'updateBtn',
    pick('half of what it needs', UIDefine.ItemUpdate, 'itemList', ({ id }) => id === 4211),
    'uiCom/updateBtn',
    wait('a moment later', 3000),
    pick('the other half', UIDefine.ItemUpdate, 'itemList', ({ id }) => id === 4211),
    'uiCom/updateBtn',
    wait('a moment later', 3000),
    'uiCom/backBtn',
  ],
  'putting on': [
    open(UIDefine.RoleEquip, () => ({ gotoRoleId: 102 })),
    row('equipList', 0),
    'btnSelectEquip',
    row('equipList', 0),
    'slot1',
    'btnChangeEquip',
    row('equipList', 0),
    'slot1',
    'btnUnloadEquip',
    'btnHide',
    'btnShare',
    close(UIDefine.EquipTips),
    // Two with the same score.
    row('roleList', 2),
    'btnSelectEquip',
    row('roleList', 3),
    'expCom',
    close(UIDefine.ExpCard),
    'btnHide',
    'btnShare',
    close(UIDefine.EquipTips),
    close(UIDefine.RoleEquip),
    open(UIDefine.RoleEquip, () => ({ gotoRoleId: 105 })),
    'expCom',
    row('roleList', 3),
    'slot4',
    'slot1',
    'slot1',
  ],
  "another player's equipment": [
    open(UIDefine.EquipTips, () => ({
      type: 2,
      chatOpen: true,
      msgWorldItem: { ...cardOfRole(MVCMgr.roleProxy.getRoleInfo(301)!), userID: '9012', userName: '远客', headFrameID: 1 },
    })),
    'btnFollow',
    open(UIDefine.EquipTips, () => ({
      type: 2,
      chatOpen: true,
      msgWorldItem: { ...cardOfRole(MVCMgr.roleProxy.getRoleInfo(105)!), skinID: 10502, userID: '9010', userName: '近邻', headFrameID: 2 },
    })),
    'btnFollow',
    open(UIDefine.EquipTips, () => ({ type: 2, chatOpen: true, msgWorldItem: cardOfRole(MVCMgr.roleProxy.getRoleInfo(101)!) })),
  ],
  'nothing to compose': [
    lose('he has no tools', 811),
    lose('and one prop', 801, 4),
    open(UIDefine.Bag, () => ({ itemID: 801 })),
    'composeBtn',
    'ComposeUI/composeBtn',
    'part1',
    inBag('his only prop, which lies there already', 801),
    'tabGhostBtn',
    'buyJudgeBtn',
    close(UIDefine.BuyGiftBag),
    'ComposeUI/backBtn',
    'composeBtn',
    'tabGhostBtn',
    'buyJudgeBtn',
    'btnBuyOne',
    later('ItemGainUI/txtClose'),
    close(UIDefine.BuyGiftBag),
  ],
  composing: [
    ['he has never been warned', () => forgetFlag(FrontIndexDefine.selectItemCompose)],
    open(UIDefine.Bag, () => ({ itemID: 801 })),
    'composeBtn',
    'cancelBtn',
    inBag('the prop', 801),
    'selectedBox',
    'sureBtn',
    inBag('the prop again', 801),
    inBag('the prop again', 801),
    'ComposeUI/composeBtn',
    later('ItemGainUI/txtClose'),
    inBag('what is left of it', 801),
    'tabGhostBtn',
    'ComposeUI/backBtn',
    open(UIDefine.Bag, () => ({ itemID: 811 })),
    'composeBtn',
  ],
  'cards for equipment': [
    open(UIDefine.Bag, () => ({ itemID: 4901 })),
    'useBtn',
    'btnSelectEquip',
    close(UIDefine.RoleEquip),
    open(UIDefine.Bag, () => ({ itemID: 4911 })),
    'useBtn',
    'btnSelectEquip',
    close(UIDefine.RoleEquip),
    open(UIDefine.Bag, () => ({ itemID: 4901 })),
    'useBtn',
    'btnSelectEquip',
  ],
  'rewards of the pass': [
    open(UIDefine.PassCheck),
    'btnOneGet',
    'rewardCom/btnSure',
    ['his pass is advanced', () => updatePass(one.player, { adv: 1 }, one.game)],
    'btnOneGet',
    'upRewardCom/btnSure',
  ],
  'copy of a level': [
    open(UIDefine.Bag, () => ({ itemID: 151 })),
    'useBtn',
    'btnOK',
    'srcCom',
    'btnSure',
    'btnOK',
    'dstCom',
    'btnSure',
    'btnOK',
    wait('a moment later', 5000),
    'SoltUpUI/bgCom',
    'useBtn',
    'srcCom',
    row('headList', 1),
    'btnSure',
    'srcCom',
    'btnSure',
    'dstCom',
    'btnSure',
    'MainUI/btnCancel',
    'useBtn',
  ],
  'a gift from the bag': [
    open(UIDefine.Bag, () => ({ itemID: 102 })),
    'useBtn',
    write('txtFind', '石板'),
    'btnFind',
    'btnClear',
    write('txtFind', '无人'),
    'btnFind',
    'btnGroup',
    row('list', 1),
    'btnGive',
    'sureBtn',
    wait('a moment later', 5000),
    open(UIDefine.Bag, () => ({ itemID: 101 })),
    'useBtn',
    write('txtFind', '无人'),
    'btnFind',
  ],
  odds: [
    open(UIDefine.BuyGiftBag, () => {
      // Takes the first row of the shop table with this type, so the case depends on the table's
      // order but on no fixed shop id. The `goodsType` inside the search is the row's own and
      // hides the outer one. If no row matched, taking the result apart would throw and the step
      // would fail.
      const { goodsType, shopID, subID } = ShopConfig.inst.dicList.find(({ goodsType }) => goodsType === GiftGoodsType[0])!
      // The panel wants the goods type under the name `type`, while the other two keep the names
      // they have in the table.
      return { type: goodsType, shopID, subID }
    }),
    ['hold btnShowRate', () => void one.client.ports.input.press(...touchPointOf(UIDefine.BuyGiftBag, 'btnShowRate'))],
    close(UIDefine.BuyGiftBag),
  ],
  'experience books': [
    role('one role has enough for this week', 105, () => ({ weekExp: 100_000 })),
    borrowed('another is borrowed', 3 * DAY_SECONDS, 102),
    open(UIDefine.ExpCard, () => ({ roleID: 102 })),
    wait('a moment later', 3000),
    'btnUse',
    'btnUse',
    'btnUse3',
    wait('a moment later', 3000),
    later('SoltUpUI/bgCom'),
    'lstRole',
    'btnUse',
    later('LevelUpUI/bgCom'),
    'MainUI/btnClose',
    open(UIDefine.ExpCard, () => ({ roleID: 101 })),
    wait('a moment later', 3000),
  ],
  'a role with a coupon': [
    open(UIDefine.RoleBook, () => ({ gotoRoleId: 111, roleID: 111 })),
    'btnBuyRole',
    'MainUI/btnSure',
    'sureBtn',
    // Too early.
    'SkinHintCom',
    later('SkinHintCom/btnBattle'),
    later('SkinHintCom'),
  ],
  'skills and stories': [
    open(UIDefine.RoleBook, () => ({ roleID: 102 })),
    ...holdSkill(1),
    ...holdSkill(0),
    'btnStory',
    row('storyList', 1),
    'btnNext',
    close(UIDefine.RoleStory),
    'btnBack',
    row('roleList', 0),
    'btnStory',
    row('storyList', 2),
    'btnGet',
    later('ItemGainUI/txtClose'),
    close(UIDefine.RoleStory),
  ],
  'new looks': [
    ['he gets one', () => grant(one.player, { customizeList: [{ customizeType: CustomizeType.hallwayFx, id: 7030 }] }, one.game)],
    later('ItemGainUI/txtClose'),
    open(UIDefine.Customize),
    'hallwayFxTab',
    'btnBack',
    open(UIDefine.Customize),
  ],
  'props to carry': [
    open(UIDefine.ItemSelect),
    pick('another prop', UIDefine.ItemSelect, 'itemList', ({ id }) => id === 801),
    'btnBuy',
    close(UIDefine.BuyGiftBag),
    open(UIDefine.ItemSelect, () => ({ type: ItemSubType.GuiJu })),
    'btnBuy',
    close(UIDefine.BuyGiftBag),
    'btnCompose',
  ],
  squares: [
    open(UIDefine.Bag, () => ({ itemID: ItemId.THREE_SQUARE })),
    'useBtn',
    'slCount',
    row('lstRole', 0),
    row('lstRole', 1),
    row('lstRole', 2),
    row('lstRole', 1),
    'btnUse',
    row('lstRole', 1),
    'btnUse',
    later('ItemGainUI/txtClose'),
    'MainUI/btnClose',
    'useBtn',
    lose('he has but one left', ItemId.THREE_SQUARE, 1),
    'MainUI/btnClose',
    inBag('squares for humans', ItemId.FOUR_SQUARE),
    'useBtn',
  ],
}

// Turns each entry into a test of its own: the pair is spread into `name` and `steps`, and `%s`
// puts the name into the title. A single case can therefore be run by its name.
it.each(Object.entries(cases))('%s', async (name, steps) => {
  // The inner await plays the steps and gives the text of the record, the outer one waits for the
  // comparison. Without the outer one a difference could go unnoticed, since the matcher works
  // asynchronously. A change in what the player sees shows up as a difference in the text file,
  // which is rewritten when Vitest is told to update its snapshots.
  await expect(await one.watch(steps)).toMatchFileSnapshot(`records/belongings/${name}.txt`)
})
