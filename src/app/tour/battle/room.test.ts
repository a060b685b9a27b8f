/** What a player sees on the way from a room into a match, and back. */
import { expect, it } from 'vitest'
import type { BattleClient } from '#app/battles/testing'
import { beginBattleBy } from '#app/battles/testing'
import { readBattle } from '#app/tour/battle/readBattle'
import { newNotebook, Scene, seasonedClient } from '#app/tour/battle/testing'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { battleHostOf } from '#server/battles'
import { updateUser } from '#server/belongings'

const FREE_MATCH = 6
const PAINTED_SCROLL = 12002

async function openRoom({ tester }: BattleClient): Promise<void> {
  ModuleMgr.openModule(UIDefine.SelectMode, false, { selectModeId: FREE_MATCH })
  await tester.tap('btnHuman')
  await tester.reads('房间号')
}

it('from a room into a match and back', async () => {
  const client = await seasonedClient()
  // Set before the room opens, so that the room and the loading screen are built with it.
  updateUser(client.player, { emakiFrameID: PAINTED_SCROLL }, client.server.game)
  await openRoom(client)
  const notebook = newNotebook()
  // The callback goes through the matching by hand, noting each screen, and hands over the host of
  // the battle that came of it. Its `client` parameter hides the outer one.
  const battle = await beginBattleBy(async (client) => {
    const { game } = client.server
    const note = async (title: string) => {
      await client.tester.wait(600)
      notebook.note(title, readBattle({ client }))
    }
    await note('a room')
    // The room is read only so that the notebook knows it; the record starts with 'matching'.
    notebook.tearOut()
    await client.tester.tap('panelLoader/startBtn')
    await client.tester.until(() => client.tester.sees('preTimeLable'))
    await note('matching')
    // Makes the server start the match now. It has to follow the wait for preTimeLable, or the
    // matching screen could not be noted.
    game.matchmaker.startDue()
    await note('a match is found')
    return battleHostOf(client.player, game)!
  })
  battle.match.quiet = true
  // The constructor begins to collect notices only if the battle has its window by now. From here
  // scene.note adds them to what is on the screen.
  const scene = new Scene(battle, notebook)
  await battle.until(() => battle.window?.pass.isPlaying === true)
  await battle.wait(1000)
  scene.note('the opening')
  await battle.until(() => battle.isRunning)
  scene.note('it begins')
  await battle.wait(3000)
  scene.note('a moment later')
  battle.host.abort()
  await scene.passResults()
  // Nobody of the last match is left on the loading screen.
  await battle.wait(500)
  // Matching starts a second time, but startDue isn't called, so the player is still waiting when
  // he cancels.
  await battle.tester.tap('panelLoader/startBtn')
  await battle.until(() => battle.tester.sees('preTimeLable'))
  await battle.tester.wait(600)
  // Written straight to the notebook and read from the client alone, since the scene belongs to
  // the battle that is over.
  notebook.note('matching again', readBattle({ client }))
  await battle.tester.tap('btnExit')
  await battle.tester.wait(600)
  notebook.note('he cancels it', readBattle({ client }))
  expect([battle.takeErrors(), battle.client.serverLog.splice(0)]).toEqual([[], []])
  await expect(notebook.tearOut()).toMatchFileSnapshot('records/room.txt')
})
