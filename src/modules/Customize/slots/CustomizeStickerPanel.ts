/*
 * Connects the general slot page to two lists of stickers that share one slot map for each camp.
 * Loading the page and tapping a camp button both go through `onRoleTypeChanged`, which saves the
 * old camp, switches and loads the new one. A changed slot is first shown and then sent through
 * `autoSave`.
 */
import type { LogId } from '#common/define/Enums'
import { CustomizeType, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { bindCampButtons } from '#modules/Customize/panels/camps'
import type { CustomizeSlotItem, CustomizeStickerItem } from '#modules/Customize/slots/CustomizeSlotItem'
import { CustomizeSlotPanel } from '#modules/Customize/slots/CustomizeSlotPanel'
import type { SlotMap } from '#modules/Customize/slots/slotMaps'
import { CMD } from '#net/CMD'
import type { Reply } from '#net/reply'
import type { FuiList } from '#platform/ui/FuiList'
import { CustomizeHandler } from '#session/handlers/CustomizeHandler'
import { CommStrConfig } from '#tables/readers/CommStrConfig'
import { StickerAutoUseConfig } from '#tables/readers/StickerAutoUseConfig'
import { selectPage } from '#widgets/selectPage'

const MANUAL_KEYS = [...Array(10).keys()]

/** The stickers of each camp: ten to send by hand, and one for each occasion. Every change is saved at once. */
export class CustomizeStickerPanel extends CustomizeSlotPanel {
  /**
   * A sticker put into a second manual slot leaves the first one. The automatic slots aren't among
   * these keys and may repeat it.
   */
  protected override readonly uniqueKeys = MANUAL_KEYS
  private lstManual!: FuiList
  private lstAuto!: FuiList
  protected override camp = RoleType.HUMAN

  override onConstruct(): void {
    super.onConstruct()
    this.bindTaps(this.lstManual)
    this.bindTaps(this.lstAuto)
    bindCampButtons(this, '比赛表情', (camp) => this.onRoleTypeChanged(camp))
  }

  onPanelLoaded(): void {
    this.onRoleTypeChanged(this.camp)
  }

  private onRoleTypeChanged(camp: RoleType): void {
    // Has to come before the switch, because the saving key, the stored record and `send` all read
    // `camp`. On the first load there are no items yet, so nothing is sent.
    this.autoSave()
    this.camp = this.listPanel.roleType = camp
    selectPage(this, 'roleType', camp)
    this.loadSlots(true)
    this.listPanel.updateData()
  }

  protected get storedRecord(): unknown {
    // `Object` turns a missing record into an empty object, since `Reflect.get` throws on
    // undefined.
    return Reflect.get(Object(GlobalValue.userInfo.useCustomize?.[CustomizeType.sticker]), this.camp)
  }

  protected get texts() {
    return { notOwned: CommStrConfig.inst.customizeStickerNotHave, saved: CommStrConfig.inst.customizeStickerSaved }
  }

  protected makeItems(): CustomizeSlotItem[] {
    const occasions = StickerAutoUseConfig.inst.getByRoleType(this.camp)
    // The ids of the occasions are slot keys in the same map as the manual ones, so they have to
    // lie outside 0 to 9.
    const keys = occasions.map(({ id }) => id)
    const automatic = this.fill<CustomizeStickerItem>(this.lstAuto, keys)
    for (const [index, item] of automatic.entries()) item.setOccasion(occasions[index].desc)
    return [...this.fill(this.lstManual, MANUAL_KEYS), ...automatic]
  }

  protected send(slots: SlotMap, answered: (reply: Reply) => void): void {
    CustomizeHandler.inst.useCustomize4Sticker(this.camp, slots, answered)
  }

  protected override onSlotsChanged(): void {
    this.autoSave()
  }

  protected override log(id: LogId): void {
    CMD.instance.operlog(id)
  }
}
