import { BundleDefine } from '#common/define/Enums'
import { app } from '#platform/engine/App'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'
import { DBParser } from '#widgets/skins/DBParser'

/** Shows a figure on the middle of the container's lower edge. `shown` stays if it is the same one, unless a battle has released its skeleton. */
export function showLobbySkin(shown: AniDbSkin | null, path: string, container: FuiComponent): AniDbSkin | null {
  if (shown?.path === path && DBParser.instance.hasAssetFactroy(BundleDefine.DB_ASSETS, path)) return shown
  freeLobbySkin(shown)
  const skin = DBParser.instance.getDbSkin(BundleDefine.DB_ASSETS, path, 'Armature', null, false, app.isNative)
  if (!skin) return null
  skin.show()
  skin.play('newAnimation')
  container.addChild(skin).setPosition(container.width / 2, container.height)
  return skin
}

export function freeLobbySkin(skin: AniDbSkin | null): void {
  skin?.removeFromParent()
  skin?.free()
}
