import { FrameType } from '#common/define/Enums'
import badges from '#content/pictures/vipIcon'
import { rowsOf } from '#content/tables/rowsOf'
import { sentence } from './kit/activity'
import { cellFloor, cellFrame } from './kit/cells'
import { tickBox } from './kit/controls'
import {
  area,
  bare,
  brush,
  button,
  chosen,
  dialog,
  glow,
  holder,
  icon,
  list,
  listRow,
  markButton,
  moneyPlace,
  named,
  page,
  panel,
  part,
  pop,
  progress,
  rule,
  screen,
  screenHead,
  slip,
  stain,
  steps,
  text,
  theme,
  tile,
  uiPackage,
  use,
  veil,
  well,
} from './kit/index'
import { namedReward, namedRewards } from './kit/offers'
import { face, loader } from './kit/pictures'
import { appear, MIDDLE, stage, stamp } from './kit/results'
import { scroll } from './kit/scrolls'
import type { Box, Place } from './kit/types'

const BOX = 96

// --- a privilege

const PrivBox = bare(
  BOX,
  BOX,
  { controllers: { quality: 6 } },
  ...[0, 1, 2, 3, 4, 5].flatMap((quality) => [cellFloor, cellFrame].map((draw) => face(draw(quality, BOX), { show: { quality } }))),
  holder('comIcon', BOX, BOX),
)

const sign = (name: string) => bare(BOX, BOX, {}, icon(name, 56, undefined, { at: 'center' }))

const LEVELS = rowsOf('nobleLevelUpExp').length - 1
/** The privilege's value for each level. */
const dataOf = (privilege: number) => rowsOf('noblePrivilege').find(({ id }) => id === privilege)!.data as number[]
const valuesOf = (privilege: number) => [...new Set(dataOf(privilege))]
const hexOf = (frame: number) =>
  `#${rowsOf('frame')
    .find(({ id }) => id === frame)!
    .color.map((part: number) => part.toString(16).padStart(2, '0'))
    .join('')}`

/** A letter in the colour of each of the privilege's decorations, on pages named by them. */
function word(letter: string, privilege: number): Box {
  const frames = valuesOf(privilege)
  const letters = frames.map((id) => text('', letter, { ...LETTER, color: hexOf(id), show: { frameid: String(id) } }))
  return bare(BOX, BOX, { on: 'night', controllers: { frameid: named(...frames.map(String)) } }, ...letters)
}
const LETTER = { style: 'title', size: 48, at: 'center', w: BOX, align: 'center' } as const

function nameIcon(): Box {
  const colors = dataOf(5).map(hexOf)
  const letters = [...new Set(colors)].map((color) => {
    const levels = colors.flatMap((one, i) => (one === color ? [i + 1] : []))
    return text('', '名', { ...LETTER, color, show: { lv: levels } })
  })
  return bare(BOX, BOX, { on: 'night', controllers: { lv: LEVELS + 1 } }, ...letters)
}

function expIcon(): Box {
  const shares = valuesOf(4).map(String)
  const words = shares.map((share) => text('', `+${share}%`, { style: 'label', y: 60, w: BOX, align: 'center', show: { exp: share } }))
  return bare(BOX, BOX, { controllers: { exp: named(...shares) } }, icon('exp', 44, undefined, { at: 'top', y: 12 }), ...words)
}

/** The scrolls that come with VIP levels, on pages named by their decoration. */
const SCROLLS = rowsOf('frame').filter(({ type, nobleLv }) => type === FrameType.paint && nobleLv)
const SCROLL_PAGES = named('none', ...SCROLLS.map(({ id }) => String(id)))
const scrolls = (controller: string, size: number, place: Place = {}) =>
  SCROLLS.map(({ id, icon }) => face(scroll(String(icon), size), { ...place, show: { ...place.show, [controller]: String(id) } }))

const icons = {
  ChatColorIcon: word('聊', 1),
  BarrageIcon: word('弹', 2),
  NameIcon: nameIcon(),
  ExpIcon: expIcon(),
  ChatIcon: bare(BOX, BOX, {}, holder('icoCom', 76, 52, { at: 'center' })),
  HeadFrameIcon: holder('', 68, 68),
  ZanIcon: sign('like'),
  BagIcon: sign('bag'),
  paintIcon: bare(BOX, BOX, { controllers: { frameId: SCROLL_PAGES } }, ...scrolls('frameId', 72, { at: 'center' })),
}

const privilege = (box: string, optional = false) => [
  use(box, PrivBox, { x: 14, y: 8 }),
  text('labName', '', { style: 'label', y: 110, w: 124, align: 'center', optional }),
]
const privilegeItem = bare(124, 142, { as: 'radio' }, ...privilege('icoCom', true), chosen({ x: 9, y: 3, w: 106, h: 106, show: { button: 'selected' } }))
const vipUpPrivItem = bare(124, 142, {}, ...privilege('box'))
const vipBox2 = bare(124, 142, { on: 'paper' }, ...privilege('privBox'))

// --- the screen

/** Shows a picture that the code loads. */
const vipIcon = bare(100, 100, { opaque: false, controllers: { loadStatus: 3 } }, holder('box', 100, 100, { at: 'fill' }))

const PREVIEW = { w: 400, h: 456 }
const privShowCom = bare(
  PREVIEW.w,
  PREVIEW.h,
  { opaque: false, cut: { y: 'even' } },
  panel({ at: 'fill' }),
  text('txtPreviewLv', '', { style: 'heading', color: 'accent', x: 296, y: 20, w: 80, align: 'right' }),
  well({ x: 24, y: 76, w: 352, h: 280 }),
)

const middle = { x: 20, y: 190, w: 360, align: 'center' } as const
const large = { style: 'title', size: 64, color: 'accent', ...middle, y: 172 } as const
const colored = { style: 'label', size: 26, ...middle, y: 198 } as const
const ofLevel = sentence({ at: 'top', y: 148, follow: { '': ['center-center', 'middle-middle%'] } }, { color: 'dim' }, '贵族', ['txtLv'], '级')

/** Id of the privilege, what it does, and how it looks. */
const PREVIEWS: [priv: number, words: string, ...shown: Box[]][] = [
  [1, '聊天文字换上贵族的颜色', ofLevel, text('txtColor', '今晚一起点灯吗？', colored)],
  [2, '你的弹幕与众不同', text('txtColor', '这一局真精彩！', colored)],
  [3, '头像旁挂上贵族标识', use('vipIcon', vipIcon, { x: 88, y: 128, w: 224, h: 176 })],
  [4, '角色每周能获得更多经验', text('txtExpAdd', '', large)],
  [5, '名字换上贵族的颜色', text('txtColor', '', colored)],
  [7, '专属的聊天气泡', ofLevel, holder('chatIconCom', 280, 80, { x: 60, y: 192 }), text('', '今晚一起点灯吗？', { ...middle, y: 215 })],
  [8, '点赞时带有贵族特效', icon('like', 140, undefined, { x: 130, y: 146 })],
  [9, '专属的头像框', holder('headIco', 150, 150, { x: 125, y: 141 })],
  [10, '背包可以装下更多物品', text('txtBag', '', large)],
  [11, '专属的绘卷', ...scrolls('frameid', 240, { x: 80, y: 96 })],
]
const nameOf = (priv: number) => rowsOf('noblePrivilege').find(({ id }) => id === priv)!.name
const previews = Object.fromEntries(
  PREVIEWS.map(([priv, words, ...shown]) => [
    `Preview${priv}`,
    bare(
      PREVIEW.w,
      PREVIEW.h,
      { cut: { y: 'even' }, controllers: priv === 11 ? { frameid: SCROLL_PAGES } : undefined },
      use('comBg', privShowCom),
      text('', nameOf(priv), { style: 'heading', x: 24, y: 20, w: 260 }),
      ...shown,
      text('', words, { color: 'dim', ...middle, y: 388 }),
    ),
  ]),
)
const preview = loader('ldrPreview', {
  x: 856,
  y: 240,
  ...PREVIEW,
  align: 'top-left',
  fit: 'stretch',
  follow: { $paddingRight: 'right-left', '': 'height' },
  looks: { priv: Object.fromEntries(PREVIEWS.map(([priv]) => [priv, { url: `Preview${priv}` }])) },
})

const line = { x: 230, y: 122 }
const MainUI = screen(
  { cut: { x: 620, y: 500 }, controllers: { full: ['rising', 'top', 'dropped'], priv: 12, isIOS: 2 } },
  page(),
  ...screenHead('btnBack', 'vip', '贵族'),
  moneyPlace(),
  stage(
    panel({ x: 24, y: 104, w: 1232, h: 120 }),
    text('', '当前', { color: 'dim', x: 52, y: 147 }),
    text('labCurLevel', '', { style: 'title', size: 48, color: 'accent', x: 108, y: 128, w: 110 }),
    sentence({ ...line, show: { full: 'rising' } }, {}, '再获得', ['labSMoney'], '积分即可升至', ['labNextLevel']),
    text('', '你已经是最高等级的贵族', { ...line, show: { full: 'top' } }),
    sentence({ ...line, show: { full: 'dropped' } }, {}, '充值即可恢复贵族', ['labDownLevel'], '级'),
    progress('progress', { x: 230, y: 172, w: 740, h: 20, max: 100 }),
    button('btnShop', '前往商店', { style: 'primary', x: 1012, y: 132, w: 220 }),

    panel({ x: 24, y: 240, w: 380, h: 456 }),
    glow(260, { x: 84, y: 240, alpha: 0.35 }),
    use('vipIcon', vipIcon, { x: 114, y: 286, w: 200, h: 170 }),
    markButton('btnLeft', 'back', { x: 36, y: 334 }),
    markButton('btnRight', 'back', { x: 356, y: 370, turn: 180, pivot: [0.5, 0.5, 1] }),
    button('btnBenefit', '每周福利', { x: 48, y: 528, w: 332 }),
    button('btnRule', '等级规则', { x: 48, y: 608, w: 160, size: 24 }),
    button('btnSetting', '特权设置', { x: 220, y: 608, w: 160, size: 24 }),

    panel({ x: 420, y: 240, w: 420, h: 456 }),
    list('lstPriv', 'privilegeItem', { x: 440, y: 252, w: 380, h: 436, columns: 3, gap: 4, align: 'center', verticalAlign: 'middle' }),
    preview,
  ),
)

// --- its dialogs

const benefitItem = listRow(
  640,
  124,
  { on: 'paper' },
  use('vipIcon', vipIcon, { x: 24, y: 16, w: 112, h: 88 }),
  list('lstBonus', 'commui/ItemBox', { axis: 'x', x: 166, y: 8, w: 533, h: 126, scale: 0.84, gap: 0, align: 'right', select: 'none', scroll: false }),
  rule(640, { y: 122 }),
)
const BenefitUI = dialog(
  '每周福利',
  { icon: 'gift', w: 720, h: 620 },
  list('lstReward', 'benefitItem', { x: 40, y: 104, w: 640, h: 486, gap: 0, select: 'none' }),
)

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
const settings = list('lstSetting', 'settingCheckItem', { x: 44, y: 120, w: 772, h: 280, columns: 2, gap: 12, select: 'none' })
const SettingUI = screen(
  { transitions: { show: pop('in'), hide: pop('out') }, pivot: [0.5, 0.5] },
  dialog('特权设置', { icon: 'settings', at: 'center', w: 860, h: 440 }, settings),
  part(
    'comTipPage',
    { at: 'fill', hidden: true, on: 'paper' },
    part('comTip', { w: 200, h: 92 }, slip({ at: 'fill' }, text('txtTip', '', { size: 20, x: 16, y: 14, w: 168, h: 64 }))),
  ),
)

const HELP = {
  DetailChatColor: ['聊天字色', 'chat', '你在各个频道发出的文字会带上贵族的颜色。'],
  DetailBarrageColor: ['弹幕颜色', 'tv', '你在对战和观战时发出的弹幕会带上贵族的颜色。'],
  DetailSign: ['贵族标识', 'vip', '别人会在你的头像旁看到贵族标识和等级。'],
  DetailNameColor: ['名字颜色', 'profile', '你的名字会以贵族的颜色显示。'],
  DetailChatFrame: ['聊天气泡', 'chat', '你的发言会装在贵族专属的气泡里。'],
  DetailZan: ['贵族点赞', 'like', '你为别人点赞时会带有贵族特效。'],
}
const helpPages = Object.entries(HELP).map(([item, [title, mark, words]]) => [
  item,
  dialog(
    title,
    { icon: mark, close: false, w: 640, h: 344 },
    text('', `${words}\n关闭后，别人将看不到这项特权。`, { x: 40, y: 134, w: 560, h: 72, align: 'center' }),
    button('btnClose', '我知道了', { style: 'primary', x: 210, y: 240, w: 220 }),
  ),
])

// --- notices

const details = { showC: 1 }
/** The scale of the cells below. */
const BENEFIT = BOX / 110
/** The emblem of each level, which the window shows by its page "level". */
const emblems = Object.fromEntries(
  Array.from({ length: LEVELS }, (_, i) => [
    `Emblem${i + 1}`,
    bare(320, 272, { pivot: MIDDLE, transitions: { t0: steps({ '': stamp(0.3) }) } }, face(badges[i + 1], { y: 10, w: 320, h: 251 })),
  ]),
)
const VipUpUI = screen(
  { controllers: { level: LEVELS + 1 }, transitions: { t0: steps({ 'uiCom/txtGoOn': appear(2.4) }) } },
  veil(...theme.veilReward),
  area('comBg', { at: 'fill' }),
  glow(520, { at: 'center', y: 20, touch: false }),
  loader('loader', {
    at: 'center',
    y: 16,
    w: 320,
    h: 272,
    touch: false,
    looks: { level: Object.fromEntries(Object.keys(emblems).map((url, i) => [i + 1, { url }])) },
  }),
  part(
    'uiCom',
    { at: 'center', w: 1280, h: 720, opaque: false, controllers: { showC: 2 } },
    brush('贵族升级', 84, { x: 465, y: 40, touch: false }),
    text('txtGoOn', '点击查看新的特权', { color: 'dim', x: 440, y: 600, w: 400, align: 'center', touch: false, show: { showC: 0 } }),
    panel(
      { x: 50, y: 160, w: 1180, h: 410, show: details },
      text('', '贵族特权', { style: 'heading', y: 16, w: 1180, align: 'center' }),
      list('lstPriv', 'vipUpPrivItem', { x: 24, y: 60, w: 1132, h: 146, axis: 'x', gap: -12, align: 'center', select: 'none' }),
      text('', '每周福利', { style: 'heading', y: 220, w: 1180, align: 'center' }),
      namedRewards('lstBene', 'vipUpBeneItem', BOX, { x: 24, y: 266, w: 1132, gap: 12 }),
    ),
    button('btnIKnow', '我知道了', { x: 404, y: 600, w: 220, show: details }),
    button('btnSet', '一键装扮', { style: 'primary', x: 656, y: 600, w: 220, show: details }),
  ),
)

const VipDownUI = dialog(
  '贵族等级下降',
  { icon: 'vip', close: false, w: 820, h: 620 },
  markButton('btnClose', 'close', { x: 730, y: 18 }),
  sentence({ x: 48, y: 120 }, {}, '你的贵族等级已从', ['labOldLevel'], '级降至', ['labLevel'], '级，充值即可恢复以下特权'),
  list('lstIcon', 'vipBox2', { x: 68, y: 176, w: 700, h: 320, columns: 5, gap: 16, select: 'none' }),
  button('btnShop', '前往商店', { style: 'primary', at: 'bottom', y: -40, w: 220 }),
)

uiPackage('VIP', {
  MainUI,
  vipIcon,
  privShowCom,
  ...previews,
  PrivBox,
  privilegeItem,
  ...icons,
  BenefitUI,
  benefitItem,
  RuleUI,
  RuleLevelIcon,
  SettingUI,
  settingCheckItem,
  ...Object.fromEntries(helpPages),

  VipUpUI,
  ...emblems,
  vipUpPrivItem,
  vipUpBeneItem: namedReward(holder('itemIcon', 126, 126, { x: 8 - 8 * BENEFIT, y: -8 * BENEFIT, scale: BENEFIT }), BOX, { name: 'labName' }),
  VipDownUI,
  vipBox2,
})
