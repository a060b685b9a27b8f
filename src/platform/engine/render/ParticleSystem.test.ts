/*
 * Runs particle systems frame by frame on headless ports and checks their counts, their life cycle
 * and the vertices sent to the mesh. The app is booted once for all tests, while each emitter gets
 * its own parent, node and mesh spy. Tests step the clock by hand, so births and ages can be
 * worked out exactly.
 */
import { expect, test, vi } from 'vitest'
import { app } from '#platform/engine/App'
import '#platform/engine/render/Camera'
import type { ParticleFile } from '#platform/engine/render/ParticleAsset'
import { ParticleAsset } from '#platform/engine/render/ParticleAsset'
import { ParticleSystem } from '#platform/engine/render/ParticleSystem'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { Texture } from '#platform/engine/render/Texture'
import { SceneNode } from '#platform/engine/SceneNode'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'

const ports = headlessPorts({ draw: true })
registerScene('sky', () => {})
app.boot(ports, 'sky')
ports.clock.frame()
const createMesh = vi.spyOn(ports.draw!, 'createMesh')

function emitter(file: Partial<ParticleFile>) {
  const parent = new SceneNode()
  const node = new SceneNode()
  app.scene.root.addChild(parent)
  parent.addChild(node)
  const system = node.addComponent(ParticleSystem)
  const setMesh = vi.spyOn(createMesh.mock.results.at(-1)!.value, 'setMesh')
  system.asset = new ParticleAsset({ texture: '', ...file }, new SpriteFrame(new Texture(8, 8)))
  /** Lower left and upper right corner of the oldest particle, in the world. */
  const corners = () => {
    const floats = new Float32Array(setMesh.mock.lastCall![1] as ArrayBuffer)
    // A vertex takes 5 slots, so 0 and 15 are corners 0 and 3. Adding 0 turns -0 into 0, which
    // `toEqual` tells apart.
    return [0, 15].flatMap((at) => Object.values(node.toWorld(floats[at], floats[at + 1])).map((value) => Math.round(value) + 0))
  }
  return { parent, node, system, setMesh, corners }
}

const frames = (count: number) => {
  for (let i = 0; i < count; i++) ports.clock.frame(100)
}

test('emits at its rate for its duration, runs out, takes its node away and costs nothing more', () => {
  // Five frames of 0.1 seconds bring 2 births each, so 10; the buffer then has room for 16 quads,
  // the next power of two.
  const { node, system, setMesh } = emitter({ duration: 0.5, emissionRate: 20, life: [1, 1] })
  system.autoRemoveOnFinish = true
  frames(8)
  expect([system.particleCount, system.stopped]).toEqual([10, false])
  frames(8)
  expect([system.stopped, node.parent]).toEqual([true, null])
  // The mesh never shrinks, and shows nothing at the end.
  expect([setMesh.mock.lastCall![3], new Uint8Array(setMesh.mock.lastCall![1] as ArrayBuffer).some(Boolean)]).toEqual([16 * 6, false])
  setMesh.mockClear()
  frames(2)
  expect(setMesh).not.toHaveBeenCalled()
})

test('its fields count only when it is custom; a rate of 0 waits, a long frame keeps to the limit, hidden it stands still', () => {
  const { parent, system } = emitter({ emissionRate: 10, limit: 30, life: [50, 50] })
  Object.assign(system, { emissionRate: 0, duration: 0 })
  // `custom` is still false, so the asset's rate counts: 0.1 seconds at 10 per second is one
  // particle a frame.
  frames(2)
  system.custom = true
  frames(5)
  expect([system.particleCount, system.stopped]).toEqual([2, false])
  Object.assign(system, { emissionRate: 10, duration: -1 })
  parent.active = false
  frames(5)
  expect(system.particleCount).toBe(2)
  parent.active = true
  // 20 seconds would bring 200 births, but the limit is 30; a life of 50 seconds keeps the first
  // two alive.
  ports.clock.frame(20_000)
  expect(system.particleCount).toBe(30)
})

test.each<[string, Partial<ParticleFile>, number[]]>([
  ['free ones stay behind', {}, [-8, -8, 8, 8]],
  ['relative ones go with the parent, not with the emitter', { positionType: 'relative' }, [92, -8, 108, 8]],
  ['they fly, fall and grow', { angle: 0, speed: [50, 50], gravity: { x: 0, y: -40 }, endSize: [48, 48] }, [34, -36, 66, -4]],
  ['they turn into their direction', { angle: 90, speed: [50, 50], rotationIsDir: true }, [8, 42, -8, 58]],
])('%s', (_title, file, wanted) => {
  const { parent, node, corners } = emitter({ life: [2, 2], ...file })
  frames(1)
  parent.x = 100
  node.y = 300
  // The first particle, born before the moves, is now 1 second old, half its life. In the falling
  // row its centre is at x 50 and y -40 / 2 = -20 and its size is 32, hence 34 to 66 and -36 to
  // -4.
  frames(10)
  expect(corners()).toEqual(wanted)
})
