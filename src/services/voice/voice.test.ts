/*
 * Drives the voice code through `AgoraReMgr` and the `OpenTarnApi` layer under it, with a
 * `FakeHost` that answers the calls to the service and records them. One client, one host and one
 * manager are shared by the tests, so the setup before each test leaves the channel and empties
 * the record. A typical test enters a room with given users, changes a status, and then compares
 * the calls taken from the host. The last group covers speech to text, which silences the game's
 * sound while it records.
 */
import { beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'
import { Main } from '#app/Main'
import { member, roomOf } from '#app/social/testing'
import type { StartedClient } from '#app/testing'
import { startClient } from '#app/testing'
import { GameModeID, MicroStatus, RoleType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { GlobalValue } from '#common/GlobalValue'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { TXAudioHelper } from '#framework/host/TXAudioHelper'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { RoomInfo } from '#models/vo/rooms'
import { UserInfo } from '#models/vo/UserInfo'
import { FakeHost } from '#platform/headless/FakeHost'
import { globals } from '#platform/util/globals'
import { SoundMgr } from '#services/sound/SoundMgr'
import { AgoraReMgr } from '#services/voice/AgoraReMgr'
import type { VoiceUser } from '#services/voice/records'
import { AgoraHelper } from '#services/voice/unopened/AgoraHelper'
import { AgoraMgr } from '#services/voice/unopened/AgoraMgr'

const { Mute, Team, Camp, All } = MicroStatus
const { HUMAN, GHOST } = RoleType
const SERVICE = 'service/ServiceGme'

/**
 * Every `AppActivity` method answers true, so the microphone permission counts as given until a
 * test answers `checkPermission` otherwise.
 */
const host = new FakeHost().answer('AppActivity', '*', true)
const voice = AgoraReMgr.instance
let client: StartedClient

/**
 * By default a human who speaks to and hears his camp. The ID is a number here but a string in
 * `GlobalValue.userInfo`, and the manager has to treat 1 and '1' as the same player.
 */
const user = (userID: number, more: Partial<VoiceUser> = {}): VoiceUser => ({ userID, camp: HUMAN, microphoneStatus: Camp, loudspeakerStatus: Camp, ...more })
const setSpeaker = (status: MicroStatus) => voice.voiceStatusChange({ userID: '1', voiceType: 'loudspeaker', status })
/** As the server answers to the player's tap. */
const setMicrophone = (status: MicroStatus) => voice.voiceStatusChange({ userID: '1', voiceType: 'microphone', status })
/**
 * Switches the platform of the running client. With 'other' it isn't native, which stands for the
 * browser.
 */
const runOn = (os: 'android' | 'ios' | 'other') => Object.assign(client.ports.facts, { isNative: os !== 'other', os })

/** Lets time pass until all have their answers. */
async function answered<T>(...waiters: Promise<T>[]): Promise<T[]> {
  // The results are collected on the side while `until` moves the client's time on. Awaiting the
  // promises directly would leave nobody to move it.
  let results: T[] | undefined
  Promise.all(waiters).then((all) => {
    results = all
  })
  await client.tester.until(() => results !== undefined)
  return results!
}

/**
 * Joins first and hands over the users afterwards, then waits 50 ms for the updates that follow.
 * Tests that care only about later calls empty the host's record after this.
 */
async function enter(...users: VoiceUser[]): Promise<void> {
  await answered(voice.joinChannel('room', 'token'))
  voice.initUsersStatus(new Map(users.map((one) => [one.userID, one])))
  await client.tester.wait(50)
}

beforeAll(async () => {
  client = await startClient({ host })
  // The login screen would begin a login of its own.
  ModuleMgr.closeModule('Agreement')
  GlobalValue.userInfo = Object.assign(new UserInfo(), { userID: '1', uid: 'u1' })
})

beforeEach(async () => {
  // The client is shared, so an error left by one test shows up at the start of the next.
  expect(client.errors).toEqual([])
  // Brings back the normal answers after tests that made the service silent with an answer of 0.
  host.withVoice()
  GlobalValue.isAudience = false
  voice.selfMicroStatus = Mute
  // Two human games in the free mode are enough for the player to take part in voice; the test for
  // new players lowers this to 1.
  vi.spyOn(GlobalValue.userInfo, 'getModeData').mockImplementation((mode) => ({ humanNomalCnt: mode === GameModeID.free ? 2 : 0 }) as never)
  // The record is emptied only after leaving, or the calls for leaving would appear in the next
  // test.
  await answered(voice.leaveChannel())
  host.take(SERVICE)
})

describe.each(['android', 'ios', 'other'] as const)('rooms on %s', (os) => {
  // The shared setup runs before this one, so it still leaves the channel on the platform of the
  // preceding test.
  beforeEach(() => {
    runOn(os)
    OpenTarnApi.onLogin(1, 'token')
  })

  // A call that is overtaken by a later one must still resolve, here with 0. A single promise
  // without an answer would keep `answered` waiting.
  it('every caller gets an answer, however the calls overlap', async () => {
    const { joinChannel, leaveChannel, getRecvStreamLevel } = OpenTarnApi
    expect(await answered(leaveChannel(), leaveChannel())).toEqual([0, 0])
    expect(await answered(joinChannel('a', 't'), joinChannel('b', 't'))).toEqual([0, 0])
    expect(await answered(getRecvStreamLevel('1'), getRecvStreamLevel('2'), leaveChannel())).toEqual([0, 0, 0])
  })

  it('ends up where the player went last', async () => {
    // The join is deliberately not awaited: leaving while it is still under way has to win.
    const joining = voice.joinChannel('a', 't')
    await answered(joining, voice.leaveChannel())
    expect(OpenTarnApi.IsRoomEntered()).toBe(false)
    await enter(user(1))
    // The speaker decides whether the player is in the room. Four changes come without a pause and
    // only the last may count: Mute, Camp, Mute, Camp ends inside, and Mute, Camp, Mute, Mute ends
    // outside.
    for (const last of [Camp, Mute]) {
      for (const status of [Mute, Camp, Mute, last]) setSpeaker(status)
      await client.tester.wait(100)
      expect(OpenTarnApi.IsRoomEntered()).toBe(last === Camp)
    }
    // Opening the speaker starts to enter the room again, and that entry must not outlast the
    // leave that follows at once.
    setSpeaker(Camp)
    await answered(voice.leaveChannel())
    await client.tester.wait(100)
    expect(OpenTarnApi.IsRoomEntered()).toBe(false)
  })
})

// Needs no `runOn`, because the last round of the group above has left the platform at 'other'.
it('reads the levels of a page’s streams', async () => {
  await enter(user(1), user(2), user(3))
  // Only user 2 gets a stream. Its level is a fraction and is stored times 100, so 0.505 becomes
  // 50.5, while users without a stream are listed with 0.
  TXAudioHelper.onH5Event(4, { getUserId: () => '2', getAudioLevel: () => 0.505 })
  await client.tester.wait(1100)
  expect(voice.streamLvObj).toEqual({ 1: 0, 2: 50.5, 3: 0 })
  await answered(voice.h5LeaveRoom())
  expect(voice.streamLvObj).toEqual({})
})

describe('on Android', () => {
  beforeEach(() => {
    runOn('android')
  })

  // Takes the record, so a second call sees only what came since. Calls that don't match yield an
  // empty array, which `flatMap` drops: 'AddAudioBlackList(3)' gives '3', 'EnableMic(true)' gives
  // nothing.
  const blocked = () => host.take(SERVICE).flatMap((call) => /AddAudioBlackList\((\d+)/.exec(call)?.[1] ?? [])

  // A player is heard only if both his microphone and the listener's speaker reach far enough. The
  // IDs come in the order in which the users were given.
  it.each([
    [All, '3 6 7'],
    [Camp, '3 5 6 7'],
    [Team, '3 4 5 6 7'],
  ])('with the speaker at %i blocks %s', async (loudspeakerStatus, ids) => {
    // User 2 shares room 9 with the listener and is heard at every setting, though he is a ghost.
    // 3 speaks to his team only and is not in that room. 4 is of the same camp, so he is lost only
    // at Team. 5 is a ghost speaking to all, so he is heard only at All. 6 is a ghost speaking to
    // his own camp. 7 shares the room but is on the shield list.
    await enter(
      user(1, { roomID: 9, loudspeakerStatus, shieldList: [7] }),
      user(2, { roomID: 9, camp: GHOST, microphoneStatus: Team }),
      user(3, { microphoneStatus: Team }),
      user(4),
      user(5, { camp: GHOST, microphoneStatus: All }),
      user(6, { camp: GHOST }),
      user(7, { roomID: 9 }),
    )
    expect(blocked().join(' ')).toBe(ids)
  })

  it('updates the muting of one player when he changes, and of all when the listener does', async () => {
    await enter(user(1), user(2), user(3))
    host.take(SERVICE)
    // A change of another player is applied at once and touches him alone. User 99 is not in the
    // room, so his change leads to no call.
    voice.userCampChange(2, GHOST)
    voice.voiceStatusChange({ userID: 99, voiceType: 'microphone', status: Team })
    expect(host.take(SERVICE)).toEqual(['AddAudioBlackList(2)'])
    // When the listener himself changes sides, everybody is judged anew after a short delay. User
    // 2 is now on his side and user 3 no longer is.
    voice.userCampChange('1', GHOST)
    await client.tester.wait(50)
    expect(host.take(SERVICE).slice(-2)).toEqual(['RemoveAudioBlackList(2)', 'AddAudioBlackList(3)'])
    // User 2 is of the same camp but shielded now, and user 3 is still on the other side, so both
    // are blocked.
    voice.voiceStatusChange({ userID: 1, shieldList: [2] })
    await client.tester.wait(50)
    expect(blocked()).toEqual(['2', '3'])
  })

  it('keeps new players and spectators out', async () => {
    vi.mocked(GlobalValue.userInfo.getModeData).mockReturnValue({ humanNomalCnt: 1 } as never)
    await enter(user(1), user(2, { camp: GHOST }))
    // Entering made no call to the service at all, yet the users' records are kept, as the camp of
    // user 2 shows.
    expect([host.take(SERVICE), voice.getUserData('2')?.camp]).toEqual([[], GHOST])
    // For a spectator not even the record of a new user is stored.
    GlobalValue.isAudience = true
    voice.updateUserStatus(user(3))
    expect(voice.getUserData(3)).toBeNull()
  })

  it('leaves for the background and comes back with the microphone open, but stays for a permission’s dialog', async () => {
    await enter(user(1))
    setMicrophone(Camp)
    Main.instance.signOutGame()
    await client.tester.until(() => !OpenTarnApi.IsRoomEntered())
    host.take(SERVICE)
    await answered(voice.backToGame())
    // Room and token are those of the first entry. The microphone opens again because the player
    // had opened it himself before he left.
    expect(host.take(SERVICE)).toEqual(expect.arrayContaining(['EnterRoom(room, token, 2)', 'EnableSpeaker(true)', 'EnableMic(true)']))
    // A permission's dialog also sends the game to the background. While the request is pending
    // this must not count as leaving, so no `ExitRoom()` may appear up to the return.
    OpenTarnApi.requestPermission('any', () => {})
    Main.instance.signOutGame()
    OpenTarnApi.onRequestPermissionsResult(1000, true)
    Main.instance.BackGame()
    await client.tester.until(() => '1' in voice.streamLvObj)
    expect(host.take(SERVICE)).not.toContain('ExitRoom()')
  })

  // The second argument is laid over a room without users: in the first case the player sits in a
  // custom room, in the second he is found only among the audience.
  it.each<[string, Partial<RoomInfo>]>([
    ['a custom room', { mode: GameModeID.customRoom, userArr: [member('1')] }],
    ['a spectator’s seat', { audienceArr: [member('1')] }],
  ])('leaves the team’s channel for %s, also if the player was in the background', async (_where, place) => {
    const room = MVCMgr.roomProxy
    await answered(room.initData(roomOf({ userArr: [member('1', { microphoneStatus: Camp, loudspeakerStatus: Camp })] })))
    expect(OpenTarnApi.IsRoomEntered()).toBe(true)
    // Coming back from the background runs alongside the change of rooms and must not enter the
    // old team's channel again.
    await answered(room.initData(roomOf({ userArr: [], ...place })), voice.backToGame())
    await client.tester.wait(100)
    expect(OpenTarnApi.IsRoomEntered()).toBe(false)
    // The room model is shared, so it is emptied for the tests that follow.
    room.clearRoomData()
  })

  it('opens the microphone only for the player’s own tap', async () => {
    // The last `EnableMic` call since the previous look decides. If there was none, the result is
    // false.
    const isOpen = () =>
      host
        .take(SERVICE)
        .filter((call) => call.startsWith('EnableMic'))
        .at(-1) === 'EnableMic(true)'
    // The room's record says Camp, but the player's own choice is Mute from the setup, so the
    // microphone stays closed.
    await enter(user(1))
    expect(isOpen()).toBe(false)
    setMicrophone(Camp)
    await enter(user(1))
    expect(isOpen()).toBe(true)

    // He has closed it in a match, of which his room doesn't know.
    setMicrophone(Mute)
    // The room still reports Camp. The player's own Mute has to win both on entering and on a
    // later update of his record.
    await enter(user(1))
    voice.updateUserStatus(user(1))
    expect([isOpen(), voice.getMyVoiceData()?.microStatus]).toEqual([false, Mute])

    setMicrophone(Camp)
    // Without a microphone status in the room's record it stays closed, even though the player's
    // own choice is Camp.
    await enter(user(1, { microphoneStatus: undefined }))
    expect(isOpen()).toBe(false)
  })

  it('a gag closes the microphone, also for a tap that is answered later', async () => {
    await enter(user(1))
    setMicrophone(Camp)
    host.take(SERVICE)
    const checkGag = vi.spyOn(GlobalValue.userInfo, 'checkGagSpeak').mockReturnValue(true)
    // The gag comes first, then the server's answer to an earlier tap. After the gag is lifted and
    // the room entered again, the microphone must still be closed, so that late answer may not be
    // remembered either.
    voice.closeMicrophone()
    setMicrophone(Camp)
    checkGag.mockRestore()
    await enter(user(1))
    expect(host.take(SERVICE)).not.toContain('EnableMic(true)')
  })

  it('asks for one level at a time', async () => {
    await enter(user(1))
    // With an answer of 0 the service reports no level by itself, and the test supplies each one
    // through the callback.
    host.answer(SERVICE, 'GetRecvStreamLevel', 0).take(SERVICE)
    const levels = ['1', '2'].map(OpenTarnApi.getRecvStreamLevel)
    // The request for '2' goes out only after 11 has arrived for '1'. The callback names no user,
    // so two open requests could not be told apart.
    for (const level of [11, 22]) {
      await client.tester.wait(50)
      expect(host.take(SERVICE)).toHaveLength(1)
      TXAudioHelper._GetRecvStreamLevelCb(level)
    }
    expect(await Promise.all(levels)).toEqual([11, 22])
  })

  it('continues if the service doesn’t answer', async () => {
    // The entry is never confirmed, and the join has to end all the same, or the later rejoin
    // could not get through.
    host.answer(SERVICE, 'EnterRoom', 0)
    await answered(voice.joinChannel('room', 'token'))
    host.withVoice()
    await answered(voice.reJoinChannel())
    expect(OpenTarnApi.IsRoomEntered()).toBe(true)
  })

  it('has a second manager that counts listed ghosts as humans', () => {
    const second = AgoraMgr.instance
    // User 2 is a ghost but listed, so his camp becomes human. User 3 has the human role in the
    // next call, so he keeps his camp. Only the change of user 2 as a ghost takes effect.
    second.initUsersStatus([user(2, { camp: GHOST, roleType: GHOST }), user(3)], 0, [2])
    second.userCampChange(3, HUMAN, GHOST)
    expect([second.getUserData(2)?.camp, second.getUserData(3)?.camp]).toEqual([HUMAN, HUMAN])
    second.userCampChange(2, GHOST, GHOST)
    expect(second.getUserData(2)).toMatchObject({ camp: GHOST, roleType: GHOST })
  })

  it('tells the second service each mute once, and again in the channel', () => {
    const calls: string[] = []
    const hooks = new Map<string, () => void>()
    const on = (event: string, hook: () => void, owner: object) => hooks.set(event, hook.bind(owner))
    // Each property except `on` reads as a function that records its name and arguments. Arguments
    // are joined by commas, and a null or empty one prints as nothing.
    globals.publish('agora', new Proxy({}, { get: (_, name: string) => (name === 'on' ? on : (...args: unknown[]) => calls.push(`${name}(${args})`)) }))
    const helper = new AgoraHelper()
    helper.initAgoraEvents()
    helper.muteLocalAudio(true)
    helper.muteLocalAudio(true)
    helper.joinChannel('', 't')
    helper.joinChannel('c', 't')
    // The repeated mute made no call, but success in joining sends the current state again, since
    // the channel has to be told of it.
    hooks.get('join-channel-success')?.()
    // Hooks are stored by event name, so this counts distinct events.
    expect(hooks.size).toBe(17)
    expect(calls).toEqual(['muteLocalAudioStream(true)', 'joinChannel(t,c,,0)', 'muteLocalAudioStream(true)', 'muteAllRemoteAudioStreams(false)'])
  })
})

describe('speech to text', () => {
  const send = vi.fn()
  const cancel = vi.fn()
  const open = () => OpenTarnApi.speechToText(10, send, cancel)
  // Both halves are needed, because recording silences music and effects alike.
  const isAudible = () => SoundMgr.instance.isMusicPlaying() && SoundMgr.instance.getEffectsVolume() === 0.5

  beforeEach(async () => {
    runOn('android')
    send.mockClear()
    cancel.mockClear()
    SoundMgr.instance.init()
    SoundMgr.instance.playMusic(SoundEnum.Lobby_BGM)
    // The music doesn't play at once. Without this wait a later check for silence could pass for
    // the wrong reason.
    await client.tester.until(isAudible)
  })

  it('counts down in silence, completes by itself and sends what fits', async () => {
    const { tester } = client
    await open()
    // At 500 ms the count still stands at 10, and at 1100 ms one second has gone. When it runs
    // out, recording stops without a tap.
    await tester.wait(500)
    expect([tester.textOf('labSecond'), isAudible()]).toEqual(['10m', false])
    await tester.wait(600)
    expect(tester.textOf('labSecond')).toBe('9m')
    await tester.reads('正在辨认')
    // The text hasn't arrived yet, so this tap sends nothing and the window stays. The sound is
    // back already, because recording is over.
    await tester.tap('btnSend')
    expect([host.take(SERVICE), isAudible(), send.mock.calls]).toEqual([['StartRecording()', 'StopRecordingAndToText()'], true, []])
    // Of 30 characters 20 are sent, and then the window closes.
    TXAudioHelper.onSpeechToText('灯'.repeat(30), 0)
    await tester.tap('btnSend')
    expect([send.mock.calls, tester.sees('btnCancel')]).toEqual([[['灯'.repeat(20)]], false])
  })

  // Each row holds a name, the way the recording ends, the words shown, and whether the window
  // stays open. In the last row the text arrives after cancelling and must not be sent.
  it.each<[string, () => unknown, string, boolean]>([
    ['a refused microphone', () => TXAudioHelper.onError(4102), '麦克风权限未开启', false],
    ['another failure', () => TXAudioHelper.onError(7), '没有听清', true],
    ['no words', () => client.tester.tap('btnComplete').then(() => TXAudioHelper.onSpeechToText('', 0)), '当前未接收到语音内容哦', false],
    ['cancelling', () => client.tester.tap('btnCancel').then(() => TXAudioHelper.onSpeechToText('晚了', 0)), '', false],
  ])('gives the sound back after %s', async (why, end, words, staysOpen) => {
    const speech = (await open())!
    await end()
    await client.tester.reads(words)
    // Nothing is sent in these cases, and `cancel` is called once for the player's own cancelling
    // and not at all for failures.
    expect([isAudible(), !speech.isDisposed, send.mock.calls.length, cancel.mock.calls.length]).toEqual([true, staysOpen, 0, Number(why === 'cancelling')])
    speech.dispose()
  })

  it('stops recording when the window is taken away', async () => {
    const speech = await open()
    // Disposed without any button, so the recording is dropped instead of being turned into text.
    speech?.dispose()
    expect([host.take(SERVICE), isAudible()]).toEqual([['StartRecording()', 'CancelRecording()'], true])
  })

  it('leaves music alone that was paused before', async () => {
    // Closing the window may resume only music that the window itself has paused.
    SoundMgr.instance.pauseMusic()
    const speech = await open()
    speech?.dispose()
    expect(SoundMgr.instance.isMusicPlaying()).toBe(false)
    SoundMgr.instance.resumeMusic()
    host.take(SERVICE)
  })

  it('opens nothing in a browser or without the permission, which is asked for once', async () => {
    host.answer('AppActivity', 'checkPermission', false)
    const asked = open()
    // Refuses the request that the first `open` is waiting for. The second `open` gets no such
    // reply, so it has to return null without asking again.
    OpenTarnApi.onRequestPermissionsResult(1000, false)
    expect([await asked, await open()]).toEqual([null, null])
    await client.tester.reads('请前往手机设置中打开麦克风权限')
    runOn('other')
    await open()
    await client.tester.reads('H5不支持语音转文字！')
    // Each of the three failed attempts calls `cancel` once: refused, refused again, and in the
    // browser.
    expect(cancel).toHaveBeenCalledTimes(3)
  })
})
