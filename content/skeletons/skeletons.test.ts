/*
 * Checks that the skeletons hold the animations, slots and bones which the tables and the code ask
 * for by name. The rigs are collected once, `armatureOf` finds one by bundle and path, and
 * `lacking` gives the names it doesn't have. The tests compare that list with an empty one, so a
 * failure shows the missing names themselves. What code asks for can't be read from the tables and
 * is kept by hand in `USED_BY_CODE`.
 */
import { expect, test } from 'vitest'
import { rowsOf } from '#content/tables/rowsOf'
import type { ArmatureFile } from '#platform/skeleton/data'
import { readSkeleton } from '#platform/skeleton/data'
import { listOf } from '#tables/listOf'
import content from './content'
import type { Rig } from './rig'

const rigs = content.units().map(({ inputs }) => inputs as Rig)

/**
 * Undefined if no rig matches. `lacking` then reports all the names asked for, so a missing
 * skeleton fails as well.
 */
function armatureOf(bundle: string, path: string): ArmatureFile | undefined {
  return rigs.find((rig) => rig.bundle === bundle && rig.path === path)?.file.armatures.Armature
}

/** Animations, slots and bones alike. */
function lacking(armature: ArmatureFile | undefined, names: readonly string[]): string[] {
  const known = [
    ...Object.keys(armature?.animations ?? {}),
    ...listOf(armature?.slots).map(({ name }) => name),
    ...listOf(armature?.bones).map(([name]) => name),
  ]
  return names.filter((name) => !known.includes(name))
}

/**
 * Puts each count in place of the "#": "open#" with 1, 2, 3 gives open1, open2, open3.
 */
const counted = (name: string, ...counts: number[]) => counts.map((count) => name.replace('#', String(count)))

/** The animations and bones that code uses, by skin class or script. */
const USED_BY_CODE: Record<string, string[]> = {
  BoxAniSkin: ['idle', 'appear', 'arrowIdle'],
  CofferBoxAniSkin: [
    'idle',
    'openAll',
    ...['open#', 'star#'].flatMap((name) => counted(name, 1, 2, 3)),
    ...['openAppear#', 'openDisappear#'].flatMap((name) => counted(name, 0, 1, 2, 3)),
  ],
  DoorAniSkin: ['open', 'close', 'openNow', 'closeNow'],
  effect_1006: ['knowBone'],
  effect_1007: ['knowBone'],
  effect_1009: ['bg', 'arrow', 'arrowBone', ...['#start', '#loop', '#end', 'opened#'].flatMap((name) => counted(name, 1, 2, 3))],
  effect_2004: ['knowBone', 'arrorSlot', 'txtSlot'],
  sceneElement_1002: ['idle', 'move'],
  sceneElement_1003: ['out'],
  sceneElement_2001: ['idle', 'play', 'glow'],
  sceneElement_2004: ['idle', 'play', 'open1', 'open2'],
}

test('every animation moves only bones and slots that its skeleton has', () => {
  for (const { path, file } of rigs) expect(() => readSkeleton(file), path).not.toThrow()
})

test('every effect has a skeleton with all that its row, its skin and its scripts ask for', () => {
  // Rows with a `particleID` need no skeleton here.
  for (const { id, bundleName, url, animation, className, scripts } of rowsOf('effect').filter((row) => !row.particleID)) {
    // Scripts of scene elements also reach into the effect that their row shows.
    const ofElements = rowsOf('sceneElement').flatMap((row) => (row.effectId === id ? listOf<{ name: string }>(row.clientScripts) : []))
    const users = [className, ...[...listOf<{ name: string }>(scripts), ...ofElements].map(({ name }) => name)]
    // A user without an entry in `USED_BY_CODE` adds no names, so a new script is checked only
    // once it is listed there.
    expect(lacking(armatureOf(bundleName, url), [animation, ...users.flatMap((user) => USED_BY_CODE[user] ?? [])]), `effect ${id}`).toEqual([])
  }
})

test('every look that players choose is drawn for some effect', () => {
  const urls = rowsOf('effect').map(({ url }) => url)
  // One effect is enough for a suffix; the others may lack that look.
  for (const { suffix } of rowsOf('effectSuffix'))
    expect(
      urls.filter((url) => armatureOf('effect', `${url}${suffix}`)),
      suffix,
    ).not.toEqual([])
})

test('every skin has the animations of its actions', () => {
  // An unknown id becomes a name such as "action 7", which then shows up among the missing ones.
  const nameOf = (id: unknown) => rowsOf('roleAction').find((action) => action.id === id)?.name ?? `action ${id}`
  for (const { id, dbRes, actionId, bgRes } of rowsOf('skin')) {
    // The row's own id is taken out, as it is no action. Without a matching row the fallback
    // leaves one cell; an empty list of actions would pass unnoticed.
    const { id: _id, ...cells } = rowsOf(bgRes === 'ghost' ? 'ghostAction' : 'humanAction').find((row) => row.id === actionId) ?? { id: 0, missing: 0 }
    // A cell holds either one action id or a group of them.
    const actions = Object.values(cells).flatMap((cell) => (typeof cell === 'object' ? Object.values(cell) : cell))
    expect(lacking(armatureOf('db', `${dbRes}/${dbRes}`), actions.map(nameOf)), `skin ${id}`).toEqual([])
  }
})
