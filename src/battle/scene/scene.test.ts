import { afterEach, expect, test, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { SceneDefine } from '#battle/define/SceneDefine'
import { LightMgr } from '#battle/light/LightMgr'
import { doRoof } from '#battle/scene/unopened/doRoof'
import { Config } from '#common/Config'
import { FrameRate, WEATHER } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { SoundEnum } from '#common/define/SoundEnum'
import { LoadMgr } from '#framework/load/LoadMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { app } from '#platform/engine/App'
import { Sprite } from '#platform/engine/render/Sprite'
import { Texture } from '#platform/engine/render/Texture'
import type { Vec2 } from '#platform/util/geometry'
import { InteractiveGrassRenderer } from '#services/scene/InteractiveGrassRenderer'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'
import { SoundMgr } from '#services/sound/SoundMgr'
import { MapConfig } from '#tables/readers/MapConfig'
import { SceneSprite } from '#widgets/skins/SceneSprite'

const IN_A_HOUSE = { x: 360, y: 400 }
const ON_THE_SQUARE = { x: 1440, y: 1240 }

let battle: TestBattle
const scene = () => CombatApi.sceneMain!.sceneComp!
const notify = (name: string, body: unknown) => CombatApi.facade.sendNotification(name, body)

afterEach(async () => {
  vi.restoreAllMocks()
  await battle.leave()
})

test('scene items keep their first layer until they are moved, and outlive the scene', async () => {
  battle = await enterBattle({ quiet: true })
  const { ROOF_LAYER, SCENE_UI_LAYER } = SceneDefine
  const [first, second, third] = [new SceneSprite(), new SceneSprite(), new SceneSprite()]
  const onRoofs = () =>
    scene()
      .getLayer(ROOF_LAYER)
      ?.children.map((child) => [first, second, third].indexOf(child as SceneSprite))
  notify(SceneDefine.ADD_ITEM_TO_SCENE, { display: first, layer: ROOF_LAYER })
  notify(SceneDefine.ADD_ITEM_TO_SCENE, { display: second, layer: ROOF_LAYER, addInBg: true })
  notify(SceneDefine.ADD_ITEM_TO_SCENE, { display: first, layer: SCENE_UI_LAYER })
  notify(SceneDefine.CHANGE_ITEM_LAYER, { display: third, oldLayer: SCENE_UI_LAYER, newLayer: ROOF_LAYER })
  expect(onRoofs()).toEqual([1, 0])
  notify(SceneDefine.CHANGE_ITEM_LAYER, { display: first, oldLayer: ROOF_LAYER, newLayer: SCENE_UI_LAYER })
  expect([onRoofs(), first.parent?.name]).toEqual([[1], SCENE_UI_LAYER])
  notify(SceneDefine.REMOVE_ITEM_TO_SCENE, { display: first })
  expect(first.parent).toBeNull()
  await battle.quit()
  expect([second.parent, second.isDisposed]).toEqual([null, false])
  battle = await enterBattle({ quiet: true })
})

test('the camera holds the viewed role in the middle at any zoom and offset, and only images near it are drawn', async () => {
  battle = await enterBattle({ quiet: true })
  const onScreen = () => {
    const { x, y } = CombatApi.viewEntity!.displayComp!.content.localToGlobal()
    return [Math.round(x), Math.round(y)]
  }
  const shown = () => scene().mapImgList.filter((image) => image.visible)
  await battle.place(IN_A_HOUSE)
  const before = shown()
  expect(onScreen()).toEqual([640, 360])
  expect(before.length).toBeLessThan(scene().mapImgList.length / 3)

  const viewPort = SceneViewPortMgr.inst
  viewPort.setScale(2, 'test', 1e9)
  viewPort.setOffsetX(30, 'test', 1e9)
  await battle.place(ON_THE_SQUARE)
  expect([onScreen(), scene().uiScaleLayer.scaleX]).toEqual([[670, 360], expect.closeTo(2)])
  expect(shown().some((image) => !before.includes(image))).toBe(true)
  viewPort.removeScale('test')
  viewPort.removeOffsetX('test')
})

test('another role takes over camera, sight and light', async () => {
  battle = await enterBattle({ quiet: true })
  const ghost = CombatApi.creator.getRoleEntitysByDiffCamp(battle.hero.camp)[0]
  notify(MainNotes.BATTLE_CHANGE_VIEW, 'nobody')
  expect(CombatApi.viewEntity?.key).toBe(battle.hero.key)
  notify(MainNotes.BATTLE_CHANGE_VIEW, ghost.key)
  await battle.frames(2)
  expect([CombatApi.viewEntity?.key, CombatApi.viewOwnerUserId]).toEqual([ghost.key, ghost.ownerBattleUserId])
  expect([battle.hero.fanViewComp?.enable, ghost.fanViewComp?.enable, LightMgr.inst.viewLight.range]).toEqual([false, true, 520])
})

test('grass covers the hero who stands in it, and a tree nobody who stands before it', async () => {
  battle = await enterBattle({ quiet: true })
  const { combatScene, mapImgList } = scene()
  const [inGrass, beforeTree] = [
    { x: 1640, y: 1175 },
    { x: 780, y: 826 },
  ]
  const figures = combatScene.getChildIndex(combatScene.getChild('playerLayer')!)
  /** How many images of the map are drawn over a figure with its feet there. */
  const coversAt = (at: Vec2) =>
    mapImgList.filter(({ parent, alpha, x, y, width, height }) => {
      const isOver = combatScene.getChildIndex(parent!) > figures && alpha > 0
      return isOver && x < at.x && x + width > at.x && y < at.y && y + height > at.y - 100
    }).length
  const covered = []
  for (const at of [inGrass, beforeTree]) {
    await battle.place(at)
    await battle.wait(800)
    covered.push([coversAt(inGrass) > 0, coversAt(beforeTree) > 0])
  }
  expect(covered).toEqual([
    [true, false],
    [false, false],
  ])
})

test('grass sways as the hero walks through it, and comes to rest', async () => {
  battle = await enterBattle({ quiet: true })
  const setProgress = vi.spyOn(InteractiveGrassRenderer.prototype, 'setProgress')
  await battle.place({ x: 1540, y: 1175 })
  await battle.wait(500)
  expect(setProgress).not.toHaveBeenCalled()
  await battle.walk(0, 800)
  await battle.wait(800)
  const steps = setProgress.mock.calls.flat()
  expect([Math.max(...steps) > 0.8, steps.at(-1)]).toEqual([true, 0])
})

test('a roof fades while the hero is below it', async () => {
  battle = await enterBattle({ quiet: true })
  vi.spyOn(LoadMgr.getInstance(), 'loadRes').mockImplementation((_bundle, path, _type, done) => done?.(new Texture(80, 60) as never, path))
  vi.spyOn(Sprite.prototype, 'setMaterial').mockReturnValue(undefined as never)
  const map = CombatApi.sceneProxy
  const roof = doRoof(scene(), map, { id: 1, name: '3', ...IN_A_HOUSE, width: 0, height: 0, rotation: 0, props: { roofName: 'inn' } })
  map.roofAreaArr[map.tileAt(IN_A_HOUSE.x, IN_A_HOUSE.y)] = [3]
  Config.USE_ROOF = true
  const looks = []
  for (const at of [IN_A_HOUSE, ON_THE_SQUARE]) {
    await battle.place(at)
    await battle.wait(700)
    looks.push(roof.alpha)
  }
  Config.USE_ROOF = false
  expect([looks, roof.width, roof.parent?.name]).toEqual([[0, 1], 80, SceneDefine.ROOF_LAYER])
})

test('rain is heard once the hero has been in a room, and fades indoors as the fog does; the music follows the map’s volume', async () => {
  battle = await enterBattle({ quiet: true })
  const rain = () => SoundMgr.instance.getEffectItemById(SoundEnum.Raining)?.volume
  CombatApi.battleProxy.weather = WEATHER.rain
  CombatApi.sceneProxy.bgVolume = 0.4
  await battle.wait(2200)
  expect([rain(), SoundMgr.instance.getBgItem()?.volume]).toEqual([undefined, 0.4])
  const fog = () => CombatApi.airLayer!.children[0].node.color.r
  for (const [at, volume, brightness] of [
    [IN_A_HOUSE, 0, 0],
    [ON_THE_SQUARE, 0.3, 255],
  ] as const) {
    await battle.place(at)
    await battle.wait(2200)
    expect([rain(), fog()]).toEqual([volume, brightness])
  }
})

test('the map’s music goes on, also with pieces that have played before', async () => {
  battle = await enterBattle({ quiet: true })
  const playMusic = vi.spyOn(SoundMgr.instance, 'playMusic')
  MapConfig.inst.getTypeData(CombatApi.sceneProxy.mapId)!.soundRandomTime = [0, 0]
  await battle.until(() => playMusic.mock.calls.length > 2, 60_000)
})

test('time away isn’t slow time, though the player leaves in a slow moment, and looks in for less than a second', async () => {
  battle = await enterBattle({ quiet: true })
  const stored = LocalStorageMgr.instance
  stored.setFrameRateLocalStorage(FrameRate.FRAME_60)
  const { screen, clock } = battle.client.ports
  const usual = clock.frameMs
  clock.frameMs = 25
  await battle.wait(2000)
  clock.frameMs = usual
  for (let i = 0; i < 3; i++) {
    screen.show(false)
    clock.spend(9000)
    screen.show(true)
    await battle.wait(500)
  }
  expect([stored.getFrameRateLocalStorage(), app.frameRate]).toEqual([true, expect.closeTo(40, -0.5)])
})

test('a device that stays slow goes down to 30 frames; one good moment starts the count anew; the server hears the mean', async () => {
  battle = await enterBattle({ quiet: true })
  const stored = LocalStorageMgr.instance
  stored.setFrameRateLocalStorage(FrameRate.FRAME_60)
  const rate = vi.spyOn(app, 'frameRate', 'get').mockReturnValue(40)
  await battle.wait(9000)
  rate.mockReturnValueOnce(46)
  await battle.wait(9000)
  expect(stored.getFrameRateLocalStorage()).toBe(true)
  await battle.wait(1500)
  expect(stored.getFrameRateLocalStorage()).toBe(false)
  await battle.until(() => battle.sent('fps').length > 0, 90_000)
  expect(battle.sent('fps')).toEqual([{ num: 40 }])
  stored.setFrameRateLocalStorage(FrameRate.FRAME_60)
})
