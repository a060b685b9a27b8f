/*
 * Invites the player to a lesson on the other side, with a single button and a wave at the same
 * place.
 */
import { button, screen, uiPackage } from './kit/index'
import { ACTIONS, backdrop, poster, stagePart, wave } from './kit/teaching'

const ui = stagePart(
  'ui',
  {},
  ...poster('hero', '换一边看看', '这一次，你是五盏灯里的一盏。\n找钥匙、开玄关、救同伴，\n三分钟就能学会。'),
  button('btnGo', '开始教学', { ...ACTIONS.only, style: 'primary' }),
  wave('guideMc', ACTIONS.only),
)

uiPackage('HumanGoal', { MainUI: screen({}, ...backdrop('guideClickUI'), ui) })
