/** The rule pages and the popups for beginners. The tutorials' own tests open these popups from the tutorials. */

import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { GameModeID, ModuleRuleName, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { app } from '#platform/engine/App'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTransition } from '#platform/ui/FuiTransition'
import { findSight, sightsUnder } from '#platform/ui/sights'
import { USUAL_ROOM } from '#server/residentRooms'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { flash, flashIfHidden } from '#widgets/effects'

let client: Awaited<ReturnType<typeof enterLobby>>

beforeAll(async () => {
  client = await enterLobby()
})

afterEach(() => {
  vi.restoreAllMocks()
  expect([client.serverLog, client.errors]).toEqual([[], []])
})

afterAll(() => client.close())

async function open(id: string, params: object | undefined, words: string): Promise<void> {
  ModuleMgr.openModule(id, false, params)
  await client.tester.reads(words)
}

const closed = (id: string) => client.tester.until(() => !ModuleMgr.moduleIsOpen(id))

test.each([
  [UIDefine.GameRuleModule, undefined, '对局规则', 'btnKnow'],
  [UIDefine.GameRuleModule, { moduleName: ModuleRuleName.battleground }, '暂未开放', 'btnClose'],
  [UIDefine.GameRuleModule, { moduleName: ModuleRuleName.HuntingRule }, '幽分狩猎规则', 'btnKnow'],
  [UIDefine.NoKillGuide, { index: 2 }, '要等金、木、水都', 'btnClose'],
  [UIDefine.NoKillGuide, { index: -1 }, '要等金淘汰', 'btnClose'],
  [UIDefine.NoGhost, undefined, '局五行者自由赛即可领取', 'btnClose'],
  [UIDefine.GetHongYueModule, undefined, '试试审判者', 'closeBtn'],
  [UIDefine.GhostGuideModule, { type: 2 }, '第一次夜巡', 'closeBtn'],
  [UIDefine.RoleAbilityUp, undefined, '两边都试试', 'closeBtn'],
])('%s with %o says "%s" and closes', async (id, params, words, button) => {
  await open(id, params, words)
  await client.tester.tap(button)
  await closed(id)
})

test.each([
  [UIDefine.GradeRule, { modeID: 0 }, '段位规则'],
  [UIDefine.GradeRule, { modeID: GameModeID.free }, '自由赛等级规则'],
  [UIDefine.ModeBgStory, undefined, '菁英选拔的由来'],
])('%s with %o says "%s" until its frame is closed', async (id, params, words) => {
  await open(id, params, words)
  await client.tester.tap('btnClose')
  await client.tester.until(() => !client.tester.words().includes(words))
})

/** It matches at once. */
const FIRST_GHOST_MATCH = [RoleType.GHOST, GameModeID.match5v1, -1, -1, { clientData: { matchUserId: expect.any(String) } }]

test.each([
  [UIDefine.GhostGuideModule, { type: 0 }, 'enterBtn', FIRST_GHOST_MATCH],
  [UIDefine.GhostGuideModule, { type: 1 }, 'enterBtn', FIRST_GHOST_MATCH],
  // It asks for a ranked room, which a beginner has yet to unlock.
  [UIDefine.HumanAbilityUp, undefined, 'enterBtn', [RoleType.HUMAN, GameModeID.free]],
  [UIDefine.RoleAbilityUp, undefined, 'fiveBtn', [RoleType.HUMAN, GameModeID.free]],
  [UIDefine.RoleAbilityUp, undefined, 'ghostBtn', FIRST_GHOST_MATCH],
  [UIDefine.NoGhost, undefined, 'btnGo', [RoleType.HUMAN, GameModeID.free]],
  [UIDefine.NoHuman, { type: 0 }, 'btnGo', [RoleType.GHOST, GameModeID.free]],
])('%s with %o: %s asks for one room, however often it is tapped', async (id, params, button, room) => {
  const create = vi.spyOn(MatchHandler.instance, 'createTeamRoom').mockReturnValue()
  ModuleMgr.openModule(id, false, params)
  await client.tester.tap(button)
  if (client.tester.sees(button)) await client.tester.tap(button)
  await closed(id)
  expect(create.mock.calls.map((call) => call.slice(0, room.length))).toEqual([room])
})

test('advice for beginners goes when the player accepts an invitation', async () => {
  const { player, server, tester } = client
  await open(UIDefine.RoleAbilityUp, undefined, '两边都试试')
  const friend = server.game.rooms.create(server.game.residents[0], USUAL_ROOM)
  MatchHandler.instance.enterTeamRoom(friend.roomID)
  await tester.until(() => ModuleMgr.moduleIsOpen(UIDefine.RoomModule))
  await tester.wait(500)
  expect([friend.members.has(player), ModuleMgr.moduleIsOpen(UIDefine.RoleAbilityUp)]).toEqual([true, false])
})

test('a finger that was down before the popup opened presses none of its buttons', async () => {
  const { tester, ports } = client
  const [send, { width, height }] = [vi.spyOn(MVCMgr.facade, 'sendNotification'), app.getCanvasSize()]
  const hasStarted = () => send.mock.calls.some(([name]) => name === MainNotes.GUIDE_GO_HUMAN_GUIDE)
  await open(UIDefine.HumanGoal, undefined, '开始教学')
  const { x, y } = findSight(sightsUnder(app.scene.root), 'btnGo')!
  ModuleMgr.disposeModule(UIDefine.HumanGoal)
  const finger = ports.input.press(x * width, y * height)
  await open(UIDefine.HumanGoal, undefined, '开始教学')
  ports.input.release(finger)
  expect(hasStarted()).toBe(false)
  await tester.wait(300)
  await tester.tap('btnGo')
  expect(hasStarted()).toBe(true)
  ModuleMgr.disposeModule(UIDefine.HumanGoal)
})

test.each([
  ['a lesson', flashIfHidden, 1],
  ['a popup', flash, 2],
])('two quick taps beside the button of %s', (_place, answer, times) => {
  const hint = new FuiComponent()
  const play = vi.fn()
  vi.spyOn(hint, 'getTransition').mockReturnValue({ play, stop: () => {} } as unknown as FuiTransition)
  hint.visible = false
  for (let tap = 0; tap < 2; tap++) answer(hint)
  expect(play).toHaveBeenCalledTimes(times)
})
