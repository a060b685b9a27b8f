/*
 * Calls the session handlers' request methods for one stubbed player and checks the route and body
 * sent, the words shown, and the effect on callbacks, return values and stored state. A table
 * covers the plain requests, each run with several reply codes; the tests after it take the cases
 * where order, a lost answer or the reply's content matters. The usual path is to set the reply
 * with `answerAll`, call a handler, then read `sent`, `toasts`, `heard` or `opened`. Reading
 * `sent` or `toasts` also empties it, so a later read holds just what has come since. The player
 * and the handler instances are shared by the tests.
 */
import { describe, expect, it, vi } from 'vitest'
import { settled, watchPlayer } from '#app/player/testing'
import { CallBackVo } from '#common/CallBackVo'
import { EvaluateId, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import type { ReceivedGift } from '#models/vo/gifts'
import { isAccepted } from '#net/reply'
import { AchievementHandler } from '#session/handlers/AchievementHandler'
import { ActivatyPrizeHandler } from '#session/handlers/ActivatyPrizeHandler'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { AdvancedTestHandler } from '#session/handlers/AdvancedTestHandler'
import { BoxHandler } from '#session/handlers/BoxHandler'
import { CustomizeHandler } from '#session/handlers/CustomizeHandler'
import { FeedbackHandler } from '#session/handlers/FeedbackHandler'
import { FirstWinHandler } from '#session/handlers/FirstWinHandler'
import { FrameHandler } from '#session/handlers/FrameHandler'
import { GiftHandler } from '#session/handlers/GiftHandler'
import { GMHandler } from '#session/handlers/GMHandler'
import { ItemHandler } from '#session/handlers/ItemHandler'
import { MonthAndWeekCardHandler } from '#session/handlers/MonthAndWeekCardHandler'
import { PassCheckHandler } from '#session/handlers/PassCheckHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { QuestionHandler } from '#session/handlers/QuestionHandler'
import { RedPaperHandler } from '#session/handlers/RedPaperHandler'
import { SevenDaysLoginHandler } from '#session/handlers/SevenDaysLoginHandler'
import { ShareADHandler } from '#session/handlers/ShareADHandler'
import { ShopBFHandler } from '#session/handlers/ShopBFHandler'
import { TaskHandler } from '#session/handlers/TaskHandler'
import { TipOffHandler } from '#session/handlers/TipOffHandler'
import { TitleHandler } from '#session/handlers/TitleHandler'
import { TreasureHandler } from '#session/handlers/TreasureHandler'

const { answerAll, sent, toasts, heard, opened } = await watchPlayer()
// The test about lost answers relies on title 3 being the one in use.
GlobalValue.userInfo.useTitle = { id: 3, lv: 1 }
const player = PlayerHandler.instance
const items = ItemHandler.instance
const boxes = BoxHandler.instance
const gifts = GiftHandler.instance
const pass = PassCheckHandler.instance
const activities = ActivityHandler.instance
const gm = GMHandler.instance

/** The codes with which `errMsg` is shown. */
const NEVER: number[] = []
/**
 * The words appear for both failing codes, 1 and 200, and not for 0.
 */
const REFUSAL = [1, 200]
/**
 * This is also the list of codes each case is run with. A code added here is tried on all the
 * rows, and rows marked REFUSAL or NEVER then expect silence for it.
 */
const ALWAYS = [0, 1, 200]

/** Routes without a server type are the area server's. */
const cases: [route: string, body: object, shown: number[], call: () => unknown][] = [
  ['playerHandler.openEmailUi', {}, REFUSAL, () => player.openEmailUi()],
  ['playerHandler.readEmail', { rid: '7' }, ALWAYS, () => player.readEmail('7')],
  ['playerHandler.signEmail', { rid: '7' }, NEVER, () => player.signEmail('7')],
  ['playerHandler.getUserDetails', { userID: '9', allPlatform: false }, [1], () => player.getUserDetails('9')],
  ['playerHandler.getUserDetailsEx', { userName: '林' }, REFUSAL, () => player.getUserDetailsEx('林')],
  ['playerHandler.changeUserInfo', { userName: '林' }, NEVER, () => player.changeUserName('林')],
  ['playerHandler.changeUserInfo', { userName: '林', itemRid: '3' }, NEVER, () => player.changeUserName('林', '3')],
  ['playerHandler.changeAvatar', { url: 'a' }, ALWAYS, () => player.cmdChangeAvatar('a')],
  ['playerHandler.getUserStatus', { userStatusMaping: { 9: 1 } }, NEVER, () => player.getUserStatus({ 9: 1 })],
  ['playerHandler.resetNewLabel', {}, ALWAYS, () => player.resetNewLabel()],
  ['playerHandler.rewardGuideHandle', { oper: 'getBonus', args: { id: 2 } }, NEVER, () => player.rewardGuideHandle(2)],
  ['playerHandler.setFrontIndex', { index: 1, value: 1 }, ALWAYS, () => player.setFrontIndex(0, 1)],
  ['playerHandler.setFrontDayIndex', { index: 18, value: 0 }, ALWAYS, () => player.setFrontDayIndex(17, 0)],
  ['playerHandler.multiplePay', { id: 4, moneyType: 2 }, REFUSAL, () => player.multiplePay({ id: 4, moneyType: 2 })],
  ['roleHandler.upRoleTalent', { talentId: 3, roleId: 101 }, NEVER, () => player.upRoleTalent(3, 101)],
  ['roleHandler.addRolePlotVote', { roleId: 101, storyId: 3, option: 2 }, NEVER, () => player.addRolePlotVote(101, 3, 2)],
  ['itemHandler.costItem', { id: 301, amount: 5 }, REFUSAL, () => items.costItem(null, 5, 0, null, null, 301)],
  ['itemHandler.costItem', { rid: 'x', amount: 1, roleID: 101, selectEntryRole: [102] }, REFUSAL, () => items.costItem('x', 1, 101, null, [102])],
  ['itemHandler.costItem', { rid: 'x', roleID: 101, copyRoleID: 102 }, NEVER, () => items.costCopyLvCard('x', 101, 102)],
  ['itemHandler.feedEquip', { itemList: [], targetRid: 'x' }, REFUSAL, () => items.feedEquip([], 'x')],
  ['itemHandler.loadEquip', { rid: 'x', roleID: 101, pos: 2 }, REFUSAL, () => items.loadEquip('x', 101, 2)],
  ['itemHandler.unloadEquip', { roleID: 101, pos: 2 }, REFUSAL, () => items.unloadEquip(101, 2)],
  ['itemHandler.dropItem', { rid: 'x' }, REFUSAL, () => items.dropItem('x')],
  ['boxHandler.openBox', { pos: 2 }, REFUSAL, () => boxes.openBox(2)],
  ['boxHandler.openBox', { pos: 2, store: 0 }, REFUSAL, () => boxes.openBox(2, 0)],
  ['shareADHandler.watchShare', { id: 1 }, REFUSAL, () => boxes.watchShare()],
  ['shareADHandler.watchShare', { id: 2, pos: 4 }, REFUSAL, () => boxes.watchUpOpen(4)],
  ['shareADHandler.watchShare', { id: 3, pos: 4 }, REFUSAL, () => boxes.watchSpeed(4)],
  ['playerHandler.multiplePay', { id: 1, moneyType: 4, pos: 3 }, REFUSAL, () => boxes.multiplePay(3)],
  ['playerHandler.multiplePay', { id: 2, moneyType: 4 }, REFUSAL, () => boxes.openTempBox()],
  ['giftHandler.sendGift', { giftID: 1, receiveUserID: '9', num: 2, type: 3 }, ALWAYS, () => gifts.sendGift(1, '9', 2, 3, null, 4)],
  ['giftHandler.sendGift', { giftID: 1, receiveUserID: '9', num: 2, type: 3, rid: 'r', returnGiftID: 4 }, ALWAYS, () => gifts.sendGift(1, '9', 2, 3, 'r', 4)],
  ['customizeHandler.exchange', { customizeType: 1, customizeID: 2, rid: 'r' }, REFUSAL, () => CustomizeHandler.inst.exchangeMaterial(1, 2, 'r')],
  ['customizeHandler.useCustomize', { customizeType: 5, roleType: 1, customizeData: {} }, REFUSAL, () => CustomizeHandler.inst.useCustomize4Sticker(1, {})],
  ['customizeHandler.setRandomCustomizes', { customizeType: 4, value: 1 }, REFUSAL, () => CustomizeHandler.inst.setRandomCustomizes(4, true)],
  ['titleHandler.setTitle', { id: 0 }, REFUSAL, () => TitleHandler.instance.unsetTitle()],
  ['titleHandler.upLevelTitle', { id: 1, amount: 3 }, REFUSAL, () => TitleHandler.instance.upgradeTitle(1, 3)],
  ['frameHandler.clearNew', { type: 5 }, NEVER, () => FrameHandler.instance.clearNew(null, 5)],
  ['shopBFHandler.buy', { shopID: 8, pos: 2 }, NEVER, () => ShopBFHandler.instance.buy(8, 2)],
  ['treasureHandler.buy', { id: 1, amount: 3, priceType: 'emoney' }, NEVER, () => TreasureHandler.instance.buy(1, 3)],
  ['treasureHandler.luckDraw', { searchType: 2, useType: 1 }, REFUSAL, () => TreasureHandler.instance.luckDraw(2, 1)],
  ['monthAndWeeklyCardHandler.getReward', { channel: 2 }, REFUSAL, () => MonthAndWeekCardHandler.instance.cmdGetReward(2)],
  ['passCheckHandler.getLevelReward', { level: 4 }, REFUSAL, () => pass.cmdGetLevelReward(4)],
  ['passCheckHandler.exchange', { id: 1, amount: 2 }, REFUSAL, () => pass.cmdExchange(1, 2)],
  ['activityHandler.doActivity', { activityID: 5, oper: 'getReward', id: 7 }, REFUSAL, () => activities.getReward(5, { id: 7 })],
  ['activityHandler.doActivity', { activityID: 24, oper: 'setCommIndex', flag: 1 }, REFUSAL, () => activities.clearNewActivityFlag(24)],
  ['sevenDaysLoginHandler.getReward', { day: 3 }, REFUSAL, () => SevenDaysLoginHandler.instance.getReward(3, 0)],
  ['activatyPrizeHandler.getActivatyPrize', { cdkey: 'K' }, REFUSAL, () => ActivatyPrizeHandler.instance.getActivatyPrize('K', '')],
  ['shareADHandler.watchShare', { id: 5, pos: 1 }, ALWAYS, () => ShareADHandler.instance.watchShare(5, { pos: 1 })],
  ['everydayFirstWinHandler.sendGift', { itemID: 1, leaveMessage: '好' }, REFUSAL, () => FirstWinHandler.instance.sendGift(1, '好')],
  ['shareADHandler.watchShare', { id: 4 }, REFUSAL, () => FirstWinHandler.instance.watchADChange()],
  ['taskHandler.taskDailyReward', { taskID: 2 }, REFUSAL, () => TaskHandler.instance.taskDailyReward(2)],
  ['achievementHandler.getBonus', { level: 3, type: 2 }, REFUSAL, () => AchievementHandler.instance.getBonus(3, 2)],
  ['advancedTestHandler.tstHandler', { fun: 'finishTask', args: { id: 2 } }, REFUSAL, () => AdvancedTestHandler.instance.testfinishTask(2)],
  ['questionHandler.commitAnswer', { answer: {}, questionType: 1, emailRid: null }, REFUSAL, () => QuestionHandler.instance.commitAnswer({}, 1)],
  [
    'tipOffHandler.tipOff',
    { beUserID: '9', ids: [1], reason: '挂机' },
    NEVER,
    () => TipOffHandler.instance.cmdTipOff({ beUserID: '9', ids: [1], reason: '挂机' }),
  ],
  ['pubActivity.redPaperHandler.grabRedPaper', { paperID: 3 }, NEVER, () => RedPaperHandler.instance.grabRedPaper(3)],
  ['connector.GMHandler.callingGMMethods', { methods: 'searchUser', userID: '林' }, NEVER, () => gm.cmdSearchUser('林')],
  ['connector.GMHandler.callingGMMethods', { methods: 'gagUser', userID: '9', tipOffRid: null }, REFUSAL, () => gm.cmdUnGagUser('9', null)],
  [
    'connector.GMHandler.callingGMMethods',
    { methods: 'sealUser', userID: '9', sealHour: 24, sealReason: '外挂', tipOffRid: 'r' },
    REFUSAL,
    () => gm.cmdSealUser('9', '外挂', 24, 'r'),
  ],
  ['connector.GMHandler.callingMethods', { methods: 'selectUserTableName', userID: '9' }, REFUSAL, () => gm.selectUserTableName('9')],
]

// The title holds the body as well as the route, since several rows share a route and differ only
// in what they send.
it.each(cases)('%s %j', async (route, body, shown, call) => {
  for (const code of ALWAYS) {
    // The words carry the code, so that the toasts read at the end show which reply each of them
    // came from.
    answerAll({ code, errMsg: `words of ${code}` })
    await call()
    // A route of two parts gets the area server's prefix: 'playerHandler.readEmail' is expected as
    // 'WispwoldArea.playerHandler.readEmail', while 'connector.GMHandler.callingMethods' has three
    // parts and is compared as it stands. The list must hold exactly one request for the call.
    // `toEqual` ignores keys whose value is undefined but not those with null, so a row has to
    // list null arguments that are sent, such as `tipOffRid: null`.
    expect(sent()).toEqual([[route.split('.').length === 2 ? `WispwoldArea.${route}` : route, body]])
  }
  // The toasts are read once, after all the codes, so they have piled up in the order of the
  // calls. A REFUSAL row gives 'words of 1' and then 'words of 200'; a toast too many, for code 0
  // for instance, fails as well.
  expect(toasts()).toEqual(shown.map((code) => `words of ${code}`))
})

it('the caller hears of a refusal before the player does, and the code comes last', async () => {
  answerAll({ code: 1, errMsg: '活动已结束' })
  const seen: unknown[] = []
  // The callback reads the toasts at the moment it is called. The empty list it gets shows that
  // the words have not been displayed yet; they turn up in the second read, after the await.
  const code = await activities.doActivity(5, 'dayBonus', null, new CallBackVo((reply) => seen.push(reply, toasts())))
  expect([seen, toasts(), code]).toEqual([[{ code: 1, errMsg: '活动已结束' }, []], ['活动已结束'], 1])
  // A reply without a code counts as success: the method resolves to 0 and no toast appears.
  answerAll({})
  expect([await activities.getReward(5), toasts()]).toEqual([0, []])
})

it('whoever asks whether a request was accepted gets the same answer for every form, and the player one toast', async () => {
  // Two forms are covered. The first two pass a function that hands `answered` to the handler as
  // its callback; the last two pass what the handler method returns. The callers may use either,
  // so both have to give the same result.
  const ways = [
    () => isAccepted((answered) => activities.doActivity(5, 'dayBonus', null, answered)),
    () => isAccepted((answered) => player.upRoleTalent(3, 101, answered)),
    () => isAccepted(TreasureHandler.instance.exchange(1)),
    () => isAccepted(items.sellItem('x', 1)),
  ]
  // Each way is tried with a refusal and then with an acceptance. Reading the toasts after each
  // answer catches words shown twice, once by the handler and once by `isAccepted`.
  for (const ask of ways) {
    answerAll({ code: 1, errMsg: '活动已结束' })
    expect([await ask(), toasts()]).toEqual([false, ['活动已结束']])
    answerAll({})
    expect([await ask(), toasts()]).toEqual([true, []])
  }
  // A reply that is already at hand is judged at once, so there is no await here. It brings no
  // `errMsg`, and the words given as the second argument are shown in its place.
  expect([isAccepted({ code: 1 }, '请稍后再试'), toasts()]).toEqual([false, ['请稍后再试']])
})

// With code 200 the outcome is decided by comparing the requested value with the player's record.
// Title 3 and sex 2 are what the record holds, so asking for them counts as done and stays silent.
// Title 4 and sex 1 differ from it, so the answer is false and the server's words appear.
it('a lost answer counts as accepted, without words, if the player’s record shows that the request was carried out', async () => {
  GlobalValue.userInfo.sex = 2
  answerAll({ code: 200, errMsg: '正在确认' })
  const ways = [
    (isDone: boolean) => isAccepted((answered) => TitleHandler.instance.setTitle(isDone ? 3 : 4, answered)),
    (isDone: boolean) => isAccepted((answered) => player.changeUserInfo({ sex: isDone ? 2 : 1 }, answered)),
  ]
  // Both questions can share one reply because neither request changes the record: the accepted
  // one asks for the value that is already there.
  for (const ask of ways) {
    expect([await ask(true), toasts()]).toEqual([true, []])
    expect([await ask(false), toasts()]).toEqual([false, ['正在确认']])
  }
})

describe('other players', () => {
  // The server's record carries the number 1 as its id, and the caller gets the string '9' that
  // was asked for. The other fields stay as they came.
  it('details contain the requested id', async () => {
    answerAll({ code: 0, userInfo: { userID: 1, userName: '林' } })
    expect((await player.getUserDetails('9')).userInfo).toEqual({ userID: '9', userName: '林' })
  })

  it('a like contains what the player did in the battle', () => {
    // The count is the first number of an entry, so [3, 90] gives `koCnt` 3. An empty entry gives
    // 0, and so do the counts that have no entry here.
    const evaluate = { [EvaluateId.GHOST_KO_ENEMY]: [3, 90], [EvaluateId.HUMAN_SAVE_TEAMMATE]: [] }
    // The battle's data is keyed by user id. The role and the counts are those of the player who
    // sends the like, not of '9', who receives it.
    const settlement = { battleMode: 2, userData: { [GlobalValue.userInfo.userID]: { roleID: 301, evaluate } } }
    const body = { userID: '9', mode: 2, roleID: 301, koCnt: 3, killCnt: 0, openSafeCnt: 0, cureCnt: 0 }
    answerAll({})
    player.like('9', settlement)
    // The reply is changed between the two calls, which works because the first like has been
    // answered by the time `like` returns. If the answer came later, both results would report a
    // failure.
    answerAll({ code: 1 })
    player.like('9', settlement, 77)
    expect(sent().map(([, one]) => one)).toEqual([body, { ...body, id: 77 }])
    // The result is announced with the whole body that was sent, for a refusal too, so a listener
    // can tell which like it belongs to. The third argument of `like` travels as `id`.
    expect(heard()).toEqual([
      ['LIKE_RESULT', { ...body, success: true }],
      ['LIKE_RESULT', { ...body, id: 77, success: false }],
    ])
  })

  it('new likes come first, then those who can be reached', async () => {
    GlobalValue.userInfo.newLikeNum = 2
    // Each row is name, time, status and last logout. The two latest, at 9 and 7, become the new
    // ones. Among them status 3 has rank 4 and status 0 has rank 5, so 'new' goes first. Of the
    // others, status 1 has rank 1, status 4 rank 2 and status 0 rank 5; 'later' precedes 'earlier'
    // because its logout is 2 against 1. The logout of 9 doesn't help 'away', as it is compared
    // only within a rank.
    const likers = [
      ['away', 1, 0, 9],
      ['earlier', 2, 1, 1],
      ['new, away', 9, 0, 0],
      ['in a room', 3, 4, 9],
      ['later', 4, 1, 2],
      ['new', 7, 3, 0],
    ]
    answerAll({ info: likers.map(([userName, time, status, lastLogoutTime]) => ({ userName, time, status, lastLogoutTime })) })
    expect((await player.getLikeList()).info?.map((one) => one.userName)).toEqual(['new', 'new, away', 'later', 'earlier', 'in a room', 'away'])
  })

  it('all screens are notified about the result of a report', async () => {
    answerAll({ code: 1, errCode: 17 })
    // The caller gets the whole reply, with `errCode`, whereas the screens hear only the reported
    // player's id and whether it succeeded.
    expect(await TipOffHandler.instance.cmdTipOff({ beUserID: '9', ids: [1] })).toEqual({ code: 1, errCode: 17 })
    expect(heard()).toEqual([['TIP_OFF_RESULT', { userID: '9', success: false }]])
  })
})

describe('what a refusal changes and what it does not', () => {
  it('the last camp and seen gifts are stored in spite of a refusal', () => {
    const gift = { rid: '1', giftID: 4, isNew: true } as ReceivedGift
    MVCMgr.giftProxy.setReceiveList({ commList: [gift] })
    // The empty `data` matters: if the refused list request were taken over, the gift would vanish
    // from `commList`. It has to stay, with just its `isNew` cleared by the call before.
    answerAll({ code: 1, data: {} })
    player.setUseRole(301, 30101)
    gifts.clearReceiveNew(4)
    gifts.getAllReceiveList()
    expect([LocalStorageMgr.instance.getLastRoleType(), MVCMgr.giftProxy.receiveList.commList]).toEqual([RoleType.GHOST, [{ ...gift, isNew: false }]])
  })

  it('only an item that was used is logged as used', async () => {
    const { rid, id } = MVCMgr.itemProxy.itemList[0]
    // The refusal has to come first. After a success the log has an entry for this item, and a
    // refusal could no longer be seen to leave it empty.
    for (const code of [1, 0]) {
      answerAll({ code })
      expect(await items.costItem(rid, 1)).toBe(code)
      expect(!!LocalStorageMgr.instance.getUseItemLog(id)).toBe(code === 0)
    }
  })

  // The same callback object serves three requests, of which the first is refused.
  it('equipment calls back when it is on, each time with its own argument', () => {
    const done = vi.fn()
    const callback = new CallBackVo(done, null, 'mine')
    for (const code of [1, 0, 0]) {
      answerAll({ code })
      items.loadEquip('8', 101, 1, callback)
    }
    // Two calls are expected for the codes 1, 0, 0. Each has exactly the reply and 'mine', so a
    // use of the callback must not leave its reply among the arguments of the next one.
    expect(done.mock.calls).toEqual(Array(2).fill([{ code: 0 }, 'mine']))
  })

  it('bought pass levels are celebrated', () => {
    for (const code of [1, 0]) {
      answerAll({ code, errMsg: '不行' })
      pass.cmdBuyLevel(3, 8)
    }
    // The refusal brings the server's words and no popup. The success brings a message with the
    // new level, 8, and one popup that also names the old level, 3.
    expect([toasts(), opened()]).toMatchObject([['不行', '恭喜你，通行证升到8级'], [['UiPassCheckUpLevel', true, { type: 0, oldLevel: 3, level: 8 }]]])
  })

  it('a red packet and a cleared chat have messages of their own', async () => {
    answerAll({ code: 0, data: { tip: '抢到5铜钱' } })
    RedPaperHandler.instance.grabRedPaper(3)
    // The red packet's message is shown some time after the call, so its handling has to finish
    // before the next line changes the reply.
    await settled()
    answerAll({ code: 200, errMsg: '网络异常' })
    gm.cleanBattleRoomChat()
    // For the packet the words come from `data.tip`. For the chat the handler's own hint about
    // entering a room replaces the server's `errMsg`.
    expect(toasts()).toEqual(['抢到5铜钱', '进入房间后，才能使用该功能'])
  })

  it('feedback beyond the daily limit is refused without a request', async () => {
    answerAll({ code: 0 })
    const codes = []
    // A count of 2 still lets the feedback through and 3 doesn't. The second call resolves to 1,
    // like a refusal by the server, though nothing was sent; that is why `sent` holds one request
    // for two calls.
    for (const dayCnt of [2, 3]) {
      GlobalValue.userInfo.feedBack = { dayCnt }
      codes.push(await FeedbackHandler.instance.commHandler([2, 5], '卡', ''))
    }
    expect([codes, toasts()]).toEqual([[0, 1], ['今天的反馈次数已用完']])
    expect(sent()).toEqual([['WispwoldArea.feedBackHandler.commHandler', { name: 'commit', args: { list: [2, 5], info: '卡', label: 0, combatID: 0 } }]])
  })
})
