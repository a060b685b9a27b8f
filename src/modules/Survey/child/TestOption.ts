/*
 * Makes the button for one option of a question. It keeps no answer itself: SelectQuestion decides
 * which option is checked and calls setChecked on each.
 */
import { UIDefine } from '#common/define/UIDefine'
import { MyComponent } from '#framework/module/MyComponent'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { Tagged } from '#platform/ui/text/Tagged'
import { selectPage } from '#widgets/selectPage'

/** An option of a question. */
export class TestOption extends MyComponent(FuiButton) {
  private labOption!: FuiObject

  /** `number` counts from 1. */
  static create(number: number, words: string): TestOption {
    const option = FuiPackage.create(UIDefine.Survey, 'option', TestOption)!
    option.labOption.text = Tagged.of(words)
    // Alternates the background: options 1 and 3 get page 0, option 2 gets page 1.
    selectPage(option, 'bg', (number + 1) % 2)
    return option
  }

  setChecked(on: boolean): void {
    selectPage(this, 'check', on)
  }
}
