/** Checks that modules opened in the lobby leave nothing behind when they close. `EVENING_ROUNDS=5 npx vitest run src/app/evening` runs longer. */
import { afterAll, beforeAll, expect, it } from 'vitest'
import type { Counts } from '#app/battles/testing'
import { countAtRest } from '#app/battles/testing'
import { openableModules, startsOf } from '#app/evening/openableModules'
import { enterLobby, loadAllCode } from '#app/testing'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { countTextures } from '#platform/engine/render/Texture'

/**
 * Rounds after the first one, which always runs. The default of 1 visits each module twice, and 5
 * visits it six times.
 */
const ROUNDS = Number(process.env.EVENING_ROUNDS ?? 1)
let client: Awaited<ReturnType<typeof enterLobby>>

beforeAll(async () => {
  await loadAllCode()
  client = await enterLobby({ server: { guest: 'seasoned' } })
  // The ids are stored as strings so that they can be compared with those in openableModules.
  MVCMgr.facade.subscribe(MainNotes.MODULE_OPEN_COMPLETE, { context: opened, notify: ({ body }) => opened.add(String(body)) })
})
afterAll(() => client.close())

/**
 * Never cleared, so a module counts as opened if it completed in any round.
 */
const opened = new Set<string>()

/**
 * Opens the module once for each start record and closes it only after the last. From the second
 * record on it is usually open already, so the polling ends at once and just the 200 ms remain for
 * the new page.
 */
async function visit(id: string): Promise<void> {
  const { tester } = client
  for (const start of startsOf(id)) {
    ModuleMgr.openModule(id, true, start as object)
    // Gives up after ten polls of 50 ms without failing. A module that never opened is reported by
    // the check of `opened` at the end of the test.
    for (let waited = 0; waited < 500 && !ModuleMgr.moduleIsOpen(id); waited += 50) await tester.wait(50)
    await tester.wait(200)
  }
  ModuleMgr.closeModule(id)
  await tester.wait(50)
}

/** Back in the lobby, with no closed module kept. */
async function count(): Promise<Counts & { textures: number }> {
  ModuleMgr.disposeAllModule([UIDefine.HudMain])
  await client.tester.wait(500)
  return { ...(await countAtRest(client)), textures: countTextures() }
}

it('every module can be opened and closed without leaving nodes, listeners, timers or textures', async () => {
  const before = await count()
  for (const id of openableModules) await visit(id)
  // Pictures of players and roles that many screens show are kept.
  const { textures } = await count()
  // These repeats are what the texture limit applies to, because it was taken after the first
  // round had loaded the shared pictures.
  for (let round = 0; round < ROUNDS; round++) for (const id of openableModules) await visit(id)
  const after = await count()
  expect(openableModules.filter((id) => !opened.has(id))).toEqual([])
  expect(client.errors).toEqual([])
  expect(client.serverLog).toEqual([])
  // Textures are measured against the count after the first round, everything else against the
  // count before it. With 300 textures at first and 340 after one round, up to 340 pass.
  for (const kind of Object.keys(after) as (keyof typeof after)[]) expect(after[kind], kind).toBeLessThanOrEqual({ ...before, textures }[kind])
})
