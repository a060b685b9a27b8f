import { StoreRoleListItem } from '#widgets/features/shop/figures/StoreRoleListItem'
import type { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

export class UiNewRoleListItemStore extends StoreRoleListItem {
  /** The plate behind the name gets the height of the name. */
  protected override placeName(name: ImageLoaderCom, height: number): void {
    name.setOffset(1)
    this.imgName.height = height
    this.nameCom.height = height
  }
}
