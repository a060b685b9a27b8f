import { RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { BaseWindow } from '#framework/module/BaseWindow'
import { TAP_PAUSE } from '#modules/RoomModule/RoomDefine'
import { now } from '#platform/engine/time'
import { MatchHandler } from '#session/handlers/MatchHandler'

/** Asks a spectator which camp to watch. No screen opens it at present. */
export class CustomSelectCampWin extends BaseWindow {
  private tapTime = 0

  constructor() {
    super(UIDefine.RoomModule, 'CustomSelectCampWin')
  }

  override buttonTrigger(name: string): void {
    if (name !== 'btnClose') {
      if (now() - this.tapTime < TAP_PAUSE) return
      this.tapTime = now()
      MatchHandler.instance.roomEnterAudienceSeats(name === 'btnHuman' ? RoleType.HUMAN : RoleType.GHOST)
    }
    this.hide()
  }
}
