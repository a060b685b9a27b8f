/** What reaches a player who has stepped out of his room, and lines that fly across its screen. */
import { expect, test } from 'vitest'
import { ChatingType, GameModeID, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { TestClient } from '#server/testing'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { Town } from '#widgets/features/social/testing'

/**
 * Both tests use this one town, so the first leaves its last room and waits for the window to
 * close before the second enters another.
 */
const town = new Town()
const CAMP = { camp: RoleType.HUMAN, mode: GameModeID.free }

async function openRoom(owner: TestClient): Promise<number> {
  await owner.area('matchHandler.createTeamRoom', { extra: CAMP })
  // Reads the ID from the server's own list, where the request above has just put the owner.
  return town.game.rooms.of(owner.player)!.roomID
}

const say = (friend: TestClient, content: string) => friend.area('chatHandler.roomChat', { content })

test('who comes back into his room sees what was said meanwhile; in the next room nothing of it goes on', async () => {
  const { tester } = town
  const [friend, other] = [await town.meet('friend'), await town.meet('other')]
  const [first, second] = [await openRoom(friend), await openRoom(other)]
  // Entering isn't awaited; the next line waits for what the player sees instead.
  void MatchHandler.instance.enterTeamRoom(first)
  await tester.until(() => tester.sees('btnLeave'))
  await say(friend, '来了')
  await tester.reads('来了')
  // Gives the first line time to leave the screen, because it must not be there after the return.
  await tester.wait(2500)
  await tester.tap('btnLeave')
  await tester.until(() => tester.sees('btnMC'))
  // Of these six lines the test expects the second and the last on the way back, but not the
  // first.
  for (let i = 1; i <= 6; i++) await say(friend, `等你${i}`)
  ModuleMgr.openModule(UIDefine.Chating, false, { type: ChatingType.WorldChannel })
  await tester.wait(500)
  await tester.tap('btnMC')
  await tester.reads('等你6')
  const words = tester.words()
  expect([words.includes('来了'), words.includes('等你1'), words.includes('等你2')]).toEqual([false, false, true])
  // The chat was opened on the world channel while the player was outside, and that choice must
  // not last.
  expect(MVCMgr.chatingProxy.tabType).toBe(-1)

  await tester.wait(2500)
  await say(friend, '再见')
  await tester.reads('再见')
  // Typed but never sent: the next room has to start with an empty input.
  await tester.type('panelLoader/inputTxt', '等等我')
  void MatchHandler.instance.enterTeamRoom(second)
  await tester.reads('other')
  await tester.wait(500)
  expect([tester.words().includes('再见'), tester.textOf('panelLoader/inputTxt')]).toEqual([false, ''])
  MatchHandler.instance.exitTeamRoom()
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.RoomModule))
})

test('who has stepped out sees on his way back that the room is his by now', async () => {
  const { tester } = town
  const friend = await town.meet('leaving')
  void MatchHandler.instance.enterTeamRoom(await openRoom(friend))
  await tester.tap('btnLeave')
  await tester.until(() => tester.sees('btnMC'))
  expect(tester.words()).toContain('未点灯')
  // The owner leaves on the server while the player is still outside, so the room passes to him
  // without a tap of his.
  town.game.rooms.leave(friend.player)
  // Split into lines, so the owner's mark has to stand alone and isn't found inside a longer text.
  await tester.until(() => tester.words().split('\n').includes('房主'))
})
