/*
 * Checks what the social handlers send, what players and models get back, and which note a push
 * turns into. A test calls a handler, compares stage.asked with the expected route and body, and
 * answers through stage.answer. It then reads the effects: stage.happened for toasts, stage.heard
 * for notes, stage.params for opened windows. The big table covers failures of the plain requests,
 * and the tests after it cover successes and special replies. A handler's promise can be awaited
 * only after its answer is given, and some tests move global state between the two.
 */
import { describe, expect, onTestFinished, test, vi } from 'vitest'
import { LOST, ME, NO, Stage } from '#app/social/testing'
import { above } from '#common/above'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { CommunityVideoHandler } from '#session/handlers/CommunityVideoHandler'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { InviteHandler } from '#session/handlers/InviteHandler'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { RankHandler } from '#session/handlers/RankHandler'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'
import { ServerLogicMediator } from '#session/ServerLogicMediator'
import { RankingConfig } from '#tables/readers/RankingConfig'

/**
 * Requests of all the handlers below arrive at this one stage, so its lists hold a test's effects
 * whichever handler caused them.
 */
const stage = new Stage()
const [match, chat, friend, invite] = [MatchHandler.instance, ChatHandler.instance, FriendHandler.instance, InviteHandler.instance]
const [tv, video, camp, rank] = [AudienceTvHandler.instance, CommunityVideoHandler.instance, TrainingCampHandler.instance, RankHandler.instance]

/** Which failures the player reads. */
const toasts = { none: [], refusal: ['toast 不行'], all: ['toast 不行', 'toast 网络异常'] }
/**
 * The last two members are the expected outcome: body is compared with the one that went out, and
 * shown picks the toasts due after a refusal and a lost connection. The operation is the last part
 * of the route and may differ from the method's name: chat.convene sends worldChat.
 */
type Case = [operation: string, send: () => unknown, body: object, shown: keyof typeof toasts]

/**
 * Goes into convene and is also the body expected of it, so the fields have to arrive unchanged.
 */
const call = { content: '来', chatType: 1, roomID: 4, mode: 2, camp: 1, curNum: 1, totalNum: 5, minStarID: 1 }
/** A callback that only hears of a success. */
const never = () => expect.unreachable()
/**
 * Spread into the bodies of circle requests, or used alone where the circle is all that is sent.
 */
const ofCircle = { circleID: 3 }

/**
 * Each key is the front of a route, and the test joins the operation to it with a dot, as in
 * WispwoldMatching.matchHandler.TeamRoomKick. One handler class may have several keys; tv has
 * four. The rows also pin values that a method adds itself, such as isBlackList 0, or microphone
 * for voice type 1 and loudspeaker for 2. In addRecommend, closeTo with -6 digits accepts a time
 * less than 500,000 away from 1.7685e9.
 */
const cases: Record<string, Case[]> = {
  'WispwoldArea.matchHandler': [
    ['canJoinRoom', () => match.canJoinRoom(4), { roomID: 4 }, 'none'],
    ['selectRole', () => match.selectRole(101, 10101), { roleID: 101, skinID: 10101 }, 'refusal'],
    ['selectItem', () => match.selectItem(), { itemList: [] }, 'none'],
    ['updatePingList', () => match.updatePingList([{ ip: 'a', ping: 9 }]), { pingList: [{ ip: 'a', ping: 9 }] }, 'refusal'],
    ['newPlayerAIScenarioFinish', () => match.newPlayerAIScenarioFinish(), {}, 'all'],
  ],
  'WispwoldMatching.matchHandler': [
    ['TeamRoomMatch', () => match.TeamRoomMatch(), {}, 'all'],
    ['TeamRoomPrepare', () => match.TeamRoomPrepare(), {}, 'none'],
    ['TeamRoomCancelPrepare', () => match.TeamRoomCancelPrepare(), {}, 'none'],
    ['TeamRoomKick', () => match.TeamRoomkick('9'), { userID: '9', isBlackList: 0 }, 'refusal'],
    ['roomEntereSeatsByPos', () => match.roomEntereSeatsByPos(2), { seatPos: 2 }, 'refusal'],
    ['audienceEnterGameSeat', () => match.audienceEnterGameSeat(2), { seatPos: 2 }, 'refusal'],
    ['roomEnterAudienceSeats', () => match.roomEnterAudienceSeats(), { roleType: 0 }, 'all'],
    ['getCommentatorsApplyList', () => match.getCommentatorsApplyList(), {}, 'all'],
    ['applyCommentator', () => match.applyCommentator(), {}, 'all'],
    ['agreeCommentator', () => match.agreeCommentator('9'), { agreeUserID: '9' }, 'all'],
    ['ignoreCommentator', () => match.ignoreCommentator('9'), { applyUserID: '9' }, 'all'],
    ['cleanCommentatorsApplyList', () => match.cleanCommentatorsApplyList(), {}, 'all'],
    ['addAI', () => match.cmdAddAI(2, 3), { pos: 2, aiLevel: 3 }, 'refusal'],
    ['changeAILevel', () => match.changeAILevel(2, 3), { pos: 2, aiLevel: 3 }, 'refusal'],
    ['selectMapID', () => match.selectMapID(6), { mapID: 6 }, 'all'],
    ['changeVoiceStatus', () => match.changeVoiceStatus(1, 3), { voiceType: 'microphone', status: 3 }, 'refusal'],
    ['changeVoiceStatus', () => match.changeVoiceStatus(2, 1), { voiceType: 'loudspeaker', status: 1 }, 'refusal'],
  ],
  'WispwoldArea.chatHandler': [
    ['worldChat', () => chat.worldChat('嗨'), { content: '嗨', type: 1, logChat: '嗨' }, 'none'],
    ['worldChat', () => chat.convene(call), call, 'all'],
    ['worldChat', () => chat.shareWorldChat({ content: '看', shareType: 1 }), { content: '看', shareType: 1 }, 'all'],
    ['roomChat', () => chat.roomChat('嗨'), { content: '嗨', logChat: '嗨' }, 'none'],
    ['friendWinningStreak', () => chat.friendWinningStreak(true), {}, 'all'],
    ['giftChat', () => chat.giftChat(), {}, 'none'],
  ],
  'WispwoldArea.areaSmallCircleHandler': [
    ['getSmallCircleList', () => chat.getSmallCircleList(), {}, 'none'],
    ['createSmallCircle', () => chat.createSmallCircle(), {}, 'all'],
    ['enterSmallCircle', () => chat.enterSmallCircle(3, '9'), ofCircle, 'all'],
    ['leaveSmallCircle', () => chat.leaveSmallCircle(3), ofCircle, 'none'],
    ['kickSmallCircle', () => chat.kickSmallCircle(3, '9', ME), { ...ofCircle, beKickUserID: '9' }, 'all'],
    ['invite', () => chat.inviteSmallCircle(3, '9'), { ...ofCircle, beInviteUserID: '9' }, 'none'],
    ['agreeInvite', () => chat.agreeInviteSmallCircle(3, '9'), { ...ofCircle, inviteUserID: '9' }, 'all'],
    ['ignoreInvite', () => chat.ignoreInviteSmallCircle(3, '9'), { ...ofCircle, inviteUserID: '9' }, 'all'],
    ['ignoreAllInvite', () => chat.ignoreAllInviteSmallCircle(), {}, 'all'],
    ['getSmallCircleChangeList', () => chat.getSmallCircleChangeList(3), ofCircle, 'all'],
    ['getSmallCircleInviteList', () => chat.getSmallCircleInviteList(), {}, 'none'],
    ['getSmallCircleDetail', () => chat.getSmallCircleDetail(3), ofCircle, 'all'],
    ['chat', () => chat.circleChat(3, '嗨'), { ...ofCircle, content: '嗨' }, 'none'],
    ['tipFlag', () => chat.tipFlag(3, 0), { ...ofCircle, tipType: 0 }, 'none'],
  ],
  'WispwoldArea.inviteHandler': [
    ['getInviteUsers', () => invite.getInviteUsers(), {}, 'all'],
    ['getInviteUsersByNearby', () => invite.getInviteUsersByNearby(), {}, 'all'],
  ],
  'friend.friendHandler': [
    ['getFollow', () => friend.getFollow(), {}, 'none'],
    ['addFollow', () => friend.addFollow('9'), { fuserID: '9' }, 'all'],
    ['getBlack', () => friend.getBlack(), {}, 'none'],
    ['addBlack', () => friend.addBlack('9'), { fuserID: '9' }, 'all'],
    ['delBlack', () => friend.delBlack('9'), { fuserID: '9' }, 'none'],
    ['getFansByPage', () => friend.getFansByPage(2), { page: 2 }, 'none'],
    ['delFans', () => friend.delFans('9'), { fuserID: '9' }, 'none'],
    ['getRecommendList', () => friend.getRecommendList(), {}, 'none'],
    ['clearRecommendList', () => friend.clearRecommendList(), {}, 'none'],
    ['delRecommend', () => friend.delRecommend('9'), { targetId: '9' }, 'none'],
    ['addRecommend', () => friend.addRecommend('9', 2), { targetId: '9', count: 2, time: expect.closeTo(1.7685e9, -6) }, 'none'],
    [
      'invite',
      () => friend.invite('9', 1, 4, 12, 2),
      expect.objectContaining({ recvId: '9', roomID: 4, activityID: 12, displayType: 1, humanStar: 11 }),
      'none',
    ],
  ],
  'WispwoldArea.audienceHandler': [
    ['audienceTV', () => tv.cmdAudienceTV('refresh', 'ghost'), { oper: 'refresh', channel: 'ghost' }, 'none'],
    ['audienceTVpropelling', () => tv.cmdAudienceTVpropelling(1), { propelling: 1 }, 'none'],
  ],
  'WispwoldArea.audienceTVHandler': [['enterAudienceTVRoom', () => tv.enterRoom('9', 4, never), { entryType: 4, audienceUserID: '9' }, 'none']],
  'WispwoldArea.audienceBattleHandler': [['exitAudience', () => tv.exitAudience(), {}, 'none']],
  'audienceTV.audienceTVHandler': [
    ['getVideoUrl', () => tv.getVideoUrl(5, '9', 'm', never), { videoId: 5, userID: '9', matchServerID: 'm' }, 'none'],
    ['getRoomInfo', () => tv.getRoomInfo(), {}, 'none'],
    ['switchChannel', () => tv.switchChannel('9'), { audienceUserID: '9' }, 'none'],
    ['roomChat', () => tv.roomChat('好'), { content: '好', nowPidraw: '', userName: '小林' }, 'refusal'],
    ['sendGift', () => tv.sendGift(1, '9', 3, 2), { receiveUserID: '9', giftID: 1, num: 3, type: 2 }, 'none'],
  ],
  'WispwoldArea.areaCommunityVideoHandler': [
    ['videoPage', () => video.videoPage(5), { videoID: 5 }, 'none'],
    ['videoInfo', () => video.videoInfo(5), { videoID: 5 }, 'none'],
    ['chat', () => video.chat(5, '好', 61), { videoID: 5, content: '好', videoTime: 61 }, 'none'],
    ['clrNew', () => video.clrNew(), {}, 'none'],
    ['reset', () => video.reset(), {}, 'none'],
  ],
  'communityVideo.communityVideoHandler': [
    ['contentList', () => video.contentList(5, 1), { videoID: 5, timeIndex: 1 }, 'none'],
    ['close', () => video.close(), {}, 'none'],
    ['addGift', () => video.addGift(5), { videoID: 5 }, 'none'],
  ],
  'WispwoldArea.trainingCampHandler': [
    ['openTrainingCamp', () => camp.checkTrainingStatus(never), {}, 'none'],
    ['getTrainingList', () => camp.getTrainingList(), {}, 'none'],
    ['trainingSpeedUp', () => camp.trainingSpeedUp(2, never), { speedUpType: 2 }, 'all'],
    ['refreshTraining', () => camp.refreshTraining(3), { optionId: 3 }, 'none'],
    ['finishTraining', () => camp.finishTraining(never), {}, 'all'],
    ['finishTrainingTask', () => camp.finishTrainingTask(2), { taskId: 2 }, 'all'],
    ['updateTrainingTime', () => camp.updateTrainingTime(), {}, 'none'],
  ],
  'ranking.rankingHandler': [
    ['getLastRanking', () => rank.getLastRanking('16'), { rankName: '16' }, 'all'],
    ['flauntRanking', () => rank.flauntRanking('16'), { rankName: '16' }, 'all'],
    ['getTopRankingUserInfo', () => rank.getTopRankingUserInfo('16'), { rankName: '16' }, 'all'],
    ['addRankingTest', () => rank.addRankingTest('16'), { rankingName: '16' }, 'all'],
  ],
}

// Object.entries gives pairs of route and rows, so each route gets its own block. The inner
// test.each spreads a row over the four parameters, and the title prints just the first.
describe.each(Object.entries(cases))('%s', (handler, list) => {
  test.each(list)('%s goes out as it should, and a failure changes no model', async (operation, send, body, shown) => {
    // NO is a refusal with code 1 and the text 不行, LOST a failed connection. The toasts are
    // expected in this order, and a row marked refusal stays silent for the second.
    for (const failure of [NO, LOST]) {
      // Sent anew for the second failure. A handler that still thought itself busy after the
      // refusal would send nothing and fail the next comparison.
      send()
      // The whole list is compared, so an extra request would fail here. toEqual passes over keys
      // whose value is undefined, so a body that carries such a key still matches.
      expect(stage.asked).toEqual([[`${handler}.${operation}`, body]])
      await stage.answer(failure)
    }
    // The toasts of both rounds are read together, after the loop. The empty second list means
    // that neither failure sent a note.
    expect([stage.happened(), stage.heard()]).toEqual([toasts[shown], []])
  })
})

test('a line’s sender hears 0 alone, or why it was refused', async () => {
  const done = vi.fn()
  // The first reply has no code, which counts as 0, and its errMsg is withheld: done gets 0 and
  // nothing else. The second has code 1, so the text and the result follow as further arguments.
  for (const reply of [{ errMsg: '好了' }, { ...NO, result: '坏' }]) {
    chat.worldChat('坏话', done)
    await stage.answer(reply)
  }
  expect(done.mock.calls).toEqual([[0], [1, '不行', '坏']])
  // With 2 as its second argument, convene yields 1 without asking the server. The empty list also
  // shows that the two answered lines are no longer on it.
  expect([await chat.convene(call, 2), stage.asked]).toEqual([1, []])
})

test('a seat in the audience is confirmed', async () => {
  match.roomEnterAudienceSeats(2)
  // The reply carries no text, so the confirmation has to be the handler's own.
  await stage.answer({ code: 0 })
  expect(stage.happened()).toEqual(['toast 你成功进入了旁观者'])
})

test('a refused privacy flag is an alert', async () => {
  // The promise is kept and awaited at the end, because it can't settle before the answer below is
  // given.
  const code = friend.setFriendIndex(5, true)
  expect(stage.asked).toEqual([['WispwoldArea.playerHandler.setFriendIndex', { index: 5, value: true }]])
  await stage.answer(NO)
  await stage.client.tester.reads('不行')
  // The refusal still reaches the caller as code 1. The empty list shows that the alert replaces
  // the toast instead of joining it.
  expect([await code, stage.happened()]).toEqual([1, []])
})

test('candidates for an invitation have texts as ids', async () => {
  const reply = invite.getInviteUsers()
  // The server sends the number 12345 and the caller must get it as text. toEqual tells the two
  // apart, so an unconverted id would fail.
  await stage.answer({ inviteUsers: [{ userID: 12345 }] })
  expect((await reply).inviteUsers).toEqual([{ userID: '12345' }])
})

test('a page of a rank list is numbered, and shows the player as he is now', async () => {
  // Fixes the page size at 20, so that the expected ranks don't depend on the real table. Page 3
  // starts after 2 × 20 = 40 entries, which makes its two rows 41 and 42.
  vi.spyOn(RankingConfig.inst, 'getTypeData').mockReturnValue({ pageNum: 20 } as never)
  const page = rank.getRanking('16', 3)
  await stage.answer({ maxPage: 3, curPage: 3, ranklist: [{}, {}], info: { userName: '旧名字', last_score: 4, ranks: [42, 100] } })
  const ranklist = [{ ranking: 41 }, { ranking: 42 }]
  // The ranks [42, 100] come out as count and maxCount, and last_score moves up from info. The old
  // name gives way to the current one. toMatchObject ignores further fields of the page, but the
  // length of ranklist has to match.
  expect(await page).toMatchObject({ maxPage: 3, ranklist, last_score: 4, count: 42, maxCount: 100, info: { userName: '小林', userID: ME } })
})

describe('spectating', () => {
  test('the programme is sorted by streak, then by audience', async () => {
    tv.cmdAudienceTV('getNewUserList', 'hamburger')
    const shown = (winningStreakCnt: number, audienceNum: number) => ({ winningStreakCnt, audienceNum })
    // 9 leads with a streak of 5 despite its audience of 1. The others tie at 3, so their
    // audiences decide, 20 before 10. Integer keys are walked in ascending order, 4, 5, 9, so a
    // list left unsorted would fail.
    await stage.answer({ retList: { 4: shown(3, 10), 5: shown(3, 20), 9: shown(5, 1) } })
    // The keys of retList become userID texts, and headFrameID 1 is filled in, since the reply has
    // none.
    expect(stage.heard()).toMatchObject([
      ['AUDIENCE_TV', { channel: 'hamburger', userInfoList: ['9', '5', '4'].map((userID) => ({ userID, headFrameID: 1 })) }],
    ])
  })

  // Only the first row starts watching. Each of the others changes one of its three values, which
  // is enough to prevent it and to leave watchUserId null.
  test.each([
    ['u', false, 0, '9'],
    ['', false, 0, null],
    ['u', true, 0, null],
    ['u', false, 7, null],
  ])('the address %j while a record loads: %s, entering room %i', async (url, loadingRecord, roomId, watched) => {
    // The first row leaves watchUserId at '9'. Without a fresh start the later rows could not
    // expect null.
    GlobalValue.clearAudienceData()
    Object.assign(above, { RecordPlayer: { inst: { loadingRecord } } })
    onTestFinished(() => void Reflect.deleteProperty(above, 'RecordPlayer'))
    const watch = vi.fn()
    onTestFinished(() => void Object.assign(MVCMgr.roomProxy, { roomId: 0 }))
    const reply = tv.getVideoUrl(5, '9', 'm', watch)
    // The room is entered after the request went out and before its answer, so this covers a check
    // made when the reply arrives. A check at the time of sending would miss it.
    Object.assign(MVCMgr.roomProxy, { roomId })
    await stage.answer({ url })
    // The caller gets the reply in all rows, even when the address isn't watched. Only the call of
    // watch and the watched user differ.
    expect([await reply, watch.mock.calls, GlobalValue.watchUserId]).toEqual([{ url }, watched ? [[url]] : [], watched])
  })

  test('outside a room the player only reads his own line, as the server has left it', async () => {
    tv.roomChat('坏话')
    // Code 2 is not handled like the refusal with code 1, which the table expects as a toast
    // without a note. Here the line goes out under the player's own id and name, with the content
    // ** from the server in place of what he typed.
    await stage.answer({ code: 2, content: '**' })
    expect(stage.heard()).toEqual([['AUDIENCE_ROOM_CHAT', { userID: ME, userName: '小林', content: '**' }]])
  })

  test('a video is renewed in its place; a refusal replaces the list', async () => {
    void video.videoList()
    await stage.answer({ list: [{ id: 5, title: '旧', hot: 1 }] })
    // Holds the list's own object, not a copy. After the renewal it must read as the new info,
    // with hot gone, so whoever keeps the entry sees the change.
    const entry = MVCMgr.communityVideoProxy.video?.list?.[0]
    // 5 is in the list and is renewed. 6 is not, and its info sends no note.
    for (const id of [5, 6]) {
      void video.videoInfo(id)
      await stage.answer({ info: { id, title: '新' } })
    }
    void video.videoList()
    // Unlike the failures in the table, this one is stored: the proxy then holds the refusal
    // itself, and the list note goes out again. That makes three notes for four answers.
    await stage.answer(NO)
    expect([entry, MVCMgr.communityVideoProxy.video]).toEqual([{ id: 5, title: '新' }, NO])
    expect(stage.heardNames()).toEqual(['TVVIDEO_LIST_UPDATE', 'TVVIDEO_VideoInfo', 'TVVIDEO_LIST_UPDATE'])
  })
})

test.each([
  ['msgPropellingHamburger', 'AUDIENCE_TV_SERISE_WIN'],
  ['MSG_TV_ROOM_CHAT', 'AUDIENCE_ROOM_CHAT'],
  ['MSG_TV_ROOM_SEND_GIFT', 'AUDIENCE_ROOM_SEND_GIFT'],
  ['MsgCommunityVideo', 'TVVIDEO_CommunityVideo'],
  ['MSG_TRAINING_CAMP_BONUS', 'TRAINING_REWARD_BONUS'],
  ['MSG_TRAINING_CAMP_UPDATE', 'TRAINING_CAMP_UPDATE'],
  ['addCommentator', 'APPLY_COMMENTATOR_COUNT_CHANGE'],
])('the push %s goes on as %s', async (push, note) => {
  // The same payload serves each push. It has to come through unchanged, in exactly one note.
  await stage.push(push, { bonus: { money: 1 } })
  expect(stage.heard()).toEqual([[note, { bonus: { money: 1 } }]])
})

describe('the gym', () => {
  const training = { videoId: 5, startTime: 0, trainingTime: 0 }
  // The request for a recording that the gym sends by itself. It names the video and the type
  // trainingCamp, but no user or match server, unlike the one in the table.
  const ASK_VIDEO = ['audienceTV.audienceTVHandler.getVideoUrl', { videoId: 5, type: 'trainingCamp' }]

  // The last column holds the fields added to the window's parameters, and null means that no
  // window opens. State 2 appears twice: it opens the gym when asked to, and otherwise just
  // updates the HUD.
  test.each([
    [1, true, { isTraining: true, videoUrl: 'u' }],
    [2, true, {}],
    [3, true, { isTraining: false, trainingFinish: true }],
    [4, true, null],
    [2, false, null],
  ])('in state %i, asked to open: %s', async (trainingStatus, open, added) => {
    const trainingCamp = { trainingStatus, training }
    camp.openTrainingCamp(open)
    await stage.answer({ trainingCamp })
    if (trainingStatus === 1) {
      // In state 1 the window waits for the recording's address, so nothing may be open while that
      // second request is under way.
      expect([stage.asked, stage.params]).toEqual([[ASK_VIDEO], {}])
      await stage.answer({ url: 'u' })
    }
    expect(stage.params).toEqual(added ? { TrainingGym: { ...trainingCamp, ...added } } : {})
    // The HUD is told once in every row, whether or not a window opens.
    expect(stage.heardNames()).toEqual(['UPDATE_TRAINING_STATE_IN_HUD'])
  })

  test('stays closed if the player has entered a room meanwhile', async () => {
    onTestFinished(() => void Object.assign(MVCMgr.roomProxy, { roomId: 0 }))
    camp.openTrainingCamp()
    // Entered between the request and its answer. State 2 would otherwise open the gym, as the
    // table above shows, so the room alone keeps it closed.
    Object.assign(MVCMgr.roomProxy, { roomId: 7 })
    await stage.answer({ trainingCamp: { trainingStatus: 2, training } })
    expect(stage.params).toEqual({})
  })

  test('a training sets the clock first and loads once its recording is found', async () => {
    // The expectation runs inside the replaced method, at the moment of the call: no request may
    // have gone out by then. The count of 1 below proves that it ran at all.
    const sync = vi.spyOn(ServerLogicMediator.instance, 'syncServerTime').mockImplementation(() => expect(stage.asked).toEqual([]))
    camp.startTraining(undefined, 3)
    expect([sync.mock.calls.length, stage.asked]).toEqual([1, [['WispwoldArea.trainingCampHandler.startTraining', { optionId: 3 }]]])
    await stage.answer({ training })
    // The start is accepted, but no loading note may go out before the recording's address is
    // known.
    expect([stage.asked, stage.heard()]).toEqual([[ASK_VIDEO], []])
    await stage.answer({ url: 'u' })
    // The note joins both answers: the address from the second, and the training with its videoId
    // from the first.
    expect(stage.heard()).toEqual([['TRAINING_START_LOADING', { videoUrl: 'u', videoId: 5, training }]])
  })
})
