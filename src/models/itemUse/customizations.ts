/*
 * Uses items that give a customization and items that are material for one. The player's own
 * record decides first whether the item would add anything; after that the item is consumed, or a
 * screen opens where the player goes on. Once an item has been consumed, a question offers to show
 * the customization in its module.
 */
import { DateUtil } from '#common/DateUtil'
import { AlertBtnType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure, showAlert } from '#framework/ui/alerts'
import { consume, isBatch } from '#models/itemUse/helpers'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import { CustomizeHandler } from '#session/handlers/CustomizeHandler'
import { CommStrConfig } from '#tables/readers/CommStrConfig'
import { CustomizeConfig } from '#tables/readers/CustomizeConfig'

/** Also what module "Customize" starts with. */
interface Customization {
  /**
   * First key into the player's `haveCustomize`; `id` is the second.
   */
  type: number
  id: number
}

/** An item that gives a customization, or material to make one of. */
export async function useCustomizeItem(item: ItemInfo): Promise<void> {
  const { refCustomize, customizeList } = item.itemTypeData
  // Comes first, so an item with both columns counts as material.
  if (refCustomize) return useCustomizeMaterial(item, refCustomize)
  if (!customizeList?.[0]) return
  // Of several entries the first one counts.
  const { customizeType: type, id, date } = customizeList[0]
  const { forever, endTime } = ownedRecord({ type, id })
  if (forever) return
  // The dates are compared when the item has one and the player's record has an end. An item until
  // 31 December 2039 brings nothing to somebody whose customization lasts until 1 January 2040, so
  // it isn't consumed.
  if (date && endTime && DateUtil.configToDate(date) < DateUtil.stampToDate(endTime)) showAlert('该物品的有效期低于当前使用中的天数\n不需使用，已自动清除')
  else if (isBatch(item)) ModuleMgr.openModule(UIDefine.ItemUse, false, item)
  else if (await consume(item)) offerDetails(item.itemTypeData.name, { type, id })
}

export function offerDetails(name: string, customization: Customization): void {
  const kind = CustomizeConfig.inst.getTypeData(customization.type)?.name ?? ''
  const stressed = (text: string) => StringUtil.toUbbHEX(text, TypeDefine.QUALITY_ORANGE)
  // `kind` stands in the text twice: before the item's name, and in the name of the page where the
  // details are.
  const text = tagged`${kind}:${stressed(name)}\n使用成功,可前往${stressed(`定制-${kind}`)}页面查看详情`
  askSure(text, () => ModuleMgr.openModule(UIDefine.Customize, true, customization))
    .setBtnText(AlertBtnType.SURE, '查看详情')
    .setBtnText(AlertBtnType.CANCEL, '我知道了')
}

/** Material for a customization that is owned for ever is exchanged for money. */
function useCustomizeMaterial({ rid, amount, itemTypeData }: ItemInfo, { type, id }: Customization): void {
  // A customization owned for a limited time still counts as not owned here, so its material leads
  // to the screen.
  if (!ownedRecord({ type, id }).forever) {
    ModuleMgr.openModule(UIDefine.Customize, false, { type, id })
    return
  }
  const question = askSure(Tagged.of(CommStrConfig.inst.customizeAlreadyHaveExchangeMaterialConfirm), () =>
    CustomizeHandler.inst.exchangeMaterial(type, id, rid),
  )
  // The table's text has placeholders, filled here after the window is made: 4 pieces at 10 each
  // give '40'.
  question.setContentVars({ materialName: itemTypeData.name, materialNum: String(amount), exchangeMoney: String(itemTypeData.exchangeMoney * amount) })
}

function ownedRecord({ type, id }: Customization) {
  // The player may have no customizations, or none of this type. The empty object lets callers
  // read `forever` and `endTime` as undefined, which means not owned.
  return GlobalValue.userInfo.haveCustomize?.[type]?.[id] ?? {}
}
