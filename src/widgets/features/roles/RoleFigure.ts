import { BundleDefine } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { Vec2 } from '#platform/util/geometry'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'
import { DBParser } from '#widgets/skins/DBParser'

/** For holders that packages place at the figure's feet, whatever their size. */
export const AT_ORIGIN: Readonly<Vec2> = { x: 0, y: 0 }

/** The moving figure of a skin. It stands on the middle of the holder's lower edge, or at `feet`. Its owner calls `free` when it closes. */
export class RoleFigure {
  private skin: AniDbSkin | null = null

  constructor(
    private readonly holder: FuiComponent,
    private readonly feet?: Readonly<Vec2>,
  ) {}

  /**
   * Does nothing if that figure is shown already, unless a battle has released its skeleton. `skinId` may also be the name of another skeleton. Without one the
   * holder is emptied.
   */
  show(skinId: number | string | undefined): void {
    if (!skinId) {
      this.free()
      return
    }
    const path = typeof skinId === 'number' ? `skin${skinId}` : skinId
    if (this.skin?.path === path && DBParser.instance.hasAssetFactroy(BundleDefine.DB_ASSETS, path)) return
    this.free()
    const skin = DBParser.instance.getDbSkin(BundleDefine.DB_ASSETS, path)
    if (!skin) return
    skin.show()
    skin.play()
    const { x, y } = this.feet ?? { x: this.holder.width / 2, y: this.holder.height }
    this.holder.addChild(skin).setPosition(x, y)
    this.skin = skin
  }

  free(): void {
    if (!this.skin?.isDisposed) this.skin?.free()
    this.skin = null
  }
}
