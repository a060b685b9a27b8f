/** From the end of a real match, through every screen, back to the lobby. */

import { expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { battleClient, enterBattle } from '#app/battles/testing'
import { ChatContentType, ChatingType, GameModeID, RoleType, ShareType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import { takeRewards } from '#modules/ItemGain/testing'
import type { FuiButton } from '#platform/ui/FuiButton'
import { refuse } from '#server/answers'
import type { BattleOptions } from '#server/battle/testing'
import { updateUser } from '#server/belongings'
import { isFollowing } from '#server/social/ties'
import { RESULT_SCREENS } from '#session/battle/overBattle'
import { passesJoinChecks } from '#widgets/features/social/joinChecks'

/** The ghost puts out every light. */
async function playToTheEnd(options: BattleOptions): Promise<TestBattle> {
  await battleClient({ server: { guest: 'seasoned' } })
  const battle = await enterBattle({ quiet: true, ...options })
  // Long enough for the battle's start to close all other modules, which takes longer for the ghost.
  await battle.wait(4000)
  const { seats, life } = battle.match
  const ghost = seats.find(({ roleType }) => roleType === RoleType.GHOST)
  if (battle.seat !== ghost) for (const _ of [1, 2]) battle.match.mode.credit('stage', battle.seat)
  for (const seat of seats) if (seat !== ghost) life.eliminate(seat.hero, ghost)
  return battle
}

/** Waits until it is there and at rest. */
async function reach(battle: TestBattle, names: string, ms = 1500): Promise<void> {
  const { tester } = battle
  await battle.until(() => tester.sees(names))
  await tester.wait(ms)
  expect(battle.takeErrors()).toEqual([])
}

async function leave(battle: TestBattle): Promise<void> {
  await battle.tester.tap('btnClose')
  await reach(battle, 'btnStartGame', 100)
  await battle.leave()
}

it('shows a winning ghost his titles, scores, experience and level, and opens a treasure box that has no free slot', async () => {
  const { player, server } = await battleClient({ server: { guest: 'seasoned' } })
  for (const pos of [1, 2, 3, 4]) player.userInfo.boxList[pos] ??= { id: 1, pos, cd: 3600, cTime: 1 }
  const { game } = server
  updateUser(player, { douExpCnt: 1, douExpTime: game.seconds + 3600 }, game)
  const battle = await playToTheEnd({ as: 'ghost' })
  const { tester } = battle
  await reach(battle, 'mvpCom/txtData1')
  expect([tester.textOf('mvpCom/txtData1'), tester.sees('mvpCom/btnLike')]).toEqual(['5', false])
  await tester.tap('hint')

  await reach(battle, 'tfCount')
  expect([tester.textOf('tfCount'), tester.words()]).toEqual(['第14次成为最佳审判者', expect.stringContaining('淘汰对手5人')])
  await tester.tap('tfCount')

  await reach(battle, 'btnNext', 3000)
  expect([tester.words('evaluate1'), tester.textOf('lblScore'), tester.words('pbExp')]).toEqual(['淘汰五行者\n5\n次\n600\n分\n满', 's600', 'Lv.25\n经验 +480'])
  await tester.tap('pbExp')
  expect(['txtWinExp', 'txtDouCntExp', 'txtDouTimeExp'].map((name) => tester.textOf(name))).toEqual(['+160', '+160', '+160'])
  const left = tester.textOf('lstBox/txtTime')
  await tester.wait(1100)
  expect([left, tester.textOf('lstBox/txtTime') === left]).toEqual([expect.stringMatching(/:\d\d$/), false])
  await tester.tap('btnHelp')
  await tester.reads('每次淘汰五行者')
  expect(tester.sees('txtWinExp')).toBe(false)
  await tester.wait(400)
  await tester.tap('btnClose')
  await tester.wait(400)
  // A gold one takes eight tickets, of which the player has five.
  updateUser(player, { storeBoxID: 3 }, game)
  await tester.tap('boxSlotFullTip')
  await reach(battle, 'btnUnlock', 400)
  await tester.tap('btnUnlock')
  await tester.reads('秒开券不足')
  await tester.tap('sureBtn')
  await tester.tap('ldrBox')
  expect(await takeRewards(tester)).not.toEqual([])
  expect([player.userInfo.storeBoxID, tester.sees('boxSlotFullTip')]).toEqual([0, false])
  // He has used up his tickets, but has enough money for another one.
  updateUser(player, { storeBoxID: 3 }, game)
  await tester.tap('boxSlotFullTip')
  await reach(battle, 'btnUnlock', 400)
  const unlock = ModuleMgr.getOpenedModule(UIDefine.Evaluate)!.mainWin!.getChildRecursive<FuiButton>('btnUnlock')
  expect(['ticket', 'titleColor'].map((name) => unlock.getController(name).selectedIndex)).toEqual([0, 0])
  await tester.tap('btnClose')
  await tester.wait(400)
  await tester.tap('btnNext')

  await reach(battle, 'btnOK')
  expect(tester.textOf('lblScore')).toBe('+100')
  await tester.tap('btnOK')
  await reach(battle, 'human5')
  expect(['roleLv', 'txtGhostAction'].map((name) => tester.textOf(`ghost/${name}`))).toEqual(['25', '淘汰 5 人  击倒 0 次'])
  expect(tester.sees('btnData')).toBe(false)
  expect(ModuleMgr.getOpenedModule(UIDefine.Settlement)?.mainWin?.getController('winner').selectedIndex).toBe(RoleType.GHOST)
  await tester.tap('btnLikeAll')
  await tester.wait(400)
  // Whoever is liked reads them as "淘汰对手" and "击倒对手".
  expect(battle.sent('like')[0]).toMatchObject({ killCnt: 5, koCnt: 0 })
  await leave(battle)
})

it('leads from a tried role back to the role book, over which no further results appear', async () => {
  const battle = await playToTheEnd({ battleType: TypeDefine.BATTLE_TYPE_TRY_TO_PLAY })
  const { tester } = battle
  await reach(battle, 'mvpCom/txtData1')
  await tester.tap('hint')
  await reach(battle, 'btnNext')
  await tester.tap('btnNext')
  await battle.until(() => ModuleMgr.moduleIsOpen(UIDefine.RoleBook) && !ModuleMgr.moduleIsOpen(UIDefine.BattleModule))
  await battle.wait(3000)
  await tester.tap('btnClose')
  await reach(battle, 'btnStartGame', 100)
  expect(RESULT_SCREENS.filter((id) => ModuleMgr.moduleIsOpen(id))).toEqual([])
  await battle.quit()
})

it('the chat above the results leads into no other battle and no room, so the way back stays open', async () => {
  const battle = await playToTheEnd({})
  const { tester } = battle
  await reach(battle, 'mvpCom/txtData1')
  ModuleMgr.openModule(UIDefine.Chating, true, { type: ChatingType.WinChannel })
  await tester.tap('btnLook')
  await tester.reads('你当前在房间里，无法回放')
  await tester.tap('tabWorldBtn')
  await tester.tap('labCamp')
  await tester.reads('请先离开本场比赛')
  const show = vi.spyOn(Toasts, 'show')
  passesJoinChecks('invitation', { mode: GameModeID.free })
  expect(show).toHaveBeenLastCalledWith('请先离开本场比赛')
  const chat = MVCMgr.chatingProxy
  chat.updateWorldChat({ userID: '9002', content: '', chatType: ChatContentType.SHARE, shareType: ShareType.ACTIVITY, actData: { title: '', cnt: 6 } })
  await tester.tap('shareBox/txtCount')
  await tester.wait(1000)
  ModuleMgr.closeModule(UIDefine.Chating)
  await tester.wait(1000)
  const isOpen = [UIDefine.RoomModule, UIDefine.ActivityCenter].some((id) => ModuleMgr.moduleIsOpen(id))
  expect([isOpen, tester.words()]).toEqual([false, expect.not.stringContaining('加载中')])
  await battle.quit()
})

it('tells who has lost a battleground how he went out', async () => {
  await battleClient({ server: { guest: 'seasoned' } })
  const battle = await enterBattle({ quiet: true, battleType: TypeDefine.BATTLE_TYPE_BATTLE_GROUND, mode: GameModeID.battleground })
  await battle.wait(4000)
  const { match, seat } = battle
  const rival = match.seats.find(({ camp }) => camp !== seat.camp)
  for (const { hero } of match.campOf(seat.camp)) match.life.eliminate(hero, rival)
  await reach(battle, 'rankNumTxt')
  expect(battle.tester.words()).toContain('被对手淘汰')
  await battle.quit()
})

it('a lost ranked match lowers the grade; only likes that the server has accepted are counted', async () => {
  const { player } = await battleClient({ server: { guest: 'seasoned' } })
  for (const role of Object.values(player.userInfo.roleData)) Object.assign(role as object, { level: 50, exp: 0 })
  const battle = await playToTheEnd({ mode: GameModeID.match5v1 })
  const { tester, client } = battle
  await reach(battle, 'mvpCom/txtData2')
  await tester.tap('mvpCom/btnLike')
  await tester.until(() => !tester.sees('mvpCom/btnLike'))
  await tester.tap('mvpCom/btnFollow')
  await tester.wait(400)
  // Refused, so that he may try again.
  expect(tester.sees('mvpCom/btnFollow')).toBe(true)
  // Bots can't be followed, so a resident whom he doesn't follow yet takes the ghost's place.
  const { userID } = battle.match.seats.find(({ roleType }) => roleType === RoleType.GHOST)!
  const resident = client.server.game.residents.find((one) => !isFollowing(player, one))!
  Object.assign(resident, { userID }).userInfo.userID = userID
  client.server.game.faults.add({ at: 'friend.friendHandler.addFollow', drop: true })
  await tester.tap('mvpCom/btnFollow')
  await tester.reads('操作结果正在确认')
  await tester.until(() => !tester.sees('mvpCom/btnFollow'))
  await tester.tap('mvpCom/avatarBox')
  await tester.until(() => tester.textOf('labName') === resident.name)
  expect([tester.sees('btnCancel'), tester.sees('btnInvite')]).toEqual([true, false])
  await tester.wait(400)
  await tester.tap('btnClose')
  await tester.wait(400)
  // What lies over the background may take touches in other packages.
  ModuleMgr.getOpenedModule(UIDefine.GameoverAnim)!.mainWin!.getChildRecursive('hint').touchable = true
  await tester.tap('hint')
  await reach(battle, 'tfCount')
  expect(tester.textOf('tfCount')).toBe('本局开启玄关2次，无人能及')
  await tester.tap('tfCount')
  await reach(battle, 'btnNext')
  expect(tester.words('pbExp')).toBe('Lv.50\n等级已达上限')
  await tester.tap('btnNext')
  await reach(battle, 'danCom', 2500)
  expect([tester.textOf('lblScore'), tester.textOf('pbScore/title')]).toEqual(['-40', '0/100'])
  await tester.tap('btnOK')

  await reach(battle, 'human5')
  expect([tester.sees('ghost/btnLike'), tester.count('btnLike'), tester.textOf('human1/txtHumanOpenHallway')]).toEqual([false, 4, '2'])
  const { game } = client.server
  const answer = game.answer
  let likes = 0
  game.answer = (peer, route, body) => (route.endsWith('.like') && ++likes === 2 ? refuse('稍后再试') : answer(peer, route, body)) as never
  await tester.tap('btnLikeAll')
  await tester.reads('稍后再试')
  await tester.wait(1000)
  game.answer = answer
  expect([likes, tester.count('btnLike'), tester.sees('btnLikeAll')]).toEqual([4, 1, true])
  await tester.tap('btnLike')
  await tester.until(() => !tester.sees('btnLike'))
  expect(tester.sees('btnLikeAll')).toBe(false)

  await tester.tap('btnComplain')
  await tester.tap('human2/btnComplain')
  await tester.reads(`正在举报${tester.textOf('human2/txtUsername')}`)
  ModuleMgr.closeModule(UIDefine.Complain)
  await tester.wait(500)

  await tester.tap('btnData')
  await reach(battle, 'lstData')
  expect([tester.count('lstEvaluate'), tester.words('lstData')]).toEqual([5, expect.stringContaining('开启玄关\n200\n分/\n2\n次')])
  expect(tester.textOf('lstData/lblScore')).toBe('0')
  client.ports.input.release(client.ports.input.press(5, 5))
  await tester.until(() => !tester.sees('lstData'))
  await tester.tap('btnClose')
  // Here the new levels are celebrated, so this lobby isn't compared with the one before the match.
  await battle.quit()
  expect(battle.takeErrors()).toEqual([])
})
