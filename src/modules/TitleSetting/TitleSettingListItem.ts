/*
 * Draws one title as a button in the list and keeps the entry it shows in titleInfo, which the
 * window and the large view read back. setData replaces the entry and redraws the item from it,
 * while showLevel and updateUsing refresh only a part, the former in each frame of an upgrade
 * animation. The window takes its items from a pool, so an item can show a different title later,
 * and setData sets the pages and the dot anew each time.
 */
import { DebugValue } from '#common/DebugValue'
import { GlobalValue } from '#common/GlobalValue'
import { MyComponent } from '#framework/module/MyComponent'
import { CommUI } from '#framework/ui/CommUI'
import type { ClientTitleInfo } from '#modules/TitleSetting/titleInfo'
import { canUpgrade, expOfLevel, hasNextLevel, isWorn, timeLeftOf } from '#modules/TitleSetting/titleInfo'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { TitleHandler } from '#session/handlers/TitleHandler'
import { TitleLevelConfig } from '#tables/readers/TitleLevelConfig'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { showTitleIcon } from '#widgets/features/profile/titlePictures'
import { RedDotCom } from '#widgets/marks/RedDotCom'
import { selectPage } from '#widgets/selectPage'

export class TitleSettingListItem extends MyComponent(FuiButton) {
  /**
   * Undefined until the first setData, which therefore has to run before updateUsing and
   * clearRedDot.
   */
  declare titleInfo: ClientTitleInfo
  private itemBox!: FuiComponent
  private iconBox!: FuiComponent
  private redDotBox!: FuiComponent
  private txtTimeLeft!: FuiTextField
  private txtLvSymbol!: FuiTextField
  private dbgTxt!: FuiTextField
  private pbExp?: FuiProgressBar
  declare private cell: ItemBaseBox
  declare private dot: RedDotCom

  override onConstruct(): void {
    super.onConstruct()
    this.cell = CommUI.itemBaseBox(this.itemBox)
    this.dot = RedDotCom.create(this.redDotBox)
  }

  setData(entry: ClientTitleInfo): void {
    const { id, typeData, isOwned, lv = 1, exp = 0 } = entry
    this.titleInfo = entry
    this.title = typeData.name
    this.txtTimeLeft.text = timeLeftOf(entry)
    this.dbgTxt.text = id
    this.cell.initView(entry.itemTypeData)
    showTitleIcon(this.iconBox, typeData.resId)
    selectPage(this, 'debug', DebugValue.isDebugOnUI)
    selectPage(this, 'isLocked', !isOwned)
    selectPage(this, 'allowUpgrade', !!typeData.materialId)
    selectPage(this, 'showExpBar', hasNextLevel(entry))
    if (isOwned && typeData.materialId) this.showLevel(lv, exp)
    this.updateUsing()

    // The read mark is looked up in the player's record and not in the entry, which is a copy and
    // may be older than the mark. Any amount of material counts here, even if it isn't enough for
    // a level.
    const hasUnseenMaterial = canUpgrade(entry) && !GlobalValue.userInfo.titles?.[id]?.isReadMaterialTip
    this.dot.num = Number(!!entry.new || hasUnseenMaterial)
  }

  showLevel(level: number, exp: number): void {
    this.txtLvSymbol.text = TitleLevelConfig.inst.getSymbolCombineStr(level)
    if (!this.pbExp) return
    this.pbExp.max = expOfLevel(level) || 1
    this.pbExp.value = exp
  }

  updateUsing(): void {
    // isWorn compares ids only, so an expired entry needs the check of isOwned to stay unmarked.
    selectPage(this, 'isUsing', this.titleInfo.isOwned && isWorn(this.titleInfo))
  }

  /** Called when the player looks at the title. */
  clearRedDot(): void {
    // The mark goes to the player's record, where setData looks for it when the item is next
    // filled. A title that isn't owned has no record to change, and just its dot goes out.
    const record = this.titleInfo.isOwned ? GlobalValue.userInfo.titles?.[this.titleInfo.id] : undefined
    if (record) record.isReadMaterialTip = true
    if (record?.new) TitleHandler.instance.deleteTitleNew(this.titleInfo.id)
    this.dot.num = 0
  }
}
