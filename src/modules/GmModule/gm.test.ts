/*
 * Plays the managers' tools and the player's notices from the buttons through to the server's
 * state. The helpers walk from the lobby menu to a player's card, and the tests then take a
 * measure and compare what the other player receives. All tests share one town, so whatever one of
 * them changes in the game or replaces with a mock must be put back if a later one relies on it.
 */
import { expect, test, vi } from 'vitest'
import { seasonedManager } from '#app/testing'
import { LOGIN_ERROR_CODE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { app } from '#platform/engine/App'
import { KICKED, lockOut, SEALED, sealRefusal } from '#server/managers/penalties'
import { reportsAgainst } from '#server/managers/reports'
import { gag } from '#server/speech'
import { HOSTILE, Town } from '#widgets/features/social/testing'

const town = new Town(seasonedManager)

async function choose(button: string): Promise<void> {
  await town.tester.tap('btnGM')
  await town.tester.tap(button)
  await town.tester.wait(600)
}

/**
 * Searches for the player, waits for the card that the search opens and presses one of its
 * buttons. A name and a userID both work as the search text.
 */
async function manage(name: string, button: string): Promise<void> {
  await choose('gmMenu/btnSearch')
  await town.tester.type('txtInput', name)
  await town.tester.tap('btnSearch')
  await town.tester.until(() => ModuleMgr.moduleIsOpen(UIDefine.PersonalInfo))
  await town.tester.wait(600)
  await town.tester.tap(button)
  await town.tester.wait(600)
}

// Covers a measure against a player, a general command and a handler in the area. Each must refuse
// a caller whose privilege is 0.
test('nobody but a manager is answered', async () => {
  const other = await town.meet('plain')
  other.player.userInfo.privilege = 0
  const refusals = [
    await other.lobby('connector.GMHandler.callingGMMethods', { methods: 'gagUser', userID: town.me.userID, gagHour: -1 }),
    await other.lobby('connector.GMHandler.callingMethods', { methods: 'addItem', id: 101, amount: 1 }),
    await other.area('testHandler.setVersion'),
  ]
  expect(refusals.map(({ errMsg }) => errMsg)).toEqual(Array(3).fill('没有管理员权限'))
})

test('a player is found by name, gagged for a week and pardoned', async () => {
  const { tester, game } = town
  const other = await town.meet('loud', '[b]吵[/b]')
  await manage('[b]吵[/b]', 'btnBan')
  await tester.tap('btnWeek')
  // Forty wide characters count as 80, and the field keeps 60, so 30 of them remain in the reason
  // expected below.
  await town.tester.type('reseanCombo/title', '吵'.repeat(40))
  // The reason is filled in but the contact is still empty, so this press must only bring up the
  // hint.
  await tester.tap('btnBan')
  await tester.reads('请在选项"联系客服"中输入内容')
  // Without its letters this is 12345678901234567, which is then cut to 15 digits.
  await town.tester.type('qQCombo/title', 'a1234567890b1234567')
  await tester.tap('btnBan')
  await town.agree('禁言时间:7天')
  const { gagEndTime } = await other.waitForPush('msgGag')
  // A week is 7 * 24 = 168 hours. The rounding absorbs the seconds that pass between the press and
  // the comparison.
  expect([Math.round((gagEndTime - game.seconds) / 3600), other.player.userInfo.gagReason]).toEqual([168, `${'吵'.repeat(30)}@123456789012345`])
  // A confirmed measure closes the tools and the player's card, so the next search starts from the
  // lobby again.
  expect([UIDefine.GmModule, UIDefine.PersonalInfo].map((id) => ModuleMgr.moduleIsOpen(id))).toEqual([false, false])

  await manage(other.player.userID, 'btnUnBan')
  await tester.tap('btnJiejin')
  await town.agree('的发言限制')
  expect(await other.waitForPush('msgGag', 2)).toMatchObject({ gagEndTime: 0 })
})

test('a report leads to a kick, which closes it and keeps the player out for a while', async () => {
  const { tester, game } = town
  const [accused, reporter] = [await town.meet('accused'), await town.meet('reporter')]
  // The list has columns for the reasons 1 to 9, so 2 and 9 get a tick and 10 gets none.
  await reporter.area('tipOffHandler.tipOff', { beUserID: accused.player.userID, ids: [2, 9, 10] })
  await choose('btnComplain')
  await town.tester.type('findLabel/title', accused.player.userID)
  await tester.tap('btnFind')
  await tester.reads('未处理')
  // Two of the three are the ticks and the third is the row's own number, as this is the first
  // report in the list.
  expect(town.textsOf('title').filter((text) => text === '1')).toHaveLength(3)
  await tester.tap('btnDeal')
  await tester.wait(1000)
  await tester.tap('btnKick')
  await tester.reads('踢出')
  await tester.wait(600)
  // Pressed with no reason yet, which must lead to the hint and not to the question.
  await tester.tap('btnWarn')
  await tester.reads('请输入踢出原因')
  await town.tester.type('warnCombo/title', '挂机')
  await tester.tap('btnWarn')
  await town.agree('踢出游戏')
  await accused.waitForPush('onKick')
  expect(reportsAgainst(accused.player)).toMatchObject([{ state: 1, handleResult: '踢出' }])
  expect(sealRefusal(accused.player, game)).toMatchObject({ code: LOGIN_ERROR_CODE.BE_KICK, errMsg: { freezedInfo: { sealReason: '挂机' } } })
  // Moves the end of the lockout to the present moment, after which a login is no longer refused.
  lockOut(accused.player, KICKED, game.seconds, '', game)
  expect(sealRefusal(accused.player, game)).toBeUndefined()
})

test('the room list needs a room, and offers no measure against oneself', async () => {
  const { tester, game, client } = town
  await choose('btnRoomUserList')
  await tester.reads('不在房间中')
  const room = game.residents.map((resident) => game.rooms.of(resident)).find(Boolean)!
  // Puts the manager into the room under the entry of a member who is already there, which makes
  // two rows in the list.
  room.members.set(client.player, [...room.members.values()][0])
  const of = vi.spyOn(game.rooms, 'of').mockReturnValue(room)
  await choose('btnRoomUserList')
  await tester.until(() => tester.count('txtName') === 2)
  // Both members are listed, but the manager's own row has no menu button.
  expect(tester.count('btnMenu')).toBe(1)
  // The town outlives this test, so the lookup and the member list go back to what they were.
  of.mockRestore()
  room.members.delete(client.player)
})

test('the punished read why and for how long; after a seal the game starts anew', async () => {
  const { tester, game, client } = town
  // The reason contains an "@" of its own, so the notice shows "a@b" only if the text is split at
  // the last one.
  gag(client.player, -1, `a@b${HOSTILE}@123`, game)
  await tester.reads('永久禁言')
  expect(town.textsOf('txtContent').at(-1)).toContain('a@b')
  await tester.wait(600)
  await tester.tap('btnSure')
  // The replaced restart does nothing, so the test can count the calls without losing the running
  // game.
  const restart = vi.spyOn(app, 'restart').mockReturnValue()
  lockOut(client.player, SEALED, -1, '使用外挂@123', game)
  await tester.reads('永久封号')
  // A replay can begin meanwhile.
  ModuleMgr.disposeAllModule([UIDefine.BattleModule])
  await tester.wait(600)
  await tester.tap('btnSure')
  await tester.until(() => restart.mock.calls.length === 1)
})
