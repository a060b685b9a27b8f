import { ownsRoom } from '#modules/RoomModule/roomActions'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { selectPageIfThere } from '#widgets/selectPage'

/** 0: any map. */
const MAP_IDS = [4, 1, 8, 0]
const GAP = 10

/** The room's map. A tap on it shows the other maps below. */
export class CustomMapItem extends FuiComponent {
  private mapID = 0
  private isOpen = false
  /** The owner has asked for another map since the list was opened. Anybody else is refused. */
  private hasAsked = false

  override onConstruct(): void {
    super.onConstruct()
    for (const id of MAP_IDS) this.buttonOf(id).onClick((event: FuiEvent) => this.onMap(event, id))
  }

  setMapItemData(mapID: number): void {
    this.mapID = mapID
    const order = [...MAP_IDS].sort((a, b) => Number(b === mapID) - Number(a === mapID))
    for (const [i, id] of order.entries()) this.buttonOf(id).y = (this.buttonOf(id).height + GAP) * i
    this.hideMapItem()
  }

  hideMapItem(): void {
    this.showMaps(false)
  }

  private showMaps(all: boolean): void {
    this.isOpen = all
    this.hasAsked = false
    for (const id of MAP_IDS) this.buttonOf(id).visible = all || id === this.mapID
    selectPageIfThere(this, 'open', all)
  }

  private buttonOf(mapID: number): FuiObject {
    return this.getChild(`map${mapID}`)
  }

  private onMap(event: FuiEvent, mapID: number): void {
    event.stopPropagation()
    const isPresent = mapID === this.mapID
    // The present map takes back a wish that may be under way.
    if (this.isOpen && (this.hasAsked || !isPresent)) MatchHandler.instance.selectMapID(mapID)
    if (isPresent) this.showMaps(!this.isOpen)
    else this.hasAsked = ownsRoom()
  }
}
