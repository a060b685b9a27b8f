/** Weekly benefits, the rules of levels, and the switches of privileges. */

import { sentence } from '../kit/activity'
import { tickBox } from '../kit/controls'
import { bare, button, dialog, face, icon, list, listRow, part, pop, rule, screen, slip, stain, text, theme, tile, use } from '../kit/index'
import { ownRowFace } from '../kit/surfaces'
import { vipIcon } from './previews'

/**
 * Page 1 of `me` lays the player's own face behind the row. The list is laid out 533 wide but
 * shown at 0.84, about 448, so it ends near 614, inside the row's 640. Its cells come from another
 * package, 'commui'.
 */
const benefitItem = listRow(
  640,
  124,
  { on: 'paper', controllers: { me: 2 } },
  face(ownRowFace(116), { x: 4, y: 3, w: 632, h: 116, show: { me: 1 } }),
  use('vipIcon', vipIcon, { x: 24, y: 16, w: 112, h: 88 }),
  list('lstBonus', 'commui/ItemBox', { axis: 'x', x: 166, y: 8, w: 533, h: 126, scale: 0.84, gap: 0, align: 'right', select: 'none', scroll: false }),
  rule(640, { y: 122 }),
)
/**
 * The list makes its rows by the string 'benefitItem', and its width must stay the row's, 640.
 */
const BenefitUI = dialog(
  '每周福利',
  { icon: 'gift', w: 720, h: 620 },
  list('lstReward', 'benefitItem', { x: 40, y: 104, w: 640, h: 486, gap: 0, select: 'none' }),
)

/**
 * Five of these fill the list of the rules exactly: 5 * 156 = 780.
 */
const RuleLevelIcon = bare(
  156,
  150,
  { on: 'paper' },
  use('vipIcon', vipIcon, { x: 18, w: 120, h: 104 }),
  text('labScore', '', { style: 'label', y: 110, w: 156, align: 'center' }),
)
const RuleUI = dialog(
  '等级规则',
  { icon: 'rules', w: 880, h: 560 },
  sentence({ x: 48, y: 116 }, {}, '每充值1元获得10积分。当前积分：', ['labScore']),
  stain({ x: 40, y: 170, w: 800, h: 350 }),
  list('lstLevel', 'RuleLevelIcon', { x: 50, y: 190, w: 780, h: 320, columns: 5, gap: 0, select: 'none' }),
)

/**
 * The tick box and the question mark are separate tiles, so a tap for help doesn't land on the
 * switch. 'locked' shares the empty box with 'hidden' and adds a lock and paler words.
 */
const settingCheckItem = bare(
  380,
  84,
  { on: 'paper' },
  stain({ at: 'fill' }),
  tile(
    'btnCheck',
    { x: 20, y: 10, w: 282, h: 64, controllers: { check: ['hidden', 'shown', 'locked'] } },
    ...tickBox('paper', { check: ['hidden', 'locked'] }, { check: 'shown' }),
    icon('lock', 22, theme.ink[2], { x: 7, y: 21, show: { check: 'locked' } }),
    text('title', '', { x: 52, y: 15, w: 220, looks: { check: { locked: { alpha: 0.5 } } } }),
  ),
  tile('btnHelp', { x: 308, y: 10, w: 64, h: 64 }, icon('help', 34, theme.brass[2], { at: 'center' })),
)
/**
 * Two columns fit exactly, 2 * 380 + 12 = 772, and three rows take 3 * 84 + 2 * 12 = 276 of the
 * 280. That makes six switches without scrolling.
 */
const switches = list('lstSetting', 'settingCheckItem', { x: 44, y: 120, w: 772, h: 280, columns: 2, gap: 12, select: 'none' })
/**
 * A screen around the dialog, so that the tip's page can cover everything. The page comes after
 * the dialog to lie over it, and starts hidden with a small slip in it.
 */
const SettingUI = screen(
  { transitions: { show: pop('in'), hide: pop('out') }, pivot: [0.5, 0.5] },
  dialog('特权设置', { icon: 'settings', at: 'center', w: 860, h: 440 }, switches),
  part(
    'comTipPage',
    { at: 'fill', hidden: true, on: 'paper' },
    part('comTip', { w: 200, h: 92 }, slip({ at: 'fill' }, text('txtTip', '', { size: 20, x: 16, y: 14, w: 168, h: 64 }))),
  ),
)

/** The dialogs behind the switches' question marks. */
const HELP = {
  DetailChatColor: ['聊天字色', 'chat', '你在各个频道发出的文字会带上贵族的颜色。'],
  DetailBarrageColor: ['弹幕颜色', 'tv', '你在对战和观战时发出的弹幕会带上贵族的颜色。'],
  DetailSign: ['贵族标识', 'vip', '别人会在你的头像旁看到贵族标识和等级。'],
  DetailNameColor: ['名字颜色', 'profile', '你的名字会以贵族的颜色显示。'],
  DetailChatFrame: ['聊天气泡', 'chat', '你的发言会装在贵族专属的气泡里。'],
  DetailZan: ['贵族点赞', 'like', '你为别人点赞时会带有贵族特效。'],
}
/**
 * Turns each entry into a pair of name and dialog, ready for Object.fromEntries below. DetailZan,
 * for example, gives a dialog titled '贵族点赞' with the mark 'like' and its sentence, followed by the
 * line that all of them share.
 */
const helpPages = Object.entries(HELP).map(([item, [title, mark, words]]) => [
  item,
  dialog(
    title,
    { icon: mark, close: false, w: 640, h: 344 },
    text('', `${words}\n关闭后，别人将看不到这项特权。`, { x: 40, y: 134, w: 560, h: 72, align: 'center' }),
    button('btnClose', '我知道了', { style: 'primary', x: 210, y: 240, w: 220 }),
  ),
])

/**
 * The keys of HELP become the names of the dialogs here, so renaming a key renames the dialog.
 */
export const items = { BenefitUI, benefitItem, RuleUI, RuleLevelIcon, SettingUI, settingCheckItem, ...Object.fromEntries(helpPages) }
