import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { GiftTypeData } from '#tables/readers/GiftConfig'
import { showGiftIcon } from '#widgets/features/social/giftIcon'
import { RedDotCom } from '#widgets/marks/RedDotCom'
import { selectPage } from '#widgets/selectPage'

/** Pages of "tab". */
export enum GiftTab {
  Received,
  Sent,
}

export interface GiftTotal {
  gift: GiftTypeData
  num: number
  /** The value of one gift: charm if it was received, heroism if it was sent. */
  worth: number
}

/** One kind of gift, and how many of it the player has received or sent. */
export class PersonalGiftItemCom extends MyFuiComponent {
  declare giftData: GiftTotal
  private nameTxt!: FuiTextField
  private numTxt!: FuiTextField
  private charmTxt!: FuiTextField
  private iconContainer!: FuiComponent
  private redDotBox!: FuiComponent
  private dot?: RedDotCom = undefined

  initData(total: GiftTotal, tab: GiftTab, isSelected: boolean, hasNews: boolean): void {
    this.giftData = total
    this.nameTxt.text = total.gift.name
    this.numTxt.text = `x${total.num}`
    this.charmTxt.text = total.worth
    this.dot ??= RedDotCom.create(this.redDotBox)
    this.dot.num = Number(hasNews)
    selectPage(this, 'type', tab)
    selectPage(this, 'state', isSelected)
    showGiftIcon(this.iconContainer, total.gift.giftID)
  }
}
