import { RoleType } from '#common/define/Enums'
import { sample } from '../sample'

/** Each id is also a page of the package "NewPlayerSpecRuleUI". `fui` is an item of "BronzeTip", `img` a picture of "battleSkillHint". */
export default sample('newPlayerSpecRule', [
  { id: 1, roleType: RoleType.HUMAN, url: { fui: 'EliminationHint' } },
  { id: 2, roleType: RoleType.GHOST, url: { fui: 'EliminationHint' } },
  { id: 3, roleType: RoleType.HUMAN, url: { img: 'keys' }, conditionArgs: { cnt: 2 } },
])
