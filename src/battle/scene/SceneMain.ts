import type { DisplayComp } from '#battle/comps/DisplayComp'
import { CombatApi } from '#battle/context/CombatApi'
import { showWhetherDown } from '#battle/context/downedLook'
import { EcsDefine } from '#battle/define/EcsDefine'
import { SceneDefine } from '#battle/define/SceneDefine'
import type { BaseGameEntity } from '#battle/ecs/BaseGameEntity'
import { ECSEngine } from '#battle/ecs/ECSEngine'
import { ColliderTest } from '#battle/geometry/ColliderTest'
import { SightTool } from '#battle/geometry/SightTool'
import { addImageLayers } from '#battle/scene/map/imageLayers'
import { readMapObjects } from '#battle/scene/map/mapObjects'
import { ObstacleFeeder } from '#battle/scene/map/ObstacleFeeder'
import { SceneComp } from '#battle/scene/SceneComp'
import { SceneDisplayComp } from '#battle/scene/SceneDisplayComp'
import { SceneSystem } from '#battle/scene/SceneSystem'
import { startViewing, stopViewing } from '#battle/scene/viewedRole'
import { Log } from '#common/Log'
import type { TiledMapAsset } from '#platform/engine/assets/TiledMapAsset'
import { now } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { MapTypeData } from '#tables/readers/MapConfig'

/**
 * The child of "battleScene" that serves as each layer. Those that hold the map's images get batches of their own:
 * figures, which change in every frame, then don't upload the map again, and a culled image rebuilds only its layer.
 */
const LAYERS: { name: string; child: string; parent?: string; holdsMap?: true }[] = [
  { name: SceneDefine.SCENE_BG_LAYER_ZERO, child: 'sceneBgLayerZero', holdsMap: true },
  { name: SceneDefine.SCENE_BG_LAYER, child: 'sceneBgLayer', holdsMap: true },
  { name: SceneDefine.GRASS_LAYER, child: 'grassLayer', holdsMap: true },
  { name: SceneDefine.SKILL_BG_LAYER, child: 'skillBgLayer' },
  { name: SceneDefine.SCENE_FORNT_LAYER, child: 'sceneForntLayer', holdsMap: true },
  { name: SceneDefine.WALL_LAYER, child: 'wallLayer', holdsMap: true },
  { name: SceneDefine.ITEM_LAYER, child: 'itemLayer' },
  { name: SceneDefine.SKILL_FORNT_LAYER, child: 'skillForntLayer' },
  { name: SceneDefine.PLAYER_MYSELF_LAYER, child: 'myselfLayer', parent: 'playerLayer' },
  { name: SceneDefine.PLAYER_DIE_LAYER, child: 'playerDieLayer', parent: 'playerLayer' },
  { name: SceneDefine.PLAYER_LIVE_LAYER, child: 'playerLiveLayer', parent: 'playerLayer' },
  { name: SceneDefine.PLAYER_FLOOR_LAYER, child: 'playerFloorLayer', parent: 'playerLayer' },
  { name: SceneDefine.PLAYER_FORNT_LAYER, child: 'playerUpLayer' },
  { name: SceneDefine.ROOF_LAYER, child: 'roofLayer' },
  { name: SceneDefine.SCENE_UI_LAYER, child: 'uiLayer' },
]

/** The map's own engine: it builds the map, keeps an entity for every display object on it, and knows whose sight is shown. */
export class SceneMain extends ECSEngine {
  /** Missing until the scene is built. */
  sceneComp: SceneComp | undefined
  private obstacles: ObstacleFeeder | undefined

  override initEngine(priority: number): void {
    super.initEngine(priority)
    CombatApi.sceneMain = this
  }

  /** `content` is that of the battle's window; `pictures` is the component "map" of the map's package, which may be disposed afterwards. */
  createScene(tiled: TiledMapAsset, content: FuiComponent, pictures: FuiComponent, row: MapTypeData): void {
    const startTime = now()
    const scene = this.createLayers(content)
    this.sceneComp = SightTool.scene = scene
    addImageLayers(scene, pictures, row)
    this.initSceneData(tiled)
    Log.i('地图初始化花费时间：', now() - startTime)
    this.addSystem(SceneSystem)
    this.play()
    this.addHolder(EcsDefine.GameSceneEntityKey, scene)
    CombatApi.sceneProxy.sceneInited = true
    CombatApi.facade.sendNotification(SceneDefine.SCENE_INITED)
  }

  followRole(display: DisplayComp): void {
    if (!this.sceneComp) return
    // undefined if the role that was viewed before is gone, because its component may be in use elsewhere.
    const previous = this.sceneComp.viewDisComp?.entity
    if (previous) stopViewing(previous)
    this.sceneComp.viewDisComp = display
    startViewing(display.entity)
    if (previous?.isRole()) showWhetherDown(previous)
  }

  /** A display that is in the scene already stays on its layer. */
  createSceneItem(display: FuiObject, layer: string = SceneDefine.ITEM_LAYER, addInBg = false): BaseGameEntity {
    return this.getEntity(display.node.id) ?? this.addHolder(display.node.id, this.getComp(SceneDisplayComp, { display, layer, addInBg }))
  }

  removeSceneItem(display: FuiObject): void {
    this.removeEntityByName(display.node.id)
  }

  changeItemLayer(display: FuiObject, oldLayer: string, newLayer: string, addInBg = false): void {
    const item = this.getEntity(display.node.id)?.getComponent(SceneDisplayComp)
    if (!this.sceneComp || !item) return
    item.layer = newLayer
    this.sceneComp.removeSceneItem(display, oldLayer)
    this.sceneComp.addSceneItem(display, newLayer, addInBg)
  }

  override dispose(): void {
    this.obstacles?.dispose()
    this.sceneComp = undefined
    super.dispose()
  }

  private createLayers(content: FuiComponent): SceneComp {
    const combatScene = content.getChild<FuiComponent>('battleScene')
    const uiScaleLayer = content.getChild('uiScaleLayer')
    // It is scaled about the middle of the screen, where the viewed role stands.
    uiScaleLayer.setPivot(0.5, 0.5, uiScaleLayer.pivotAsAnchor)
    const scene = this.getComp(SceneComp, { combatScene, uiScaleLayer })
    // So that a move of the camera writes no vertices, and the batches of HUD and scene are rebuilt independently.
    combatScene.node.batchApart()
    for (const { name, child, parent, holdsMap } of LAYERS) {
      const box = (parent ? combatScene.getChild<FuiComponent>(parent) : combatScene).getChild<FuiComponent>(child)
      if (holdsMap) box.node.batchApart()
      scene.addLayer(name, box)
    }
    return scene
  }

  private initSceneData(tiled: TiledMapAsset): void {
    const { sceneProxy: map, meshMap } = CombatApi
    const groups = tiled.getObjectGroups()
    map.setTiled(tiled)
    for (const { x, y, width, height, name, props } of groups.flatMap((group) => (group.name === 'mapArea' ? group.objects : []))) {
      meshMap.addMapArea(x, y, width, height, name, Number(props.mapOffsetX) || 0, Number(props.mapOffsetY) || 0, map.mapId)
    }
    meshMap.reset()
    ColliderTest.boundsRight = map.rows * map.tilewidth
    ColliderTest.boundsDown = map.cols * map.tileheight
    this.obstacles = new ObstacleFeeder(map, readMapObjects(map, groups))
  }

  private addHolder(key: string, component: SceneComp | SceneDisplayComp): BaseGameEntity {
    const entity = this.getNewEntity()
    entity.key = key
    entity.addComponent(component)
    this.addEntity(entity)
    return entity
  }
}
