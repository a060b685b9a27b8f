/*
 * Changes one value of the shared pool cell: the text in stoneItem.
 */
import { StorePoolItem } from '#widgets/features/shop/treasure/StorePoolItem'

export class PoolItem extends StorePoolItem {
  protected override stoneItem = '钻石星光'
}
