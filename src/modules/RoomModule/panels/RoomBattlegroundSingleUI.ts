/*
 * Adapts the solo room to a battleground: no item is visible, the grade is built from the human
 * stars, and filling the panel also introduces the mode.
 */
import { DISPLAY_TYPE, FlowViewInMode, GradeType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import { RoomSoloUI } from '#modules/RoomModule/panels/RoomSoloUI'
import { bindBattlegroundHelp, introduceBattleground } from '#modules/RoomModule/roomActions'
import type { Grade } from '#modules/RoomModule/seats/NamePlate'

/** For a battleground without teams. */
export class RoomBattlegroundSingleUI extends RoomSoloUI {
  protected readonly flowMode = FlowViewInMode.battlegroundSingle

  override onConstruct(): void {
    super.onConstruct()
    // Hidden, not removed, since the base class still writes to it on each fill.
    this.item.visible = false
    bindBattlegroundHelp(this)
  }

  /** Battlegrounds have no grades of their own. */
  protected override gradeOf({ humanStar }: RoomMemberVo): Grade {
    return { type: GradeType.FiveEle, stars: humanStar, displayType: DISPLAY_TYPE.dan }
  }

  override setData(): void {
    super.setData()
    // Without an own member the base class has only cleared the plate, so there is nothing to
    // introduce.
    if (MVCMgr.roomProxy.myRoomMemberVo) introduceBattleground()
  }
}
