/** The actions of an entry. Each waits for the answer of the server; the changes themselves arrive as pushes. */

import { CustomizeType, LogId } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import type { CustomizeData } from '#modules/Customize/CustomizeData'
import { CMD } from '#net/CMD'
import { isAccepted } from '#net/reply'
import { Tagged } from '#platform/ui/text/Tagged'
import { SoundMgr } from '#services/sound/SoundMgr'
import { CustomizeHandler } from '#session/handlers/CustomizeHandler'
import { ItemHandler } from '#session/handlers/ItemHandler'
import { CommStrConfig } from '#tables/readers/CommStrConfig'
import { CustomizeConfig } from '#tables/readers/CustomizeConfig'

/** Number of cards for an entry. Their ids are its own and those that follow. */
const CARD_COUNT = 9

export async function useEntry({ customizeType, id, typeData, selectedRoleId }: CustomizeData): Promise<void> {
  const target = customizeType === CustomizeType.itemFx ? { itemID: typeData.subId } : { roleID: selectedRoleId }
  CMD.instance.operlog(LogId.Log_3903)
  const request = { customizeType, customizeID: id, ...target }
  if (!(await isAccepted((answered) => CustomizeHandler.inst.useCustomize(request, answered)))) return
  Toasts.show(Tagged.of(CommStrConfig.inst.customizeEquipped).replace('{customizeTypeName}', () => CustomizeConfig.inst.getTypeData(customizeType)?.name))
}

export function combine({ customizeType, id }: CustomizeData): Promise<boolean> {
  return isAccepted((answered) => CustomizeHandler.inst.compoundCustomize(customizeType, id, answered))
}

export function askToCombine({ typeData }: CustomizeData, onSure: () => void): void {
  askSure(Tagged.of(CommStrConfig.inst.customizeCombineConfirm), onSure).setContentVars({
    materialName: typeData.materialTypeData?.name ?? '',
    materialNum: typeData.materialRequire,
    customizeName: typeData.name,
  })
}

/** The entry's own card is for ever, so one is enough; of the others the player chooses how many. */
export async function useCard({ id }: CustomizeData): Promise<void> {
  const stacks = Array.from({ length: CARD_COUNT }, (_, k) => MVCMgr.itemProxy.getFirstItemByItemId(id + k))
  const card = stacks.find((stack) => stack?.itemTypeData.customizeList)
  if (!card) return
  if (card.id !== id && card.amount > 1) ModuleMgr.openModule(UIDefine.ItemUse, false, card)
  else if ((await isAccepted(ItemHandler.instance.costItem(card.rid, 1))) && card.id === id) SoundMgr.instance.playEffect(SoundEnum.ITEM_HE_CHENG)
}
