import type { ColorValue } from '#platform/ui/FuiObject'
import { FuiObject } from '#platform/ui/FuiObject'
import { registerKind } from '#platform/ui/kinds'

/** Touch areas, blockers, plain boxes. */
export class FuiGraph extends FuiObject {
  /** Without fill and line it is a bare touch area. */
  drawRect(_fill: ColorValue | null, _line: ColorValue | null = null, _lineWidth = 1, _radius = 0): void {}
}

registerKind('graph', FuiGraph)
