import { FlowViewInMode } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { RoomSoloUI } from '#modules/RoomModule/panels/RoomSoloUI'
import { bindBattlegroundHelp, introduceBattleground } from '#modules/RoomModule/roomActions'

/** For a battleground without teams. */
export class RoomBattlegroundSingleUI extends RoomSoloUI {
  protected readonly flowMode = FlowViewInMode.battlegroundSingle

  override onConstruct(): void {
    super.onConstruct()
    this.item.visible = false
    bindBattlegroundHelp(this)
  }

  override setData(): void {
    super.setData()
    if (MVCMgr.roomProxy.myRoomMemberVo) introduceBattleground()
  }
}
