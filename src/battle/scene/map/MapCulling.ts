import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { MapArea } from '#battle/geometry/MeshMap'
import type { BattleMapLayerInfo } from '#battle/scene/map/BattleMapLayerInfo'
import { Rect } from '#platform/util/geometry'

/** Scene units around the view in which images are shown as well. */
const MARGIN = 200

/**
 * Hides the map's images that are out of view. Showing or hiding one rebuilds its layer's batches, so all are decided
 * together, for a little more than the view, and not again until the view leaves that.
 */
export class MapCulling {
  private readonly covered = new Rect()
  private showsAll = false
  private area: MapArea | undefined

  /** The view is in scene units. */
  update(images: readonly BattleMapLayerInfo[], { x, y, width, height }: Rect): void {
    const { covered } = this
    const area = CombatApi.meshMap.currentMapArea
    const isCovered = x >= covered.x && y >= covered.y && x + width <= covered.x + covered.width && y + height <= covered.y + covered.height
    if (isCovered && area === this.area && this.showsAll === CombatDefine.SHOW_ALL_MAP_NODE) return
    this.area = area
    this.showsAll = CombatDefine.SHOW_ALL_MAP_NODE
    covered.x = x - MARGIN
    covered.y = y - MARGIN
    covered.width = width + 2 * MARGIN
    covered.height = height + 2 * MARGIN
    for (let i = 0; i < images.length; i++) images[i].checkInArea(covered)
  }
}
