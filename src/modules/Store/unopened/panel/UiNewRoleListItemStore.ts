import { StoreRoleListItem } from '#widgets/features/shop/figures/StoreRoleListItem'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

/** By this much the plate behind a name is higher than the name. */
const MARGIN = 25

export class UiNewRoleListItemStore extends StoreRoleListItem {
  protected override makeName(): ImageLoaderCom {
    const loader = ImageLoaderCom.createLite(this.nameCom, null, this.nameCom.height - MARGIN)
    loader.x = 1
    return loader
  }

  protected override placeName(_name: ImageLoaderCom, height: number): void {
    this.nameCom.height = height + MARGIN
  }
}
