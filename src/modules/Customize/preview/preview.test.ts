/*
 * Drives the preview through fake skins that record what is in the layer. Each test builds
 * previews at time 0, passes times to `update` and compares the paths of the placed skins. There
 * is just a main layer, so a role adds no shadow here.
 */
import { beforeEach, expect, it } from 'vitest'
import { RoleType } from '#common/define/Enums'
import { CustomizePreview } from '#modules/Customize/preview/CustomizePreview'
import { PreviewLayer } from '#modules/Customize/preview/PreviewLayer'
import type { CustomizePreviewArgs } from '#modules/Customize/preview/previewArgs'
import { fill } from '#tables/testing'

/** Paths of the skins in the layer. */
let paths: string[]
let heard: string[]
/**
 * Shared by all the fake skins, so a test sets the time and the end for the whole layer.
 */
let skin: { time: number; isComplete: boolean }
let preview: CustomizePreview

beforeEach(() => {
  const effect = (id: number, more = {}) => ({ id, url: `fx${id}`, bundleName: 'effect', ...more })
  fill('effect', [
    effect(1),
    effect(2),
    effect(3, { misc: { loopData: [500, 1500], customizeEndSoundId: 9 } }),
    effect(4, { nextId: 1, misc: { customizeEndSoundId: 9 } }),
  ])
  fill('skin', [{ id: 10101, roleID: 101, dbRes: 'skin10101' }])
  fill('role', [{ id: 101, type: RoleType.HUMAN }])
  paths = []
  heard = []
  skin = { time: 0, isComplete: false }
  const main = new PreviewLayer((_bundle, path) => {
    paths.push(path)
    return {
      play: () => null,
      setPosition() {},
      rotation: 0,
      free: () => void paths.splice(paths.indexOf(path), 1),
      currentTime: () => skin.time,
      playComplete: () => skin.isComplete,
      // In browsers a skin counts as complete after a jump.
      gotoAndPlayByTime: (_name: string, time: number) => void Object.assign(skin, { time, isComplete: true }),
    }
  })
  preview = new CustomizePreview({ main }, { started() {}, ended: ({ id }, suffix) => heard.push(id + suffix) })
})

const build = (main: CustomizePreviewArgs) => preview.build({ config: { main }, skinId: 10101, suffix: 'B' }, 0)

/**
 * Times must ascend within a preview, as its state carries over from one to the next.
 */
function shownAt(...times: number[]): string[] {
  return times.map((time) => {
    preview.update(time)
    return paths.join()
  })
}

it('changes between start and end effect by their lengths', () => {
  build({ type: 'fx', ids: [1], endIds: [2], duration: [2000, 1000] })
  expect(shownAt(2000, 2001, 3001, 3002)).toEqual(['fx1', 'fx2', 'fx2', 'fx1'])
})

it('lets ids take turns from one preview to the next, beginning with the second', () => {
  const shown = [1, 2, 3].map(() => {
    build({ type: 'role', ids: [7, 8, 9] })
    return paths.join()
  })
  // The index moves on before it is used: (0 + 1) % 3 is 1, then come 2 and 0. These skins have no
  // row, so their ids serve as paths.
  expect(shown).toEqual(['8', '9', '7'])
})

it('jumps back shortly before the end of an inner loop, and follows a chain in the variant of the entry', () => {
  build({ type: 'fx', ids: [3] })
  skin.time = 1475
  preview.update(1)
  preview.update(2)
  // The first update jumps from 1475 to 500. The fake skin counts as complete from then on, yet
  // the second update reports no end.
  expect([skin.time, heard]).toEqual([500, []])

  build({ type: 'customFx', ids: [4] })
  skin.isComplete = true
  // Effect 4 reports its end once and hands over to effect 1, which has no end sound.
  expect([shownAt(1, 2), heard]).toEqual([['fx1B', 'fx1B'], ['4B']])
})

it('repeats a sequence until the next preview, and one without a wait only once', () => {
  const wait = { type: 'wait', time: 100 } as const
  const role = { type: 'role', id: 1 } as const
  build({ type: 'seq', loop: 1, data: [role, wait, { type: 'remove', id: 1 }, wait] })
  // The role goes at 100. The wait that ends at 200 is the last step, so the sequence starts over
  // and the role is back.
  expect(shownAt(99, 100, 200)).toEqual(['skin10101', '', 'skin10101'])
  build({ type: 'seq', loop: 1, data: [role, { type: 'fx', id: 2, ids: [1] }] })
  expect(shownAt(300, 900)).toEqual(['skin10101,fx1', 'skin10101,fx1'])
})
