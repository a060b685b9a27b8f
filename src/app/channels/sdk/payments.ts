import type { BuyId } from '#common/ChannelFun'
import { GlobalValue } from '#common/GlobalValue'
import { ShopRMBConfig } from '#tables/readers/ShopRMBConfig'

/** An order in the game box's format. */
export interface PayParam {
  productId: string
  uid: string
  productName: string | undefined
  price: string
  buyID: BuyId
  /** The game box sends it to the game's servers with the payment. */
  mark: string
}

export function genPayParam(productID: number, price: number, buyID: BuyId): PayParam {
  const productName = ShopRMBConfig.inst.getTypeData(productID)?.name
  return { productId: String(productID), uid: GlobalValue.userInfo.uid, productName, price: String(price), buyID, mark: `${productID}_${buyID}` }
}
