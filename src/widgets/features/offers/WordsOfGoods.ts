import type { FuiComponent } from '#platform/ui/FuiComponent'
import { Tagged } from '#platform/ui/text/Tagged'
import { selectPage } from '#widgets/selectPage'

/** The words that goods of an activity bring along for "btnOwned". Each page of the package may have its own, which come back before the page is turned. */
export class WordsOfGoods {
  /** The package's words, while those of goods stand in their place. */
  private replaced: string | Tagged | null = null

  constructor(private readonly view: FuiComponent) {}

  turnTo(page: number, words: string | undefined): void {
    const button = this.view.getChild('btnOwned')
    if (this.replaced !== null) button.text = this.replaced
    selectPage(this.view, 'ctrlState', page)
    this.replaced = words ? button.writtenText : null
    if (words) button.text = Tagged.of(words)
  }
}
