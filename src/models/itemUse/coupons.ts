import { QuanType, RoleType, StorePage } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { RecommendRuleParser } from '#session/rules/RecommendRuleParser'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'
import { ShopRecommendConfig } from '#tables/readers/ShopRecommendConfig'

/** Roles or skins, as the shop sells them. The id of such goods is that of the role or skin. */
interface Figures {
  page: StorePage
  /** `type` of their shop rows. */
  goodsTypes: readonly number[]
  isOwned(id: number): boolean
}

const roles: Figures = { page: StorePage.Human, goodsTypes: [RoleType.HUMAN, RoleType.GHOST], isOwned: (id) => !!MVCMgr.roleProxy.getRoleInfo(id)?.forever }
const skins: Figures = { page: StorePage.Skin, goodsTypes: [11], isOwned: (id) => !!MVCMgr.roleProxy.getSkinInfo(id)?.forever }

const uses: Partial<Record<number, (coupon: ItemTypeData) => void>> = {
  [QuanType.COMM_ROLE_QUAN]: (coupon) => openStoreFor(roles, coupon),
  [QuanType.COMM_SKIN_QUAN]: (coupon) => openStoreFor(skins, coupon),
  [QuanType.MONEY_QUAN]: openTarget,
  [QuanType.SMONEY_QUAN]: openTarget,
  [QuanType.EXCLUSIVE_ROLE_QUAN]: openTarget,
  [QuanType.EXCLUSIVE_SKIN_QUAN]: openTarget,
}

/** Opens the screen where the coupon can be spent. */
export function useQuan({ itemTypeData }: ItemInfo): void {
  uses[itemTypeData.clientArg?.quanType ?? 0]?.(itemTypeData)
}

/** Opens the shop's recommendations if the coupon is valid for one of them, otherwise the page with all such goods. */
function openStoreFor({ page, goodsTypes, isOwned }: Figures, { priceType }: ItemTypeData): void {
  const fits = ShopRecommendConfig.inst.roleDataList.some(({ shopID }) => {
    const goods = ShopConfig.inst.getTypeData(shopID)
    return !!goods && !goods.onlyShow && goods.showCurrencyType === priceType && goodsTypes.includes(goods.type) && !isOwned(goods.shopID)
  })
  ModuleMgr.openModule(UIDefine.Store, false, fits ? { gotoPage: StorePage.Recommend, moneyType: priceType } : { gotoPage: page })
}

function openTarget({ roleID, skinID, clientArg }: ItemTypeData): void {
  if (roleID && roles.isOwned(roleID)) Toasts.show('你已拥有该角色，无需购买')
  else if (skinID && skins.isOwned(skinID)) Toasts.show('你已拥有该皮肤，无需购买')
  else RecommendRuleParser.parseRule(clientArg.rule)
}
