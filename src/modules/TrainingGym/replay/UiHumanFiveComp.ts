/*
 * Shows a guess and the revealed element through separate controllers, so that a guess can change
 * without touching the revealed title.
 */
import { StringUtil } from '#common/StringUtil'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { hideUntilPlayed, showAndPlay } from '#widgets/effects'
import { selectPage } from '#widgets/selectPage'

/** The element on a human's card: unknown, guessed by the player, or revealed. */
export class UiHumanFiveComp extends MyFuiComponent {
  /**
   * UiHeroStateList reads this to refuse the chooser; nothing in this class sets it back.
   */
  isRevealed = false
  private exploFive!: FuiComponent
  private exploAnim!: FuiComponent

  override onConstruct(): void {
    super.onConstruct()
    hideUntilPlayed(this.exploAnim)
  }

  exploProp(element: number): void {
    this.isRevealed = true
    this.exploFive.text = StringUtil.fiveElementToTitle(element)
    selectPage(this, 'ctrlExplo', 1)
    showAndPlay(this.exploAnim)
  }

  setTagProp(guess: number): void {
    selectPage(this, 'ctrlElement', guess)
  }

  setExploBg(style: number): void {
    const styles = this.exploFive.getControllerAt(0)
    // A style without a page of its own leaves the current background as it is.
    if (styles?.hasPage(style)) styles.selectedIndex = style
  }
}
