/*
 * Adds a button that calls the team; everything else comes from the shared seat panel.
 */
import { Click } from '#framework/module/bindings'
import { RoomBaseHumanUI } from '#modules/RoomModule/panels/RoomBaseHumanUI'
import { callTeam } from '#modules/RoomModule/roomActions'

/** Five humans in a row. */
export class RoomHumanUI extends RoomBaseHumanUI {
  @Click('btnConvene')
  onConvene(): void {
    callTeam()
  }
}
