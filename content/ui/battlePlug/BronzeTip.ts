/** Advice for players with few stars. */

import { ELEMENTS, elementBadge } from '../kit/elements'
import { hudText } from '../kit/hud'
import { bare, icon, text } from '../kit/index'
import { pivotFor, sentence } from '../kit/notices'

/** Above the joystick. Whoever is down or out finds the row of team-mates in the middle of the lower edge, and the button for leaving below. */
const tip = (sign: string, words: string) =>
  bare(694, 720, { opaque: false, touch: false }, icon(sign, 22, 'accent', { x: 4, y: 440 }), hudText('', words, { x: 30, y: 438, w: 222, color: 'dim' }))

const seats = Object.fromEntries(ELEMENTS.map(({ id }) => [id, { text: `${id}号被淘汰了` }]))
const due = Object.fromEntries(ELEMENTS.map(({ id, name }) => [id, { text: `接下来轮到处决${name}。\n属${name}的人倒地就危险了。` }]))
/** `box` is the element whose turn it is now. */
const EliminationHint = bare(
  300,
  126,
  { opaque: false, controllers: { box: 6, role: 6 } },
  ...ELEMENTS.flatMap((element) => elementBadge(element, 56, { x: 18, y: 36, show: { box: element.id } })),
  text('', '有人被淘汰了', { style: 'label', x: 90, y: 18, w: 200, color: 'accent', looks: { role: seats } }),
  text('', '第三次倒地会直接淘汰。', { style: 'hint', x: 90, y: 52, w: 206, h: 56, color: 'main', looks: { box: due } }),
)

const HumanXinTiao = sentence(348, 28, { ...pivotFor([640, 620], [466, 616], 348, 28), auto: ['t0'] }, 'hurt', '心跳越快，审判者离你越近')

export const items = { EliminationHint, HumanXinTiao, HumanTip: tip('key', '找到钥匙，去开同色玄关'), GhostTip: tip('ghost', '跟着足迹，守住玄关') }
