import { FuiButton } from '#platform/ui/FuiButton'
import type { BaseStarTypeData } from '#tables/BaseStarConfig'

/** A grade that the caller can ask for. */
export class StarItem extends FuiButton {
  declare itemData: BaseStarTypeData

  /** The first one that counts for the grade. */
  get star(): number {
    return this.itemData.rang[0]
  }
}
