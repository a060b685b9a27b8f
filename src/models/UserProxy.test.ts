/*
 * Checks how the player's model stores what the server sends, which notifications follow and in
 * what order, and when popups, invitations and red dots appear. Before each test a login with a
 * fresh record replaces `userInfo`, and the notifications it causes are dropped. The cache of seen
 * items and the popup queue belong to shared objects that this login does not replace, so tests
 * that depend on them set or release them by hand. Waiting is simulated by moving the clock.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { ChannelFun } from '#common/ChannelFun'
import { GameModeID } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { createAlert } from '#framework/ui/alerts'
import { modelHooks } from '#models/modelHooks'
import { setTables, startModels } from '#models/testing'
import type { PassCheckInfo } from '#models/vo/PassCheckInfo'
import { CMD } from '#net/CMD'
import { tagged } from '#platform/ui/text/Tagged'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { endWaitForLobby } from '#session/rules/popups'

// Keeps the real alert functions and records their calls.
vi.mock('#framework/ui/alerts', { spy: true })

const { ports, heard, stampIn } = startModels()
const user = MVCMgr.userProxy
const openModule = vi.spyOn(ModuleMgr, 'openModule').mockReturnValue(undefined)
/**
 * `heard` returns the notifications since its last call, so reading the names also empties the
 * list.
 */
const names = () => heard().map(([name]) => name)

/**
 * A function, so that each login gets its own nested objects and no test sees changes made by an
 * earlier one.
 */
const record = () => ({
  userID: '7',
  uid: 'lin',
  userName: '林',
  money: 5,
  token: 'new',
  privilege: 1,
  modeData: { 2: { humanStar: 3, ghostStar: 8, humanNomalCnt: 2 } },
  passCheck: { level: 4, weekTask: { 1: { 10: { num: 1 } } } },
})

setTables({
  achievementID: [{ id: 1, limit: [10, 50] }],
  achievementLevelUpExp: [{ level: 1 }, { level: 2, bonusLevel: { money: 1 } }],
  title: [{ id: 3, name: '夜行' }],
})

beforeEach(() => {
  GlobalValue.isInBattle = false
  user.init(record())
  openModule.mockClear()
  heard()
})

it('an update before the login changes nothing', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementationOnce(() => {})
  const info = user.userInfo
  // Restores the state before a login. The next `beforeEach` creates the object again.
  user.userInfo = undefined as unknown as typeof info
  user.updateUserInfo({ money: 1 })
  expect([names(), warn.mock.calls]).toEqual([[], [['HeroProxy -> heroInfo没有初始化']]])
})

it('the login creates `GlobalValue.userInfo`', () => {
  // The login replaces this old token with the record's, because entry parameters exist and the
  // record has a token.
  ChannelFun.connectorEntryParam = { debug_type: 1, gameID: '', sdkType: 0, deviceName: '', appName: '', token: 'old' }
  user.init({ ...record(), somethingNew: 1 })
  const info = GlobalValue.userInfo
  expect(heard()).toEqual([['USER_DATA_INITED', info]])
  expect(info).toMatchObject({ userName: '林', chatFrameID: 1, somethingNew: 1, passCheck: { level: 4, vs: 1 } })
  expect(info.passCheck.getLeReward(1)).toBe(0)
  // The higher of 3 and 8 stars counts. A mode without a record reads as 0, and reading it adds no
  // entry to `modeData`, as the next check shows.
  expect([GameModeID.free, GameModeID.hunting].map((mode) => info.getModeData(mode).maxStar)).toEqual([8, 0])
  expect(Object.keys(info.modeData!)).toEqual(['2'])
  expect([GlobalValue.isGameManager, ChannelFun.connectorEntryParam.token]).toEqual([true, 'new'])
})

it('there is a notification for each changed field, then for the update, then for all changes', () => {
  const seen: unknown[] = []
  // Reads the model in the middle of the update: the money is already 6 but the name is still the
  // old one, since each field is stored and announced before the next is handled.
  MVCMgr.facade.subscribe('USER_DATA_money', { context: seen, notify: () => seen.push(user.userInfo.money, user.userInfo.userName) })
  // `uid` is unchanged and stays silent. `modeData` is replaced as a whole without a notification
  // of its own, so it appears in the update but not among the changes.
  const update = { money: 6, uid: 'lin', userName: '森', modeData: { 1: { humanStar: 1 } } }
  user.updateUserInfo(update)
  expect(heard()).toEqual([
    ['USER_DATA_money', { oldData: 5, newData: 6 }],
    ['USER_DATA_userName', { oldData: '林', newData: '森' }],
    ['USER_DATA_UPDATE', { data: update }],
    ['USER_DATA_CHANGED', { data: { money: 6, userName: '森' } }],
  ])
  expect(seen).toEqual([6, '林'])
  expect(Object.keys(user.userInfo.modeData!)).toEqual(['1'])
})

// Values of different types are compared as numbers, so an empty text equals 0. Two texts are
// compared as they stand, which makes '05' differ from '5'. Null equals only undefined, and
// objects count as changed even with equal content.
it.each([
  [5, '5', false],
  [0, '', false],
  [1, true, false],
  [undefined, null, false],
  ['05', '5', true],
  [0, null, true],
  [5, [5], true],
  [{}, {}, true],
])('%j against %j: changed %j', (before, after, changes) => {
  // Written directly to the object, so that the starting value sends no notification.
  Object.assign(user.userInfo, { field: before })
  user.updateUserInfo({ field: after })
  expect(names()).toEqual(changes ? ['USER_DATA_field', 'USER_DATA_UPDATE', 'USER_DATA_CHANGED'] : ['USER_DATA_UPDATE'])
  // A value that counts as the same is not stored: 5 stays a number after '5' was sent.
  expect(Reflect.get(user.userInfo, 'field')).toBe(changes ? after : before)
})

it('boxes: ready ones first, then those being unlocked, by true time', () => {
  // Box 1 has no end time and waits, box 2 has 30 s left, and the time of box 3 is over. Box 4 is
  // ready despite its end time because `cd` is 0, and it precedes box 3 because its `cTime` is
  // lower, 3 against 4.
  user.userInfo.boxList = {
    1: { id: 1, cd: 60, cTime: 1 },
    2: { id: 2, cd: 60, cTime: 2, time: stampIn(30) },
    3: { id: 3, cd: 60, cTime: 4, time: stampIn(-1) },
    4: { id: 4, cd: 0, cTime: 3, time: stampIn(30) },
  }
  expect(user.getSortedBoxInfo().map((box) => [box.pos, user.getBoxState(box)])).toEqual([
    [4, 2],
    [3, 2],
    [2, 1],
    [1, 0],
  ])
})

it('the season pass shows gained experience, only in the lobby', () => {
  const showHint = vi.spyOn(modelHooks, 'showPassCheckExpHint')
  const push = (change: Partial<PassCheckInfo>) => user.setPassCheckData(change)
  // From level 4 to 5 without the advanced pass, and with flag 1: this gives the hint, the popup
  // and `openBuyUp` 1.
  push({ level: 5, addExp: 20, flag: 1 })
  expect(showHint).toHaveBeenLastCalledWith({ addExp: 20, level: 5 })
  expect(openModule).toHaveBeenLastCalledWith('UiPassCheckUpLevel', true, { delayCookie: expect.any(Number), type: 0, oldLevel: 4, level: 5 })
  expect(heard()).toMatchObject([['PASS_CHECK_DATA', { openBuyUp: 1, info: { level: 5 }, oldInfo: { level: 4 } }]])

  // The popup is still open: the next one finds a battle when its turn comes.
  push({ level: 6, addExp: 20, adv: 1 })
  GlobalValue.isInBattle = true
  // Releasing the first popup's cookie gives the queued one its turn. It is dropped because a
  // battle is on, so `openModule` keeps its single call.
  MVCMgr.delayProxy.delDelayNotice(openModule.mock.lastCall![2] && (openModule.mock.lastCall![2] as { delayCookie: number }).delayCookie)
  // In a battle neither hint nor popup is added. `openBuyUp` is 0 despite the flag, as the
  // previous push set `adv`.
  push({ level: 7, addExp: 20, flag: 1 })
  expect([openModule.mock.calls.length, showHint.mock.calls.length]).toEqual([1, 2])
  expect(heard().at(-1)).toMatchObject(['PASS_CHECK_DATA', { openBuyUp: 0 }])
  // `addExp` is reset before each record is copied in, so a push without it leaves 0 and not the
  // last 20.
  push({ flag: 1 })
  expect(user.userInfo.passCheck).toMatchObject({ level: 7, addExp: 0 })
})

it('tasks of the season pass are updated or replaced; those of other weeks aren’t kept', () => {
  // Without a week the task belongs to week 1.
  user.setWeekTask({ taskID: 10, data: { num: 2 } })
  user.setWeekTask({ week: 1, oldTaskID: 10, newTaskID: 11, data: { num: 0 } })
  // The record has no week 2, so this call stores nothing and sends nothing: four calls, three
  // notifications.
  user.setWeekTask({ week: 2, taskID: 10, data: { num: 3 } })
  user.setChallengeTask({ taskID: 5, data: { num: 1 } })
  expect(user.userInfo.passCheck).toMatchObject({ weekTask: { 1: { 11: { num: 0 } } }, challengeTask: { 5: { num: 1 } } })
  expect(names()).toEqual(['PASS_CHECK_DATA', 'PASS_CHECK_DATA', 'PASS_CHECK_DATA'])
})

it('titles keep their seen hint when they change; expired ones are announced at once, or after the battle', () => {
  const alert = vi.mocked(createAlert).mockReturnValue({} as never)
  user.onTitleUpdate({ id: 3, updata: { lv: 1 } })
  // This mark is set on the device's object only. The next update does not contain it, so the
  // model has to carry it over.
  user.userInfo.titles![3].isReadMaterialTip = true
  user.onTitleUpdate({ id: 3, updata: { lv: 2 } })
  expect(heard().at(-1)).toEqual(['USER_TITLE_UPDATE', { id: 3, lv: 2, isReadMaterialTip: true }])
  // Another popup is shown.
  const popup = MVCMgr.delayProxy.addDelayHandler(() => {})
  user.onTitleExpired({ list: [3] })
  expect([user.userInfo.titles, alert.mock.lastCall?.[0]]).toEqual([{}, tagged`称号[color=#CFB836]夜行[/color]已失效\n期待再次获得噢`])
  MVCMgr.delayProxy.delDelayNotice(popup)
  GlobalValue.isInBattle = true
  // The title is already gone, but a notice is still queued for it and held back by the battle.
  user.onTitleExpired({ list: [3] })
  expect(alert).toHaveBeenCalledTimes(1)
  GlobalValue.isInBattle = false
  // The match that he waits for would close the notice, which lies below the window that says so.
  const isOpen = vi.spyOn(ModuleMgr, 'moduleIsOpen').mockImplementation((id) => id === UIDefine.MsgMatchWait)
  endWaitForLobby()
  expect(alert).toHaveBeenCalledTimes(1)
  isOpen.mockRestore()
  endWaitForLobby()
  expect(alert).toHaveBeenCalledTimes(2)
})

it('computer players invite a new player twice, a second and a minute later', () => {
  const invite = vi.spyOn(MatchHandler.instance, 'triggerNewPlayerAIInvite').mockImplementation(() => {})
  const free = user.userInfo.getModeData(GameModeID.free)
  // Counts only the invitations sent during the given time.
  const invitationsAfter = (ms: number) => {
    invite.mockClear()
    ports.clock.advance(ms)
    return invite.mock.calls.length
  }
  // With one or three games played, a whole minute brings no invitation.
  for (const games of [1, 3]) {
    free.humanNomalCnt = games
    user.newPlayerAiInvite()
  }
  expect(invitationsAfter(60_000)).toBe(0)
  free.humanNomalCnt = 2
  user.newPlayerAiInvite()
  // They wait until the advice after his match is closed.
  const hasAdvice = vi.spyOn(ModuleMgr, 'moduleIsOpen').mockReturnValue(true)
  // The timer ends at 1 s and 2 s, finds the advice open and starts anew each time. The next end
  // is at 3 s, so nothing comes by 2.9 s and one invitation by 3.1 s.
  expect(invitationsAfter(2100)).toBe(0)
  hasAdvice.mockRestore()
  expect([invitationsAfter(800), invitationsAfter(200)]).toEqual([0, 1])
  // The change of this field to 1 starts the second, longer wait.
  user.updateUserInfo({ newAIInviteTimes: 1 })
  expect([invitationsAfter(59_000), invitationsAfter(2000)]).toEqual([0, 1])
  user.newPlayerAiInvite()
  // This field at 1 cancels the wait that was just started.
  user.updateUserInfo({ recNewAIInvite: 1 })
  expect(invitationsAfter(61_000)).toBe(0)
})

it('the avatar has a dot for new gifts, decorations and achievements until they were seen', () => {
  const cache = MVCMgr.inputCacheProxy
  const dots = () => [user.giftRedDot, user.decorateRedDot, user.AchieveRedDot]
  expect(dots()).toEqual([false, false, false])

  // Stands for a dot that the player has cleared. Any of the news below must set it back to 0.
  cache.playerInfoComRed = 1
  // The assignment itself leads to the gift notification, the first in the list below.
  PlayerHandler.instance.userAstring = '\x40'
  user.updateFrames({ id: 12, updata: { new: 1 } })
  // The progress of 12 has passed the first limit, 10, but not the second, 50.
  const achievement = { level: 0, ach: { 1: { num: 12, times: [1] } }, newly: { 1: 5 } }
  user.updateUserInfo({ achievement })
  expect(dots()).toEqual([true, true, true])
  expect(cache.playerInfoComRed).toBe(0)
  expect(names()).toEqual([
    'USER_RECEIVE_GIFT_REDDOT',
    'USER_DATA_frames',
    'USER_RECEIVE_DECOR_REDDOT',
    'USER_DATA_achievement',
    'USER_RECEIVE_ACHIEVE_REDDOT',
    'USER_DATA_UPDATE',
    'USER_DATA_CHANGED',
  ])

  PlayerHandler.instance.userAstring = ''
  // Marking number 12 here is not enough. The dot stays until the frame list has it too.
  cache.PersonalDecorateNew = { 12: true }
  expect(user.decorateRedDot).toBe(true)
  cache.PersonalDecorateFrameNew = { 12: true }
  cache.PersonalAchievementInfo = achievement
  expect(dots()).toEqual([false, false, false])
  // A level's reward waits until it is taken.
  user.userInfo.achievement = { ...achievement, level: 2, bonusInfo: { bonus: 2, bonusLevel: 1 } }
  expect(user.AchieveRedDot).toBe(true)
})

it('damaged data on the device is ignored and reported once', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const report = vi.spyOn(CMD.instance, 'clientErrorLog').mockImplementation(() => {})
  const cache = MVCMgr.inputCacheProxy
  cache.PersonalDecorateNew = undefined
  cache.PersonalAchievementInfo = undefined
  // The keys begin with the player's `uid`. The first text is not valid JSON; the second is valid
  // but holds no object. Both are written after the cache fields were cleared, so clearing cannot
  // replace them.
  ports.storage.setItem('linPersonalDecorateNew', '{')
  ports.storage.setItem('linPersonalAchievementInfo', 'null')
  user.updateFrames({ id: 13, updata: { new: 1 } })
  // An unreadable list counts as empty, so the new frame 13 still has its dot. The second reading
  // must not send another report.
  expect([user.decorateRedDot, user.decorateRedDot, user.AchieveRedDot]).toEqual([true, true, false])
  expect(cache.PersonalDecorateNew).toEqual({})
  expect(report).toHaveBeenCalledTimes(1)
})
