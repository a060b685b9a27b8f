/*
 * Plays a small figure of two bones through the headless platform and checks clock, slots, bones,
 * touches and loading, mostly by what reaches the mesh. A recording draw port stores the corners
 * and textures that each face was last given, and `build` pairs a new display with the newest
 * record. The ports' clock runs frames and counts milliseconds, while `worldClock.advanceTime`
 * takes seconds and moves the armatures without a frame. The app is booted once, so the scene and
 * the time scale are put back before each test.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { app } from '#platform/engine/App'
import { assets } from '#platform/engine/assets/assets'
import { Texture } from '#platform/engine/render/Texture'
import { SceneNode } from '#platform/engine/SceneNode'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { RecordingDraw } from '#platform/headless/RecordingDraw'
import type { MeshFace, MeshRun } from '#platform/ports'
import { ArmatureDisplay } from '#platform/skeleton/ArmatureDisplay'
import { AtlasAsset } from '#platform/skeleton/AtlasAsset'
import type { SkeletonFile } from '#platform/skeleton/data'
import { SkeletonAsset } from '#platform/skeleton/SkeletonAsset'
import { worldClock } from '#platform/skeleton/worldClock'

/** Corners of the pictures that a display shows, in node space: x and y, four for each picture. */
const meshes: { corners: number[][]; textures: (Texture | null)[] }[] = []

class MeshDraw extends RecordingDraw {
  override createMesh(): MeshFace {
    const face = super.createMesh()
    const mesh: (typeof meshes)[number] = { corners: [], textures: [] }
    meshes.push(mesh)
    face.setTexture = (texture) => {
      mesh.textures = [texture]
    }
    face.setRuns = (runs: readonly MeshRun[]) => {
      mesh.textures = runs.map((run) => run.texture)
    }
    face.setMesh = (_format, vertices, _indices, count) => {
      const floats = new Float32Array(vertices)
      // The armature rewrites the same buffer at each push, so the corners are copied out into new
      // arrays. A vertex takes five numbers, x and y first: corner 2 of quad 1 begins at (4 + 2) *
      // 5 = 30. Adding 0 turns a -0 from the rounding into 0, because `toEqual` tells the two
      // apart.
      mesh.corners = Array.from({ length: count / 6 }, (_, quad) =>
        [0, 1, 2, 3].flatMap((i) => [0, 1].map((k) => Math.round(floats[(quad * 4 + i) * 5 + k]) + 0)),
      )
    }
    return face
  }
}

const folder = mkdtempSync(join(tmpdir(), 'figures-'))
afterAll(() => rmSync(folder, { recursive: true, maxRetries: 5 }))

const ports = headlessPorts({ bundles: folder })
ports.draw = new MeshDraw()

/** An arm of 10 x 20 that hangs 20 right of and 80 above the origin; "wave" turns it by 90 degrees and swaps its picture. */
const file: SkeletonFile = {
  fps: 10,
  armatures: {
    Armature: {
      size: [200, 260],
      bones: [
        ['root', null, 0, 0, 0],
        ['arm', 'root', 20, -80, 0],
      ],
      slots: [
        { name: 'body', bone: 'root', displays: [{ image: 'body' }] },
        { name: 'arm', bone: 'arm', displays: [{ image: 'arm0', y: 10 }, { image: 'arm1' }] },
      ],
      animations: {
        wave: {
          frames: 10,
          times: 1,
          bones: {
            arm: {
              rot: [
                [0, 0],
                [10, 90],
              ],
              x: [
                [0, 0],
                [5, 100],
              ],
            },
          },
          slots: {
            arm: {
              index: [
                [0, 0],
                [5, 1],
              ],
            },
          },
        },
        idle: { frames: 20 },
      },
    },
  },
}
const skeleton = new SkeletonAsset(file)
/**
 * Frames are left, top, width and height in pixels of the page: arm0 covers u from 0.5 to 0.6 and
 * v from 0 to 0.2.
 */
const atlas = new AtlasAsset(new Texture(100, 100), { body: [0, 0, 40, 60], arm0: [50, 0, 10, 20], arm1: [60, 0, 10, 10] })

beforeAll(() => {
  registerScene('figures', () => {})
  app.boot(ports, 'figures')
  ports.clock.frame()
})

beforeEach(() => {
  while (app.scene.root.children.length > 0) app.scene.root.children[0].destroy()
  worldClock.timeScale = 1
})

function build(parent = app.scene.root) {
  const node = new SceneNode()
  parent.addChild(node)
  const display = node.addComponent(ArmatureDisplay)
  // Adding the component has just created a mesh, so the last record is this display's. It has to
  // be read before another display is made.
  const mesh = meshes[meshes.length - 1]
  display.skeletonAsset = skeleton
  display.atlasAsset = atlas
  display.buildArmature('Armature', node)
  const armature = display.armature()!
  return { node, display, mesh, armature, animation: armature.animation }
}

test('two plays in one step of five lengths: one completion, not inside the call, and the last frame stays', () => {
  const { display, animation, mesh } = build()
  const done = vi.fn()
  display.on('complete', done)
  const state = animation.play('wave', 2)!
  expect([done.mock.calls.length, animation.isPlaying]).toEqual([0, true])
  // Five seconds are five lengths of the animation, but only two plays were asked for, so the
  // state ends at 1 and its last pose stays.
  worldClock.advanceTime(5)
  ports.clock.frame()
  ports.clock.advance(3000)
  expect(done.mock.calls).toEqual([[state]])
  expect([state.isCompleted, state.isLive, state.currentTime, animation.isPlaying]).toEqual([true, true, 1, false])
  // Turned by 90 degrees about the shoulder at (120, 80), which has moved by 100.
  expect(mesh.corners[1]).toEqual([125, 85, 125, 75, 115, 85, 115, 75])
})

test('play counts, jumps and replaced states', () => {
  const { display, animation } = build()
  const done = vi.fn()
  display.on('complete', done)
  const endless = animation.play('idle')!
  ports.clock.advance(5000)
  // One play of idle lasts 20 / 10 = 2 seconds, so after 5 seconds the third play is halfway
  // through, at 1.
  expect(endless.currentTime).toBeCloseTo(1, 1)
  const wave = animation.play('wave')!
  expect([endless.isLive, wave.playTimes, animation.getState('idle'), animation.getState('wave')]).toEqual([false, 1, null, wave])
  expect(animation.play('missing')).toBe(null)
  expect([wave.isLive, animation.isPlaying]).toEqual([true, true])
  expect(done).not.toHaveBeenCalled()

  const still = animation.gotoAndStopByFrame('wave', 5)!
  ports.clock.advance(2000)
  expect([still.currentTime, still.isCompleted]).toEqual([0.5, false])
  // Starting at 0.9, the 0.2 seconds pass the end at 1, and with the file's default of one play
  // that is the completion.
  animation.gotoAndPlayByTime('wave', 0.9)
  ports.clock.advance(200)
  expect(done).toHaveBeenCalledTimes(1)
})

test('what code has written to a slot holds against the animation until the reset', () => {
  const { armature, animation, mesh } = build()
  const slot = armature.getSlot('arm')!
  const picture = slot.display
  animation.play('wave', 0)
  // The first two both write -1, since `indexOf` doesn't find null among the slot's pictures; the
  // third leaves the index alone.
  const hide = [() => (slot.displayIndex = -1), () => (slot.display = null), () => (slot.visible = false)]
  for (const act of hide) {
    act()
    // The first 0.7 seconds pass frame 5, where the animation switches to picture 1. The arm has
    // to stay hidden all the same, which leaves only the body's quad.
    ports.clock.advance(700)
    expect(mesh.corners).toHaveLength(1)
    slot.display = picture
    slot.visible = true
    ports.clock.frame()
    expect([mesh.corners.length, slot.displayIndex]).toEqual([2, 0])
  }
  slot.displayIndex = -1
  animation.reset()
  ports.clock.frame()
  expect([mesh.corners.length, slot.displayIndex, animation.isPlaying]).toEqual([2, 0, false])
})

test('turning a bone of one armature turns only that one, also while nothing plays', () => {
  const one = build()
  const other = build()
  ports.clock.frame()
  // Each push stores new arrays, so this one keeps the old corners for the comparisons below.
  const before = other.mesh.corners[1]
  expect(before).toEqual([15, 80, 25, 80, 15, 60, 25, 60])
  const bone = one.armature.getBone('arm')!
  bone.origin.rotation = Math.PI / 2
  bone.offset.y = -5
  bone.invalidUpdate()
  ports.clock.frame()
  // With y up, the bone now stands at (20, 85). The picture's top left corner, 5 to the left of
  // it, turns clockwise to 5 above it: (20, 90).
  expect(one.mesh.corners[1]).toEqual([20, 90, 20, 80, 0, 90, 0, 80])
  expect(other.mesh.corners[1]).toEqual(before)
  one.animation.reset()
  ports.clock.frame()
  expect(one.mesh.corners[1]).toEqual(before)
})

test('a hidden armature stands still, whatever the clock does, and can catch up', () => {
  const { node, armature, animation } = build()
  const state = animation.play('idle')!
  node.active = false
  ports.clock.advance(2000)
  worldClock.advanceTime(1)
  expect(state.currentTime).toBe(0)
  // The direct call doesn't go through the clock's list of visible displays, so it moves the state
  // even now.
  armature.advanceTime(0.5)
  expect(state.currentTime).toBe(0.5)
  node.active = true
  worldClock.timeScale = 2
  worldClock.advanceTime(0.25)
  // 0.5 from catching up, plus 0.25 * 2 from the scaled clock.
  expect(state.currentTime).toBe(1)
})

test('after the clock was cleared, new armatures run, and old ones as soon as they play again', () => {
  const old = build()
  const first = old.animation.play('idle')!
  // Clearing only marks the armatures shown now as not timed; they stay in the clock's list and
  // are skipped at each step.
  worldClock.clear()
  const fresh = build().animation.play('idle')!
  ports.clock.advance(500)
  expect([first.currentTime, fresh.currentTime > 0.4]).toEqual([0, true])
  const again = old.animation.play('idle')!
  ports.clock.advance(500)
  expect(again.currentTime).toBeGreaterThan(0.4)
})

test('pictures of several pages are found when all are to be searched, else only those of the first', () => {
  const second = new AtlasAsset(new Texture(50, 50), { arm0: [0, 0, 10, 20] })
  const first = new AtlasAsset(new Texture(50, 50), { body: [0, 0, 40, 40] })
  const { node, display, mesh } = build()
  const make = (search: boolean) => {
    const other = new SceneNode()
    const shown = other.addComponent(ArmatureDisplay)
    shown.skeletonAsset = skeleton
    for (const one of [first, second]) {
      one.autoSearch = search
      shown.atlasAsset = one
    }
    // The node isn't in the scene and no frame runs, so building alone has to fill the mesh.
    shown.buildArmature('Armature', other)
    return meshes[meshes.length - 1].textures
  }
  // The first atlas lacks arm0, so the arm gets a picture without a texture and its quad is left
  // out.
  expect(make(false)).toEqual([first.texture])
  expect(make(true)).toEqual([first.texture, second.texture])

  display.buildArmature('Nobody', node)
  expect(display.armature()).toBe(null)
  expect(mesh.textures).toEqual([atlas.texture])
})

test('the box of the armature takes touches on a node without size', () => {
  const { node } = build()
  node.setPosition(500, 100)
  // The box is 200 wide about x = 500 and rises 260 from y = 100, so it ends at 600 and 360.
  expect([node.hits(590, 350), node.hits(610, 350), node.hits(500, 90)]).toEqual([true, false, false])
})

test('skeleton and atlas load from a bundle, the atlas with its page', async () => {
  // Holds no picture data, only the size where a PNG header has it: width at byte 16 and height at
  // byte 20, both big-endian.
  const page = Buffer.alloc(24)
  page.writeUInt32BE(0x89504e47)
  page.writeUInt32BE(200, 16)
  page.writeUInt32BE(100, 20)
  const rows = [
    ['mummy_ske', 'skeleton', 'a.json'],
    ['mummy_tex', 'atlas', 'b.json'],
  ]
  mkdirSync(join(folder, 'db'))
  const write = (name: string, content: object) => writeFileSync(join(folder, name), Buffer.isBuffer(content) ? content : JSON.stringify(content))
  write('bundles.json', { db: '1' })
  write('db/index.json', { name: 'db', version: '1', assets: rows })
  write('db/a.json', file)
  write('db/b.json', { page: 'c.png', frames: { body: [0, 0, 40, 60] } })
  write('db/c.png', page)
  const done = vi.fn()
  assets.loadMany({ bundle: 'db', dir: '' }, null, done)
  await ports.clock.until(() => done.mock.calls.length > 0)
  const [error, [loaded, pictures]] = done.mock.calls[0]
  expect([error, loaded.engArmatures.has('Armature'), pictures.texture.width]).toEqual([null, true, 200])
  expect(assets.getBundle('db')?.get('mummy_ske', SkeletonAsset)).toBe(loaded)
})

test('a file that names what it does not have is refused', () => {
  // Returns a function, because `toThrow` has to make the call itself to catch the error. The
  // change is made to a copy, since the other tests share the file.
  const broken = (change: (armature: SkeletonFile['armatures'][string]) => void) => () => {
    const copy = structuredClone(file)
    change(copy.armatures.Armature)
    return new SkeletonAsset(copy)
  }
  // Reversed, arm has index 0 and its parent root index 1, and a parent's index has to be the
  // lower one.
  expect(broken((armature) => armature.bones.reverse())).toThrow('"arm" stands before its parent "root"')
  // The slot arm still names the bone, and slots are read before animations, so reading fails
  // there first.
  expect(broken((armature) => armature.bones.pop())).toThrow('no bone "arm"')
  expect(broken((armature) => armature.slots.pop())).toThrow('no slot "arm"')
})
