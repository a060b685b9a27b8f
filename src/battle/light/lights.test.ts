/*
 * Checks the lighting of a running battle from the outside: the tests move the hero, feed in
 * lights or resize the screen, then compare what `LightMgr` worked out with what the shadow and
 * fog materials received. One battle, entered before the first test and left after the last,
 * serves them all, so each test starts from the state the one before it left. That is why the
 * effect and the resize are undone, and why the test that ends with full light comes last.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { battleClient, enterBattle } from '#app/battles/testing'
import { PointViewComp } from '#battle/comps/PointViewComp'
import { CombatApi } from '#battle/context/CombatApi'
import { CoreEntity } from '#battle/ecs/CoreEntity'
import { SightTool } from '#battle/geometry/SightTool'
import { LightImgCam } from '#battle/light/LightImgCam'
import { LightingMapRenderTexture } from '#battle/light/LightingMapRenderTexture'
import { LightMgr } from '#battle/light/LightMgr'
import { ShadowRenderMgr } from '#battle/light/ShadowRenderMgr'
import { app } from '#platform/engine/App'
import { Sprite } from '#platform/engine/render/Sprite'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'

const lights = LightMgr.inst
let battle: TestBattle

const input = (material: 'shadowMap' | 'shadowMapSampler' | 'fog', name: string) => ShadowRenderMgr.inst.materials[material]?.engValue(name)
/**
 * Rounds to two decimals. Adding 0 turns -0 into 0, which `toEqual` tells apart: -0.001 would
 * round to -0 and fail against 0.
 */
const numbers = (...args: Parameters<typeof input>) => [...(input(...args) as Float32Array)].map((value) => Math.round(value * 100) / 100 + 0)

beforeAll(async () => {
  // The first battle adds the cameras, which follow the screen's size in an app as well.
  const { facts } = (await battleClient()).ports
  facts.isNative = true
  battle = await enterBattle({ quiet: true })
  facts.isNative = false
})

afterAll(async () => {
  await battle.leave()
  // Leaving switches the images off but keeps their nodes; a removed node would give undefined
  // here instead of false.
  expect(['LightingMapImg', 'LigthImg'].map((name) => app.scene.find(`Canvas/${name}`)?.active)).toEqual([false, false])
})

test('the lantern shines from the middle of the screen, where the hero walks, and the well casts a shadow', async () => {
  await battle.place({ x: 1440, y: 1240 })
  await battle.walk(Math.PI / 2, 300)
  await battle.wait(500)
  expect(lights.viewLight.renderPos).toEqual({ x: 640, y: 360 })
  // Both are unit vectors, 60 degrees apart: `midDir` lies at -90 degrees and `leftDir` at -30,
  // with cos 30° = 0.87 and sin 30° = 0.5. The walk at +90 degrees appears here with its y
  // reversed.
  expect([numbers('shadowMap', 'midDir'), numbers('shadowMap', 'leftDir')]).toEqual([
    [0, -1],
    [0.87, -0.5],
  ])
  expect(numbers('shadowMap', 'lineNum')[0]).toBeGreaterThan(0)
  expect(LightImgCam.imgNode?.getComponent(Sprite)?.spriteFrame?.texture.name).toBe('ViewLight1')
})

test.each([
  ['nobody’s', '', false, 0, true],
  ['somebody else’s', 'other', false, 0, false],
  ['one that is shared with the viewer', 'other', true, 0, true],
  ['one that just reaches the screen', '', false, -99, true],
  ['one that just doesn’t', '', false, -101, false],
])('of point lights, %s', (_which, ownerBattleUserId, isShared, screenX, isDrawn) => {
  // The range of 100 decides the last two cases: from x = -99 the light reaches 1 past the left
  // edge, from -101 it ends 1 short of it.
  const pointViewComp = Object.assign(new PointViewComp(), { enable: true, lightRange: 100 })
  if (isShared) pointViewComp.shareViewList.add(battle.userID)
  const positionComp = CombatApi.sceneMain!.sceneComp!.combatScene.globalToLocal(screenX * SceneViewPortMgr.inst.getSceneScale(), 300)
  lights.updateLightsData({ head: { entity: Object.assign(new CoreEntity(), { ownerBattleUserId }), pointViewComp, positionComp, next: undefined } })
  lights.calcLightsInViewPort()
  expect(lights.getLightRenderIndex(pointViewComp.lightID)).toBe(isDrawn ? 1 : undefined)
  // The y is counted from the opposite edge of the 720 high screen: 720 - 300 = 420.
  if (isDrawn) expect(lights.renderLights[1].renderPos).toEqual({ x: SightTool.getScreenPosByXY(positionComp.x, positionComp.y).x, y: 420 })
})

test('an effect that only others see gives no light until the player may see it', async () => {
  let admits = false
  // The callback reads `admits` anew at each call, so the test can change the answer after the
  // effect exists.
  const lamp = CombatApi.creator.createEffect(2, { source: battle.hero, admitsViewer: () => admits })!
  lamp.ownerBattleUserId = ''
  lamp.pointViewComp?.shareViewList.clear()
  const isLit = async () => {
    await battle.frames(2)
    return lights.getLightRenderIndex(lamp.pointViewComp?.lightID) !== undefined
  }
  const before = await isLit()
  admits = true
  lamp.effectComp?.reviewViewer()
  expect([before, await isLit()]).toEqual([false, true])
  CombatApi.creator.removeEntity(lamp)
})

test('a resize gives the materials new targets and sizes', async () => {
  // Has to be read before the resize, which destroys this texture and puts a new one in the static
  // field.
  const old = LightingMapRenderTexture.resultTexture
  battle.client.ports.screen.resize(1600, 900)
  await battle.wait(600)
  const { resultTexture } = LightingMapRenderTexture
  expect([old?.isValid, resultTexture?.width, lights.viewLight.renderPos]).toEqual([false, 1600, { x: 800, y: 450 }])
  expect(input('fog', 'shadowMap')).toBe(resultTexture)
  expect(input('shadowMap', 'lightImg')).toBe(LightImgCam.resultTexture)
  // 1600 / 1280 = 1.25, so the range grows with the screen, from 470 to 587.5.
  expect(lights.viewLight.range).toBe(470 * 1.25)
  battle.client.ports.screen.resize(1280, 720)
  await battle.wait(600)
})

test('the view light goes out, comes back with its own range, and at the end lights everything', async () => {
  const ranges: number[] = []
  for (const change of ['offLight', 'onLight', 'fullLightAnim'] as const) {
    lights[change]()
    await battle.frames(1)
    ranges.push(lights.viewLight.range)
  }
  expect(ranges).toEqual([0, 470, 9999])
})
