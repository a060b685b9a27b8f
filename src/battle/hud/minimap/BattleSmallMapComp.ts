import { bindToBattleChild, createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { SCENEELEMENT_LIGHT_STATUS } from '#battle/define/BattleEnums'
import type { BoxEntry } from '#battle/define/snapshot'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { BattleSmallMapImgComp } from '#battle/hud/minimap/BattleSmallMapImgComp'
import type { BattleFiveMapComp } from '#battle/hud/minimap/marks/BattleFiveMapComp'
import { cofferMarkersIn, coffersOf } from '#battle/hud/minimap/marks/BattleFiveMapComp'
import type { BattleOtherPointComp } from '#battle/hud/minimap/marks/BattleOtherPointComp'
import { BattleSmallMapArrowUI } from '#battle/hud/minimap/marks/BattleSmallMapArrowUI'
import { MapWarnings } from '#battle/hud/minimap/marks/MapWarnings'
import { HallwayOpeningTips, isBronzeGhost } from '#battle/hud/minimap/marks/noviceTips'
import { RolePoints } from '#battle/hud/minimap/marks/RolePoints'
import { SignalMarks } from '#battle/hud/minimap/marks/SignalMarks'
import { onScreen } from '#battle/hud/pieces/touches'
import { GameModeID, MapType, MapUseType, RoleType } from '#common/define/Enums'
import { isMe } from '#common/users'
import { centred } from '#framework/ui/centred'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { Vec2 } from '#platform/util/geometry'
import { MapConfig } from '#tables/readers/MapConfig'
import type { SmallMapTagTypeData } from '#tables/readers/SmallMapTagConfig'

const ARROW_PACKAGE = 'arrowFui'
const MODES_WITHOUT_FOG: readonly GameModeID[] = [GameModeID.battleground, GameModeID.hunting]

/** View units for one scene unit. Marks get this whole record, because passing the fractions would make new objects for each call. */
export interface MapScale {
  readonly curScaleX: number
  readonly curScaleY: number
}

/** A view of the map: the one in the corner, that of the map window, or its magnifier. A mark stands at its scene position times the scale. */
export class BattleSmallMapComp extends FuiComponent implements MapScale {
  /** Set by the host. */
  mapUseType = MapUseType.SMALL
  curScaleX = 1
  curScaleY = 1
  /** Not before the view is shown for the first time. */
  hasScale = false
  /** Holds every mark but the points of the two camps. */
  otherBox!: FuiComponent
  readonly points = new RolePoints(this)
  readonly signalMarks = new SignalMarks(this)
  private readonly warnings = new MapWarnings(this)
  /** By element, from 1. */
  private cofferMarkers: BattleFiveMapComp[] = []
  private readonly tags: BattleOtherPointComp[] = []
  private mapImage: BattleSmallMapImgComp | null = null
  private hallwayTip: HallwayOpeningTips | null = null
  private exData: unknown = null

  override onConstruct(): void {
    super.onConstruct()
    this.otherBox = this.getChild('otherBox')
    this.cofferMarkers = cofferMarkersIn(this.otherBox).map(centred)
    // Tags that the player may tap lie below the points.
    for (const name of ['roleSameCompBox', 'roleDiffCompBox']) this.getChild(name).touchable = false
  }

  /** Does nothing before the scene is built, and may be repeated. */
  setData(mapId: number, width: number, height: number, mapType: MapType): void {
    const { sceneProxy, battleProxy, creator } = CombatApi
    if (!(mapId > 0) || !sceneProxy.sceneInited) return
    this.curScaleX = width / sceneProxy.renderwidth
    this.curScaleY = height / sceneProxy.renderheight
    this.hasScale = true
    const row = MapConfig.inst.getTypeData(mapId)
    if (!row) return
    for (const role of battleProxy.roles) this.points.create('', creator.getEntity(role.heroUid))
    this.mapImage ??= this.createMapImage(row.packName, width, height, mapType)
    if (this.mapUseType === MapUseType.SMALL && isBronzeGhost()) this.hallwayTip ??= HallwayOpeningTips.create()
  }

  ecsUpdate(elapsed: number): void {
    this.points.update(elapsed)
    const { cofferMarkers, tags } = this
    for (let i = 0; i < cofferMarkers.length; i++) cofferMarkers[i].updateOnMap(this)
    this.mapImage?.OnEcsUpdate(elapsed, this.mapUseType === MapUseType.SMALL ? this.points.mine : undefined)
    for (let i = 0; i < tags.length; i++) {
      const tag = tags[i]
      tag.OnEcsUpdate(this)
      if (clearsFog(tag)) this.mapImage?.draw(tag.x, tag.y)
    }
    this.warnings.update()
    this.hallwayTip?.pointAtNearest(cofferMarkers, this)
  }

  /** The point of the view under a touch, whose y counts from the screen's lower edge. */
  viewPointOf(touch: Vec2): Vec2 {
    const point = onScreen(touch)
    return this.globalToLocal(point.x, point.y, point)
  }

  toScene({ x, y }: Vec2): Vec2 {
    return { x: x / this.curScaleX, y: y / this.curScaleY }
  }

  // --- coffer markers

  initFiveComp(boxList: readonly BoxEntry[] | undefined): void {
    for (const { boxId, color, pos } of coffersOf(boxList)) {
      const marker = this.cofferMarkers[color - 1]
      marker.setData(boxId)
      marker.setPosition(pos.x * this.curScaleX, pos.y * this.curScaleY)
    }
  }

  initFiveCompEx(cofferIds: readonly string[]): void {
    for (const id of cofferIds) {
      const color = CombatApi.creator.getEntity(id)?.boxComp?.color
      if (color) this.cofferMarkers[color - 1].setData(id)
    }
    this.updateFiveCompPos()
  }

  /** For a battle that restarts in place. */
  rest(): void {
    for (const marker of this.cofferMarkers) marker.rest()
    this.initFiveCompEx(CombatApi.battleProxy.getCofferboxIdList())
  }

  updateFiveCompPos(): void {
    for (const marker of this.cofferMarkers) marker.place(this)
  }

  // --- tags and other marks

  /** What the skill that has opened the map gives to tags made from now on. */
  setExData(data: unknown): void {
    this.exData = data
  }

  /** The viewer's own tags lie above the others. */
  addCommTag(entity: CoreEntity, row: SmallMapTagTypeData): void {
    if (this.tags.some((tag) => tag.ownerHashCode === entity.hashCode)) return
    const tag = createBattleUi<BattleOtherPointComp>('OtherPointComp')
    if (!tag) return
    tag.initData(entity, row, this.exData, this.mapUseType)
    this.otherBox.addChildAt(tag, tag.isViewComp ? this.otherBox.children.length : 0)
    this.tags.push(tag)
  }

  removeCommTag(hashCode: string): void {
    const index = this.tags.findIndex((tag) => tag.ownerHashCode === hashCode)
    if (index >= 0) this.tags.splice(index, 1)[0].dispose()
  }

  /** An arrow on the point of the controlled role, for an item that is being aimed. */
  addSkillArrow(item: string): BattleSmallMapArrowUI | null {
    const point = this.points.find(CombatApi.controlEntity?.key)
    const arrow = point && FuiUtil.createObject(ARROW_PACKAGE, item, BattleSmallMapArrowUI)
    if (!arrow) return null
    arrow.setMapData(point)
    return this.otherBox.addChild(arrow)
  }

  onDisplay(): void {
    this.updateFiveCompPos()
  }

  onUndisplay(): void {
    this.points.endLinger()
    this.signalMarks.clearTips()
    this.hallwayTip?.removeTips()
  }

  override dispose(): void {
    if (this.isDisposed) return
    this.signalMarks.dispose()
    this.warnings.dispose()
    this.hallwayTip?.dispose()
    this.tags.length = 0
    super.dispose()
  }

  private createMapImage(packName: string, width: number, height: number, mapType: MapType): BattleSmallMapImgComp | null {
    const mapImage = FuiUtil.createObject(packName, 'uiSkin', BattleSmallMapImgComp)
    if (!mapImage) return null
    mapImage.setData(width, height)
    if (mapType === MapType.SMALL) mapImage.showWord(false)
    mapImage.showGraphis(this.points.mine?.roleType !== RoleType.GHOST && !MODES_WITHOUT_FOG.includes(CombatApi.battleProxy.mode))
    return this.addChildAt(mapImage, 0)
  }
}

/** Lit lamps and what the player himself has placed on the map clear the fog around them, if their row says so. */
function clearsFog(tag: BattleOtherPointComp): boolean {
  if (!tag.visible || !tag.smallMapTagTypeData.denseFog) return false
  const { ownerBattleUserId, sceneElementComp } = tag.ownerEnity
  return sceneElementComp?.status === SCENEELEMENT_LIGHT_STATUS.LIGHT || isMe(ownerBattleUserId)
}

bindToBattleChild(BattleSmallMapComp, 'UISkin', 'mapComp')
bindToBattleChild(BattleSmallMapComp, 'MapSelectPosUI', 'mapComp')
