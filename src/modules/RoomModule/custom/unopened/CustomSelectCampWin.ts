/*
 * Offers the two camps as buttons, sends the chosen one with the request for a spectator's place
 * and hides; closing sends nothing.
 */
import { RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { OwnedWindow } from '#framework/module/OwnedWindow'
import { Debounce } from '#framework/ui/Debounce'
import { TAP_PAUSE_MS } from '#modules/RoomModule/RoomDefine'
import { MatchHandler } from '#session/handlers/MatchHandler'

/** Asks a spectator which camp to watch. No screen opens it at present. */
export class CustomSelectCampWin extends OwnedWindow {
  private readonly taps = new Debounce(TAP_PAUSE_MS)

  constructor() {
    super(UIDefine.RoomModule, 'CustomSelectCampWin')
  }

  @Click('btnHuman')
  onHuman(): void {
    this.watch(RoleType.HUMAN)
  }

  @Click('btnGhost')
  onGhost(): void {
    this.watch(RoleType.GHOST)
  }

  private watch(camp: RoleType): void {
    // Both camps share one debounce, so a quick second tap on the other camp doesn't send a
    // second, contradicting request. Closing isn't held back by it.
    if (!this.taps.accepts()) return
    MatchHandler.instance.roomEnterAudienceSeats(camp)
    this.hide()
  }

  @Click('btnClose')
  onCloseClick(): void {
    this.hide()
  }
}
