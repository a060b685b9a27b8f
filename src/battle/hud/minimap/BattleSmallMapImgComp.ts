import { CombatApi } from '#battle/context/CombatApi'
import { BattleMapMgr } from '#battle/hud/minimap/BattleMapMgr'
import { FogLayer } from '#battle/hud/minimap/FogLayer'
import { FOG_SIZE } from '#battle/hud/minimap/MapFog'
import { isFogActive } from '#battle/hud/pieces/fog'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { Vec2 } from '#platform/util/geometry'
import { selectPage } from '#widgets/selectPage'

const ROOM_PREFIX = 'room_'
/** The player's position clears the fog once in this time. */
const FOG_INTERVAL_MS = 600

enum RoomLook {
  PLAIN,
  SAFE,
  EXPOSED,
}

/** The image of the map under the marks of a view: with the fog, and in the battleground the poison fog and the safe rooms. */
export class BattleSmallMapImgComp extends FuiComponent {
  private poison: FuiController | null = null
  private rooms: { id: number; look: FuiController }[] = []
  private fogLayer: FogLayer | null = null
  private sinceFogStep = 0

  override onConstruct(): void {
    super.onConstruct()
    this.poison = this.findController('duwu')
    this.rooms = this.children
      .filter((child): child is FuiComponent => child instanceof FuiComponent && child.name.includes(ROOM_PREFIX))
      .map((room) => ({ id: Number(room.name.slice(ROOM_PREFIX.length)), look: room.getController('c1') }))
    // Page 1 is for waiting until the fog is loaded, and here it is ready at once.
    selectPage(this, 'mapShow', 0)
  }

  /** Fills a view of that size. */
  setData(width: number, height: number): void {
    this.setScale(width / this.width, height / this.height)
  }

  showWord(isShown: boolean): void {
    selectPage(this, 'showWord', !isShown)
  }

  /** Switches the fog. */
  showGraphis(isShown: boolean): void {
    if (isShown) this.fogLayer ??= this.addChild(new FogLayer(this.width, this.height))
    if (this.fogLayer) this.fogLayer.visible = isShown
  }

  /** `explorer` is the player's point, in the view that clears the fog. At the origin it has not been placed yet. */
  OnEcsUpdate(elapsed: number, explorer: Vec2 | undefined): void {
    this.updateRooms()
    this.sinceFogStep += elapsed
    if (!this.fogLayer?.visible) return
    this.fogLayer.cut(BattleMapMgr.instance.fog.clearings)
    if (this.sinceFogStep < FOG_INTERVAL_MS || !explorer || (explorer.x === 0 && explorer.y === 0)) return
    this.sinceFogStep = 0
    this.draw(explorer.x, explorer.y)
    BattleMapMgr.instance.fog.saveIfDue()
  }

  /** Clears the fog around a point of the view. */
  draw(x: number, y: number): void {
    if (!this.fogLayer?.visible) return
    const fogX = (x * FOG_SIZE) / (this.width * this.scaleX)
    const fogY = (y * FOG_SIZE) / (this.height * this.scaleY)
    BattleMapMgr.instance.fog.explore(fogX, fogY)
  }

  private updateRooms(): void {
    const { safeRooms } = CombatApi.sceneProxy
    const isSpreading = this.poison !== null && isFogActive()
    if (this.poison) this.poison.selectedIndex = isSpreading
    const unsafe = isSpreading ? RoomLook.EXPOSED : RoomLook.PLAIN
    for (let i = 0; i < this.rooms.length; i++) {
      const { id, look } = this.rooms[i]
      look.selectedIndex = safeRooms.includes(id) ? RoomLook.SAFE : unsafe
    }
  }
}
