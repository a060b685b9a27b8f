/*
 * Gives a component a title under two names and registers the class as kind 'label'; the colour
 * lives on the object titleOf finds.
 */
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { ColorValue } from '#platform/ui/FuiObject'
import { registerKind } from '#platform/ui/kinds'
import type { TextValue } from '#platform/ui/text/Tagged'
import { titleOf } from '#platform/ui/title'
import { Color } from '#platform/util/Color'

export class FuiLabel extends FuiComponent {
  /** The same as `text`. */
  get title(): string {
    return this.text
  }

  set title(value: TextValue) {
    this.text = value
  }

  get titleColor(): Color {
    return titleOf(this)?.color ?? new Color()
  }

  set titleColor(value: ColorValue) {
    const title = titleOf(this)
    // Without a title object the colour is dropped, and reading it back gives a new Color.
    if (title) title.color = value
  }
}

registerKind('label', FuiLabel)
