/** The lobby: the town, one figure in a pool of light, and everything else along the edges. */
import { doors, HudBottomCom, HudCtrlCom } from './HudMain/bars'
import { bottomLeft, bottomRight, entry, leftColumn, rightColumn, topLeft, topRight } from './HudMain/edges'
import { features } from './HudMain/features'
import { HintCom, HudChatCom, HudLeftCom, HudMsgItemCom } from './HudMain/news'
import { HudExpCom, PlayerCom } from './HudMain/player'
import type { Place } from './kit/index'
import { bare, button, glow, holder, loader, redDot, scenery, screen, seal, slip, tag, text, theme, tile, uiPackage, use, veil } from './kit/index'

/** From the first switch on it is a festival night. */
const HudBg = screen(
  { controllers: { bgC: ['usual', 'festival'] } },
  scenery(3, { moon: [870, 160], pool: [640, 596, 300] }),
  veil(theme.seal[1], 0.1, { show: { bgC: 'festival' } }),
  glow(1400, { at: 'bottom', y: 60, h: 620, alpha: 0.22, show: { bgC: 'festival' } }, theme.lamp[2]),
)

/** Holds the lobby's figure, whose feet stand on the middle of the lower edge. */
const HudRole = bare(
  400,
  400,
  { opaque: false },
  glow(450, { at: 'bottom', y: -6, alpha: 0.3 }, theme.lamp[0]),
  holder('dbBoxComp', 200, 270, { at: 'bottom', scale: 1.36, pivot: [0.5, 1] }),
)

const camp = (name: string, sign: string, title: string, place: Place) =>
  tile(
    name,
    { ...place, w: 150, h: 68 },
    slip({ at: 'fill' }, seal(sign, 44, { at: 'left', x: 11 }), text('', title, { style: 'heading', size: 24, at: 'left', x: 63, y: -1 })),
  )

const HudMainUI = screen(
  {},
  loader('bgComp', { at: 'fill', url: 'HudBg', fit: 'stretch', touch: false }),
  loader('dbComp', { at: 'bottom', y: -124, w: 400, h: 400, url: 'HudRole', touch: false }),

  // There is room for five icons on the left and four rows on the right. The icon panel's uppermost row would lie under the money, so it stays free.
  holder('iconPanel', 1187, 576, topLeft(92, -40)),
  use('ctrlCom', HudCtrlCom, { at: 'fill' }),
  // Upwards from the icon in the third row, the most usual one first.
  entry('btnHunting', 'kill', '狩猎', { ...rightColumn(1), hidden: true }),
  entry('btnTeam', 'invite', '组队', { ...rightColumn(1), hidden: true }),
  entry(
    'trainingGymState',
    'gym',
    '训练馆',
    { ...rightColumn(0), hidden: true, controllers: { state: ['bonus', 'training'] } },
    redDot({ x: 51, y: -3, show: { state: 'bonus' } }),
    tag('', '训练中', 'done', { at: 'bottom', y: -6, show: { state: 'training' } }),
  ),
  // Buttons for a closed test. At other times the trials have an icon, which shows their rewards.
  entry('shiLianBtn', 'achieve', '试炼', { ...leftColumn(3), hidden: true }),
  entry('shiLianBtn2', 'achieve', '试炼', { ...rightColumn(2), hidden: true }),
  entry('neiceBtn', 'gift', '内测礼', { ...rightColumn(3), hidden: true }),
  entry('exitBtn', 'exit', '离开', { ...topRight(196, 146), hidden: true }),
  holder('moneyBox', 522, 64, topRight(270, 16)),

  use('leftCom', HudLeftCom, topLeft(204, -52)),
  use('chatCom', HudChatCom, bottomLeft(24, 112)),
  use('bottomCom', HudBottomCom, bottomLeft(24, 16)),
  camp('fiveElementBtn', 'human', '五行者', bottomRight(182, 120)),
  camp('adjudicatorBtn', 'ghost', '审判者', bottomRight(24, 120)),
  button('btnStartGame', '开始游戏', { ...bottomRight(24, 16), w: 308, h: 88, style: 'primary' }),

  use('playerCom', PlayerCom, topLeft(24, 16)),
  text('labUserId', '', { style: 'hint', ...topLeft(186, 60), w: 150 }),
)

uiPackage('HudMain', {
  HudMainUI,
  HudBg,
  HudRole,
  PlayerCom,
  HudExpCom,
  HudCtrlCom,
  HudBottomCom,
  HudChatCom,
  HudMsgItemCom,
  HudLeftCom,
  HintCom,
  ...doors,
  ...features,
})
