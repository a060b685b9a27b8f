/*
 * Declares the title screen: a strip of title cards below, the chosen title's emblem, level and
 * actions above, and tabs for current and past titles. Nearly everything is switched by two-page
 * controllers, whose conditions are combined from a few shared objects. TitleContent holds the
 * details and the strip, and the window swaps it for a notice when the list is empty.
 */
import { topTabFace } from './kit/controls'
import type { Place } from './kit/index'
import {
  bare,
  button,
  chosen,
  fade,
  font,
  glow,
  group,
  holder,
  icon,
  iconButton,
  input,
  list,
  page,
  panel,
  part,
  pictureHolder,
  progress,
  screen,
  screenHead,
  sealWord,
  steps,
  text,
  theme,
  trackAndBar,
  uiPackage,
  use,
  well,
} from './kit/index'
import { levelMarks, titlePlate } from './kit/profile'
import { appear, vanish } from './kit/results'
import { TITLE_EMBLEM } from './kit/titleArt'

/**
 * Gives every name a controller of two pages, 0 for no and 1 for yes: yesOrNo('a', 'b') is { a: 2,
 * b: 2 }.
 */
const yesOrNo = (...names: string[]) => Object.fromEntries(names.map((name) => [name, 2]))
const OWNED = { isLocked: 0 }
/**
 * Includes OWNED, so whatever spreads this also stays away while the title is locked.
 */
const LEVELLED = { ...OWNED, allowUpgrade: 1 }

/**
 * Locking greys and fades the emblem, dims the title and adds a lock. The level marks, 180 wide at
 * scale 0.6, take 108, so x 42 centres them on 96, half the card. pbExp and txtTimeLeft lie over
 * the same strip, so a card has room for one of them.
 */
const TitleSettingListItem = bare(
  192,
  208,
  { as: 'radio', controllers: yesOrNo('debug', 'isLocked', 'isUsing', 'allowUpgrade', 'showExpBar') },
  well({ x: 6, y: 8, w: 180, h: 194 }),
  holder('itemBox', 44, 44, { x: 134, y: 16, hidden: true }),
  pictureHolder('iconBox', TITLE_EMBLEM, 104, { x: 44, y: 18, looks: { isLocked: { 1: { gray: true, alpha: 0.5 } } } }),
  levelMarks('txtLvSymbol', { x: 42, y: 106, w: 180, scale: 0.6, show: LEVELLED }),
  text('title', '', { style: 'heading', size: 24, x: 12, y: 132, w: 168, align: 'center', looks: { isLocked: { 1: { color: theme.words.off } } } }),
  progress('pbExp', { optional: true, x: 32, y: 174, w: 128, show: { showExpBar: 1 } }),
  text('txtTimeLeft', '', { style: 'hint', color: 'accent', x: 12, y: 168, w: 168, align: 'center', outline: true }),
  icon('lock', 28, 'dim', { x: 148, y: 18, show: { isLocked: 1 } }),
  sealWord('用', 32, { x: 14, y: 16, show: { isUsing: 1 } }),
  text('dbgTxt', '', { style: 'hint', x: 14, y: 52, show: { debug: 1 } }),
  chosen({ x: 3, y: 5, w: 186, h: 200, touch: false, show: { button: 'selected' } }),
  holder('redDotBox', 24, 24, { x: 166, y: 2 }),
)

/**
 * Runs on the glow named flash in pbExp, which starts at alpha 0 and so stays unseen until lvUp
 * plays.
 */
const flash = steps({
  flash: [
    [0, { alpha: 1 }],
    [0.4, { alpha: 0 }],
  ],
})

/**
 * Shown for an owned title that can level and is not at its highest; at the highest, a line of
 * words replaces it. ExpFnt holds digits, the letters A to J and the slash, so the {cur}/{max}
 * template must not gain other characters without adding them to the font.
 */
const pbExp = part(
  'pbExp',
  { as: 'progress', x: 60, y: 68, w: 320, h: 54, transitions: { lvUp: flash }, show: { ...LEVELLED, isLvMax: 0 } },
  group('', { w: 320, h: 20 }, ...trackAndBar(320, 20)),
  glow(400, { x: -40, y: -30, h: 80, alpha: 0 }, theme.lamp[0], 'flash'),
  text('txtExp', '{cur}/{max}', { font: 'ui://TitleSetting/ExpFnt', size: 20, color: '#FFFFFF', y: 24, w: 320, h: 30, align: 'center' }),
)

const act = (name: string, words: string, x: number, show: Place['show'], style: 'plain' | 'primary' = 'plain') =>
  button(name, words, { style, x, y: 0, w: 208, show })
/**
 * These lines share one place, so the conditions given to them must not hold together.
 */
const says = (words: string, show: Place['show'], name = '') => text(name, words, { color: 'dim', y: 64, w: 440, align: 'center', show })
/**
 * Keeps a title's details hidden until one is chosen; the panel behind them and the strip of cards
 * do not depend on it.
 */
const CHOSEN = { hasChoice: 1 }
/** In the middle of the panel, which grows with the screen. */
const MID = { follow: { '': ['center-center', 'middle-middle'] } } as const

/**
 * The button row has two slots of 208, at 0 and 232, and a centred one at 116. An owned title uses
 * the slots: upgrading on the left, wearing on the right. A locked one uses the centre, where
 * canGo2Get picks the button. For example, isLocked 0, allowUpgrade 1, canUpgrade 0, isLvMax 0 and
 * isUsing 1 show 如何升级 and 卸下.
 */
const TitleContent = bare(
  1232,
  600,
  {
    cut: { x: 616, y: 200 },
    opaque: false,
    controllers: yesOrNo('hasChoice', 'isExpired', 'isLocked', 'isUsing', 'allowUpgrade', 'canUpgrade', 'isLvMax', 'canGo2Get', 'debug'),
    transitions: { showDetail: steps({ iconContainer: appear(0), nameContainer: appear(0) }), showButtons: steps({ grpButtons: appear(0, 0.16) }) },
  },
  panel({ w: 1232, h: 372 }),
  holder('iconContainer', 220, 220, { x: 250, y: 36, show: CHOSEN, ...MID }),
  ...titlePlate('nameContainer', 'nameBgContainer', { x: 235, y: 280, scale: 1.25, show: CHOSEN, ...MID }),
  group(
    '',
    { at: 'center', x: 264, y: -168, w: 440, h: 152, show: CHOSEN },
    well({ w: 440, h: 152 }),
    levelMarks('txtLvSymbol', { y: 18, w: 440, show: LEVELLED }),
    pbExp,
    text('', '已达到最高等级', { color: 'accent', y: 80, w: 440, align: 'center', show: { ...LEVELLED, isLvMax: 1 } }),
    says('这个称号没有等级', { ...OWNED, allowUpgrade: 0 }),
    says('尚未获得这个称号', { isLocked: 1, isExpired: 0 }),
    says('', { isExpired: 1 }, 'txtDate'),
  ),
  group(
    'grpButtons',
    { at: 'center', x: 264, y: -24, w: 440, h: 64, show: CHOSEN },
    button('btnUpgrade', '升级', { w: 208, parts: [holder('redDotBox', 24, 24, { x: 190, y: -6 })], show: { ...LEVELLED, canUpgrade: 1 } }),
    act('btnHow2Upgrade', '如何升级', 0, { ...LEVELLED, canUpgrade: 0, isLvMax: 0 }),
    act('btnSet', '佩戴', 232, { ...OWNED, isUsing: 0 }, 'primary'),
    act('btnUnset', '卸下', 232, { ...OWNED, isUsing: 1 }),
    act('btnHow2Get', '如何获得', 116, { isLocked: 1, canGo2Get: 0 }),
    act('btnGo2Get', '前往获得', 116, { isLocked: 1, canGo2Get: 1 }, 'primary'),
  ),
  iconButton('btnShare', 'share', '', { x: 1144, y: 24, show: { ...CHOSEN, ...OWNED } }),
  list('lstTitle', 'TitleSettingListItem', { y: 386, w: 1232, h: 208, axis: 'x', gap: 12, align: 'center' }),
  group(
    '',
    { x: 20, y: 16, show: { debug: 1 } },
    text('dbgTxt', '', { style: 'hint', w: 220, h: 84 }),
    input('dbgInput', '数量', { y: 212, w: 160, h: 52 }),
    button('dbgBtnAddMaterial', '加材料', { y: 276, w: 160, h: 52 }),
  ),
)

/**
 * isEmpty at 1 hides the content and shows the icon and words in its place. showContent and
 * hideContent act on the part named content, so the window's frame and tabs stay still meanwhile.
 * The two tabs of 160 fill the 320 of lstPage.
 */
const TitleSettingWindow = screen(
  {
    cut: { x: 640, y: 400 },
    controllers: yesOrNo('isEmpty', 'allowUpgrade', 'debug'),
    transitions: { show: fade(0, 1), hide: fade(1, 0), showContent: steps({ content: appear(0, 0.16) }), hideContent: steps({ content: vanish(0, 0.12) }) },
  },
  page(),
  ...screenHead('btnBack', 'title', '称号'),
  well({ x: 924, y: 18, w: 332, h: 64 }),
  list('lstPage', 'PageTab', { x: 930, y: 24, w: 320, h: 52, axis: 'x', gap: 0, scroll: false, rows: { tabCurrent: '全部称号', tabHistory: '历史称号' } }),
  use('content', 'TitleContent', { x: 24, y: 104, show: { isEmpty: 0 } }),
  icon('title', 96, 'off', { at: 'center', y: -42, alpha: 0.5, show: { isEmpty: 1 } }),
  text('', '还没有过期的称号', { color: 'dim', at: 'center', y: 43, w: 400, align: 'center', show: { isEmpty: 1 } }),
)

/** The code writes the present value with the letters from "A" on, which are drawn as digits too. */
const digits = [...'0123456789'].flatMap((digit, i) => [digit, 'ABCDEFGHIJ'[i]].map((char) => [char, digit]))

// Each digit enters the font twice, as itself and as a letter: H is drawn as 7, so BC/50 reads
// 12/50. The keys PageTab, TitleContent and TitleSettingListItem are the names the lists and the
// window use.
uiPackage('TitleSetting', {
  TitleSettingWindow,
  TitleContent,
  TitleSettingListItem,
  PageTab: bare(160, 52, { as: 'radio' }, ...topTabFace(160)),
  ExpFnt: font({ ...Object.fromEntries(digits), '/': '/' }, 20, theme.words.main),
})
