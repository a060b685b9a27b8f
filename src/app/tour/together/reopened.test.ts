/**
 * What a screen still shows of the player's choices when he closes it and comes back: its tabs are looked through, everything on them is switched
 * over and written in, and after closing they are looked through again. The record has only what differs then.
 */

import { afterAll, beforeAll, expect, it } from 'vitest'
import { startsOf, windowModules } from '#app/evening/openableModules'
import type { Spot } from '#app/monkey/spots'
import { spots } from '#app/monkey/spots'
import { enterLobby } from '#app/testing'
import { closeScreens, TOAST_MS } from '#app/tour/closeScreens'
import { LOBBY_WINDOW, readScreen, TOASTS, untilScreenRests } from '#app/tour/readScreen'
import { sameEverywhere, seedDice } from '#app/tour/sameEverywhere'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { app } from '#platform/engine/App'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiTextInput } from '#platform/ui/FuiTextInput'
import { FuiWindow } from '#platform/ui/FuiWindow'
import { takeAllMatches } from '#server/battle/testing'

/** Tools of the developers, and pages that the shop shows. */
const LEFT_OUT = /^(?:Debug|Gm|Test)Module$|^Store.+/
/** They go when they have been seen. */
const NEWS = /(?:^| · )\((?:dot|badge|tag\.news)\)(?: · (?:\d+|新)(?= · |$))?/g
/** Players in the chat and in lists of friends, who come and go. */
const OTHERS = /\(GradeSignLittle\)|分钟前/
/**
 * Bounds one look through a screen, in case its tabs keep bringing new ones.
 */
const MAX_TAPS = 40
const CLOSING_MS = 500
const TYPED = '晚上好'

let client: Awaited<ReturnType<typeof enterLobby>>
let noon: number
beforeAll(async () => {
  client = await enterLobby(await sameEverywhere('seasoned'))
  takeAllMatches(client.server.game)
  await client.tester.wait(TOAST_MS)
  // Taken once, after the toasts are gone. Each pass sets the clock back to it, so that times and
  // countdowns on a screen don't count as differences.
  noon = client.ports.clock.wall()
})
afterAll(() => client.close())

const isTab = ({ object }: Spot) => object instanceof FuiButton && object.mode === 'radio'
const isSetting = ({ object }: Spot) => object instanceof FuiTextInput || (object instanceof FuiButton && object.mode === 'check')

class Visit {
  /**
   * The first way to open the screen, or undefined if there is none. All passes use the same one,
   * otherwise their readings could not be compared.
   */
  private readonly start: unknown
  private own: readonly FuiObject[] = []

  constructor(private readonly id: string) {
    ;[this.start] = startsOf(id)
  }

  /** Taps every tab, and calls `look` for each. */
  async lookThrough(look: (tab: string) => unknown): Promise<void> {
    client.ports.clock.setWall(noon)
    ModuleMgr.openModule(this.id, false, this.start as object)
    await this.rest()
    // A copy, since the layer's list changes as windows come and go. `tap` closes whatever window
    // isn't in it.
    this.own = [...MyLayerMgr.instance.windowLayer.children]
    await look('')
    const firstSeen = new Map<string, number>()
    const tried = new Set<string>()
    while (tried.size < MAX_TAPS && ModuleMgr.moduleIsOpen(this.id)) {
      // Asked anew after each tap, because a tab may bring further tabs. The path tells them
      // apart, so one that is rebuilt under the same path isn't tapped twice.
      const tabs = spots().filter((spot) => isTab(spot) && !tried.has(spot.path))
      // Notes how many taps had been made when a tab first showed. If A and B are there at 0 and
      // tapping A brings C at 1, then C comes before B, while A's page is still open.
      for (const { path } of tabs) if (!firstSeen.has(path)) firstSeen.set(path, tried.size)
      // Tabs that the last one has brought come first.
      const [next] = tabs.sort((a, b) => firstSeen.get(b.path)! - firstSeen.get(a.path)!)
      if (!next) break
      tried.add(next.path)
      await this.tap(next)
      await look(next.path)
    }
  }

  async changeSettings(changed: Set<string>): Promise<void> {
    for (const spot of spots()) {
      // `changed` is shared by all tabs of the pass. A check box seen on two tabs would otherwise
      // be tapped twice and be back where it was.
      if (!isSetting(spot) || changed.has(spot.path)) continue
      changed.add(spot.path)
      await this.tap(spot)
    }
  }

  private rest(): Promise<unknown> {
    return untilScreenRests(client.tester, 300, 3000)
  }

  private async tap({ x, y }: Spot): Promise<void> {
    const { input, edit } = client.ports
    const { width, height } = app.getCanvasSize()
    // Seeded before each tap, so that chance gives the same result in each pass.
    seedDice()
    input.tap(x * width, y * height)
    await this.rest()
    if (edit.focused) edit.replace(TYPED)
    if (edit.focused) edit.blur()
    // Some rows open another screen.
    for (const child of [...MyLayerMgr.instance.windowLayer.children]) if (child instanceof FuiWindow && !this.own.includes(child)) child.hideNow()
  }
}

function read(): string[] {
  const windows = [...readScreen()].filter(([name]) => name !== LOBBY_WINDOW && !TOASTS.test(name))
  // Lines about other players are dropped whole, marks of news are only cut out: "Mail · (dot) ·
  // 3" becomes "Mail", and a line that was nothing but a mark is left empty and dropped.
  return windows.flatMap(([, lines]) => lines.filter((line) => !OTHERS.test(line)).map((line) => line.replaceAll(NEWS, ''))).filter(Boolean)
}

function differences(before: readonly string[], now: readonly string[]): string[] {
  const added = [...now]
  // Each old line uses up one equal new line, so repeats count and order doesn't. From a, a, b to
  // a, c the result is: a and b gone, c added.
  const gone = before.filter((line) => !added.includes(line) || !added.splice(added.indexOf(line), 1))
  return [...gone.map((line) => `    - ${line}`), ...added.map((line) => `    + ${line}`)]
}

async function returnTo(id: string): Promise<string> {
  const visit = new Visit(id)
  const before = new Map<string, string[]>()
  const changed = new Set<string>()
  await visit.lookThrough((tab) => before.set(tab, read()))
  await visit.lookThrough(() => visit.changeSettings(changed))
  ModuleMgr.closeModule(id)
  await client.tester.wait(CLOSING_MS)
  const notes: string[] = []
  // `before` has at least the reading without a tap, so a sum of 1 means neither tabs nor
  // settings, and nothing to compare.
  if (before.size + changed.size > 1) {
    await visit.lookThrough((tab) => {
      // A tab that wasn't there before counts as wholly new. Lines already noted are left out, so
      // a difference that shows on several tabs appears once.
      const lines = differences(before.get(tab) ?? [], read()).filter((line) => !notes.includes(line))
      if (lines.length > 0) notes.push(`  ${tab ? `tap ${tab.replace(/^.*Layer\//, '')}` : 'open'}`, ...lines)
    })
  }
  closeScreens()
  await client.tester.wait(CLOSING_MS)
  return notes.length > 0 ? `${[id, ...notes].join('\n')}\n` : ''
}

it('every screen remembers what it should, and nothing else', async () => {
  let notes = ''
  for (const id of windowModules) if (!LEFT_OUT.test(id)) notes += await returnTo(id)
  await expect(notes).toMatchFileSnapshot('records/reopened.txt')
  expect(client.errors).toEqual([])
})
