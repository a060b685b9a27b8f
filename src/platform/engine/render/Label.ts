import type { BitmapFont } from '#platform/engine/assets/BitmapFont'
import { Renderable } from '#platform/engine/render/Renderable'
import type { TextBlock } from '#platform/engine/render/text'
import { Color } from '#platform/util/Color'

/** Words on a node: a text of its own, or runs that somebody else has laid out. */
export class Label extends Renderable {
  /** "\n" breaks lines. */
  string = ''
  fontSize = 20
  color = new Color()
  font: string | BitmapFont = 'sans-serif'
  align: 'left' | 'center' | 'right' = 'center'
  /** Laid-out runs, shown instead of `string`. */
  block: TextBlock | null = null
}
