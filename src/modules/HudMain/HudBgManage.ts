import { freeLobbySkin, showLobbySkin } from '#modules/HudMain/lobbySkin'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'

/** Holds the one moving background of the lobby, for packages that have one. */
export class HudBgManage {
  private static _inst: HudBgManage | null = null
  private _skin: AniDbSkin | null = null

  static get inst(): HudBgManage {
    HudBgManage._inst ??= new HudBgManage()
    return HudBgManage._inst
  }

  createBgSkin(path: string, container: FuiComponent): void {
    this._skin = showLobbySkin(this._skin, path, container)
  }

  dispose(): void {
    freeLobbySkin(this._skin)
    this._skin = null
  }
}
