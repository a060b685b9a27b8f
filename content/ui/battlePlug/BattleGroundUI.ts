/** The battleground's opponents and its poison fog. */
import { hudText } from '../kit/hud'
import { bare, icon, part } from '../kit/index'
import { edgeWarning, line, notice, passing } from '../kit/notices'

const FOG = '#B583EE'

const BattleGroundTaskUI = bare(
  300,
  30,
  { as: 'label', opaque: false },
  hudText('title', '[目标]活到最后，对手还剩', { size: 20, x: 4, w: 244, h: 30 }),
  hudText('numtxt', '', { size: 22, x: 244, w: 32, h: 30, color: 'accent' }),
)

const BattleGroundWarnUI = edgeWarning(
  '#7A35C8',
  1.2,
  line('', '你在毒雾里，快去蓝色战术区', 0, 340, { at: 'top', y: 68, color: FOG, outline: true, align: 'center' }),
)

/** Between the warning above it and the announcements below. */
const DuwuPromptUI = notice(
  480,
  46,
  { pivot: [0.5, 0.84, 1], transitions: { t0: passing(4) } },
  icon('poison', 28, FOG, { at: 'left', x: 14 }),
  part('txtCom', { x: 48, w: 420, h: 46 }, line('descTxt', '', 0, 420, { size: 20, align: 'center' })),
)

export const items = { BattleGroundTaskUI, BattleGroundWarnUI, DuwuPromptUI }
