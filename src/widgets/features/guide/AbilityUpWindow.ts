import type { GameModeID, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { GuidePopupWindow } from '#widgets/features/guide/GuidePopupWindow'

/** The rooms by the name of the button that leads to them. */
export type Rooms = Record<string, [camp: RoleType, mode: GameModeID]>

/** Invites a beginner to his next battle when one is over. Its buttons act as soon as they are touched. */
export abstract class AbilityUpWindow extends GuidePopupWindow {
  protected abstract readonly rooms: Rooms

  protected override initEvent(): void {
    super.initEvent()
    const onPress = (button: string, act: () => void) => this.getChildRecursive(button).on(FuiEvents.TOUCH_BEGIN, act)
    onPress('closeBtn', () => this.disposeModule())
    for (const [button, room] of Object.entries(this.rooms)) onPress(button, () => this.startRoom(...room))
  }

  /**
   * This window opens when the battle is left, but is shown only with the screen that follows the battle. It closes when the player goes from the lobby
   * into a friend's room, since its buttons would lead him out of there again.
   */
  $MODULE_OPEN_COMPLETE(moduleId: string): void {
    if (moduleId === UIDefine.RoomModule && ModuleMgr.moduleIsOpen(UIDefine.HudMain)) this.disposeModule()
    else if (moduleId === UIDefine.RoomModule || moduleId === UIDefine.HudMain) this.show()
  }
}
