/*
 * One hint for each ghost role of `role.ts`, its `url` made from the role's id.
 */
import { GameModeID } from '#common/define/Enums'
import { sample } from '../sample'

export default sample(
  'skillHint',
  [301, 302, 308].map((roleId, i) => ({ id: i + 1, roleId, url: `ghost${roleId}`, modes: [GameModeID.free] })),
  { role: (row) => [row.roleId] },
)
