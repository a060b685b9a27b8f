/*
 * Shows a poster on how heroes grow with experience, over a backdrop named "$blockTouch", with a
 * button for another round and a mark to close.
 */
import { button, markButton, screen, uiPackage } from './kit/index'
import { ACTIONS, backdrop, poster, stagePart } from './kit/teaching'

const ui = stagePart(
  'ui',
  {},
  ...poster('hero', '越玩越熟练', '每一局都会给角色带来经验。\n角色升级后能解锁装备和故事，\n下一局就更从容了。'),
  button('enterBtn', '再来一局', { ...ACTIONS.only, style: 'primary' }),
  markButton('closeBtn', 'close', ACTIONS.close),
)

uiPackage('HumanAbilityUp', { UISkin: screen({}, ...backdrop('$blockTouch'), ui) })
