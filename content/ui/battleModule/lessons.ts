/** Cards and lines for players who are still learning. */
import { BY_CENTRE, hudDisc, plate } from '../kit/hud'
import { bare, holder, icon, loader, part, text } from '../kit/index'
import { comeIn, line, notice, pivotFor, sentence } from '../kit/notices'

/**
 * The part `desc` holds the controller `c1` itself. The words written here are those of the page
 * `seen`; the page `unseen` swaps the text alone, so size, height and alignment hold for both. The
 * line starts at x 40, clear of the icon, which ends at 14 + 20 = 34.
 */
const cureMcUI = notice(
  348,
  28,
  { touch: false, ...pivotFor([640, 615], [466, 584], 348, 28) },
  icon('relight', 20, 'good', { at: 'left', x: 14 }),
  part(
    'desc',
    { x: 40, w: 300, h: 28, controllers: { c1: ['seen', 'unseen'] } },
    line('', '走到倒地的队友身边，把他救起来', 0, 300, {
      size: 18,
      h: 28,
      align: 'center',
      looks: { c1: { unseen: { text: '趁着隐身，快去救起倒地的队友' } } },
    }),
  ),
)

/** The card stands a little lower than it is put, clear of the players' names. Its button is beside the picture, because below are things to pick up. */
const BELOW_NAMES = 12
/**
 * Each child is moved down by BELOW_NAMES, and the height grows by the same 12, from 126 to 138. A
 * new child needs the same offset, or it reaches into the free strip. The holder and the image
 * loader share one area of 300 by 126, and the button fills the remaining 64.
 */
const SkillHintUI = bare(
  364,
  126 + BELOW_NAMES,
  {},
  plate({ y: BELOW_NAMES, w: 364, h: 126 }),
  holder('box', 300, 126, { y: BELOW_NAMES }),
  loader('imageLoader', { y: BELOW_NAMES, w: 300, h: 126 }),
  part(
    'closeBtn',
    { x: 300, y: BELOW_NAMES, w: 64, h: 126, as: 'button' },
    text('', '知道了', { style: 'label', size: 18, y: 36, w: 60, h: 28, align: 'center', color: 'accent' }),
    text('time', '', { style: 'label', size: 20, y: 64, w: 60, h: 28, align: 'center', color: 'dim' }),
  ),
)

/**
 * The words end at x 90 + 290 = 380, while the close button starts at 364. The button therefore
 * comes after them in the list, and `txtComp` is not opaque. The skill's name, 270 wide, ends at
 * 360 and stays clear of the button.
 */
const BattleSkillPromptUI = bare(
  420,
  96,
  { ...BY_CENTRE, opaque: false, transitions: { show: comeIn() }, auto: ['show'] },
  plate({ w: 420, h: 96 }),
  part('icon', { x: 14, y: 16, w: 64, h: 64 }, hudDisc(64), holder('box', 44, 44, { x: 10, y: 10 })),
  part(
    'txtComp',
    { x: 90, y: 6, w: 290, h: 86, opaque: false },
    text('skillName', '', { style: 'label', w: 270, h: 28, color: 'accent' }),
    text('skillDesc', '', { style: 'hint', y: 30, w: 290, h: 54, color: 'main', shrink: true }),
  ),
  part('closeBtn', { x: 364, w: 56, h: 56, as: 'button' }, icon('cancel', 22, 'dim', { at: 'center' })),
)

/**
 * With `touch: false` the guide doesn't take the press that it asks for. The plate and the text
 * share one rectangle, so move them together; the icon's x of 430 is their middle, 310 + 240 / 2.
 */
const BattleRunGuideCom = bare(
  600,
  360,
  { opaque: false, touch: false, controllers: { ctrlType: ['run', 'stop'] } },
  plate({ x: 310, y: 222, w: 240, h: 40 }),
  text('', '按住这里奔跑', {
    style: 'label',
    x: 310,
    y: 222,
    w: 240,
    h: 40,
    color: 'accent',
    align: 'center',
    looks: { ctrlType: { stop: { text: '松手歇一歇，恢复体力' } } },
  }),
  icon('exp', 22, 'accent', { ...BY_CENTRE, x: 430, y: 270, turn: 180 }),
)

export const items = {
  cureMcUI,
  SkillHintUI,
  BattleSkillPromptUI,
  BattleRunGuideCom,
  centerItemPromptUI: sentence(400, 28, { touch: false, ...pivotFor([640, 438], [444, 648], 400, 28) }, 'bag', '', 'txt'),
  // Code takes its upper left corner for its place.
  aiChaseUI: sentence(348, 28, { touch: false, ...pivotFor([466, 420], [466, 616], 348, 28) }, 'run', '被追上了！快用道具脱身'),
}
