import { RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { OwnedWindow } from '#framework/module/OwnedWindow'
import { TAP_PAUSE_MS } from '#modules/RoomModule/RoomDefine'
import { now } from '#platform/engine/time'
import { MatchHandler } from '#session/handlers/MatchHandler'

/** Asks a spectator which camp to watch. No screen opens it at present. */
export class CustomSelectCampWin extends OwnedWindow {
  private tapTime = 0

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
    if (now() - this.tapTime < TAP_PAUSE_MS) return
    this.tapTime = now()
    MatchHandler.instance.roomEnterAudienceSeats(camp)
    this.hide()
  }

  @Click('btnClose')
  onCloseClick(): void {
    this.hide()
  }
}
