import { RoleType } from '#common/define/Enums'
import { sample } from '../sample'

/** Each id is also a page of the package "NewPlayerSpecRuleUI". `fui` is an item of "BronzeTip". */
export default sample('newPlayerSpecRule', [
  { id: 1, roleType: RoleType.HUMAN, url: { fui: 'EliminationHint' } },
  { id: 2, roleType: RoleType.GHOST, url: { fui: 'EliminationHint' } },
])
