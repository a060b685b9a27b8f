/** The battleground's opponents and its poison fog. */
import { hudText } from '../kit/hud'
import { bare, icon, part } from '../kit/index'
import { edge, edgeWarning, line, notice, passing, pivotFor } from '../kit/notices'

/**
 * Used for the warning's text as well as the edge and icon of the prompt, so that both are
 * recognised as being about the fog.
 */
const FOG = '#B583EE'

/**
 * The sentence is fixed and the count is a separate text, numtxt, so an update touches the number
 * alone.
 */
const BattleGroundTaskUI = bare(
  300,
  30,
  { as: 'label', opaque: false },
  hudText('title', '[目标]活到最后，对手还剩', { size: 20, x: 4, w: 244, h: 30 }),
  hudText('numtxt', '', { size: 22, x: 244, w: 32, h: 30, color: 'accent' }),
)

/**
 * The edge is a deeper violet than the text, which also gets an outline to stay readable over the
 * scene.
 */
const BattleGroundWarnUI = edgeWarning(
  '#7A35C8',
  1.2,
  line('', '你在毒雾里，快去蓝色战术区', 0, 244, { at: 'top', x: -50, y: 68, h: 30, size: 18, color: FOG, outline: true, align: 'center' }),
)

/** Beside the portraits, because a team has few of them. */
const DuwuPromptUI = notice(
  340,
  56,
  { ...pivotFor([640, 140], [724, 8], 340, 56), transitions: { t0: passing(4) } },
  edge(FOG, 56),
  icon('poison', 30, FOG, { at: 'left', x: 20 }),
  part('txtCom', { x: 60, w: 272, h: 56 }, line('descTxt', '', 0, 272, { size: 20 })),
)

export const items = { BattleGroundTaskUI, BattleGroundWarnUI, DuwuPromptUI }
