/*
 * Plays the server and the screens for a player's way into a team room, through matching and out
 * again. A test seats the player with stage.sitIn or sends a push, answers the requests that wait
 * in stage.asked, and compares the room's state with the effects and notifications the stage has
 * noted. In the effects, "then open" and "then close" are queued changes of screens, while "open"
 * and "close" happen at once. Reading stage.happened empties it, so a later reading shows only
 * what came since. Requests stay in stage.asked until they are answered.
 */
import { describe, expect, test, vi } from 'vitest'
import { LOST, ME, member, NO, paused, roomOf, Stage } from '#app/social/testing'
import { above } from '#common/above'
import { MicroStatus } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { RoomInfo } from '#models/vo/rooms'
import { PingMgr } from '#net/PingMgr'
import type { Reply } from '#net/reply'
import { MatchHandler } from '#session/handlers/MatchHandler'

const stage = new Stage()
const match = MatchHandler.instance
/**
 * A function, so that the room is looked up when a test needs it.
 */
const room = () => MVCMgr.roomProxy
const ids = (members: Iterable<{ userID: string }>) => [...members].map(({ userID }) => userID)
const MATCH = ['WispwoldMatching.matchHandler.TeamRoomMatch', {}]

/**
 * The push carries no record. It only makes the client ask for one, so the answer is what brings
 * the player into the room.
 */
async function receive(fields?: Partial<RoomInfo>): Promise<void> {
  await stage.push('enterRoom')
  expect(stage.asked).toEqual([['WispwoldMatching.matchHandler.getTeamRoomInfo', {}]])
  await stage.answer({ code: 0, roomInfo: roomOf(fields) })
}

/**
 * Adds to the screens that are open already and replaces none.
 */
function openAre(modules: readonly string[]): void {
  for (const id of modules) stage.open.add(id)
}

describe('into a room', () => {
  test('creating sends the wish with camp, mode, voice and source; a skin only goes with a role', () => {
    // Role -1 means none, so skin 5 is left out as well. The second wish has role 12 and therefore
    // also sends its skin, although that is -1. Without extras the source is 1.
    match._createTeamRoom(2, 1, -1, 5)
    // The first wish is never answered, so its waiting is ended by hand before the second is made.
    room().endWaiting()
    match._createTeamRoom(1, 2, 12, -1, { createRoomSourceID: 3, clientData: { matchUserId: ME } })
    const { selfMicroStatus: microphone, selfRadioStatus: loudspeaker } = above.AgoraReMgr!.instance
    expect(stage.asked.map(([, body]) => body)).toEqual([
      { extra: { camp: 2, mode: 1, microphone, loudspeaker, createRoomSourceID: 1 } },
      { extra: { camp: 1, mode: 2, microphone, loudspeaker, createRoomSourceID: 3, role: 12, skin: -1, clientData: { matchUserId: ME } } },
    ])
    // Set by the wish already, before any record of the room has come.
    expect(room().isAutoMatch).toBe(true)
  })

  test('whoever has asked for a room hears that the answer was lost', async () => {
    match._createTeamRoom(1, 2)
    await stage.answer(LOST)
    expect(stage.happened()).toEqual(['toast 网络异常'])
  })

  // Only createTeamRoom asks about the network; _createTeamRoom, used above, sends at once. A ping
  // of 900 is enough for the question, and until a button is tapped nothing has been sent.
  test.each([
    ['cancelBtn', 0],
    ['sureBtn', 1],
  ])('on a bad network the player is asked first: %s sends %i', async (button, sent) => {
    PingMgr.instance.setPingCacheList([{ ip: 'far', ping: 900 }])
    match.createTeamRoom(1, 2)
    await stage.client.tester.reads('当前网络状况不佳')
    await stage.client.tester.tap(button)
    expect(stage.asked).toHaveLength(sent)
  })

  test.each<[Reply, number, string[]]>([
    [{}, 0, []],
    [{ ...NO, errorType: 3 }, 3, ['toast 不行']],
    [NO, 1, ['toast 不行']],
    [LOST, 200, ['toast 网络异常']],
  ])('joining answered with %o gives %i', async (reply, result, effects) => {
    // Not awaited here, because the promise settles only with the answer given below.
    const joined = match.enterTeamRoom(40, { inviter: '9' })
    expect(stage.asked).toMatchObject([['WispwoldArea.matchHandler.enterTeamRoom', { roomID: 40, extra: { inviter: '9', microphone: 1 } }]])
    await stage.answer(reply)
    expect([await joined, stage.happened()]).toEqual([result, effects])
  })

  // The lobby is opened only for a paused player who lacks it. Of the members, those with status 2
  // are reported, one report for each; the player himself has no such status and isn't counted.
  test.each<[string, Partial<RoomInfo>, string[], string[]]>([
    ['its screen', {}, ['BackRoom'], ['close BackRoom', 'then open RoomModule']],
    ['its screen anew, and a report', {}, ['RoomModule'], ['report 7/3', 'then open RoomModule']],
    ['the way back for a paused player', paused, ['HudMain'], ['then open BackRoom']],
    ['the lobby before the way back', paused, [], ['then open HudMain', 'then open BackRoom']],
    [
      'a report of each who is ready already',
      { userArr: [member(ME), member('8', { status: 2 }), member('9', { status: 2 })] },
      [],
      ['report 7/2', 'report 7/2', 'then open RoomModule'],
    ],
  ])('the record brings %s', async (_name, fields, open, effects) => {
    openAre(open)
    await receive(fields)
    // No request is left: an ordinary room waits for its owner and doesn't start matching by
    // itself.
    expect([stage.heardNames(), stage.happened(), stage.asked]).toEqual([['ROOM_INITED'], effects, []])
  })

  // In the first three the player may leave the search by a button, in a trial he may not.
  test.each<[string, Partial<RoomInfo>, () => void, boolean]>([
    ['that was made for it', { clientData: { matchUserId: ME } }, () => Object.assign(room(), { isAutoMatch: true }), true],
    ['of a new human', {}, () => Object.assign(GlobalValue.userInfo.getModeData(2), { humanNomalCnt: 1 }), true],
    ['of a new ghost', { camp: 2 }, () => Object.assign(GlobalValue.userInfo, { guideG: {}, modeData: {} }), true],
    ['of a trial', { battleType: 6 }, () => {}, false],
  ])('a room %s matches at once', async (_name, fields, prepare, matchExitBtnFlag) => {
    prepare()
    await receive(fields)
    // The match is asked for and the room's screen isn't opened at all.
    expect([stage.asked, stage.happened()]).toEqual([[MATCH], []])
    // isAutoMatch is used up by the first record, so the next room doesn't match because of it.
    expect(room()).toMatchObject({ matchExitBtnFlag, isAutoMatch: false })
    await stage.answer(LOST)
  })

  test("a beginner waits in a friend's room until the friend begins, and returns to it if no match comes", async () => {
    Object.assign(GlobalValue.userInfo, { modeData: {} })
    await receive({ ownerUserID: '9' })
    // With empty modeData he would match at once in a room of his own, but this one belongs to the
    // friend.
    expect([stage.asked, stage.happened()]).toEqual([[], ['then open RoomModule']])
    await stage.push('cancelMatch')
    expect(stage.happened()).toEqual(['open RoomModule'])
    // The friend has left during the match.
    await receive({ ownerUserID: ME })
    // Now the room is his and he is still a beginner, yet no match is asked for: he has come here
    // as a guest.
    expect([stage.asked, stage.happened()]).toEqual([[], ['then open RoomModule']])
  })

  test("a beginner also waits if his friend's line is lost as he comes, so that the room is his", async () => {
    Object.assign(GlobalValue.userInfo, { modeData: {} })
    void match.enterTeamRoom(40)
    // The accepted joining comes before the record. It tells this room from one he has made, since
    // the record names him as owner in both cases.
    await stage.answer({})
    await receive({ ownerUserID: ME })
    expect([stage.asked, stage.happened()]).toEqual([[], ['then open RoomModule']])
  })

  // The bar has to go on either of two refusals: the answer to the request, or a later startMatch
  // push after an accepted request.
  test('a try-out matches behind a plain bar, which goes with a refusal', async () => {
    await receive({ battleType: 7 })
    expect(FullViewLoading.getLoadItemData('SingleBattleLoad')).toBeDefined()
    await stage.answer({ code: 2, errMsg: '禁赛中' })
    expect(FullViewLoading.getLoadItemData('SingleBattleLoad')).toBeUndefined()
    await stage.client.tester.reads('禁赛中')

    await receive({ battleType: 7 })
    await stage.answer({})
    // An accepted request alone keeps the bar, since the match itself hasn't begun.
    expect(FullViewLoading.getLoadItemData('SingleBattleLoad')).toBeDefined()
    await stage.push('startMatch', NO)
    expect(FullViewLoading.getLoadItemData('SingleBattleLoad')).toBeUndefined()
  })

  // The refused record empties the room the player sat in before: id 0 and no members. As the
  // server may still hold his seat, the client asks to leave.
  test.each([
    [[], ['then open HudMain']],
    [['HudMain', 'RoomModule'], ['then close RoomModule']],
  ])('a refused record leaves the player in no room, but in the lobby, and frees his seat: %j', async (open, effects) => {
    stage.sitIn()
    openAre(open)
    await stage.push('enterRoom')
    await stage.answer(NO)
    expect([room().roomId, room().allUserDic.size, room().mode, stage.happened()]).toEqual([0, 0, 2, effects])
    expect(stage.asked).toEqual([['WispwoldArea.matchHandler.exitTeamRoom', {}]])
  })

  test.each([
    [1, 5],
    [4, 2],
    [5, 6],
    [6, 2],
    [undefined, 5],
  ])('mode %s has %i seats', (mode, seats) => {
    // A first room with mode 6 shows what is kept. A record without a mode leaves mode 6 standing
    // but gives 5 seats, not the 2 that mode 6 has when it is sent.
    stage.sitIn({ mode: 6 })
    stage.sitIn({ mode })
    expect([room().roomCount, room().mode]).toEqual([seats, mode ?? 6])
  })

  // The columns after the user's fields say whether the channel is joined, whether the users'
  // states are handed to the voice manager, and how microphone and loudspeaker end up. A gag mutes
  // the microphone only, the switch mutes both, and a custom room changes neither.
  test.each([
    ['an ordinary room', 2, {}, true, true, MicroStatus.All, MicroStatus.All],
    ['a custom room', 5, {}, false, false, MicroStatus.All, MicroStatus.All],
    ['a gagged player', 2, { gagEndTime: -1 }, true, true, MicroStatus.Mute, MicroStatus.All],
    ['voice switched off', 2, { gmFunctionSwitch: { 6: 1 } }, false, false, MicroStatus.Mute, MicroStatus.Mute],
  ])('voice with %s', async (_name, mode, user, joins, lists, microphone, loudspeaker) => {
    // Both start switched on, so that a Mute at the end must come from the code under test.
    const voice = Object.assign(above.AgoraReMgr!.instance, { selfMicroStatus: MicroStatus.All, selfRadioStatus: MicroStatus.All })
    const join = vi.spyOn(voice, 'joinChannel').mockResolvedValue()
    const list = vi.spyOn(voice, 'initUsersStatus')
    Object.assign(GlobalValue.userInfo, user)
    // Awaiting initData includes joining the voice channel, so the calls are complete when they
    // are compared.
    await room().initData(roomOf({ mode, userArr: [member(ME, { agoraToken: 't', microphoneStatus: MicroStatus.All, loudspeakerStatus: MicroStatus.All })] }))
    expect(join.mock.calls).toEqual(joins ? [['v40', 't', ME]] : [])
    expect([list.mock.calls.length > 0, voice.selfMicroStatus, voice.selfRadioStatus]).toEqual([lists, microphone, loudspeaker])
  })

  test('who is in a custom room by the time he has joined a voice channel hears nobody', async () => {
    const voice = above.AgoraReMgr!.instance
    vi.spyOn(voice, 'joinChannel').mockResolvedValue()
    const list = vi.spyOn(voice, 'initUsersStatus')
    // Both records are taken before the first joining ends. When it does, the room is the custom
    // one with mode 5, so the check that follows the joining in joinRoomVoice keeps the users'
    // states back.
    await Promise.all([2, 5].map((mode) => room().initData(roomOf({ mode, userArr: [member(ME)] }))))
    expect(list).not.toHaveBeenCalled()
  })
})

describe('in the room', () => {
  // An update of a member follows fixed rules: a status sent with it is ignored, an empty sex
  // becomes 0, and neither redraws the seat. An empty itemList does, because being sent is enough
  // there. A roomOffLine without lineStatus counts as 1. Entering with an id that has a seat
  // updates that member, so his name stays.
  test.each<[string, object, object, string[]]>([
    ['roomPrepare', {}, { status: 2 }, ['ROOM_MEMBER_STATS_CHANGE']],
    ['roomCancelPrepare', {}, { status: 1 }, ['ROOM_MEMBER_STATS_CHANGE']],
    ['roomOffLine', { lineStatus: 2 }, { lineStatus: 2 }, ['ROOM_MEMBER_STATS_CHANGE']],
    ['roomOffLine', {}, { lineStatus: 1 }, ['ROOM_MEMBER_STATS_CHANGE']],
    ['updateSelectRole', { roleID: 102, skinID: 10201 }, { roleID: 102, skinID: 10201 }, ['ROOM_ROLE_SKIN_CHANGE']],
    ['updateSelectItems', { itemList: [{ rid: 'a' }] }, { itemRidList: ['a'] }, ['ROOM_UPDATE_SELECT_ITEMS']],
    ['msgUpdateRoomUserData', { pauseStatus: 1, status: 2 }, { pauseStatus: 1, status: 1 }, []],
    ['msgUpdateRoomUserData', { sex: null, userName: '' }, { sex: 0, userName: '' }, []],
    ['msgUpdateRoomUserData', { itemList: null }, { itemRidList: [] }, ['ROOM_ROLE_UPDATE']],
    ['msgUpdateRoomUserData', { aiLevel: 3 }, { aiLevel: 3, userName: '玩家9' }, ['ROOM_ROLE_UPDATE']],
    ['enterGameSeats', { userInfo: { userID: '9', pos: 4 } }, { pos: 4, userName: '玩家9' }, ['ROOM_ENTER_GAME_SEATS', 'ROOM_ROLE_COUNT_CHANGE']],
  ])('%s %j changes the member', async (push, body, fields, notes) => {
    stage.sitIn()
    await stage.push(push, { userID: '9', ...body })
    expect(room().getInfoByuserID('9')).toMatchObject(fields)
    // Notes about voice states are left out, since they aren't what the rows compare.
    expect(stage.heardNames().filter((name) => name !== 'AGORA_STATUS_CHANGE')).toEqual(notes)
  })

  // Id 404 has no seat. The pushes must neither add him nor send a notification.
  test('pushes about a stranger change nothing', async () => {
    stage.sitIn()
    for (const push of ['roomPrepare', 'roomOffLine', 'updateSelectRole', 'leaveGameSeats']) await stage.push(push, { userID: '404' })
    expect([stage.heard(), ids(room().allUserDic.values())]).toEqual([[], [ME, '9']])
  })

  // The server moves a player by two pushes, leaving and entering. The first closes BackRoom, so
  // the second has to open it again for a member whose pauseStatus is 1.
  test.each(['Game', 'Audience'])('a player who is away keeps the way back when he is moved to the %s seats', async (kind) => {
    stage.sitIn(paused)
    openAre(['HudMain', 'BackRoom'])
    await stage.push('leaveGameSeats', { userID: ME })
    openAre(['HudMain'])
    await stage.push(`enter${kind}Seats`, { userInfo: member(ME, { pauseStatus: 1, pos: 4 }), changePos: 4 })
    // Read once after both pushes, so the order across them is checked too.
    expect(stage.happened()).toEqual(['close BackRoom', 'then open BackRoom'])
  })

  // Only fields that were sent change: mapID stays 3, while the sent 0 for roomStatus is taken
  // over and not mistaken for a missing value.
  test('owner and fields of the room follow their pushes', async () => {
    stage.sitIn({ mapID: 3 })
    await stage.push('roomOwnerInfo', { userID: '9' })
    await stage.push('updateRoomInfo', { videoID: 8, roomStatus: 0 })
    expect(room()).toMatchObject({ ownerID: '9', mapID: 3, videoID: 8, roomStatus: 0 })
    expect(stage.heardNames()).toEqual(['ROOM_OWNER_CHANGE', 'UPDATE_ROOM_INFO'])
  })

  // Such a member is found by getRoomInfoByUserID, yet isInRoom is false for him, as it asks for
  // the players' seats. All four notifications carry his entry, also those sent after he has left.
  test.each([
    ['Audience', 'AUDIENCE'],
    ['Commentator', 'COMMENTATOR'],
  ])('%s seats are taken and left', async (kind, note) => {
    stage.sitIn()
    await stage.push(`enter${kind}Seats`, { userInfo: member('5') })
    const entry = room().getRoomInfoByUserID('5')
    expect([entry?.userName, room().isInRoom('5')]).toEqual(['玩家5', false])
    await stage.push(`leave${kind}Seats`, { userID: '5' })
    const notes = [`ENTER_${note}_SEATS`, 'AUDIENCE_COMMENTATOR_COUNT_CHANGE', `LEAVE_${note}_SEATS`, 'AUDIENCE_COMMENTATOR_COUNT_CHANGE']
    expect([stage.heard(), room().getRoomInfoByUserID('5')]).toEqual([notes.map((name) => [name, entry]), undefined])
  })

  // The owner has no status 2, and three ready guests still make everybody ready. A full room
  // needs five: with the fourth guest it is full but not ready until he has prepared.
  test('readiness never asks the owner, and a full room needs its seats taken', async () => {
    stage.sitIn({ userArr: [member(ME), ...['1', '2', '3'].map((id) => member(id, { status: 2 }))] })
    expect([room().isAllReady(), room().isFiveReady()]).toEqual([true, false])
    await stage.push('enterGameSeats', { userInfo: member('4') })
    expect([room().isAllReady(), room().isFiveReady()]).toEqual([false, false])
    await stage.push('roomPrepare', { userID: '4' })
    expect(room().isFiveReady()).toBe(true)
  })

  test('lists keep the order of arrival, with the player and his team in front', () => {
    // Serves only to look up teams. The order of arrival comes from the array below, because an
    // object lists keys such as "30" in ascending order.
    const teams = { 30: 3, 20: 2, 11: 1, [ME]: 2, 10: 1 }
    stage.sitIn({ userArr: (['30', '20', '11', ME, '10'] as const).map((id) => member(id, { teamID: teams[id] })) })
    // Here teams don't matter: after the player the others follow as they came.
    expect(ids(room().battlegroundUserList())).toEqual([ME, '30', '20', '11', '10'])
    // The player's team 2 comes first, then team 1 and team 3. Within team 1, 11 stays before 10
    // because he came earlier.
    expect(ids(room().huntingUserList())).toEqual([ME, '20', '11', '10', '30'])
  })

  // The same players are in the room both times; the result appears only once the player sits
  // among the spectators. AI1 came before 9 and is passed over.
  test('only a spectator is given somebody to watch, and never a computer player', () => {
    const userArr = [member('AI1'), member('9'), member('AI2')]
    stage.sitIn({ userArr })
    expect(room().getUserIDByBattleUserDic()).toBeUndefined()
    stage.sitIn({ userArr, audienceArr: [member(ME)] })
    expect(room().getUserIDByBattleUserDic()).toBe('9')
  })

  test('computer players invite after 1 s and after 60 s more, then never again', async () => {
    const { clock } = stage.client.ports
    GlobalValue.userInfo.getModeData(2).humanNomalCnt = 2
    match.newPlayerAiInvite()
    // Each wait is tried from both sides: nothing after 900 ms and a request by 1100 ms, then
    // nothing after another 59.9 s and a request by 60.1 s. The answer has to be given for the
    // next wait to be seen.
    for (const wait of [1000, 60_000]) {
      clock.advance(wait - 100)
      expect(stage.asked).toEqual([])
      clock.advance(200)
      await stage.answer({ code: 0 })
    }
    clock.advance(120_000)
    // Two more minutes bring nothing, and both invitations are counted.
    expect([stage.asked, GlobalValue.userInfo.newAIInviteTimes]).toEqual([[], 2])
  })
})

describe('matching', () => {
  const times = { startMatchTime: 10, endMatchTime: 40 }

  // Each battle type has its own loading screen, and type 7 opens none here. A push without times
  // still starts the match, but is reported and leaves endMatchTime at 0. A refusal starts nothing
  // and leads back to the room's screen.
  test.each<[number, object, string[], boolean]>([
    [3, times, ['open BattleLoadModule'], true],
    [8, times, ['open BattlegroundLoad'], true],
    [9, {}, ['report 7/8', 'open BattleHuntingLoad'], true],
    [7, times, [], true],
    [3, NO, ['toast 不行', 'report 7/8', 'open RoomModule'], false],
  ])('battle type %i starts with %j', async (battleType, body, effects, isMatching) => {
    stage.sitIn({ battleType })
    await stage.push('startMatch', body)
    expect([stage.happened(), stage.heardNames()]).toEqual([effects, isMatching ? ['ROOM_START_MATCH'] : []])
    // Compares the object itself, which works because the rows hold the same times object.
    expect(room()).toMatchObject({ isMatching, endMatchTime: body === times ? 40 : 0 })
  })

  // No seat is taken beforehand: the push holds the room's record, and the times are read from
  // inside it. The room is set up before the match is announced, and the loading screen gets the
  // whole body.
  test('a match without a room screen brings its room along', async () => {
    const body = { roomInfo: roomOf({ battleType: 8, mode: 4, ...times }) }
    await stage.push('msgEnterRoomMatch', body)
    expect(room()).toMatchObject({ isMatching: true, roomId: 40, ...times })
    expect([stage.params, stage.heardNames()]).toEqual([{ BattlegroundLoad: body }, ['ROOM_INITED', 'ROOM_START_MATCH']])
  })

  // Empty modeData makes the player a beginner, who goes to the lobby, and with an unfinished
  // guide he goes to the room after all.
  test.each([
    [{}, 'RoomModule'],
    [{ modeData: {} }, 'HudMain'],
    [{ modeData: {}, guide: {} }, 'RoomModule'],
  ])('a cancelled match leads a player with %j to %s', async (user, screen) => {
    Object.assign(GlobalValue.userInfo, user)
    // The search is set by hand, so no room has been entered.
    Object.assign(room(), { isMatching: true, matchExitBtnFlag: true })
    await stage.push('cancelMatch')
    expect([room().isMatching, stage.heardNames(), stage.happened()]).toEqual([false, ['ROOM_CANCLE_MATCH'], [`open ${screen}`]])
    // From the lobby he has no way back into a room that has searched by itself.
    expect(stage.asked).toHaveLength(screen === 'HudMain' ? 1 : 0)
  })

  // He has chosen the lobby and has his way back open, so the room's screen must not push itself
  // in front.
  test('a cancelled match leaves a member who is away from the room in the lobby', async () => {
    stage.sitIn(paused)
    openAre(['HudMain', 'BackRoom'])
    await stage.push('cancelMatch')
    expect(stage.happened()).toEqual([])
  })

  test('a match that is cancelled when its battle has begun opens nothing over it', async () => {
    openAre(['battleModule'])
    await stage.push('cancelMatch')
    expect(stage.happened()).toEqual([])
  })

  // A paused player gets only the way back. The others see the room over the lobby, which is
  // opened first if it is missing. The match is announced along with the room, but no new one is
  // asked for.
  test.each<[string, Partial<RoomInfo>, string[], string[]]>([
    ['over the lobby', {}, ['HudMain', 'BackRoom'], ['close BackRoom', 'then open RoomModule']],
    ['after the lobby', {}, [], ['then open HudMain', 'then open RoomModule']],
    ['paused', paused, [], ['open BackRoom']],
    ['without a screen for a try-out', { battleType: 7 }, [], []],
  ])('after a reconnect the room comes back %s', async (_name, fields, open, effects) => {
    openAre(open)
    await stage.push('msgReconnectEnterRoom', { roomInfo: roomOf(fields) })
    expect([room().roomId, stage.happened(), stage.asked]).toEqual([40, effects, []])
    expect(stage.heardNames()).toEqual(['ROOM_INITED', 'ROOM_START_MATCH'])
  })

  // The room of a beginner asks for its match again after the cut. The startMatch push comes
  // before the answer, so the refusal concerns a search that is already running.
  test('the search for a first match goes on after a cut, although the server refuses to begin it again', async () => {
    Object.assign(GlobalValue.userInfo.getModeData(2), { humanNomalCnt: 1 })
    openAre(['HudMain'])
    await stage.push('msgReconnectEnterRoom', { roomInfo: roomOf() })
    await stage.push('startMatch', { startMatchTime: 1, endMatchTime: 9 })
    // Read only to empty the list, so that the effects compared below come from the refusal alone.
    stage.happened()
    await stage.answer(NO)
    expect([stage.happened(), room().isMatching]).toEqual([[], true])
  })

  test.each(['isInSettlement', 'isAudience'])('but not over a battle with %s', async (state) => {
    Object.assign(GlobalValue, { isInBattle: true, [state]: true })
    await stage.push('msgReconnectEnterRoom', { roomInfo: roomOf() })
    // The id is undefined and not 0: the push was ignored as a whole, and no room was ever set up.
    expect([room().roomId, stage.heard()]).toEqual([undefined, []])
  })
})

describe('out of the room', () => {
  // The mode selection is opened before the room closes, so that it lies ready underneath, and the
  // lobby before both if it is missing. During a battle no screen is changed, and the situation is
  // only reported.
  test.each<[string[], boolean, string[]]>([
    [['HudMain', 'RoomModule', 'BackRoom'], false, ['then close RoomModule', 'close BackRoom']],
    [['HudMain'], true, ['then open SelectMode', 'then close RoomModule']],
    [[], true, ['then open HudMain', 'then open SelectMode', 'then close RoomModule']],
    [['battleModule', 'RoomModule'], false, ['report 7/4', 'report 7/5']],
  ])('the player leaves with %j open (from the mode selection: %s)', async (open, fromSelection, effects) => {
    stage.sitIn({ mode: 6, clientData: { activityID: 3 } })
    openAre(open)
    GlobalValue.roomBackIsOpenSelectMode = fromSelection
    await stage.push('leaveRoom', { userID: ME })
    expect(stage.happened()).toEqual(effects)
    // Mode 6 leads to the entry with id 5 in the selection.
    expect(stage.params.SelectMode).toEqual(fromSelection ? { selectModeId: 5 } : undefined)
    // The flag for the way back is cleared with the leaving, or the next room would return to the
    // selection too. The other member stays in the list.
    expect([room().roomId, room().clientData, GlobalValue.roomBackIsOpenSelectMode, ids(room().allUserDic.values())]).toEqual([0, undefined, false, ['9']])
  })

  test.each(['player', 'spectator'])('a %s who is removed while he is in the lobby keeps what he has opened there', async (place) => {
    stage.sitIn(place === 'player' ? {} : { mode: 5, userArr: [member('9')], audienceArr: [member(ME)] })
    // Marks him as being in the lobby, whichever kind of seat he has. Together with the room's
    // screen not being open, this keeps the closing from being queued.
    await stage.push('msgUpdateRoomUserData', { userID: ME, pauseStatus: 1 })
    openAre(['HudMain', 'BackRoom', 'Store'])
    // Set on purpose: he is in the lobby already, so the mode selection must not open over the
    // store.
    GlobalValue.roomBackIsOpenSelectMode = true
    await stage.push('leaveRoom', { userID: ME })
    expect([room().roomId, stage.happened()]).toEqual([0, ['close BackRoom']])
  })

  // Of the carried items, "last" has amount 1 and is hidden, while "stack" has 9 and stays.
  // "other" also has only one, but isn't carried.
  test('who is in the lobby misses the last one of what he carries, and no whole stack', () => {
    const { itemProxy: bag } = MVCMgr
    stage.sitIn({ userArr: [member(ME, { pauseStatus: 1, itemList: [{ rid: 'stack' }, { rid: 'last' }] })] })
    bag.init(Object.entries({ stack: 9, last: 1, other: 1 }).map(([rid, amount]) => ({ rid, amount, id: 801 })))
    expect(bag.pauseRoomfilterItem(bag.itemList).map(({ rid }) => rid)).toEqual(['stack', 'other'])
  })

  test('who is removed while his room is about to come back doesn’t get there', async () => {
    stage.sitIn({ userArr: [member(ME, { pauseStatus: 1 })] })
    openAre(['HudMain'])
    // The room's screen isn't open but waits to be opened. Closing it must be queued behind that,
    // or it would appear after he has been removed.
    vi.spyOn(ModuleMgr, 'moduleWillOpen').mockImplementation((id) => id === 'RoomModule')
    await stage.push('leaveRoom', { userID: ME })
    expect(stage.happened()).toEqual(['then close RoomModule'])
  })

  test('another member leaves no screen, and nobody is only reported', async () => {
    stage.sitIn()
    // Fetched before he leaves, as he can't be found by his id afterwards.
    const other = room().getInfoByuserID('9')
    await stage.push('leaveRoom', { userID: '9' })
    // Without a user id there is nobody to remove. That gives the one report and no notification.
    await stage.push('leaveRoom', {})
    expect(stage.heard()).toEqual([
      ['ROOM_USER_LEAVE_ROOM', other],
      ['ROOM_ROLE_COUNT_CHANGE', { userData: room().allUserDic }],
    ])
    expect([room().roomId, stage.happened()]).toEqual([40, ['report 7/6']])
  })

  // An accepted exit closes only the loading screen. With exitErrorType 2 the room's screens go
  // although the exit was refused; with 3 they stay. A refused way back closes BackRoom, but a
  // lost line leaves it open, so that the player can try again.
  test.each<['exitTeamRoom' | 'pauseRoom' | 'backRoom' | 'TeamRoomCancelMatch', Reply, string[]]>([
    ['exitTeamRoom', { code: 0 }, ['close BattleLoadModule']],
    ['exitTeamRoom', { ...NO, exitErrorType: 2 }, ['then close RoomModule', 'close BackRoom']],
    ['exitTeamRoom', { ...NO, exitErrorType: 3 }, []],
    ['exitTeamRoom', LOST, ['report 7/7', 'toast 网络异常']],
    ['pauseRoom', { code: 0 }, []],
    ['pauseRoom', NO, ['toast 不行']],
    ['backRoom', { code: 0 }, ['then open RoomModule', 'close BackRoom']],
    ['backRoom', NO, ['close BackRoom']],
    ['backRoom', LOST, ['toast 网络异常']],
    ['TeamRoomCancelMatch', NO, []],
    ['TeamRoomCancelMatch', { code: 2 }, ['close BattleLoadModule', 'then close RoomModule', 'close BackRoom']],
    ['TeamRoomCancelMatch', { code: 3 }, ['close BattleLoadModule']],
  ])('%s answered with %j, while everything is open', async (operation, reply, effects) => {
    stage.sitIn()
    openAre(['HudMain', 'RoomModule', 'BackRoom', 'BattleLoadModule'])
    match[operation]()
    // Leaving is asked of another server than the three other operations.
    expect(stage.asked).toEqual([[`Wispwold${operation === 'exitTeamRoom' ? 'Area' : 'Matching'}.matchHandler.${operation}`, {}]])
    await stage.answer(reply)
    expect(stage.happened()).toEqual(effects)
  })

  // The pause was asked for in the first room. When its answer comes, the player sits in room 41,
  // so neither the callback nor a change of screens may follow.
  test("the late answer to a pause doesn't close the next room", async () => {
    stage.sitIn()
    const paused = vi.fn()
    match.pauseRoom(paused)
    stage.sitIn({ roomID: 41 })
    await stage.answer({ code: 0 })
    expect([paused.mock.calls, stage.happened()]).toEqual([[], []])
  })
})
