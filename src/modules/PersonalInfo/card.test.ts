/*
 * Tests the player's card, mostly by tapping and reading its UI in one `Town` that all tests
 * share. The helper `open` starts the module and waits until the card is usable; then a test looks
 * at texts, buttons or proxies. The server side is steered through `town`, which can change users,
 * refuse a request, swallow an answer or drop the connection.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { DISPLAY_TYPE, FRIENDINDEX, GameModeID, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { disableRootTouches, resetRootTouches } from '#framework/ui/rootTouches'
import type { PersonalInfoParams } from '#modules/PersonalInfo/card'
import { bestRole, gradeLabel } from '#modules/PersonalInfo/card'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { updateUser } from '#server/belongings'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { Town } from '#widgets/features/social/testing'

const town = new Town()

/**
 * Waits for the report button, which the player's own card doesn't have, so this helper suits only
 * the cards of others.
 */
async function open(params: PersonalInfoParams): Promise<void> {
  ModuleMgr.openModule(UIDefine.PersonalInfo, true, params)
  await town.tester.until(() => town.tester.sees('btnReport'))
  await town.tester.wait(300)
}

it('names grades, and picks the best role', () => {
  // The first two are free grades. The 90,000 stars reach the top band of the other table, whose
  // label ends with the current stars.
  const labels = [gradeLabel(0, DISPLAY_TYPE.free), gradeLabel(20, DISPLAY_TYPE.free), gradeLabel(90_000, DISPLAY_TYPE.dan)]
  expect(labels).toEqual(['云起1', '青铜二段', expect.stringMatching(/\d心$/)])
  // 101 and 102 tie at 5, 103 counts as 0, and 999 has the highest value but belongs to neither
  // camp, so it must be ignored.
  const roleData = { 101: { equipsValue: 5 }, 102: { equipsValue: 5 }, 103: {}, 999: { equipsValue: 9 } }
  // With 102 in use the tie goes to 102. With 103 in use neither of the tied roles is in use, so
  // the lower id, 101, wins.
  const best = [102, 103].map((roleID) => bestRole({ roleData, useRole: { 1: { roleID } } }, RoleType.HUMAN)?.id)
  expect([...best, bestRole({ roleData }, RoleType.GHOST)]).toEqual([102, 101, undefined])
})

it('opens from a rank list; following a player changes the number of fans by one', async () => {
  const { tester } = town
  await tester.tap('btnRank')
  await town.tapAt('夜航船')
  await tester.reads('玩家名片')
  expect([tester.count('achBox') > 0, tester.sees('titleIcon'), tester.sees('btnInvite')]).toEqual([true, true, false])

  // Someone not yet followed is needed, or the card would offer to unfollow instead.
  const stranger = town.game.residents.find(({ userID }) => !MVCMgr.friendProxy.isInFollow(userID))!
  await open({ userID: stranger.userID })
  // Works for fewer than 1,000 fans; beyond that the label contains a comma and `Number` gives
  // NaN.
  const fans = Number(tester.textOf('labFans'))
  await tester.tap('btnFollow')
  await tester.reads('成功关注对方')
  expect(tester.textOf('labFans')).toBe(String(fans + 1))
  await tester.tap('btnCancel')
  await tester.reads('已取消关注对方')
  expect(tester.textOf('labFans')).toBe(String(fans))
})

it('shows after a reconnect that a player is followed, though the answer was lost', async () => {
  const { tester, game } = town
  const stranger = game.residents.find(({ userID }) => !MVCMgr.friendProxy.isInFollow(userID))!
  await open({ userID: stranger.userID })
  // The server still carries out the follow, but its answer doesn't arrive, so the tap alone can't
  // change the button.
  game.faults.add({ at: 'friend.friendHandler.addFollow', silent: true })
  await tester.tap('btnFollow')
  // Losing the connection forces a reconnect, after which the new follow list must correct the
  // card.
  game.drop(town.client.player)
  await tester.until(() => tester.sees('btnCancel'))
  expect(MVCMgr.friendProxy.isInFollow(stranger.userID)).toBe(true)
})

it('shows only the name in a hidden profile, closes for an unknown player, and calls `closeCb` once', async () => {
  const { tester } = town
  const closeCb = vi.fn()
  // The constant is a bit position counted from one: position 3 would set 1 << 2 = 4.
  town.game.findPlayer('9012')!.userInfo.friendIndex = 1 << (FRIENDINDEX.FORBIDDETAIL - 1)
  // The own card comes first, so the hidden profile has to replace a layout that is already
  // filled.
  ModuleMgr.openModule(UIDefine.PersonalInfo, true, { userID: town.me.userID })
  await tester.until(() => tester.sees('labName') && !tester.sees('btnReport'))
  await open({ userID: '9012', closeCb })
  expect([tester.textOf('labName2'), tester.sees('btnChat')]).toEqual(['听潮人', false])
  await tester.tap('btnClose')
  await tester.wait(300)
  // The card is already hidden here; closing its module as well must not call `closeCb` again.
  ModuleMgr.closeModule(UIDefine.PersonalInfo)
  expect(closeCb).toHaveBeenCalledOnce()

  // In both cases the reply's message is shown and no module stays open.
  for (const [userID, words] of [
    ['1', '该玩家不存在'],
    ['AI3', '对方是机器人'],
  ]) {
    ModuleMgr.openModule(UIDefine.PersonalInfo, true, { userID })
    await tester.reads(words)
    expect(ModuleMgr.moduleIsOpen(UIDefine.PersonalInfo)).toBe(false)
  }
})

it('sends an invitation when the room is open, which the other player can enter, and none if the server has refused the room', async () => {
  const { tester } = town
  const newer = await PlayerHandler.instance.getUserDetails('9002')
  // Without mode data this player hasn't opened the ranked mode, so the room must become a free
  // one, as the last line checks. The altered reply is used once, for opening the card.
  Object.assign(newer.userInfo!, { modeData: {} })
  vi.spyOn(PlayerHandler.instance, 'getUserDetails').mockResolvedValueOnce(newer)
  const invite = vi.spyOn(FriendHandler.instance, 'invite')
  await open({ userID: '9002' })
  // 59 is just below the limit and 60 just meets it.
  updateUser(town.client.player, { creditScore: 59 }, town.game)
  await tester.tap('btnInvite')
  await tester.reads('你的信誉分<60分，无法邀请')
  updateUser(town.client.player, { creditScore: 60 }, town.game)
  town.refuse('WispwoldArea.matchHandler.createTeamRoom')
  await tester.tap('btnInvite')
  await tester.reads('服务器繁忙')
  // The refusal has withdrawn the pending invitation, so a room that opens now must not send it.
  MVCMgr.facade.sendNotification(MainNotes.MODULE_OPEN_COMPLETE, UIDefine.RoomModule)
  expect(invite).not.toHaveBeenCalled()

  await tester.tap('btnInvite')
  await tester.reads('已经成功发出邀请')
  await tester.until(() => !tester.sees('btnReport'))
  expect(invite).toHaveBeenCalledOnce()
  expect(MVCMgr.roomProxy.mode).toBe(GameModeID.free)
})

it('claims the red packet from which it was opened; gifts, reports and the private chat open above it', async () => {
  const { tester } = town
  const [gift] = MVCMgr.chatingProxy.giftDataList
  await open({ userID: gift.sendData.userID, gift })
  await tester.tap('btnGift')
  await tester.until(() => !tester.sees('btnGift'))

  for (const [button, module] of [
    ['btnSendGift', UIDefine.Gift],
    ['btnReport', UIDefine.Complain],
    ['btnChat', UIDefine.Chating],
  ]) {
    // Clears away what the previous round opened, so the next card and module start from the same
    // layers.
    ModuleMgr.disposeAllModule([UIDefine.HudMain, UIDefine.TopLayerModule])
    await open({ userID: '9002' })
    await tester.tap(button)
    // The last child of a layer lies on top, so this waits until the new module's window covers
    // the card.
    await tester.until(() => MyLayerMgr.instance.windowLayer.children.at(-1) === ModuleMgr.getOpenedModule(module)?.mainWin)
  }
})

it('enables touches in a battle, and disables them again when it closes', async () => {
  const { tester } = town
  // Stands for the battle's own lock, which uses another key than the card.
  disableRootTouches('battle')
  // Registered before the first step that can fail, so the lock doesn't leak into later tests.
  onTestFinished(resetRootTouches)
  await open({ userID: '9002', from: UIDefine.BattleModule })
  await tester.tap('btnClose')
  await tester.until(() => !tester.sees('btnReport'))
  expect(FuiRoot.inst.touchable).toBe(false)
})
