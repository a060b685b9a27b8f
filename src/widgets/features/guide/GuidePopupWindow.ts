import type { GameModeID, RoleType } from '#common/define/Enums'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { RoomOptions } from '#session/handlers/MatchHandler'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { flash } from '#widgets/effects'

/** A popup that steers a new player. It fills the screen, and its backdrop is part of its package. */
export class GuidePopupWindow extends MyModuleWindow {
  override showModal = false

  /** A tap on `area` shows the hidden "guideMc", which points at the right button. */
  protected hintOnTap(area: string): void {
    const hint = this.getChildRecursive<FuiComponent>('guideMc')
    hint.visible = false
    this.onRelease(area, () => flash(hint))
  }

  /** Ignores a touch that began elsewhere, such as on the popup before this one. */
  protected onRelease(child: string, act: () => void): void {
    const object = this.getChildRecursive(child)
    object.on(FuiEvents.TOUCH_END, (event) => event.stopPropagation())
    object.onClick(act)
  }

  /** Leads the player into a room, and closes this popup. */
  protected startRoom(camp: RoleType, mode: GameModeID, options?: RoomOptions): void {
    CreateRoomRule.inst.goToRoom(camp, mode, -1, -1, options)
    this.disposeModule()
  }

  protected disposeModule(): void {
    ModuleMgr.disposeModule(this.moduleMediator.moduleName)
  }
}
