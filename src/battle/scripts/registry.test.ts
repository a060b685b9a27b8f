/** All scripts at once: each that a row names exists, and each cleans up after itself. */
import { expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import { ShowReasons } from '#battle/comps/ShowReasons'
import { CombatApi } from '#battle/context/CombatApi'
import { ScriptDefine } from '#battle/context/ScriptDefine'
import { EntityType } from '#battle/define/EntityType'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { ghostOf } from '#battle/link/testing'
import { BaseScript } from '#battle/scripts/BaseScript'
import { statusWith } from '#battle/scripts/status/testing'
import type { ScriptCase, ScriptCases } from '#battle/scripts/testing'
import { attach, effectsOf, HALO, makeEffect } from '#battle/scripts/testing'
import { MyBoolean } from '#common/MyBoolean'
import { rowsOf } from '#content/tables/rowsOf'
import { countTweens } from '#platform/engine/tween'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'
import type { AudioItem } from '#services/sound/AudioItem'
import { SoundMgr } from '#services/sound/SoundMgr'
import { SceneElementConfig } from '#tables/readers/SceneElementConfig'
import type { ScriptRef } from '#tables/ScriptRef'
import type { TableName } from '#tables/tableColumns'
import { tableColumns } from '#tables/tableColumns'

/**
 * A script reference with the row it was found in, from which `hostOf` picks a fitting element or
 * effect.
 */
interface Cell extends ScriptRef {
  table: TableName
  rowId: number
}

/**
 * Merges the `cases` exports into one object. If two of them hold the same script name, the one
 * merged later wins.
 */
const cases: ScriptCases = Object.assign(
  {},
  ...Object.values(import.meta.glob(['./*/testing.ts', '../extras/*/scripts/testing.ts'], { eager: true, import: 'cases' })),
)

/**
 * Takes the columns with "script" in their name, in upper or lower case. `[value].flat()` lets a
 * column hold one reference or a list: a list of two in row 7 gives two cells with `rowId` 7.
 * Values that are no object with a `name` are dropped.
 */
const cells: Cell[] = (Object.keys(tableColumns) as TableName[]).flatMap((table) =>
  rowsOf(table).flatMap((row) =>
    Object.entries(row)
      .flatMap(([column, value]) => (/script/i.test(column) ? [value].flat() : []))
      .filter((ref): ref is ScriptRef => typeof ref === 'object' && ref !== null && 'name' in ref)
      .map((ref) => ({ ...ref, table, rowId: (row as { id: number }).id })),
  ),
)

/** An element of the town, for the scripts of those that stand on no map. */
const BRIDGE = 31
const RUN_TIME = 1000
/**
 * Awaited before the first script runs, because a mark that came up midway would be counted as a
 * trace of whichever script was running then.
 */
const READY_MARK = 10_511
/** Sight and grass decide these anew in every tick. */
const OF_SIGHT = /^UNVISIBLE_TYPE_(VIEW|GRASS|WATERS)$/

/**
 * Picks the entity to attach the script to. The case's `on` goes before the row of the cell, and
 * an element that can't be found is replaced by the bridge. Only the effect branch makes a new
 * entity here; its source comes from `record`.
 */
function hostOf(battle: TestBattle, name: string, { on }: ScriptCase, cell: Cell | undefined, record: object): CoreEntity {
  const { creator } = CombatApi
  const element = (id: number) => creator.getEntityList().find((entity) => entity.sceneElementComp && entity.id === id)
  if (on === 'box') return creator.getEntitysByType(EntityType.ItemBox)[0]
  if (on === 'coffer') return creator.getEntitysByType(EntityType.CofferBox)[0]
  if (on === 'ghost') return ghostOf(battle)
  if (typeof on === 'object' || cell?.table === 'sceneElement') return element(typeof on === 'object' ? on.element : cell!.rowId) ?? element(BRIDGE)!
  if (on === 'effect' || name.startsWith('effect_')) return makeEffect(cell?.table === 'effect' ? cell.rowId : HALO, record)
  return battle.hero
}

const holdsReasons = (field: unknown) => field instanceof MyBoolean || field instanceof ShowReasons

/** The reasons in the holder's private set or map. */
function reasonsIn(holder: unknown): string[] {
  // A map whose values are sets yields the members of those sets, other maps yield their keys: `a`
  // with the set of x and y, and `b` with 1, give x, y and b. In other objects only the fields
  // that are sets or maps are searched.
  if (holder instanceof Set) return [...holder].map(String)
  if (holder instanceof Map) return [...holder].flatMap(([key, value]) => (value instanceof Set ? reasonsIn(value) : String(key)))
  return holder && typeof holder === 'object'
    ? Object.values(holder).flatMap((field) => (field instanceof Set || field instanceof Map ? reasonsIn(field) : []))
    : []
}

/** The server lays new key boxes as time goes by, so they don't count. */
function isNoKeyBox({ type, effectComp }: CoreEntity): boolean {
  // Effects whose source is a key box are left out too, as they come and go with it.
  return ![type, effectComp?.source?.type].some((one) => one === EntityType.KeyBox || one === EntityType.SuperKeyBox)
}

/** Everything that a script could leave behind. */
function traces(sounds: AudioItem[]): string[] {
  const ofEntity = ({ hashCode, effectComp, visibleComp, displayComp, collisionComp }: CoreEntity) => [
    `${hashCode}, effect ${effectComp?.typeData.id}`,
    ...[...Object.values(visibleComp ?? {}).filter(holdsReasons), displayComp?.alphaInt]
      .flatMap(reasonsIn)
      .flatMap((reason) => (OF_SIGHT.test(reason) ? [] : `${reason} on ${hashCode}`)),
    ...(collisionComp?.contacts ?? []).flatMap((contacts, event) => (contacts?.hasListeners ? `listener ${event} on ${hashCode}` : [])),
  ]
  // Traces are compared as strings, so each needs a stable text. Tweens have no name and are
  // numbered by their count: if there were two before and three now, only `tween 2` is new. One
  // tween that replaces another goes unnoticed.
  return [
    ...CombatApi.creator.getEntityList().filter(isNoKeyBox).flatMap(ofEntity),
    ...sounds.flatMap((item) => (item.loopNum <= 0 && !item.getStopFlag() ? `loop ${item.soundUrl}` : [])),
    ...Array.from({ length: countTweens() }, (_, i) => `tween ${i}`),
    ...reasonsIn(SceneViewPortMgr.inst.scale).map((key) => `zoom ${key}`),
  ]
}

it('has every script that a row names, and a row or a case for every script of an entity', async () => {
  await (await enterBattle({ quiet: true })).leave()
  // Without this, a column filter that matches nothing would let the next check pass on an empty
  // list.
  expect(cells.length).toBeGreaterThan(100)
  expect(cells.filter(({ name }) => !ScriptDefine.scriptMap.has(String(name)))).toEqual([])
  expect(entityScripts().filter((name) => !cases[name] && !cells.some((cell) => cell.name === name))).toEqual([])
})

function entityScripts(): string[] {
  // The map may hold types that don't extend `BaseScript`; they can't be attached to an entity
  // here and are skipped.
  return [...ScriptDefine.scriptMap].flatMap(([name, type]) => (type.prototype instanceof BaseScript ? name : []))
}

it('finds nothing left after a script has been attached, run and detached', async () => {
  const battle = await enterBattle({ quiet: true, roleId: 101, bots: [105, 301] })
  // A mark comes over the bot of earth when his skill is first ready.
  await battle.until(() => effectsOf(READY_MARK).length > 0, 60_000)
  // The spy still plays the sounds and records the returned items, from which `traces` finds loops
  // that haven't been stopped. Calls that returned nothing are dropped.
  const played = vi.spyOn(SoundMgr.instance, 'playEffect')
  const look = () => traces(played.mock.results.flatMap(({ value }) => value ?? []))
  const faults: string[] = []
  // Scripts that leave something on purpose run last, so that it doesn't disturb the others.
  const names = entityScripts().sort((a, b) => Number(!!cases[a]?.leaves) - Number(!!cases[b]?.leaves))
  for (const name of names) {
    const own = cases[name] ?? {}
    // Only the first row that names the script lends its parameter and host.
    const cell = cells.find((one) => one.name === name)
    const usual = name.startsWith('status_') ? statusWith() : cell?.table === 'sceneElement' ? { td: SceneElementConfig.inst.getTypeData(cell.rowId) } : {}
    // Data from the case replaces the usual data as a whole; the two aren't merged.
    const exData = own.exData?.(battle) ?? usual
    // Taken after `exData` and before `hostOf`, so what the former creates isn't blamed on the
    // script, while an effect made as host is missing here and thereby recognised as made.
    const before = new Set(look())
    const record = { source: battle.hero, ...exData }
    const host = hostOf(battle, name, own, cell, record)
    const { hashCode } = host
    const isMade = !before.has(`${hashCode}, effect ${host.effectComp?.typeData.id}`)
    attach(host, name, own.param ?? cell?.param, isMade ? record : exData)
    await battle.wait(RUN_TIME)
    // The script may have ended its host during the run. If the hash code differs, the object
    // stands for another entity, which must not be touched.
    if (host.isAlive && host.hashCode === hashCode) {
      host.scriptComp?.removeScript(name)
      if (isMade) CombatApi.creator.removeEntity(host)
    }
    // Effects that play only once are given time to end.
    const left = () => (own.leaves ? [] : look().filter((trace) => !before.has(trace)))
    // Looks again after each wait and stops as soon as nothing is left, after 12 waits of 500 at
    // the latest.
    for (let i = 0; i < 12 && left().length > 0; i++) await battle.wait(500)
    // A case with `leaves` is excused from traces only; its errors still count.
    faults.push(...[...left(), ...battle.takeErrors()].map((fault) => `${name}: ${fault}`))
  }
  // Checked once after the loop, so that one failure lists the faults of every script.
  expect(faults).toEqual([])
  await battle.leave()
})
