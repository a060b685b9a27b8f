/*
 * Lays out a poster that invites the player to try both camps, with a button for each and one to
 * close, set over a shared backdrop.
 */
import { button, markButton, screen, uiPackage } from './kit/index'
import { ACTIONS, backdrop, poster, stagePart } from './kit/teaching'

const skin = stagePart(
  'skin',
  {},
  ...poster('ghost', '两边都试试', '自由赛输了也不掉星，角色照样得经验。\n知道对方怎么想，\n哪一边都会玩得更好。'),
  button('fiveBtn', '玩五行者', ACTIONS.first),
  button('ghostBtn', '玩审判者', { ...ACTIONS.second, style: 'primary' }),
  markButton('closeBtn', 'close', ACTIONS.close),
)

uiPackage('RoleAbilityUp', { UISkin: screen({}, ...backdrop('$blockTouch'), skin) })
