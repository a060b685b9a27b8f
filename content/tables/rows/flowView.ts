import { FlowViewInMode, RoleType } from '#common/define/Enums'
import { sample } from '../sample'

/** The middle of a seat card. */
const MIDDLE = { x: 94, y: 212, s: 1 }
const places = Object.fromEntries(Object.values(FlowViewInMode).map((mode) => [mode, { [RoleType.HUMAN]: MIDDLE, [RoleType.GHOST]: MIDDLE }]))

export default sample(
  'flowView',
  [
    { id: 501, path: 'flow/fireflies', ...places },
    { id: 8002, path: 'flow/seasons', ...places },
  ],
  { frame: (row) => [row.id] },
)
