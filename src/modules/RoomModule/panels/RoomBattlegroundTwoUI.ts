/*
 * Takes the number of seats from the battleground's table entry and builds them as list items. The
 * list appears together with the mode's introduction, a delay after the panel is filled.
 */
import { GameModeID } from '#common/define/Enums'
import { RoomBaseHumanUI } from '#modules/RoomModule/panels/RoomBaseHumanUI'
import { bindBattlegroundHelp, introduceBattleground, RULES_DELAY_MS } from '#modules/RoomModule/roomActions'
import type { RoomItemBox } from '#modules/RoomModule/seats/RoomItemBox'
import type { FuiList } from '#platform/ui/FuiList'
import { ModeConfig } from '#tables/readers/ModeConfig'

/** For battleground teams of any size, on cards in a list. No room shows it at present. */
export class RoomBattlegroundTwoUI extends RoomBaseHumanUI {
  private roomItemList!: FuiList

  override onConstruct(): void {
    super.onConstruct()
    // super.onConstruct() has already filled the list through findSeats(); setData() makes it
    // visible.
    this.roomItemList.visible = false
    bindBattlegroundHelp(this)
  }

  protected override findSeats(): RoomItemBox[] {
    // Without a table entry there are no seats, and the loops of the base class do nothing.
    const length = ModeConfig.inst.getTypeData(GameModeID.battleground)?.humanNum ?? 0
    return Array.from({ length }, () => this.roomItemList.addFromPool() as RoomItemBox)
  }

  override setData(): void {
    super.setData()
    this.scheduleOnce(() => {
      this.roomItemList.visible = true
      introduceBattleground()
    }, RULES_DELAY_MS)
  }
}
