/*
 * Connects the notification system to the scene engine of one battle. `createScene` starts the
 * engine at once, but its layers are filled only later, in `build`, when the map's pictures have
 * been created. `onInitData` has to run before that, because `build` passes the stored content on.
 * Notifications are dispatched through one table whose keys also serve as the list of interests,
 * so the two can't disagree. Before an engine exists, and again after `onRemove`, notifications
 * are dropped.
 */
import type { DisplayComp } from '#battle/comps/DisplayComp'
import { CombatApi } from '#battle/context/CombatApi'
import { hudBus } from '#battle/context/player'
import { BattleEvent } from '#battle/define/BattleEvent'
import { SceneDefine } from '#battle/define/SceneDefine'
import { ShadowRenderMgr } from '#battle/light/ShadowRenderMgr'
import { switchLighting } from '#battle/light/stage'
import { SceneMain } from '#battle/scene/SceneMain'
import { BundleDefine } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { assets } from '#platform/engine/assets/assets'
import { JsonAsset } from '#platform/engine/assets/JsonAsset'
import { TiledMapAsset } from '#platform/engine/assets/TiledMapAsset'
import { Mediator } from '#platform/notify/Mediator'
import type { Notification } from '#platform/notify/Notification'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { MapTypeData } from '#tables/readers/MapConfig'
import { MapConfig } from '#tables/readers/MapConfig'

/** Runs after the battle's engine, whose displays this one places. */
const SCENE_PRIORITY = 20

interface SceneItem {
  display: FuiObject
  addInBg?: boolean
}

/**
 * The body is typed `never` so that handlers with different body types fit into one record.
 * Nothing checks a body at run time, so a sender must match the type that the handler declares.
 */
const HANDLERS: Record<string, (scene: SceneMain, body: never) => void> = {
  [SceneDefine.ADD_ITEM_TO_SCENE]: (scene, item: SceneItem & { layer?: string }) => scene.createSceneItem(item.display, item.layer, item.addInBg),
  [SceneDefine.REMOVE_ITEM_TO_SCENE]: (scene, item: SceneItem) => scene.removeSceneItem(item.display),
  [SceneDefine.CHANGE_ITEM_LAYER]: (scene, item: SceneItem & Record<'oldLayer' | 'newLayer', string>) =>
    scene.changeItemLayer(item.display, item.oldLayer, item.newLayer, item.addInBg),
  [SceneDefine.CHANGE_VIEW_ROLE]: (scene, role: { display: DisplayComp }) => scene.followRole(role.display),
  [MainNotes.BATTLE_CHANGE_VIEW]: changeView,
  [MainNotes.DEBUG_CHANGE_VIEW]: (scene, key: string | number) => {
    changeView(scene, key)
    hudBus().dispatchEvent(BattleEvent.VIEWER_CHANGED)
  },
}

/**
 * A key without an entity, or an entity without a display, leaves the view on the role that was
 * followed before.
 */
function changeView(scene: SceneMain, entityKey: string | number): void {
  const display = CombatApi.creator.getEntity(entityKey)?.displayComp
  if (display) scene.followRole(display)
}

/** Makes the scene engine for the battle's map and hands it the notifications that concern the scene. */
export class SceneMediator extends Mediator {
  static override readonly NAME = 'SceneMediator'

  private content!: FuiComponent
  private scene: SceneMain | undefined
  private picturesCreation: { cancel(): void } | undefined

  /** The content of the battle's window, with "battleScene" and "uiScaleLayer". */
  onInitData(content: FuiComponent): void {
    this.content = content
  }

  /** Called when the map's assets are loaded. The scene is built over some frames; `SCENE_INITED` reports the end. */
  createScene(mapId: number): void {
    const row = MapConfig.inst.getTypeData(mapId, false)
    // Thrown before an engine is made or the lighting is switched, so an unknown id changes
    // nothing.
    if (!row) throw new Error('地图不存在！')
    const scene = new SceneMain()
    // Stored before the pictures exist, so notifications reach the engine while its map is still
    // missing.
    this.scene = scene
    scene.initEngine(SCENE_PRIORITY)
    switchLighting(true)
    ShadowRenderMgr.inst.clearLastFrameData()
    ShadowRenderMgr.inst.updateData()
    this.picturesCreation = FuiPackage.createAsync(row.dir, 'map', (pictures) => {
      try {
        this.build(scene, row, pictures as FuiComponent)
      } finally {
        // `build` must take what it needs from the pictures before it returns: they are disposed
        // of right after it, even if it throws.
        pictures.dispose()
      }
    })
  }

  changeView(entityKey: string | number): void {
    if (this.scene) changeView(this.scene, entityKey)
  }

  override listNotificationInterests(): string[] {
    return Object.keys(HANDLERS)
  }

  override handleNotification(note: Notification): void {
    // The look-up has no guard, so this relies on being called only with names from
    // `listNotificationInterests`.
    if (this.scene) HANDLERS[note.name](this.scene, note.body as never)
  }

  override onRemove(): void {
    // Has to come before the engine is disposed of, or the pending callback could still build a
    // map into it.
    this.picturesCreation?.cancel()
    this.scene?.dispose()
    this.scene = undefined
    switchLighting(false)
  }

  private build(scene: SceneMain, row: MapTypeData, pictures: FuiComponent): void {
    const bundle = assets.getBundle(BundleDefine.MAP)
    // Only the tiled map is exchanged for the ghost guide. With the dir "maps/a" and the tmxName
    // "b" the path is "maps/a/b", or "maps/a/guidemapGhost" there; pictures and distances still
    // come from the row's own directory.
    const path = `${row.dir}/${CombatApi.battleProxy.battleType === TypeDefine.BATTLE_TYPE_GUIDEGHOST ? 'guidemapGhost' : row.tmxName}`
    const tiled = bundle?.get(path, TiledMapAsset)
    if (!tiled) throw new Error(`the tiled map "${path}" is not loaded`)
    // The mesh map is used for all battles, so a map without distances must not keep those of the last one.
    CombatApi.meshMap.sdf = (bundle?.get(`${row.dir}/mapSDF`, JsonAsset)?.json as number[][] | undefined) ?? []
    scene.createScene(tiled, this.content, pictures, row)
  }
}
