/*
 * Enters a battle with debugging on, opens the light panel by its notification and operates it by
 * taps. The results are read from the hero, the frame jam and the UI root, so the whole path from
 * a tap to the changed object is covered.
 */
import { expect, it } from 'vitest'
import { battleClient, enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import type { DebugInputItem } from '#battle/extras/debug/DebugInputItem'
import { DebugValue } from '#common/DebugValue'
import { MainNotes } from '#common/define/MainNotes'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiRoot } from '#platform/ui/FuiRoot'

it("testers read the role's speeds, tune its sight and jam the frames", async () => {
  await battleClient()
  // Needed before the notification is sent, or no panel would be added.
  DebugValue.isDebug = DebugValue.isDebugSpeed = true
  const battle = await enterBattle({ quiet: true })
  const { tester, hero } = battle
  expect(tester.textOf('debugUI/title')).toContain(`奔跑速度：${hero.roleMoveComp.runSpeed}\n`)

  CombatApi.facade.sendNotification(MainNotes.DEBUG_VIEW_LIGHT)
  // The new panel was added last, so it is the last child.
  const panel = battle.window!.contentPane!.children.at(-1) as FuiComponent
  const rangeAfter = async (text: string) => {
    panel.getChild<DebugInputItem>('fanRange').inputContent = text
    await tester.tap('fanRange/btn')
    return hero.fanViewComp?.viewRange
  }
  // 'wide' and the blank text are ignored, so the 300 of the first submit stays.
  expect([await rangeAfter('300'), await rangeAfter('wide'), await rangeAfter(' ')]).toEqual([300, 300, 300])
  // The first tap sets the flag and the second clears it.
  for (const isJammed of [true, false]) {
    await tester.tap('btnJamFrame')
    expect(CombatApi.frameJam.hasFlag('testFrameJam')).toBe(isJammed)
  }
  await tester.tap('ViewLightPanel/exitBtn')
  expect([panel.isDisposed, FuiRoot.inst.touchable]).toEqual([true, false])
  await battle.leave()
})
