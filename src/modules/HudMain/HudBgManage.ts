/*
 * Keeps one shared background figure for the lobby. `createBgSkin` reuses the figure while the
 * container stays the same, and `dispose` frees the figure but keeps the instance, so a later
 * lobby can start again with it.
 */
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { RoleFigure } from '#widgets/features/roles/RoleFigure'

/** The animated background of the lobby, for packages that have one. */
export class HudBgManage {
  private static _inst: HudBgManage | null = null
  private figure: RoleFigure | null = null
  private container: FuiComponent | null = null

  static get inst(): HudBgManage {
    HudBgManage._inst ??= new HudBgManage()
    return HudBgManage._inst
  }

  createBgSkin(path: string, container: FuiComponent): void {
    if (container !== this.container) this.dispose()
    this.container = container
    this.figure ??= new RoleFigure(container)
    this.figure.show(path)
  }

  dispose(): void {
    this.figure?.free()
    this.figure = this.container = null
  }
}
