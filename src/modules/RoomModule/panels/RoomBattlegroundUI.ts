/*
 * Gives the room for two the battleground's figures, help and introduction; RoomDuoUI decides when
 * introduce() runs, a delay after each setData().
 */
import { FlowViewInMode } from '#common/define/Enums'
import { RoomDuoUI } from '#modules/RoomModule/panels/RoomDuoUI'
import { bindBattlegroundHelp, introduceBattleground } from '#modules/RoomModule/roomActions'

export class RoomBattlegroundUI extends RoomDuoUI {
  protected readonly flowMode = FlowViewInMode.battleground

  override onConstruct(): void {
    super.onConstruct()
    bindBattlegroundHelp(this)
  }

  protected introduce(): void {
    introduceBattleground()
  }
}
