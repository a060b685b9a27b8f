/*
 * Shows one reason of the report window as a button with a title and a description. The window
 * fills it once through setTipOffData, then greys it and reads its tick.
 */
import type { ComplainType } from '#common/define/Enums'
import { MyComponent } from '#framework/module/MyComponent'
import { UIButton } from '#framework/ui/UIButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged } from '#platform/ui/text/Tagged'
import { ComplainConfig } from '#tables/readers/ComplainConfig'
import { selectPage } from '#widgets/selectPage'

const GREY = 0.4

/** A reason to tick. */
export class ComplainItem extends MyComponent(UIButton) {
  complainId = 0

  private txtCom!: FuiComponent
  private txtTitle!: FuiTextField
  private txtDesc!: FuiTextField

  setTipOffData(id: number, complainType: ComplainType): void {
    const row = ComplainConfig.inst.getTypeData(id)
    this.complainId = Number(id)
    this.txtTitle.text = Tagged.of(row?.reason)
    this.txtDesc.text = Tagged.of(row?.tips)
    // The types count from 1 and the pages from 0, so type 1 shows page 0.
    selectPage(this.txtCom, 'typeC', complainType - 1)
  }

  /** A grey reason can't be ticked, because the allowed number of others is. */
  set grayedText(isGrey: boolean) {
    // The alpha is the state itself: grayText reads it back, so no separate flag can disagree.
    this.txtCom.alpha = isGrey ? GREY : 1
  }

  get grayText(): boolean {
    return this.txtCom.alpha < 1
  }
}
