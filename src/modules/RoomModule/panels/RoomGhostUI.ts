/*
 * Sets the figure's mode for the solo room and lets a tap on the item start the ghost's choice of
 * items.
 */
import { FlowViewInMode, RoleType } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { RoomSoloUI } from '#modules/RoomModule/panels/RoomSoloUI'
import { chooseItem } from '#modules/RoomModule/roomActions'

export class RoomGhostUI extends RoomSoloUI {
  protected readonly flowMode = FlowViewInMode.match5v1

  @Click('item')
  OnItemIconClick(): void {
    chooseItem(RoleType.GHOST)
  }
}
