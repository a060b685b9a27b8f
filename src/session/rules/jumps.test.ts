/*
 * Checks what becomes of a player's wish to enter a room or to follow a jump rule: a request to
 * the server, a question, a toast or another screen. The stage plays the server and the screens.
 * Requests stay in `stage.asked` until a test answers them, and what the player gets to see is
 * read from `stage.happened()`, `stage.params` and `alerts()`. A request for a room blocks the
 * next one while it is awaited, so tests that send several in a row answer them or call
 * `endWaiting` in between.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { ME, paused, roomOf, Stage } from '#app/social/testing'
import { above } from '#common/above'
import { ItemId } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import type { RoomInfo } from '#models/vo/rooms'
import { PingMgr } from '#net/PingMgr'
import { newRole } from '#server/newPlayer'
import type { RoomOptions } from '#session/handlers/MatchHandler'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { watchJoining } from '#session/rules/joining'
import type { JumpRule } from '#session/rules/RecommendRuleParser'
import { RecommendRuleParser } from '#session/rules/RecommendRuleParser'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'

const stage = new Stage()
const rule = CreateRoomRule.inst
/**
 * The third part of the dotted route names the operation. An answered request has left the list,
 * so a single `createTeamRoom` after an answer is a new one.
 */
const operations = () => stage.asked.map(([route]) => route.split('.')[2])
const sentOptions = () => stage.asked.map(([, body]) => (body as { extra: RoomOptions }).extra)
const alerts = () => vi.mocked(MyAlertWindow.prototype.setData).mock.calls.map(([text]) => text)

beforeEach(() => {
  // `rule` is one object for all tests here, and a tap within a second of the last one is ignored.
  // Without this step, a test's first tap could fall too close to the previous test's.
  stage.client.ports.clock.advance(1000)
  vi.spyOn(PingMgr.instance, 'allHostIsBad').mockReturnValue(false)
  // Spied on without a replacement: the windows still work, so tests can read their texts and also
  // tap `sureBtn`.
  vi.spyOn(MyAlertWindow.prototype, 'setData')
})

test('an answer comes too late if the player has joined a match or its battle since, and not if his room was in one before', () => {
  stage.sitIn({ mode: 5 })
  const room = MVCMgr.roomProxy
  const isLate = [false, true].map((wasMatching) => {
    room.isMatching = wasMatching
    // Must come after `isMatching` is set and before it changes again, since `watchJoining`
    // compares with the state at its call. If the room was matching already, `isMatching = true`
    // is no news and only the battle counts: hence [false, true] in the second row.
    const hasJoined = watchJoining()
    room.isMatching = true
    const before = hasJoined()
    GlobalValue.isInBattle = true
    const after = hasJoined()
    // The flag is global. Left on, it would make the second round start inside a battle, and that
    // battle could no longer count as a new one.
    GlobalValue.isInBattle = false
    return [before, after]
  })
  expect(isLate).toEqual([
    [true, true],
    [false, true],
  ])
})

test('an answer comes too late if the player has gone back into his room', () => {
  stage.sitIn(paused)
  const hasJoined = watchJoining()
  const before = hasJoined()
  // The room's id stays the same. The change is noticed because the seat was paused when the watch
  // began and isn't now.
  MVCMgr.roomProxy.setUserPauseStatus({ userID: ME, pauseStatus: 0 })
  expect([before, hasJoined()]).toEqual([false, true])
})

describe('a room of the player’s own', () => {
  test('a second tap within a second is none, nor is one before the answer', async () => {
    // The taps fall at 0, 400 and 1100 ms. The second is too early; the third is late enough, but
    // the first request is still unanswered. The tap at 2100 ms, after the refusal, gets through.
    for (const wait of [400, 700, 1000]) {
      rule.openRoomWin(1, 2)
      stage.client.ports.clock.advance(wait)
    }
    expect(operations()).toEqual(['createTeamRoom'])
    await stage.answer({ code: 1 })
    rule.openRoomWin(1, 2)
    expect(operations()).toEqual(['createTeamRoom'])
  })

  test('no other one is opened until its data has come, or ten seconds have passed', async () => {
    const hasJoined = watchJoining()
    const again = () => {
      stage.client.ports.clock.advance(1000)
      rule.openRoomWin(1, 2)
      return operations()
    }
    rule.openRoomWin(1, 2)
    await stage.answer({})
    // The order within the array matters: `hasJoined` is read before `again` taps, as a request
    // that gets through would itself count as joining. The empty answer accepts the request, but
    // the room's data hasn't come, so the tap is swallowed.
    expect([hasJoined(), again()]).toEqual([true, []])
    await stage.push('enterRoom')
    // A room with id 0 is none. The data has come and the wait is over, yet `hasJoined` gives
    // false because there is no room to be in.
    await stage.answer({ roomInfo: roomOf({ roomID: 0 }) })
    expect([hasJoined(), again()]).toEqual([false, ['createTeamRoom']])
    await stage.answer({})
    stage.client.ports.clock.advance(10_000)
    expect([hasJoined(), again()]).toEqual([false, ['createTeamRoom']])
  })

  test('the refusal of one room doesn’t end the wait for another', async () => {
    const hasJoined = watchJoining()
    // Not awaited, since both requests must be open at once. After the first refusal one is still
    // awaited, which is why the tap below adds no `createTeamRoom`.
    for (const id of [40, 41]) void MatchHandler.instance.enterTeamRoom(id)
    await stage.answer({ code: 1 })
    rule.openRoomWin(1, 2)
    expect([hasJoined(), operations()]).toEqual([true, ['enterTeamRoom']])
    await stage.answer({ code: 1 })
    expect(hasJoined()).toBe(false)
  })

  test('a new measurement of a good network is no reason for a warning', () => {
    // Brings back the real check, which `beforeEach` has replaced.
    vi.mocked(PingMgr.instance.allHostIsBad).mockRestore()
    PingMgr.instance.setPingCacheList([{ ip: 'near', ping: 20 }])
    stage.client.ports.clock.advance(600_001)
    rule.openRoom(1, 2)
    // The cached pings are gone by now, 1 ms after ten minutes. An empty list must not pass for a
    // bad network.
    expect([alerts(), operations(), PingMgr.instance.getPingCacheList()]).toEqual([[], ['createTeamRoom'], []])
  })

  test('a device whose clock was set back goes on taking taps', async () => {
    rule.openRoomWin(1, 2)
    stage.client.ports.clock.advance(1000)
    await stage.answer({ code: 1 })
    const { clock } = stage.client.ports
    // The last tap now seems to lie almost an hour ahead: 1000 − 3,600,000 gives −3,599,000 ms.
    // Merely asking whether less than a second has passed would block taps until the clock caught
    // up.
    vi.spyOn(clock, 'wall').mockReturnValue(clock.wall() - 3600_000)
    rule.openRoomWin(1, 2)
    expect(operations()).toEqual(['createTeamRoom'])
  })

  // A null question means that the player goes straight back to his seat. That takes the same camp
  // and mode, but in a custom room (mode 5) the camp doesn't matter, and for battle type 8 the
  // same type is enough. A wish with an `activityID` is asked about even if camp and mode agree.
  test.each<[Partial<RoomInfo>, number, number, RoomOptions, string | null]>([
    [{}, 1, 2, {}, null],
    [{}, 2, 2, {}, '5v1自由赛五行者房间\n是否退出并进入5v1自由赛审判者房间？'],
    [{}, 1, 2, { clientData: { activityID: 12 } }, '5v1自由赛五行者房间\n是否离开并前往？'],
    [{ mode: 1, camp: 2 }, 1, 5, {}, '5v1段位赛审判者房间\n是否退出并进入自定义房间？'],
    [{ mode: 5 }, 2, 5, {}, null],
    [{ mode: 5 }, 1, 2, { battleType: 6 }, '自定义房间\n是否离开并前往？'],
    [{ battleType: 8 }, 1, 2, { battleType: 7 }, '菁英选拔房间\n是否退出并进入试玩？'],
    [{ battleType: 8 }, 1, 4, { battleType: 8 }, null],
    [{ battleType: 9 }, 1, 4, { battleType: 8 }, '幽分狩猎房间\n是否退出并进入菁英选拔？'],
    [{ mode: 1 }, 2, 6, { battleType: 9 }, '5v1段位赛五行者房间\n是否退出并进入幽分狩猎？'],
  ])('with a seat kept in %j, asking for camp %i, mode %i and %j', async (kept, camp, mode, wish, question) => {
    stage.sitIn({ ...paused, ...kept })
    rule.openRoomWin(camp, mode, -1, -1, wish)
    // While the question is open nothing has been sent; the request follows the tap on `sureBtn`.
    expect([alerts(), operations()]).toEqual(question ? [[`你当前已在${question}`], []] : [[], ['backRoom']])
    if (!question) return
    await stage.client.tester.tap('sureBtn')
    expect(sentOptions()).toMatchObject([{ camp, mode }])
  })

  // These helpers return functions because the table below is built when the tests are collected,
  // before `beforeEach` has run. The test calls them itself.
  const without = (camp: number) => () => {
    for (const role of MVCMgr.roleProxy.getRoleListByType(camp, 2)) MVCMgr.roleProxy.DeleteRole(role)
  }
  const being = (fields: object) => () => Object.assign(GlobalValue.userInfo, fields)

  test.each<[string, number, () => void, string]>([
    ['no human role', 1, without(1), 'NoHuman'],
    ['the ghost’s tutorial to do first', 1, being({ guideSeqType: 2, guideG: {} }), 'NoHuman'],
    ['no ghost role', 2, without(2), 'NoGhost'],
    ['the human’s tutorial to do first', 2, being({ guide: {} }), 'NoGhost'],
    ['the ghost’s tutorial to do next', 2, being({ guideG: {} }), 'GetHongYueModule'],
  ])('a player with %s gets a screen instead, but may try a role out', (_name, camp, prepare, screen) => {
    prepare()
    rule.openRoom(camp, 2)
    expect([stage.happened(), operations()]).toEqual([[`open ${screen}`], []])
    rule.openRoom(camp, 2, 102, 10201, { battleType: 7 })
    expect(sentOptions()).toMatchObject([{ camp, role: 102, skin: 10201, battleType: 7 }])
  })

  test('as long as ranked games are locked, a wish for one leads to a free one; trials keep their mode', () => {
    // With 19 and 0 stars ranked games are locked, so mode 1 becomes 2. Battle type 6 keeps mode 1
    // even then, and 20 stars of the ghost open ranked games.
    Object.assign(GlobalValue.userInfo.getModeData(2), { humanStar: 19, ghostStar: 0 })
    const modes: unknown[] = []
    for (const [ghostStar, options] of [[0], [0, { battleType: 6 }], [20]] as const) {
      GlobalValue.userInfo.getModeData(2).ghostStar = ghostStar
      MVCMgr.roomProxy.endWaiting()
      rule.goToRoom(1, 1, -1, -1, options)
      modes.push(sentOptions().at(-1)?.mode)
    }
    expect(modes).toEqual([2, 1, 1])
  })

  test('when the ghost’s lesson is over, its popups lead into a match', () => {
    GlobalValue.userInfo.guideG = { id: 550 }
    expect([rule.openRoom(2, 2), operations()]).toEqual([true, ['createTeamRoom']])
  })

  test('the first two free games of a ghost match at once, as ranked ones', () => {
    for (const games of [1, 2]) {
      // With one game counted, the request still goes out as mode 1, without the wished role 301
      // and with the player's own id for matching. With two it keeps mode 2 and the role.
      GlobalValue.userInfo.getModeData(2).ghostGameCnt = games
      MVCMgr.roomProxy.endWaiting()
      rule.openRoom(2, 2, 301, 30101)
    }
    expect(sentOptions().map(({ mode, role, clientData }) => [mode, role, clientData])).toEqual([
      [1, undefined, { matchUserId: ME }],
      [2, 301, undefined],
    ])
  })

  test('the camp that was played last is played again', () => {
    LocalStorageMgr.instance.setLastRoleType(2)
    // Its lesson is over, the matches after it aren't.
    GlobalValue.userInfo.guideG = { id: 550 }
    rule.openRoomByLastRole()
    GlobalValue.userInfo.guideG = {}
    rule.openRoomByLastRole()
    expect([sentOptions(), stage.happened()]).toMatchObject([[{ camp: 2, mode: 2 }], ['open GetHongYueModule']])
  })

  test('who has begun as the ghost is asked about the humans’ lesson when he wants to play them, and not before a trial or any match', () => {
    being({ guideSeqType: 2, guide: {} })()
    LocalStorageMgr.instance.setLastRoleType(1)
    // The humans' lesson is still to be done, so the last camp 1 isn't used: the request goes out
    // for camp 2, without a question.
    rule.openRoomByLastRole()
    MVCMgr.roomProxy.endWaiting()
    rule.openRoom(1, 1, -1, -1, { battleType: 6 })
    MVCMgr.roomProxy.endWaiting()
    // `alerts()` is evaluated before `openRoom`, so it shows that the two requests above raised no
    // question. The one that this call raises appears in the next line.
    expect([alerts(), rule.openRoom(1, 2)]).toEqual([[], false])
    expect([alerts(), sentOptions()]).toMatchObject([
      [expect.stringContaining('五行者新手教学')],
      [
        { camp: 2, mode: 2 },
        { camp: 1, battleType: 6 },
      ],
    ])
  })
})

describe('jump rules', () => {
  const [A, B] = [ItemId.RENAME_CARD, ItemId.BOX_TICKET]
  const nameOfA = () => ItemConfig.inst.getTypeData(A)?.name

  // The rows also fix what goes first: an owned item before the shop, `notifyName` before `msg`,
  // and `msg` before `alertMsg`.
  test.each<[JumpRule | null, string[], object]>([
    [null, [], {}],
    [{ useItemList: [A, B], shopList: [5] }, ['open Bag'], { Bag: { itemID: B } }],
    [{ useItemList: [A], tips: '去做任务' }, ['toast 去做任务'], {}],
    [{ notifyName: 'Store', notifyParam: { gotoPage: 2 }, msg: '不说' }, ['open Store'], { Store: { gotoPage: 2 } }],
    [{ notifyName: 'getModuleMediator' }, [], {}],
    [{ notifyName: 'PassCheck' }, ['toast 通行证暂未开放，敬请期待'], {}],
    [{ msg: '快了', alertMsg: '不说' }, ['toast 快了'], {}],
  ])('%j', (jump, effects, params) => {
    // The player owns B alone, so [A, B] passes over A and opens the bag at B.
    MVCMgr.itemProxy.init([{ rid: 'b', id: B, amount: 3 }])
    GlobalValue.userInfo.passCheck = { vs: 99 }
    RecommendRuleParser.parseRule(jump)
    expect([stage.happened().filter((effect) => !effect.startsWith('report')), stage.params, alerts()]).toEqual([effects, params, []])
  })

  test('an activity goes before a message', () => {
    const open = vi.spyOn(above.ActivityMgr!, 'openActivity').mockReturnValue()
    // The id comes as text and reaches `openActivity` as the number 8.
    RecommendRuleParser.parseRule({ msg: '不说', activityId: '8', activityParam: { page: 1 } })
    expect([open.mock.calls, stage.happened()]).toEqual([[[8, { page: 1 }]], []])
  })

  test('an item that the player lacks is offered when the shop has it', async () => {
    RecommendRuleParser.parseRule({ useItemList: [A, B] })
    // Both rules name A, the first item of the list. Without a `shopList` there is just a toast;
    // with one the player is asked, and his consent opens the store at page 3 and item 5.
    RecommendRuleParser.parseRule({ useItemList: [A, B], shopList: [5], storePage: 3 })
    await stage.client.tester.tap('sureBtn')
    expect(alerts()).toEqual([`你当前没有${nameOfA()}\n是否前往商城购买?`])
    expect([stage.happened(), stage.params]).toEqual([[`toast 你当前未拥有${nameOfA()}`, 'open Store'], { Store: { gotoPage: 3, gotoShopId: 5 } }])
  })

  test.each<[JumpRule, string[]]>([
    [{ camp_room: 1 }, ['createTeamRoom']],
    [{ camp_room: 2, roleID: 301 }, ['createTeamRoom']],
    [{ camp_room: 1, roleID: 103 }, ['setUseRole', 'createTeamRoom']],
  ])('%j leads into a room', (jump, sent) => {
    // Role 103 must be owned, or the rule would offer it for sale. It is put to use before the
    // room is requested, and the second request doesn't wait for the first one's answer.
    MVCMgr.roleProxy.AddRole(newRole({ id: 103, skinList: [10301] }) as never)
    RecommendRuleParser.parseRule(jump)
    expect(operations()).toEqual(sent)
  })

  test.each([
    [0, 1, []],
    [1, 0, ['toast 你当前未拥有阿岳']],
    [3, 0, ['toast 来自活动']],
  ])('a role that the player lacks, offered as %i', async (onlyShow, purchases, effects) => {
    const buy = vi.spyOn(GameTextTipsMgr.getInstance(), 'openBuyRoleWin').mockReturnValue()
    // The nested rule matters for `onlyShow` 3 alone: after the player's consent it is followed in
    // place of a purchase.
    vi.spyOn(ShopConfig.inst, 'getTypeData').mockReturnValue({ onlyShow, misc: { rule: { msg: '来自活动' } } } as never)
    RecommendRuleParser.parseRule({ camp_room: 1, roleID: 105 })
    // For 1 there is a toast and no window, hence no button to tap.
    if (onlyShow !== 1) await stage.client.tester.tap('sureBtn')
    expect([buy.mock.calls.length, stage.happened(), operations()]).toEqual([purchases, effects, []])
  })
})
