/** Blurs, particles, lit sprites, shakes and films, on the whole client with its real bundles. */
import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest'
import type { StartedClient } from '#app/testing'
import { startClient } from '#app/testing'
import { storedHooks } from '#framework/stored/storedHooks'
import { app } from '#platform/engine/App'
import { Sprite } from '#platform/engine/render/Sprite'
import type { SpriteAssembler } from '#platform/engine/render/SpriteAssembler'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { Texture } from '#platform/engine/render/Texture'
import { SceneNode } from '#platform/engine/SceneNode'
import { VideoPlayer } from '#platform/engine/widgets/VideoPlayer'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { Rect } from '#platform/util/geometry'
import { InteractiveGrassRenderer } from '#services/scene/InteractiveGrassRenderer'
import { NormalLightSpriteRender } from '#services/scene/NormalLightSpriteRender'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'
import { ShaderMgr } from '#services/scene/ShaderMgr'
import { ShakeMgr } from '#services/scene/ShakeMgr'
import { ShakeViewPortMgr } from '#services/scene/ShakeViewPortMgr'
import { VideoPlayerCtrl } from '#services/video/VideoPlayerCtrl'
import { GaussianBlurImgTool } from '#widgets/capture/GaussianBlurImgTool'
import { LoaderStatus, ParticleAniCom } from '#widgets/render/ParticleAniCom'
import { AutoRotate } from '#widgets/render/unopened/AutoRotate'

const FIREWORKS = ['RaviziModule', 'fui/particle/yanhua'] as const
let client: StartedClient

/**
 * Moves the client's clock on by hand, so the tests don't wait in real time.
 */
const pass = (ms: number) => client.ports.clock.advance(ms)

function addNode(): SceneNode {
  const node = new SceneNode()
  app.scene.root.addChild(node)
  return node
}

// All tests share this one client, so nodes and managers left by one test are still there in the
// next. Drawing is switched on because the blur test spies on `ports.draw`.
beforeAll(async () => {
  client = await startClient({ draw: true })
})

// Errors are gathered over the whole run, so one that any test causes is reported here and not in
// that test.
afterAll(() => expect(client.errors).toEqual([]))

it.each([
  ['getGaussianBlurBg', [false, false, true]],
  ['bulrGaussian', [false, true]],
] as const)('%s gives a background of the size of the screen, and no picture outlives it', (method, kept) => {
  // The second case gets the same spy again; without clearing it, the pictures of the first case
  // would be counted too.
  const renderNode = vi.spyOn(client.ports.draw!, 'renderNode').mockClear()
  const card = new FuiComponent()
  card.setSize(300, 200)
  const background = GaussianBlurImgTool.inst[method](card)
  const pictures = renderNode.mock.calls.map(([, picture]) => picture)
  // `kept` lists, in the order of drawing, which pictures are still valid. Only the last one is,
  // as the background shows it. It has the card's width of 300, while the background itself
  // measures 1280 by 720.
  expect([background.width, background.height, pictures.at(-1)?.width, pictures.map(({ isValid }) => isValid)]).toEqual([1280, 720, 300, kept])
  background.dispose()
  expect(pictures.at(-1)?.isValid).toBe(false)
})

describe('a particle widget', () => {
  const loaded = (widget: ParticleAniCom) => client.tester.until(() => widget.status !== LoaderStatus.LOADING)

  it('plays only the effect that was asked for last, and again after it has finished', async () => {
    const widget = ParticleAniCom.create(FuiRoot.inst)
    widget.createParticle('RaviziModule', 'fui/particle/none')
    // Asked for before the first request can finish. The missing file of that request must not
    // turn the status into an error.
    widget.createParticle(...FIREWORKS)
    await loaded(widget)
    pass(200)
    expect([widget.status, widget.particleSystem!.particleCount > 20]).toEqual([LoaderStatus.SUCCESS, true])
    widget.stopSystem()
    // Long enough for the particles already in the air to die. Only then is the system stopped and
    // its box off the stage.
    pass(3000)
    expect([widget.particleSystem!.stopped, widget.particleBox.parent]).toEqual([true, null])
    widget.resetSystem()
    pass(200)
    expect(widget.particleSystem!.particleCount).toBeGreaterThan(20)
    widget.dispose()
  })

  it.each([
    ['when it was stopped while loading', FIREWORKS[1], LoaderStatus.SUCCESS],
    ['without its file', 'fui/particle/none', LoaderStatus.ERROR],
  ])('stays empty %s', async (_title, path, status) => {
    const widget = ParticleAniCom.create(FuiRoot.inst)
    widget.createParticle('RaviziModule', path)
    // The expected status also picks the case: only the effect whose file exists is stopped while
    // it loads. It still loads with success, but must not start playing.
    if (status === LoaderStatus.SUCCESS) widget.stopSystem()
    await loaded(widget)
    pass(200)
    expect([widget.status, widget.particleSystem!.particleCount]).toEqual([status, 0])
  })
})

describe('sprites with vertices of their own', () => {
  const frame = new SpriteFrame(new Texture(128, 128), new Rect(0, 32, 64, 32))
  // Skips the first 5 floats of each vertex, which plain pictures have too, and joins the
  // remaining ones to one text per vertex.
  const ownSlots = ({ floats, stride }: SpriteAssembler) =>
    Array.from({ length: floats.length / stride }, (_, i) => floats.slice(i * stride + 5, (i + 1) * stride).join())

  it('carry their rotation in every vertex, tiled too; sliced ones are drawn whole', () => {
    const error = vi.spyOn(console, 'error')
    const sprite = addNode().addComponent(NormalLightSpriteRender)
    sprite.spriteFrame = frame
    sprite.node.angle = 30
    sprite.node.width = 100
    // The frame is 64 wide and the node 100, so tiling needs two quads, the second one cut off: 8
    // vertices. Sliced falls back to the single quad of the simple type.
    for (const [type, vertices] of [
      ['simple', 4],
      ['tiled', 8],
      ['sliced', 4],
    ] as const) {
      sprite.type = type
      pass(40)
      expect(ownSlots(sprite.assembler!)).toEqual(Array(vertices).fill('-30'))
    }
    expect(error).toHaveBeenLastCalledWith('法线不支持九宫，已使用默认方式渲染')
  })

  it('carry the sway of grass, built once for all changes of a frame', () => {
    const grass = addNode().addComponent(InteractiveGrassRenderer)
    // Spied on before the first change, so that a rebuild by any of the three setters would be
    // counted.
    const write = vi.spyOn(grass.assembler!, 'write')
    grass.spriteFrame = frame
    grass.setUvOffset(0.25, -0.25)
    grass.setProgress(0.75)
    pass(100)
    // The offset comes first in each vertex and the progress of 0.75 is the fifth value. These
    // fractions are exact in binary, so they can be compared as text. The indices form two
    // triangles that share the edge from 1 to 2.
    expect([ownSlots(grass.assembler!), [...grass.assembler!.indices]]).toEqual([Array(4).fill('0.25,-0.25,1,1,0.75,0.5'), [0, 1, 2, 1, 3, 2]])
    expect(write).toHaveBeenCalledOnce()
  })
})

it('the lighting map takes up the switch of the battle type, whether it has started before or after', async () => {
  const image = app.scene.find('Canvas/LightingMapImg')!
  const sprite = image.getComponent(Sprite)!
  const taken: boolean[] = []
  // Replaces the refresh by a note of the define at that moment, so `taken` shows both how often
  // the sprite was refreshed and with which value.
  vi.spyOn(sprite, 'refreshMaterial').mockImplementation(() => void taken.push(sprite.getMaterial().isDefined('USE_LIGHT_IMG')))
  // 8 is the battleground, which turns the define off. It is set before the image is activated;
  // the 1 below comes when the image is already running.
  ShaderMgr.inst.initDefine(8)
  image.active = true
  await client.tester.until(() => taken.length === 1)
  ShaderMgr.inst.initDefine(1)
  await client.tester.until(() => taken.length === 2)
  expect([sprite.getMaterial().name, taken, image.width]).toEqual(['2dShadowMap_sampler', [false, true], 192])
})

describe('the view of a battle', () => {
  const view = SceneViewPortMgr.inst

  it("is the player's setting until somebody overrides it", () => {
    storedHooks.setBasicScale(1.1)
    view.setScale(2, 'comm_1005')
    view.setScale(1.3, 'comm_1005')
    // The second call with the same key has replaced the 2. The player's 1.1 still counts with its
    // small weight, which pulls the result just below 1.3.
    expect(view.getSceneScale()).toBeCloseTo(1.2998, 4)
    view.removeScale('comm_1005')
    expect(view.getSceneScale()).toBeCloseTo(1.1)
    view.setOffsetX(6, 'push')
    view.clear()
    // Clearing drops the offset and also the player's scale, which goes back to 1.
    expect([view.getSceneScale(), view.getOffsetX(), view.getBasicScale()]).toEqual([1, 0, { value: 1, weight: 0.01 }])
  })

  it('shakes until the last shake has ended', () => {
    ShakeViewPortMgr.inst.randomShake('short', 8, 0.1)
    ShakeViewPortMgr.inst.randomShake('long', 8, 0.5)
    pass(200)
    // After 200 ms the shake of 0.1 s has taken its key away, while the one of 0.5 s still moves
    // the view. At 600 ms both are over.
    expect([view.offsetX.hasValue('short'), view.getOffsetX() !== 0, Math.abs(view.getOffsetY()) < 8]).toEqual([false, true, true])
    pass(400)
    expect([view.getOffsetX(), view.getOffsetY()]).toEqual([0, 0])
  })
})

it('an object shakes about its place and returns there, also from shakes that overlap; a disposed manager stops', () => {
  const icon = { x: 100, y: 50 }
  ShakeMgr.inst.randomShake(icon, 8, 0.1)
  pass(50)
  expect([icon.x !== 100, Math.abs(icon.x - 100) < 6.8]).toEqual([true, true])
  // Starts while the icon is off its place. Had it taken the current position as its origin, the
  // icon would end up beside 100, 50.
  ShakeMgr.inst.randomShake(icon, 8, 0.1)
  pass(200)
  expect(icon).toEqual({ x: 100, y: 50 })
  ShakeMgr.inst.randomShake(icon, 8, 1)
  // Disposed before a frame has passed, so the shake of one second never moves the icon.
  ShakeMgr.inst.dispose()
  pass(50)
  expect(icon).toEqual({ x: 100, y: 50 })
})

it('a node turns clockwise by the frame, however long that takes', () => {
  const { node } = addNode().addComponent(AutoRotate)
  // Three frames of very different length give three equal steps of -0.2.
  for (const ms of [16, 100, 500]) client.ports.clock.frame(ms)
  expect(node.angle).toBeCloseTo(-0.6)
})

it.each([true, false])('a film starts by itself, pauses on a tap unless it fills the screen, and repeats: %s', (autoRepeat) => {
  const node = addNode()
  const player = node.addComponent(VideoPlayer)
  const onComplete = vi.fn()
  Object.assign(node.addComponent(VideoPlayerCtrl), { videoPlayer: player, autoRepeat, onComplete })
  // The player finds the handler by the registered name of the component, not by a reference to
  // it.
  player.eventHandlers.push({ component: 'VideoPlayerCtrl', handler: 'onVideoPlayerEvent' })
  player.source = { url: 'skill.mp4' }
  pass(20)
  const [film] = client.ports.overlay.videos
  const afterTap = (fullScreen: boolean) => {
    player.fullScreen = fullScreen
    film.click()
    return player.isPlaying()
  }
  // The entries are evaluated from left to right, and each tap builds on the one before: the first
  // pauses, the second resumes, and the third is ignored in full screen.
  expect([player.isPlaying(), afterTap(false), afterTap(false), afterTap(true)]).toEqual([true, false, true, true])
  // Lets the film reach its end once. `onComplete` is called in both cases, also when the film
  // starts over.
  pass(6000)
  expect([player.isPlaying(), onComplete.mock.calls.length]).toEqual([autoRepeat, 1])
  node.destroy()
})
