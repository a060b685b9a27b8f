/*
 * Feeds server pushes to a logged-in stub player and checks what they lead to: changed models,
 * announcements, alerts, popups, hints and hidden chat lines. The first test looks at the state
 * after the login, and a table of pushes then builds on it row by row. The popup tests follow news
 * through the waiting queues: one popup is open at a time, closing it lets the next one through,
 * and the flags for matching, battle and settlement decide whether news is shown, put off or
 * dropped. `endWaitForLobby` brings out what was put off. The last test restores the real module
 * loading, so it has to stay last.
 */
import { describe, expect, it, vi } from 'vitest'
import { closePopup, watchPlayer } from '#app/player/testing'
import { ChannelFun } from '#common/ChannelFun'
import { ItemId } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { setTables } from '#models/testing'
import type { ChatMessage } from '#models/vo/chat'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { endWaitForLobby } from '#session/rules/popups'
import { HintMgr } from '#widgets/hints/HintMgr'

/**
 * The player is logged in once this await is over, so the models are filled before the first test
 * begins. `player` holds the server's side and `MVCMgr` the client's.
 */
const { push, heard, opened, sent, toasts, tester, player, openModule, serverLog } = await watchPlayer()
const { userProxy, roleProxy, itemProxy, mailProxy, giftProxy, chatingProxy, activityProxy, delayProxy } = MVCMgr
/**
 * The reference is taken once, and the tests read later changes through it. A push therefore has
 * to change this object; if it put a new one in its place, the reads here would still see the old
 * values.
 */
const user = GlobalValue.userInfo

it('after the login the models hold what the server sent', () => {
  // Roles and items are kept in proxies of their own and are compared separately below. `modeData`
  // is only taken out, so that the remaining fields can be compared one to one.
  const { roleData, packData, modeData: _, ...fields } = player.userInfo
  expect(user).toMatchObject(fields)
  expect(roleProxy.getAllRoleList().map(({ id, hasRole, skinList }) => [id, hasRole, skinList])).toEqual([
    [101, true, [10101]],
    [102, true, [10201]],
    [301, true, [30101]],
  ])
  // The server sent three roles, so the list above is complete.
  expect(Object.keys(roleData)).toHaveLength(3)
  // The client keeps the items ordered by id. The server's array is copied first, since `sort`
  // would reorder it in place.
  expect(itemProxy.itemList).toMatchObject([...packData].sort((a, b) => a.id - b.id))
  expect([userProxy.getSortedBoxInfo().length, mailProxy.unreadMailCount > 0, serverLog]).toEqual([1, true, []])
})

const mail = { rid: 'm', state: 1, title: '你好', sendTime: 1, overTime: 2 }
/**
 * A function, because the table is built before any push has been sent: role 103 exists only
 * between its `msgAddRole` and `msgDeleteRole` rows, and the lookup has to happen after each push.
 */
const role = () => roleProxy.getRoleInfo(103)

/** In this order: some change what those before them have brought. */
const changes: [push: string, body: object, announced: string[], read?: () => unknown, value?: unknown][] = [
  ['addNewEmail', mail, ['MAIL_DATA_UPDATE'], () => mailProxy.getMailInfo('m')?.title, '你好'],
  ['msgUpdateEmail', { rid: 'm', state: 2 }, ['MAIL_DATA_UPDATE'], () => mailProxy.getMailInfo('m')?.state, 2],
  ['msgDeleteEmail', { rid: 'm' }, ['MAIL_DATA_UPDATE'], () => mailProxy.getMailInfo('m'), undefined],
  ['msgAddRole', { id: 103, level: 1, day: -1 }, ['ROLE_DATA_ADD'], () => roleProxy.hasRole(103), true],
  ['msgUpdateRole', { id: 103, exp: 30 }, ['ROLE_DATA_UPDATE'], () => role()?.exp, 30],
  ['MSG_ROLE_FIGHTING', { 103: 12 }, ['ROLE_EQUIP_FIGHTING'], () => role()?.equipsValue, 12],
  ['MSG_ROLE_UP_TALENT', { roleId: 103, talentId: 4, talentLevel: 2 }, ['UPDATE_ROLE_UP_TALENT'], () => role()?.getTalentInfo(4).talentLevel, 2],
  ['MSG_ROLE_STORY', { roleStoryAwards: { 103: 1 } }, ['UPDATE_ROLE_STORY'], () => roleProxy.getRoleStoryReward(103), 1],
  ['MSG_UPDATE_ROLE_STORY', { roleId: 103, storyAward: 3 }, ['UPDATE_ROLE_STORY'], () => roleProxy.getRoleStoryReward(103), 3],
  ['MSG_ROLE_STORY_VOTE', { roleId: 103, votes: { 1: { option1Num: 5 } } }, ['UPDATE_ROLE_STORY'], () => roleProxy.getRolePlotVoteInfo(103, 1)?.option1Num, 5],
  ['msgDeleteRole', { id: 103 }, ['ROLE_DATA_DEL', 'ROLE_DATA_UPDATE'], role, undefined],
  ['msgByteString', { astring: '\x40' }, ['USER_RECEIVE_GIFT_REDDOT'], () => userProxy.giftRedDot, true],
  ['updateItem', { changeInfo: [{ rid: '99', id: 802, amount: 2 }] }, ['ITEM_DATA_UPDATE'], () => itemProxy.itemList[0].rid, '99'],
  ['MSG_ITEM_GIFT_LOG', { 120: { openCnt: 2 } }, ['ITEM_DATA_UPDATE'], () => itemProxy.getItemGiftCnt(120), 2],
  ['MSG_UPDATE_ITEM_GIFT_LOG', { itemId: 120, openCnt: 3 }, ['ITEM_DATA_UPDATE'], () => itemProxy.getItemGiftCnt(120), 3],
  ['msgEquipLeveUp', { oldLevel: 1, newLevel: 2 }, ['EQUIP_LEVEL_UP']],
  ['msgBoxBonus', { pos: 1, showBonus: {} }, ['BOX_BONUS']],
  ['msgNewGiftReceive', { rid: 'g', giftID: 4, isComm: true, isNew: true }, ['NEW_GIFT_RECEIVE'], () => userProxy.receiveRedDotObj, { 4: 1 }],
  ['msgUpdateGiftReceive', { changeInfo: [{ rid: 'g', isComm: true, giftID: 5 }] }, ['UPDATE_GIFT_RECEIVE'], () => giftProxy.receiveList.commList[0].giftID, 5],
  ['msgUpdateHaveCustomize', { customizeType: 6, customizeID: 11, updata: {} }, ['USER_HAVE_CUSTOMIZE_UPDATE'], () => user.haveCustomize?.[6], { 11: {} }],
  ['msgUpdateUseCustomize', { customizeType: 6, updata: 11 }, ['USER_USE_CUSTOMIZE_UPDATE'], () => user.useCustomize?.[6], 11],
  ['msgUpdateTitle', { id: 1, updata: { lv: 2 } }, ['USER_TITLE_UPDATE'], () => user.titles?.[1].lv, 2],
  ['msgTitleTimeOut', { list: [1] }, ['USER_TITLE_UPDATE'], () => user.titles, {}],
  ['msgUpdateFrame', { id: 102, updata: { new: 1 } }, ['USER_DATA_frames', 'USER_RECEIVE_DECOR_REDDOT'], () => userProxy.decorateRedDot, true],
  ['msgUpdatePassCheck', { weekTask: { 2: { 11: {} } } }, ['PASS_CHECK_DATA']],
  ['msgUpdatePassCheckWeekTask', { week: 2, oldTaskID: 11, newTaskID: 12, data: {} }, ['PASS_CHECK_DATA'], () => user.passCheck.weekTask, { 2: { 12: {} } }],
  ['msgUpdatePassCheckChallengeTask', { taskID: 3, data: {} }, ['PASS_CHECK_DATA'], () => user.passCheck.challengeTask[3], {}],
  ['msgActivityUpdate', { 99: { flag: 2 } }, ['UPDATE_USER_ACTIVITY_INFO'], () => activityProxy.getActivityData(99)?.activityData.flag, 2],
  ['msgActivityRoute', { activityID: 44, name: 'draw' }, ['ACTIVITY_ROUTE']],
  ['msgVersion', { isRead: 1 }, ['ANNOUNCEMENT_DATA_UPDATE']],
  ['msgAppearRedPaper', { paperID: 3, canGrap: true, sendData: { userName: '林' }, receiveData: { userName: '森' } }, ['CHATING_GIFT_CHAT']],
  ['msgGrabRedPaper', { paperID: 3, canGrap: false }, ['CHATING_GIFT_STATUS'], () => chatingProxy.giftDataList[0].canGrap, false],
  ['msgAppearRedPaper', { paperID: 3, canGrap: true }, ['CHATING_GIFT_STATUS'], () => chatingProxy.giftDataList.map(({ canGrap }) => canGrap), [true]],
  ['msgGMFunctionSwitch', { ids: [1], type: 1, nationalType: 1 }, [], () => user.gmFunctionSwitch, {}],
  ['msgGMFunctionSwitch', { ids: [1, 6], type: 1, nationalType: 0 }, ['CHATING_DEL_ALL', 'GM_FUNCTION_SWITCH'], () => user.gmFunctionSwitch, { 1: 1, 6: 1 }],
  ['msgGMFunctionSwitch', { ids: [1], type: 0, nationalType: 0 }, ['GM_FUNCTION_SWITCH'], () => user.gmFunctionSwitch, { 1: 0, 6: 1 }],
]
/**
 * Holds each event that some row expects. Other events are ignored, but a push that sets off the
 * event of a different row fails.
 */
const ofInterest = new Set(changes.flatMap(([, , announced]) => announced))

// The rows share the models and have to run in this order; a row picked out alone may find nothing
// to change. The red packet shows it: the first `msgAppearRedPaper` with id 3 adds an entry, the
// second finds it and updates it, so the list keeps one entry and a status event is announced.
// Likewise the last switch row turns 1 off and leaves 6 as the row before had set it.
it.each(changes)('%s %j', async (name, body, announced, read, value) => {
  await push(name, body)
  // Order and number count too: deleting a role must announce ROLE_DATA_DEL before
  // ROLE_DATA_UPDATE, and the first switch row, with an empty list, none of these events.
  expect(heard().flatMap(([note]) => (ofInterest.has(note) ? [note] : []))).toEqual(announced)
  // Rows without a `read` compare undefined with undefined and so check just the announcements.
  expect(read?.()).toEqual(value)
})

// The reason '[size=99]' looks like text markup and has to appear literally, not change the size
// of the alert's text.
it.each([
  ['msgBonusRole', { roleID: 102, day: 3, isTip: true }, '角色:青禾\n剩余时间延长至:3天'],
  ['msgBonusSkin', { skinID: 10102, day: 7, isTip: true }, '金铃的装扮(皮肤):上元红妆\n剩余天数延长至：7天'],
  ['msgDeleteRole', { id: 105 }, '阿岳角色删除成功'],
  ['msgWarning', { reason: '[size=99]' }, '您因"[size=99]"'],
  ['msgGag', { gagEndTime: 0 }, '您的账号已解除禁言\n请遵守游戏规则'],
])('%s is told in an alert', async (name, body, words) => {
  await push(name, body)
  await tester.reads(words)
  // The alert stays until it is answered, so it is closed here before the next row looks for its
  // own words.
  await tester.tap('sureBtn')
})

describe('popups', () => {
  // The last column tells whether the popup may also open during the settlement after a battle.
  // The pass bonus may not; the other three may.
  const popups: [push: string, body: object, module: string, params: object, inSettlement: boolean][] = [
    ['msgBonus', { money: 5 }, 'ItemGain', { data: { itemList: [{ id: ItemId.MONEY, amount: 5 }] } }, true],
    ['msgNobleLevelUp', {}, 'VIP', { type: 1 }, true],
    ['msgBonusTitle', { titleList: [{ id: 1 }] }, 'TitleGain', { data: [{ id: 1 }] }, true],
    ['msgUpdatePassCheckBonus', { bonus: { money: 5 } }, 'ItemPassCheckGain', { data: { bonus: { money: 5 } } }, false],
  ]

  it.each(popups)('%s opens in the lobby, and is lost in a battle or a search', async (name, body, module, params, inSettlement) => {
    // Sends the push once and closes what it has opened, so that an open popup can't hold back the
    // next step.
    const shows = async () => {
      await push(name, body)
      const openings = opened()
      openings.forEach(closePopup)
      return openings
    }
    MVCMgr.roomProxy.isMatching = true
    expect(await shows()).toEqual([])
    MVCMgr.roomProxy.isMatching = false
    GlobalValue.isInBattle = true
    expect(await shows()).toEqual([])
    // The battle flag is still set here, and the settlement flag has to outweigh it for the three
    // kinds of news that allow it.
    GlobalValue.isInSettlement = true
    expect(await shows()).toHaveLength(Number(inSettlement))
    GlobalValue.isInBattle = GlobalValue.isInSettlement = false
    // Exactly one popup opens, though the same push was also sent during the search and the
    // battle: those earlier ones don't come back.
    expect(await shows()).toMatchObject([[module, true, params]])
  })

  it('rewards are shown nine to a page, one page after the other, followed by a bought card', async () => {
    MVCMgr.inputCacheProxy.boxDot = 2
    // Neither this push, marked as a tip, nor the next one, with a role, a skin and an empty box
    // list, opens a page. The box dot keeps its 2, since no box was gained.
    await push('msgBonus', { money: 5, isTip: true })
    await push('msgBonus', { roleList: [{ id: 103 }], skinList: [{ id: 10102 }], boxs: [] })
    expect([opened(), MVCMgr.inputCacheProxy.boxDot]).toEqual([[], 2])

    // Nine items and one box make ten entries, so the pages hold 9 and 1. The card is pushed
    // before the first page is closed and has to wait for both.
    await push('msgBonus', { itemList: Array(9).fill({ id: 801, amount: 1 }), boxs: [{ id: 1, amount: 1 }] })
    await push('msgOpenMonthOrWeekLyCard', { channel: 2 })
    // Each round must find exactly one open page, and closing it lets the next one open. The
    // card's event must not be heard while a page is still up.
    for (const size of [9, 1]) {
      const pages = opened()
      expect(pages.map(([, , params]) => (params!.data as { itemList: ItemInfo[] }).itemList.length)).toEqual([size])
      expect(heard().map(([name]) => name)).not.toContain('BUY_MONTH_WEEK_SUCC')
      closePopup(pages[0])
    }
    expect(heard()).toEqual([['BUY_MONTH_WEEK_SUCC', { channel: 2 }]])
    // The lobby works the dot out anew, and there is a box.
    expect(MVCMgr.inputCacheProxy.boxDot).not.toBe(2)
  })

  it('hints wait in the same queue, and a hint without content is skipped', async () => {
    // The mocked hint never closes by itself. Its third argument is the ticket for its place in
    // the queue, and the next hint waits until that is given back.
    const hint = vi.spyOn(HintMgr.instance, 'showSkinHint').mockResolvedValue()
    await push('msgBonusRole', { roleID: 103 })
    await push('msgBonusSkin', {})
    await push('msgBonusSkin', { skinID: 10102, day: 7 })
    // Only the first hint has been shown: role 103 appears as skin 10301, with 0 for the missing
    // day. Skin 10102 is already in the list of new heads, although its own hint is still waiting.
    expect([hint.mock.calls, GlobalDefine.newHeadList]).toEqual([[[10301, 0, expect.any(Number)]], [10102]])
    delayProxy.delDelayNotice(hint.mock.calls[0][2])
    // One release is enough to reach skin 10102, so the push without a skin took no turn of its
    // own.
    expect(hint).toHaveBeenLastCalledWith(10102, 7, expect.any(Number))
  })

  it('a payment shows a message, and its rebate too while that activity runs, after a match if there is one', async () => {
    const data = { productID: 1, price: 6, buyID: 3 }
    ChannelFun.paySuc = vi.fn()
    // Each row spoils one condition of the activity: closed, not yet begun, already over. The
    // empty row leaves it running, between 2019 and 2999. PAY_SUCC is expected in all four rounds,
    // the rebate at the end.
    for (const row of [{ isOpen: 0 }, { startTime: '2998~1~1' }, { endTime: '2020~1~1' }, {}]) {
      setTables({ activity: [{ id: 24, activityID: 24, isOpen: 1, startTime: '2019~1~1', endTime: '2999~1~1', ...row }] })
      await push('msgPaySuc', data)
      expect(heard()).toContainEqual(['PAY_SUCC', { data }])
    }
    const [rebate] = opened()
    expect(rebate).toMatchObject(['RechargeRebate', true, { data }])
    closePopup(rebate)

    // A payment during a battle is put off, not dropped like the bonus popups above. Clearing the
    // flag alone opens nothing; the rebate appears when `endWaitForLobby` is called.
    GlobalValue.isInBattle = true
    await push('msgPaySuc', data)
    GlobalValue.isInBattle = false
    expect(opened()).toEqual([])
    endWaitForLobby()
    expect(opened()).toMatchObject([['RechargeRebate', true, { data }]])
    expect(ChannelFun.paySuc).toHaveBeenLastCalledWith(1, 6, 3)
  })

  it('news that waited behind another popup until a match began come after the match', async () => {
    // An empty handler takes the queue's turn and keeps it until its ticket is given back. It
    // stands for an open popup.
    const popup = delayProxy.addDelayHandler(() => {})
    await push('msgNobleLevelUp')
    GlobalValue.isInBattle = true
    // The noble news was pushed in the lobby, but its turn comes during the battle. It must
    // neither cover the battle nor get lost, unlike the same news pushed while a battle is on.
    delayProxy.delDelayNotice(popup)
    expect(opened()).toEqual([])
    GlobalValue.isInBattle = false
    endWaitForLobby()
    expect(opened()).toMatchObject([['VIP', true, { type: 1 }]])
  })

  it('the new season does not wait for the popups of the lobby, and does not cover a battle', async () => {
    // This handler is never released, so whatever waits in the lobby's queue stays there; the
    // season popup has to get past it.
    delayProxy.addDelayHandler(() => {})
    GlobalValue.isInBattle = true
    await push('MsgResetDan', { star: 2 })
    GlobalValue.isInBattle = false
    await push('MsgResetDan', { star: 3 })
    // Star 2 arrived during the battle and was dropped, so only star 3 is shown.
    expect(opened()).toMatchObject([['DanUpdate', false, { type: 3, data: { star: 3 } }]])
  })
})

it('a mail opens at once, but not into a battle; a match of the server takes the player out of the room', async () => {
  await push('MSG_OPEN_NEW_EMAIL', { emailRid: 'a' })
  // This test sets the flag in the user record, not the one in `GlobalValue` that the popup tests
  // use. The mail stays closed and its id is kept in `serverOpenMailRid`.
  user.isInBattle = true
  await push('MSG_OPEN_NEW_EMAIL', { emailRid: 'b' })
  user.isInBattle = false
  expect([opened(), mailProxy.serverOpenMailRid]).toEqual([[['Mail', false, { openRid: 'a' }]], 'b'])

  // With room id 0 the player is in no room and no exit request may go out; with 5 it must. The
  // waiting popup opens in both cases.
  for (const roomId of [0, 5]) {
    MVCMgr.roomProxy.roomId = roomId
    await push('MSG_MATCH_WAIT', { time: 9 })
    expect(sent().some(([route]) => route.endsWith('exitTeamRoom'))).toBe(roomId > 0)
    expect(opened()[0]).toEqual(['MsgMatchWait', true, { time: 9 }])
  }
})

describe('game managers', () => {
  it('a warning stays until it is answered, also when the room closes or a match begins', async () => {
    await push('msgWarning', { reason: '挂机' })
    // Both ways of clearing alerts in bulk have to leave the warning standing.
    GameTextTipsMgr.getInstance().clearAllAlert()
    GameTextTipsMgr.getInstance().closeFrameTimeoutAlert()
    await tester.reads('受到系统警告')
    // The button is tapped while the root takes no touches, and the warning has to close all the
    // same. The root is unlocked again before the wait, so that it isn't left locked.
    FuiRoot.inst.touchable = false
    await tester.tap('sureBtn')
    FuiRoot.inst.touchable = true
    await tester.until(() => !tester.sees('sureBtn'))
  })

  it('a gag shows its notice; in a battle its end is only a toast', async () => {
    await push('msgGag', { gagEndTime: -1 })
    expect(opened()).toEqual([['GmModule', false, { userInfo: user, type: 5, subIdx: 2 }]])
    expect(heard()).toContainEqual(['USER_GAG', undefined])
    GlobalValue.isInBattle = true
    await push('msgGag', { gagEndTime: 0 })
    // The toast is the first line of the alert used in the lobby, without the reminder about the
    // rules, and no button may be on the screen.
    expect([toasts(), tester.sees('sureBtn')]).toEqual([['您的账号已解除禁言'], false])
  })

  it('chat lines are hidden one by one or all of a player', async () => {
    const line = (userID: number, createTime?: number) => ({ userID, createTime, content: '' }) as unknown as ChatMessage
    // The first four lines go to the room and the fifth to the world channel. The fourth has no
    // time, and the third is another player's.
    const lines = [line(1001, 5), line(1001, 6), line(1002, 5), line(1001), line(1001, 5)]
    chatingProxy.roomDataList.push(...lines.slice(0, 4))
    chatingProxy.worldDataList.push(lines[4])
    const hidden = async (body: object) => {
      await push('msgGMChat', { ids: ['1001'], ...body })
      return lines.map(({ hide }) => hide ?? '-').join('')
    }
    // Player, channel and time must all match, so just the first line is marked. The fifth has the
    // same player and time but is in the other channel. The push sends ids and times as strings
    // while the lines hold numbers.
    expect(await hidden({ types: ['3'], times: ['5'], flag: '2' })).toBe('2----')
    expect(heard().map(([name]) => name)).toEqual(expect.arrayContaining(['CHATING_WORLD_CHAT', 'CHATING_ROOM_CHAT', 'CHATING_PRIVATE_CHAT']))
    // An unknown flag changes nothing, not even the line that is already marked.
    expect(await hidden({ flag: '9' })).toBe('2----')
    // Without types and times this flag reaches the player's lines in both channels and resets the
    // first from 2 to 0. The line without a time is left alone.
    expect(await hidden({ flag: '3' })).toBe('00--0')
  })
})

it('a popup whose module fails to load doesn’t block any of the three queues', async () => {
  // The tests so far ran with `openModule` mocked. The real one is needed here, because only it
  // can fail to load a module.
  openModule.mockRestore()
  const reached: string[] = []
  // In each queue the handler behind the popup runs only if the failed opening gives its turn
  // back. Loading fails asynchronously, hence the wait for all three.
  for (const queue of ['STATE_NORMAL', 'STATE_LOGIN', 'STATE_SETTLEMENT'] as const) {
    delayProxy.addDelayHandler((delayCookie) => ModuleMgr.openModule('NoSuchModule', true, { delayCookie }), null, queue)
    delayProxy.addDelayHandler(() => reached.push(queue), null, queue)
  }
  await tester.until(() => reached.length === 3)
  expect(ModuleMgr.moduleIsOpening('NoSuchModule')).toBe(false)
})
