/*
 * Plays the server's part for the chat: `stage.push` delivers messages the client didn't ask for,
 * `stage.answer` replies to a waiting request, and the tests then compare the proxy's lists,
 * counters and events. `stage.asked` shows requests that still wait for their answer. Calls that
 * depend on a reply are therefore started without `await`, answered, and only then awaited; the
 * other order would wait for ever. Timing matters throughout, because many cases turn on what
 * arrives between a request and its answer. The groups cover public channels, win streaks, private
 * conversations and small circles.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { LOST, ME, NO, Stage } from '#app/social/testing'
import { above } from '#common/above'
import { ChatContentType, ChatingType, DISPLAY_TYPE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { IFriendWinningStreak } from '#models/vo/chat'
import { parseMarkup } from '#platform/ui/text/markup'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { isNotice } from '#session/rules/notices'
import { shownGrades } from '#widgets/features/social/players'

const stage = new Stage()
/**
 * Read from MVCMgr at each use, so that a test works on the proxy held there at that moment and
 * not on one captured when the module was loaded.
 */
const chat = () => MVCMgr.chatingProxy
const handler = ChatHandler.instance
const contents = (lines: readonly { content: string }[]) => lines.map((line) => line.content)
const ids = (users: Iterable<{ userID: string }>) => [...users].map(({ userID }) => userID)

describe('public channels', () => {
  // Both channels run through the same steps, which keeps their limit and their counting alike.
  test.each([
    ['msgWorldChat', ChatingType.WorldChannel, 'worldDataList', 'worldNewCount'],
    ['msgRoomChat', ChatingType.RoomChannel, 'roomDataList', 'roomNewCount'],
  ] as const)('%s keeps the last 50 and counts what comes while its tab is hidden', async (push, tab, list, count) => {
    for (let line = 1; line <= 51; line++) {
      if (line === 4) chat().tabType = tab
      await stage.push(push, { content: `${line}` })
    }
    expect([chat()[list].length, chat()[list][0].content, chat()[count], stage.heard().length]).toEqual([50, '2', 3, 51])
  })

  test('switching the chat off takes what players have typed and leaves calls and notices', async () => {
    // A missing chatType counts as typed by a player, just like 0. Only the types 1 and 2 survive
    // the deletion below.
    for (const chatType of [undefined, 0, 1, 2]) await stage.push('msgWorldChat', { content: `${chatType}`, chatType })
    await stage.push('msgRoomChat', { content: '房间' })
    chat().delAllChat()
    expect([contents(chat().worldDataList), chat().roomDataList, chat().worldNewCount]).toEqual([['1', '2'], [], 0])
  })

  test('friends can say the same one after another; a repeat is one within 3 s, and the eighth within 40 s brings a gag', async () => {
    // `ago` is in seconds before the stage's present time, so the windows of 3 s and 40 s can be
    // tested without waiting.
    const say = (push: string, content: string, ago: number) => stage.push(push, { content, createTime: stage.seconds - ago })
    // Of these lines, the one 42 s old lies outside the window of 40 s. The other five and the two
    // from the world channel make seven, so both channels count together and the limit isn't
    // reached yet.
    for (const ago of [42, 28, 24, 20, 16, 12]) await say('msgRoomChat', '晚安', ago)
    for (const ago of [8, 4]) await say('msgWorldChat', '晚安', ago)
    await say('msgWorldChat', '早', 2)
    // '晚安' was last said 4 s ago and is no repeat; '早' was said 2 s ago and is one. Nothing has
    // been asked of the server up to here.
    expect([chat().checkRepeat('晚安'), chat().checkRepeat('早'), chat().checkGag('晚安'), stage.asked]).toEqual([false, true, false, []])
    // This is the eighth line within 40 s. The next check reports it and also sends the request
    // for the gag, so `checkGag` is more than a query.
    await say('msgRoomChat', '晚安', 0)
    expect([chat().checkGag('晚安'), stage.asked]).toEqual([true, [['WispwoldArea.chatHandler.gagUser', { min: 1, gagReason: '重复发言' }]]])
  })

  // The reasons are tried in the order credit, number of matches, stars. Without minStarIDType the
  // mode chooses the ladder: mode 5 is measured by the free grade, mode 1 by the ranked one. An
  // explicit minStarIDType of 1 wins over the mode, so mode 5 then gives the ranked message.
  test.each([
    [{}, { mode: 2, camp: 1, minStarID: 3 }, undefined],
    [{}, { mode: 5, camp: 2, minStarID: 3 }, '自由赛等级不符合要求，无法加入'],
    [{}, { mode: 5, camp: 2, minStarID: 3, minStarIDType: 1 }, '段位赛段位不符合要求，无法加入'],
    [{}, { mode: 1, camp: 2, minStarID: 3 }, '段位赛段位不符合要求，无法加入'],
    [{ creditScore: 59 }, { mode: 2, camp: 1, minStarID: 1 }, '你的信誉分<60分，无法组队'],
    [{ modeData: {} }, { mode: 2, camp: 1, minStarID: 1 }, '完成3局比赛后,才能组队参与'],
  ])("a player with %j and the call %j; he isn't offered his own", async (user, call, errMsg) => {
    Object.assign(GlobalValue.userInfo, user)
    // The same call comes from '9' and from the player. If he may join, one valid call remains,
    // that of '9'; if something speaks against it, neither is offered.
    for (const userID of ['9', ME]) await stage.push('msgWorldChat', { userID, content: '来', chatType: 1, ...call })
    expect([chat().checkCanConvene(call).errMsg, chat().getValidConveneList().length]).toEqual([errMsg, errMsg ? 0 : 1])
  })

  test('a red packet that is used up says so wherever it stands', () => {
    // Paper 1 is listed twice on purpose: an update that stopped at the first match would leave
    // the third entry open.
    for (const paperID of [1, 2, 1]) chat().updateRedPaper({ paperID, canGrap: true } as never)
    stage.forget()
    // Paper 3 isn't in the list. The two updates together raise a single event, and the counter of
    // new papers keeps its 3.
    for (const paperID of [1, 3]) chat().updateGrabStatus({ paperID, canGrap: false })
    expect([chat().giftDataList.map((paper) => paper.canGrap), chat().giftNewCount]).toEqual([[false, true, false], 3])
    expect(stage.heardNames()).toEqual(['CHATING_GIFT_STATUS'])
  })
})

describe('win streaks', () => {
  const streak = (id: number, cntStreak: number, userName = '阿岳'): IFriendWinningStreak => ({ userID: `${id}`, userName, camp: 1, cntStreak })

  test('the last 100 are kept, all are counted, and the first of the longest is told once', async () => {
    // Ids 0 to 117 have a streak of 3, while 118 and 119 share the longest, 9. The tie shows that
    // the earlier one, 118, is announced in the world channel.
    const many = Array.from({ length: 120 }, (_, id) => streak(id, id < 118 ? 3 : 9))
    expect(chat().addFriendWinningStreak(many, true)).toBe(120)
    // The counter covers all 120 although the list is cut to 100, so it can't be derived from the
    // list's length.
    expect([chat().friendWinningList.length, chat().winNewCount, ids(chat().worldDataList as never)]).toEqual([100, 120, ['118']])
    stage.forget()
    const again = handler.friendWinningStreak(true)
    // These five are known already. The result is 0 new streaks and no event, and the marks of the
    // first load are gone.
    await stage.answer({ list: many.slice(-5) })
    expect([await again, stage.heard(), chat().friendWinningList.some((one) => one.isNew)]).toEqual([0, [], false])
  })

  test('brackets in a name are no markup', () => {
    chat().addFriendWinningStreak([streak(1, 4, '[size=99]大[/color]')], true)
    // Spans without text are turned into empty strings, so the comparison sees just what can be
    // read. The 4 wins of the streak are told as a try for the fifth.
    const shown = parseMarkup(chat().worldDataList[0].content).map((span) => ('text' in span ? span.text : ''))
    expect(shown.join('')).toBe('好友[size=99]大[/color]正挑战5连胜 [查看]')
  })
})

describe('private conversations', () => {
  // The time is fixed at 50, so the same content from the same sender passes for one line
  // delivered twice. The name differs from the one in `details`, which shows whether a line has
  // updated the card.
  const line = (sendId: string, content: string, recvId = ME) => stage.push('FRIEND_NEW_CHAT', { sendId, recvId, content, createTime: 50, userName: '新名字' })
  const details = () => stage.answer({ code: 0, userInfo: { userName: '旧名字', avatar: 'a' } })
  const summary = () => chat().chatUserList.map(({ userDetails, unreadNum, record }) => [userDetails.userID, unreadNum, contents(record)])
  const hints = () => vi.mocked(above.HintMgr!.instance.showChatHint).mock.calls.length

  beforeEach(() => {
    // The mock keeps real hints from being shown and records the calls that `hints` counts.
    vi.spyOn(above.HintMgr!.instance, 'showChatHint').mockImplementation(vi.fn())
  })

  test('two quick lines of a stranger make one conversation, and one that comes twice stands there once', async () => {
    for (const content of ['在吗', '在吗？', '在吗']) await line('9', content)
    // No conversation exists until the first answer, so each of the three lines has asked for the
    // sender's details. The first answer creates the entry; `create` looks again after its wait
    // and hands the later ones the same entry.
    for (const _ of [1, 2, 3]) await details()
    expect([summary(), chat().selectedChatUserId, hints()]).toEqual([[['9', 2, ['在吗', '在吗？']]], '9', 2])
    expect(stage.heardNames().slice(0, 2)).toEqual(['CHATING_PRIVATE_CHAT', 'CHATING_UNREADNUM_CHANGE'])
  })

  test('after a match, a hint tells once of the last line that came meanwhile, unless its conversation has been opened', async () => {
    for (const sender of ['8', '9']) {
      GlobalValue.isInBattle = true
      await line(sender, '在吗')
      await details()
      // During the match this call must show nothing and must not use up the hint either, since it
      // is still due afterwards.
      chat().tellOfLine()
      GlobalValue.isInBattle = false
      // Opening the conversation with '8' settles its line. In the second round, the check for 0
      // hints also covers the call that ended the first, so '8' got none.
      if (sender === '8') chat().setSelectChatUserId('8')
      if (sender === '8') await stage.answer({ list: [] })
      expect(hints()).toBe(0)
      chat().tellOfLine()
    }
    // A further call changes nothing: the hint for '9' has been given and is not repeated.
    chat().tellOfLine()
    expect(vi.mocked(above.HintMgr!.instance.showChatHint).mock.calls).toMatchObject([[{ userDetails: { userID: '9' } }]])
  })

  test.each([UIDefine.MsgMatchWait, UIDefine.RoleSkillVideo])('brings no hint above %s, below which the chat would open', async (screen) => {
    // Only the screen under test counts as open. The line is still stored and counted as unread;
    // just the hint is held back.
    vi.spyOn(ModuleMgr, 'moduleIsOpen').mockImplementation((id) => id === screen)
    await line('9', '在吗')
    await details()
    expect([summary(), hints()]).toEqual([[['9', 1, ['在吗']]], 0])
  })

  test("what a sender's client says of a line makes it no notice, and has no picture fetched from a host of his own", async () => {
    // The address begins with the accepted host name but belongs to another domain, so a
    // comparison of beginnings would let it pass. The card's picture 'a' takes its place, while a
    // relative path and a subdomain of the accepted host are kept.
    const spy = 'https://wispwold.example.com.spy.example/1.png'
    const says = (avatar: string) => stage.push('FRIEND_NEW_CHAT', { sendId: '9', recvId: ME, content: '[b]', chatType: ChatContentType.NOTICE, avatar })
    await says(spy)
    await details()
    for (const avatar of [spy, '/avatar?skin=10101', 'https://res.wispwold.example.com/2.png']) await says(avatar)
    const { record } = chat().findChatUserList('9')!
    expect(record.map(({ avatar }) => avatar)).toEqual(['a', 'a', '/avatar?skin=10101', 'https://res.wispwold.example.com/2.png'])
    expect(record.some(isNotice)).toBe(false)
    // Invitations carry a picture as well and follow the same rule, again after asking for the
    // sender's details.
    await stage.push('MSG_INVITE', { sendId: '9', roomID: 1, avatar: spy })
    await details()
    expect(MVCMgr.inviteProxy.getInviteList()[0].avatar).toBe('a')
    // Empties the invitation list, which belongs to another proxy, for the tests that follow.
    MVCMgr.inviteProxy.clearInviteMsg()
  })

  test('only lines beside the conversation on screen are unread, and none of them brings a hint', async () => {
    chat().tabType = ChatingType.PrivateChannel
    for (const other of ['8', '9']) {
      // Lines of the player himself start conversations with their receivers. '8' comes first and
      // is the one on screen; '9' is put in front of it in the list without taking its place.
      await line(ME, '你好', other)
      await details()
    }
    await line('8', '好')
    expect(chat().isChatingMsg).toBe(true)
    await line('9', '嗯')
    expect(summary()).toEqual([
      ['9', 1, ['你好', '嗯']],
      ['8', 0, ['你好', '好']],
    ])
    expect([chat().isChatingMsg, chat().findChatUserList('9')?.userDetails.userName, hints()]).toEqual([false, '新名字', 0])
  })

  test('congratulations from the tab of win streaks mark the conversation for their sender', async () => {
    await line('9', '连胜了')
    await details()
    chat().setSelectChatUserId('9')
    chat().tabType = ChatingType.WinChannel
    // The conversation is selected, but another tab is in front. The player's own line is what
    // marks it, with one unread for the two lines in the record.
    await line(ME, '恭喜', '9')
    expect(summary()).toEqual([['9', 1, ['连胜了', '恭喜']]])
  })

  test('offline lines are found although somebody has written first, and one failure spoils no other sender', async () => {
    await line('5', '先到')
    await details()
    void FriendHandler.instance.getUnreadMsgNum()
    // The senders are handled one after another, so each answer below must be given before the
    // next sender is asked for. The refusal for '404' skips only that one.
    await stage.answer({ list: ['7001', '404', '8'].map((sendId) => ({ sendId, num: 2 })) })
    await details()
    await stage.answer(NO)
    await details()
    // Each new conversation goes to the front, which puts the last sender, '8', first. The count
    // is 2 + 2 for the fetched senders and 1 for the line of '5'.
    expect([ids(chat().chatUserList.map((entry) => entry.userDetails)), chat().privateNewCount]).toEqual([['8', '7001', '5'], 5])
  })

  test('they are fetched when the conversation is looked at, again after a failure, and stand in the order of time', async () => {
    void chat().updateUnreadMsg([{ sendId: '9', num: 2 }])
    await details()
    await line('9', '三')
    void chat().getRecordDataList()
    // A lost request leaves the messages marked as waiting, so the next look at the record asks
    // for them again.
    await stage.answer(LOST)
    const records = chat().getRecordDataList()
    expect(stage.asked).toEqual([['friend.friendHandler.getUnreadMsgList', { sendId: '9' }]])
    // The pushed line is among them if the connection was lost soon after it.
    const missed = [20, 10].map((createTime) => ({ content: `${createTime}`, createTime }))
    // '三' was pushed before and is dropped from the reply as a duplicate. The other two come in
    // the wrong order and are sorted by their time.
    await stage.answer({ sender: { userID: '9' }, list: [...missed, { content: '三', createTime: 50 }] })
    expect([contents(await records), chat().privateNewCount]).toEqual([['10', '20', '三'], 0])
    expect((await records)[0]).toMatchObject({ sendId: '9', recvId: ME, hide: 0 })
  })

  test('after a reconnect, the server keeps missed lines until they are read; one that had just arrived isn’t counted again', async () => {
    await line('9', '三')
    await details()
    // The entry already has 1 unread and the server reports 2. The larger number is taken, not the
    // sum, because '三' may be among those 2; with '五' that makes 3 and not 4.
    void chat().updateUnreadMsg([{ sendId: '9', num: 2 }])
    await line('9', '五')
    expect([chat().privateNewCount, stage.asked]).toEqual([3, []])
    const records = chat().getRecordDataList()
    // All the lines have the same second. '三' is a duplicate, and '四' is put at the front before
    // sorting; as the sort is stable, it stays ahead of the pushed lines.
    await stage.answer({ list: ['三', '四'].map((content) => ({ content, createTime: 50 })) })
    expect([contents(await records), chat().privateNewCount]).toEqual([['四', '三', '五'], 0])
  })

  test('stars without a ladder are of free matches, those of a line and those of the sender’s card, which fetched lines have', async () => {
    void chat().updateUnreadMsg([{ sendId: '9', num: 1 }])
    // The card names the ranked ladder but has no modeData, so `ladderOf` counts its stars as
    // those of free matches.
    await stage.answer({ code: 0, userInfo: { displayType: DISPLAY_TYPE.dan, humanStar: 7, ghostStar: 3 } })
    // The 40 stars belong to this line alone. `updateSender` copies the name, sex and pictures but
    // no stars, so the fetched line still gets the card's 7.
    await stage.push('FRIEND_NEW_CHAT', { sendId: '9', recvId: ME, content: '二', createTime: 50, humanStar: 40 })
    const records = chat().getRecordDataList()
    await stage.answer({ sender: { userID: '9' }, list: [{ content: '一', createTime: 1 }] })
    expect((await records).map(shownGrades)).toMatchObject([
      { displayType: DISPLAY_TYPE.free, humanStar: 7, ghostStar: 3 },
      { displayType: DISPLAY_TYPE.free, humanStar: 40 },
    ])
  })

  test('who opens another conversation while lines are fetched stays there', async () => {
    void chat().updateUnreadMsg([{ sendId: '9', num: 2 }])
    await details()
    await line('8', '好')
    await details()
    chat().setSelectChatUserId('9')
    const records = chat().getRecordDataList()
    chat().setSelectChatUserId('8')
    // '三' comes after the player has gone over to '8', so it stays unread. The late reply fills
    // the record of '9' but must neither reset that count nor change the selection.
    await line('9', '三')
    await stage.answer({ list: [{ content: '一', createTime: 1 }] })
    expect([contents(await records), chat().selectedChatUserId, chat().privateNewCount]).toEqual([['一', '三'], '8', 1])
  })

  test('a line goes to the selected player, with the stars of the free mode', async () => {
    const done = vi.fn()
    await chat().sendPrivateChat('喂', done)
    expect([stage.happened(), stage.asked]).toEqual([['toast 请选择一个聊天对象'], []])
    chat().setSelectChatUserId('9')
    void chat().sendPrivateChat('喂', done)
    expect(stage.asked).toMatchObject([['friend.friendHandler.chat', { sendId: ME, recvId: '9', content: '喂', logChat: '喂', humanStar: 22 }]])
    await stage.answer({ ...NO, result: '喂' })
    // The callback runs on both failures: with 1 alone when nobody is selected, and with the code,
    // the reason and the returned text when the server refuses.
    expect([done.mock.calls, stage.happened()]).toEqual([[[1], [1, '不行', '喂']], ['toast 不行']])
  })
})

describe('small circles', () => {
  // `createTime` and `more` belong to the player's own membership, not to the circle: the order of
  // the circles and the tips depend on them.
  const circle = (circleID: number, leaderUserID: string, createTime: number, more = {}) => ({
    circleID,
    leaderUserID,
    users: { [ME]: { userID: ME, createTime, ...more }, 3: { userID: '3' } },
  })

  beforeEach(async () => {
    // The player joined his own circle last, at 99, yet it must come first; the others follow by
    // 10 and 30. Circle 2 has its tips switched off.
    for (const record of [circle(1, '8', 30), circle(2, '9', 10, { tipFlag: 0 }), circle(3, ME, 99)]) await stage.push('msgSmallCircleEnter', record)
    stage.forget()
  })

  test('the own one comes first; members come and go', async () => {
    expect(chat().myJoinCircleInfoList.map((one) => one.circleID)).toEqual([3, 2, 1])
    chat().curCircleInfo = chat().getCircleInfoByID(1)
    handler.kickSmallCircle(3, '3', ME)
    await stage.answer({ code: 0 })
    // This update names no users, so the count of 1 also shows that the members known before are
    // kept.
    await stage.push('msgSmallCircleUpdate', { circleID: 3, leaderUserID: ME, num: 1 })
    await stage.push('msgSmallCircleLeave', { circleID: 1, leaderUserID: '8' })
    expect([chat().myCircleInfo?.userNum, chat().myCircleInfo?.num, chat().getCircleInfoByID(1), chat().curCircleInfo]).toEqual([1, 1, undefined, undefined])
    expect(stage.heardNames()).toEqual(['KICK_MEMBER_SMALL_CIRCLE', 'UPDATE_SMALL_CIRCLE', 'LEAVE_SMALL_CIRCLE_DATA'])
  })

  // Circle 2 is never counted, as its tipFlag is 0. On the circles' tab the button shows 0, and
  // the circle on screen gathers no count. With that tab open but no circle chosen, no circle
  // gathers any.
  test.each([
    [-1, undefined, 2, [1, 0, 1]],
    [ChatingType.LittleCircle, 1, 0, [0, 0, 1]],
    [ChatingType.LittleCircle, undefined, 0, [0, 0, 0]],
  ] as const)('on tab %i with circle %s shown, lines of circles that tip are counted', async (tab, shown, onButton, counts) => {
    chat().tabType = tab
    chat().curCircleInfo = shown && chat().getCircleInfoByID(shown)
    for (const circleID of [1, 2, 3]) await stage.push('msgSmallCircleChat', { circleID, content: '嗨' })
    expect([chat().littleCircleBtnRedCount, [1, 2, 3].map((id) => chat().getLittleCircleRedNumByID(id))]).toEqual([onButton, counts])
  })

  test('a line can come before the login has told who the player is', async () => {
    const { userInfo } = GlobalValue
    Object.assign(GlobalValue, { userInfo: undefined })
    await stage.push('msgSmallCircleChat', { circleID: 1, content: '早' })
    // The player's data is put back before the checks, so a failing one doesn't leave later tests
    // without it.
    GlobalValue.userInfo = userInfo
    expect([contents(chat().getCircleLines(1)), stage.heardNames()]).toEqual([['早'], ['SMALL_CIRCLE_CHAT']])
  })

  test('a circle keeps 100 lines, which go with its dissolution unless that is refused', async () => {
    chat().curCircleInfo = chat().myCircleInfo
    // These are 101 lines, from 0 to 100, so the limit of 100 drops exactly '0'.
    for (let line = 0; line <= 100; line++) chat().updateSmallCircleChat({ circleID: 3, content: `${line}` })
    expect(contents(await chat().getSmallCircleRecordList()).slice(0, 1)).toEqual(['1'])
    handler.dissolutionSmallCircle(3)
    await stage.answer(NO)
    expect(await chat().getSmallCircleRecordList()).toHaveLength(100)
    handler.dissolutionSmallCircle(3)
    await stage.answer({ code: 0 })
    expect(await chat().getSmallCircleRecordList()).toEqual([])
  })

  test('invitations are kept by circle and inviter until they are answered', async () => {
    const keys = () => chat().myReciveInviteList.map((one) => one.circleKey)
    await stage.push('msgSmallCircleInviteList', { data: { 4: { 8: { circleID: 4, userID: '8', createTime: 9 } } } })
    await stage.push('msgSmallCircleInvite', { circleID: 5, userID: '8', createTime: 2 })
    // A code other than 0 marks a failed invitation, which is not stored.
    await stage.push('msgSmallCircleInvite', { circleID: 6, userID: '8', code: 1 })
    handler.agreeInviteSmallCircle(5, '8')
    // A refused agreement keeps the invitation open, so it can still be answered. The order is by
    // time: 2 before 9.
    await stage.answer(NO)
    expect(keys()).toEqual(['5-8', '4-8'])
    handler.ignoreInviteSmallCircle(5, '8')
    await stage.answer({})
    expect(keys()).toEqual(['4-8'])
    // A later list adds to the stored invitations and doesn't replace them. This one has no time,
    // counts as 0 and so comes first.
    await stage.push('msgSmallCircleInviteList', { data: { 7: { 8: { circleID: 7, userID: '8' } } } })
    expect(keys()).toEqual(['7-8', '4-8'])
    handler.ignoreAllInviteSmallCircle()
    await stage.answer({})
    expect(keys()).toEqual([])
  })
})
