import type { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FillMethod } from '#platform/ui/FuiImage'
import { FuiObject } from '#platform/ui/FuiObject'
import { registerKind } from '#platform/ui/kinds'

export class FuiLoader extends FuiObject {
  /** Item URL; "" empties. */
  url = ''
  /** There in the next statement. */
  readonly component: FuiComponent | null = null
  /** A picture from elsewhere; freed when the loader clears it. */
  spriteFrame: SpriteFrame | null = null
  readonly failed: boolean = false
  align: 'left' | 'center' | 'right' = 'left'
  verticalAlign: 'top' | 'middle' | 'bottom' = 'top'
  fit: 'none' | 'contain' | 'cover' | 'stretch' = 'none'
  autoSize = false
  fillMethod: FillMethod = 'none'
  fillAmount = 1
  /** Keep components by URL. */
  useCache = false
  readonly contentCache = new Map<string, FuiComponent>()
  /** Also for content from the cache. */
  onContentLoaded: (() => void) | null = null

  clear(): void {}

  /** Disposes all kept contents but the one of the current URL. */
  clearCache(): void {}
}

registerKind('loader', FuiLoader)
