import { FuiButton } from '#platform/ui/FuiButton'
import type { StoreTypeData } from '#tables/readers/StoreConfig'
import { selectPageIfThere } from '#widgets/selectPage'

/** The button of a tab. */
export class StoreBtnPage extends FuiButton {
  storeTD!: StoreTypeData
  /** The button's place among the tabs. */
  index = 0

  setData(storeTD: StoreTypeData, index: number): void {
    this.storeTD = storeTD
    this.index = index
    this.name = `tab${storeTD.id}`
    this.title = storeTD.btnTabName
    selectPageIfThere(this, 'sign', Number(storeTD.id))
  }
}
