import { BundleDefine } from '#common/define/enums/BundleDefine'
import { app } from '#platform/engine/App'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'
import { DBParser } from '#widgets/skins/DBParser'

/** The moving figure of a skin, with its feet on the middle of a holder's lower edge. Its owner calls `free` when it closes. */
export class RoleFigure {
  private _skin: AniDbSkin | null = null

  constructor(private readonly _holder: FuiComponent) {}

  /** The figure that stands there stays if it is that skin, unless a battle has released its skeleton. A text names a skeleton that is no skin's. */
  show(skinId: number | string): void {
    const path = typeof skinId === 'number' ? `skin${skinId}` : skinId
    if (this._skin?.path === path && DBParser.instance.hasAssetFactroy(BundleDefine.DB_ASSETS, path)) return
    this.free()
    const skin = DBParser.instance.getDbSkin(BundleDefine.DB_ASSETS, path, 'Armature', null, false, app.isNative)
    if (!skin) return
    skin.show()
    skin.play('newAnimation')
    this._holder.addChild(skin).setPosition(this._holder.width / 2, this._holder.height)
    this._skin = skin
  }

  free(): void {
    if (!this._skin?.isDisposed) this._skin?.free()
    this._skin = null
  }
}
