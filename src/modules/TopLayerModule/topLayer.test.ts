/*
 * Plays notices into a running lobby and checks what the player sees, hears and can still tap.
 * Invitations are mostly pushed by the test server, reward tips come from the activity proxy. All
 * tests share one client and run in order, so each disposes the modules it has opened. After each
 * test neither the client nor the server may have anything to complain about.
 */
import { afterAll, afterEach, beforeAll, expect, it, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { GameModeID, InvitePageType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { InviteRecord } from '#models/vo/friends'
import type { Body } from '#server/answers'
import { SoundMgr } from '#services/sound/SoundMgr'
import { listOf } from '#widgets/features/items/testing'
import { HintMgr } from '#widgets/hints/HintMgr'

let client: Awaited<ReturnType<typeof enterLobby>>
let tester: (typeof client)['tester']
/**
 * The spy only listens, the modules really open. Its calls pile up over the tests, so they look at
 * the last call or clear it first.
 */
const opened = vi.spyOn(ModuleMgr, 'openModule')

beforeAll(async () => {
  client = await enterLobby()
  tester = client.tester
})
afterEach(() => {
  expect(client.errors).toEqual([])
  expect(client.serverLog).toEqual([])
})
afterAll(() => client.close())

/**
 * `more` is spread last, so a test can add fields or replace the defaults.
 */
const invite = (more: Body) => client.server.game.push(client.player, 'MSG_INVITE', { sendId: '7', userName: '七个字的长名字', humanStar: 12, ...more })

// The last case has no mode and is worded as a ranked match.
it.each([
  [{ mode: GameModeID.hunting }, '邀请你加入幽分狩猎'],
  [{ mode: GameModeID.free, camp: 2 }, '邀请你加入自由赛·审判者'],
  [{ camp: 1 }, '邀请你加入段位赛·五行者'],
])('tells of the invitation %o', async (invitation, words) => {
  invite(invitation)
  await tester.reads(words)
  // The name sent has seven characters, and the toast keeps the first six.
  expect(tester.textOf('labName')).toBe('七个字的长名')
})

it('leaves the keyboard to whoever is typing when it opens', async () => {
  // Disposing the module makes the invitation open the window anew, which is the moment when the
  // focus could be lost.
  ModuleMgr.disposeModule(UIDefine.TopLayerModule)
  ModuleMgr.openModule(UIDefine.Feedback)
  await tester.tap('txtDesc')
  invite({})
  await tester.until(() => tester.sees('btnbig'))
  expect(client.ports.edit.focused).toBe(true)
  ModuleMgr.disposeModule(UIDefine.Feedback)
})

it('shows both of two notices that come while it opens', async () => {
  ModuleMgr.disposeModule(UIDefine.TopLayerModule)
  MVCMgr.activityProxy.showNewRewardTip()
  // The reward tip has just started the module, so this invitation comes before the window has had
  // time to appear.
  invite({})
  await tester.until(() => tester.sees('btnbig') && tester.sees('newRewardTipCom'))
  await tester.until(() => !tester.sees('newRewardTipCom'), 5500)
  // Once the tip has gone, the window must still take new notices.
  invite({})
  await tester.until(() => tester.sees('btnbig'))
})

it("leaves the lobby's money free, and the first row of a list", async () => {
  MVCMgr.activityProxy.showNewRewardTip()
  invite({})
  await tester.until(() => tester.sees('btnbig') && tester.sees('newRewardTipCom'))
  await tester.wait(300)
  for (const name of ['money', 'smoney']) {
    await tester.tap(`moneyBox/${name}`)
    expect(opened.mock.lastCall?.[0]).toBe(UIDefine.Store)
    // Otherwise the second round could pass on the call of the first.
    opened.mockClear()
    ModuleMgr.disposeModule(UIDefine.Store)
  }
  await tester.tap('btnMail')
  await tester.reads('欢迎来到萤谷小镇')
  await tester.tapRow(listOf(UIDefine.Mail, 'mailList').children[0])
  // Both notices were still up when the row was tapped, so the tap went past them and not through
  // an empty screen.
  expect([tester.sees('btnbig'), tester.sees('newRewardTipCom')]).toEqual([true, true])
  await tester.until(() => tester.sees('lblContent'), 1000)
  ModuleMgr.disposeModule(UIDefine.Mail)
})

it('keeps an invitation for five seconds from the last one, or until it is tapped, and lets other taps through', async () => {
  // The invitation of the previous test may still be standing. The next one comes at least 3
  // seconds after it, and 4.5 seconds later the old timer would long have run out.
  await tester.wait(3000)
  invite({})
  await tester.wait(4500)
  expect(tester.sees('btnbig')).toBe(true)
  // Together with the wait above, this puts the end between 4.5 and 5.7 seconds after the last
  // invitation.
  await tester.until(() => !tester.sees('btnbig'), 1200)

  invite({})
  await tester.tap('btnbig')
  expect(opened).toHaveBeenLastCalledWith(UIDefine.Invite, false, { type: InvitePageType.Recv })
  // Half a second is far too short for the timer, so it is the tap that has closed the toast.
  await tester.until(() => !tester.sees('btnbig'), 500)
  await tester.reads('组队邀请')
  ModuleMgr.disposeModule(UIDefine.Invite)
  // The emptied toast must not catch taps meant for the lobby.
  await tester.tap('btnBag')
  expect(opened.mock.lastCall?.[0]).toBe(UIDefine.Bag)
  ModuleMgr.disposeModule(UIDefine.Bag)
})

it('what comes while the page lies in the background stands there for its time when the player is back', async () => {
  const hint = (content: string) => HintMgr.instance.showChatHint({ userDetails: { userID: '7', userName: '小满' }, record: [{ content }] })
  void hint('在吗')
  await tester.reads('在吗')
  void hint('来一局？')
  MVCMgr.activityProxy.showNewRewardTip()
  MVCMgr.inviteProxy.addInviteInfo({ sendId: '7', userName: '小满', humanStar: 12 } as InviteRecord)
  Toasts.show('小满上线了')
  GameTextTipsMgr.getInstance().createNotice('今晚维护', 1)
  // Without frames.
  client.ports.clock.spend(60_000)
  // A minute has passed on the clock, much longer than any of these notices stands, yet none of
  // that time may count against them.
  await tester.wait(1000)
  for (const words of ['来一局？', '小满上线了', '今晚维护']) expect(tester.words()).toContain(words)
  await tester.wait(3000)
  const notices = () => ['btnbig', 'newRewardTipCom', 'ChatHintCom'].filter((name) => tester.sees(name))
  // About 4 seconds after the return all three still stand. After 2.5 more, at 6.5 seconds, they
  // have all gone.
  expect(notices()).toHaveLength(3)
  await tester.wait(2500)
  expect(notices()).toEqual([])
})

it('sounds once for a new reward, and leads to the activities', async () => {
  const play = vi.spyOn(SoundMgr.instance, 'playEffect')
  // The second notice comes 4 seconds after the first and finds the tip still up, so it must
  // prolong it without a second sound.
  for (let i = 0; i < 2; i++) {
    MVCMgr.activityProxy.showNewRewardTip()
    await tester.wait(4000)
  }
  expect(play.mock.calls.filter(([id]) => id === SoundEnum.ACTIVITY_NEW_REWARD)).toHaveLength(1)
  await tester.tap('newRewardTipCom/btn')
  expect(opened.mock.lastCall?.[0]).toBe(UIDefine.ActivityCenter)
  await tester.until(() => !tester.sees('newRewardTipCom'), 500)
  ModuleMgr.disposeModule(UIDefine.ActivityCenter)

  // A tip that has been tapped away can come again, and goes by itself if nobody taps it.
  MVCMgr.activityProxy.showNewRewardTip()
  await tester.until(() => tester.sees('newRewardTipCom/btn'), 500)
  await tester.until(() => !tester.sees('newRewardTipCom'), 5500)

  MVCMgr.activityProxy.showNewRewardTip()
  await tester.wait(500)
  // Opening another window neither hides the tip nor cuts its time: it is still there 3 seconds
  // later.
  await tester.tap('btnBag')
  await tester.wait(3000)
  expect(tester.sees('newRewardTipCom/btn')).toBe(true)
  await tester.until(() => !tester.sees('newRewardTipCom'), 2000)
  ModuleMgr.disposeModule(UIDefine.Bag)
})

it("leaves a room for the activities only once the server holds the player's seat", async () => {
  // Taken before the spy is set, since the mock would otherwise call itself without end.
  const isOpen = ModuleMgr.moduleIsOpen
  const inRoom = vi.spyOn(ModuleMgr, 'moduleIsOpen').mockImplementation((id) => id === UIDefine.RoomModule || isOpen(id))
  const closed = vi.spyOn(ModuleMgr, 'closeModule')
  const leaves = async (reply: Body) => {
    // Decides what the server answers when the tip asks to pause the room.
    client.server.game.faults.add({ at: 'WispwoldMatching.matchHandler.pauseRoom', reply })
    opened.mockClear()
    MVCMgr.activityProxy.showNewRewardTip()
    await tester.wait(500)
    await tester.tap('newRewardTipCom/btn')
    await tester.wait(1000)
    return [opened.mock.calls.slice(0, 2).map(([id]) => id), closed.mock.calls.map(([id]) => id)]
  }
  // A refusal must leave the player in the room: nothing opens and nothing closes.
  expect(await leaves({ code: 1, errMsg: '正在匹配' })).toEqual([[], []])
  // The room isn't real, so the way back is closed again.
  expect(await leaves({ code: 0 })).toEqual([
    [UIDefine.BackRoom, UIDefine.ActivityCenter],
    [UIDefine.RoomModule, UIDefine.BackRoom],
  ])
  // The other modules would otherwise go on believing that a room is open.
  inRoom.mockRestore()
  ModuleMgr.disposeModule(UIDefine.ActivityCenter)
})
