/*
 * Connects the general slot page to a single list of spray paints. `loadSlots` calls `makeItems`
 * first, because the stored record is then read by the keys of those items. Changes stay on the
 * page until it is submitted or unloaded, and `send` gets all the slots together. No keys are
 * unique here, so one paint may fill several slots.
 */
import { CustomizeType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import type { CustomizeSlotItem } from '#modules/Customize/slots/CustomizeSlotItem'
import { CustomizeSlotPanel } from '#modules/Customize/slots/CustomizeSlotPanel'
import type { SlotMap } from '#modules/Customize/slots/slotMaps'
import type { Reply } from '#net/reply'
import type { FuiList } from '#platform/ui/FuiList'
import { CustomizeHandler } from '#session/handlers/CustomizeHandler'
import { CommStrConfig } from '#tables/readers/CommStrConfig'

const KEYS = [...Array(6).keys()]

/** Six spray paints for both camps. They are saved when the player says so, or leaves the page. */
export class CustomizeSprayPaintPanel extends CustomizeSlotPanel {
  private lst!: FuiList

  override onConstruct(): void {
    super.onConstruct()
    this.bindTaps(this.lst)
  }

  onPanelLoaded(): void {
    // True opens the page in setting mode, in which the slots take taps.
    this.loadSlots(true)
  }

  protected get storedRecord(): unknown {
    return GlobalValue.userInfo.useCustomize?.[CustomizeType.sprayPaint]
  }

  protected get texts() {
    return { notOwned: CommStrConfig.inst.customizeSprayPaintNotHave, saved: CommStrConfig.inst.customizeSprayPaintSaved }
  }

  protected makeItems(): CustomizeSlotItem[] {
    return this.fill(this.lst, KEYS)
  }

  protected send(slots: SlotMap, answered: (reply: Reply) => void): void {
    CustomizeHandler.inst.useCustomize4SprayPaint(slots, answered)
  }
}
