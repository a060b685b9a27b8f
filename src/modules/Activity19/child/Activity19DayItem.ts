/*
 * Draws one card of the weekend gifts with its amount, date and claim button. Cards are reused for
 * other gifts, so show has to set everything anew, the enabled state included.
 */
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { WeekendCard } from '#modules/Activity19/weekendCards'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ClaimButton } from '#widgets/features/ClaimButton'
import { selectPage } from '#widgets/selectPage'

const SATURDAY = 6
/** Of the button's controller "get". */
const PAGES = { unreached: 0, claimable: 0, claimed: 1 }

export class Activity19DayItem extends MyFuiComponent {
  btnGet!: FuiComponent
  private labGold!: FuiObject
  private labDay!: FuiObject
  private button!: ClaimButton

  override onConstruct(): void {
    super.onConstruct()
    this.button = new ClaimButton(this.btnGet, 'get', this.btnGet, PAGES)
  }

  show({ day, state }: WeekendCard, money: number, claim: () => Promise<unknown>): void {
    this.labGold.text = money
    // The font draws the letters as the words for month and day.
    this.labDay.text = `${day.getMonth() + 1}m${day.getDate()}d`
    // False on Saturday and true on any other day, which picks between the two looks.
    selectPage(this, 'day', day.getDay() !== SATURDAY)
    this.button.show({ state, claim })
    // Unreached and claimable share a page of the button, so being enabled is what tells them
    // apart. Activity19Window also reads this to place the finger.
    this.btnGet.enabled = state === 'claimable'
  }
}
