/*
 * Builds the login screen with its consent row, server choice and start button, along with its
 * background and two dialogs for a notice and the age rating. AgreeUI loads the background by the
 * registered name LoginBg. Over the buttons lies com, a layer that shows the server's state, the
 * loading button and a ring around the tick box. Its controllers are separate from those of the
 * screen.
 */
import { skinLooks } from '#content/skinLooks'
import {
  bare,
  button,
  check,
  column,
  dialog,
  figure,
  glow,
  iconButton,
  loader,
  logo,
  panel,
  part,
  pill,
  pulse,
  ring,
  row,
  screen,
  slip,
  steps,
  stone,
  text,
  theme,
  uiPackage,
  use,
} from './kit/index'

/**
 * The words get a text part of their own, so that they appear as a centred label in the accent
 * colour.
 */
const terms = (name: string, title: string) =>
  button(name, title, { style: 'link', parts: [text('title', title, { style: 'label', color: 'accent', at: 'center' })] })

/**
 * Built before com, which reads the width of this row to find the tick box. Longer titles
 * therefore move the ring along with the box.
 */
const consent = row(
  { at: 'bottom', y: -8, gap: 0 },
  check('btnCheck', '我已阅读并同意'),
  terms('btnProtocol', '《用户协议》'),
  terms('btnPrivacy', '《隐私政策》'),
  terms('btnPrivacy2', '《儿童隐私政策》'),
)

/**
 * Shared by the start button and the loading button in com, so that one covers the other exactly.
 * Change the place here and not in either button.
 */
const start = { at: 'bottom', y: -76, w: 300, h: 88, style: 'primary' } as const

/** Covers the whole screen, so that its hint has room around the tick box. Touches go through it. */
const com = part(
  'com',
  {
    at: 'fill',
    w: 1280,
    h: 720,
    opaque: false,
    controllers: { login: ['out', 'in'], loading: ['no', 'yes'], server: ['web', 'native'], full: ['no', 'yes'], isIOS: ['no', 'yes'] },
  },
  button('', '正在点灯…', { ...start, touch: false, show: { loading: 'yes' } }),
  part('gouAniCom', { at: 'bottom', x: 18 - consent.w / 2, y: -11, w: 58, h: 58, touch: false, transitions: { t0: pulse() } }, ring(58)),
  pill(
    { at: 'bottom-left', x: 24, y: -52, w: 232, h: 56, show: { login: 'in' } },
    stone(16, theme.state.online, { at: 'left', x: 24, show: { full: 'no' } }),
    stone(16, theme.state.down, { at: 'left', x: 24, show: { full: 'yes' } }),
    text('', '网页大区', { at: 'left', x: 52, show: { server: 'web' } }),
    text('', '手机大区', { at: 'left', x: 52, show: { server: 'native' } }),
    text('', '流畅', { at: 'left', x: 156, color: 'good', show: { full: 'no' } }),
    text('', '繁忙', { at: 'left', x: 156, color: 'danger', show: { full: 'yes' } }),
  ),
)

/**
 * The words 进入游戏 belong to the logged in state, and the page out replaces them with 登录. On the
 * page choose of selectPlatform two server buttons take the place of the start button. com has a
 * login controller too, and the pill with the server's state depends on that one, so setting login
 * here doesn't show it.
 */
const AgreeUI = screen(
  { controllers: { login: ['out', 'in'], selectPlatform: ['start', 'choose'], showNoticeC: ['no', 'yes'] } },
  loader('bgLoader', { at: 'fill', url: 'LoginBg', fit: 'stretch' }),
  // The button is pressed twice, to log in and to enter, and its words change in between.
  button('comClick', '进入游戏', { ...start, show: { selectPlatform: 'start' }, looks: { login: { out: { text: '登录' } } } }),
  row(
    { at: 'bottom', y: -84, gap: 24, show: { selectPlatform: 'choose' } },
    button('btnAndroid', '安卓服务器', { w: 240, style: 'primary' }),
    button('btnIOS', '苹果服务器', { w: 240 }),
  ),
  consent,
  com,
  button('btnAge', '', { at: 'top-left', x: 24, y: 24, style: 'bare', w: 72, h: 84, parts: [ageMark()] }),
  column(
    { at: 'top-right', x: -24, y: 38, gap: 8 },
    iconButton('btnChgAccount', 'refresh', '切换账号'),
    iconButton('btnBroadcast', 'news', '公告', { show: { showNoticeC: 'yes' } }),
  ),
  part(
    'performanceTips',
    { at: 'top', y: 24, w: 520, h: 56, hidden: true, touch: false },
    panel({ at: 'fill' }, text('', '设备内存较低，建议关闭其他应用', { at: 'center' })),
  ),
  text('labUid', '', { style: 'hint', at: 'bottom-left', x: 24, y: -12, w: 360, outline: true }),
  text('labVer', '', { style: 'hint', at: 'bottom-right', x: -24, y: -12, w: 240, align: 'right', outline: true }),
)

/**
 * Must stay a function declaration. AgreeUI calls it further up while the module loads, which
 * works because declarations are hoisted; a const arrow function in this place would throw.
 */
function ageMark() {
  return slip(
    { w: 72, h: 84 },
    text('', '12+', { style: 'heading', color: 'accent', at: 'top', y: 8, w: 60, align: 'center' }),
    text('', '适龄', { style: 'label', size: 18, color: 'dim', at: 'bottom', y: -8 }),
  )
}

/** From right to left, because each carries a light that hangs in front of the neighbour on the right. */
const five = [
  figure(skinLooks[10501], 0.7, { at: 'top', x: 306, y: 524 }),
  figure(skinLooks[10201], 0.7, { at: 'top', x: 146, y: 533 }),
  figure(skinLooks[10101], 0.82, { at: 'top', x: -14, y: 538 }),
  figure(skinLooks[10401], 0.7, { at: 'top', x: -174, y: 533 }),
  figure(skinLooks[10301], 0.7, { at: 'top', x: -334, y: 524 }),
]

/**
 * The startAni transition finds the figures by the part name cast and fades them in over 0.8
 * seconds together with the glow behind them. Town and logo are outside that part and show at
 * once.
 */
const LoginBg = bare(
  1280,
  720,
  {
    transitions: {
      startAni: steps({
        cast: [
          [0, { alpha: 0 }],
          [0.8, { alpha: 1 }],
        ],
      }),
    },
  },
  // The town that was there while the game was loading.
  use('', 'MainLoading/Town', { at: 'fill' }),
  // Stands on the lower edge like the scenery, so that a taller screen only shows more sky.
  part('', { at: 'bottom', w: 1280, h: 720 }, logo({ at: 'top', x: 12, y: 112 })),
  part('cast', { at: 'bottom', w: 1280, h: 720 }, glow(660, { at: 'top', y: 466, h: 158, alpha: 0.4 }), ...five),
)

/**
 * The text grows with its words inside a part of fixed height, which scrolls. At 660 it is 20
 * narrower than that part. The part ends at 118 + 206 = 324, so 116 units remain below for the
 * tick box and the button.
 */
const NoticeUI = dialog(
  '公告',
  { icon: 'news', close: false, w: 760, h: 440 },
  part('', { x: 40, y: 118, w: 680, h: 206, scroll: 'y' }, text('labText', '', { w: 660, grow: true })),
  check('btnCheck', '今日不再提示', { at: 'bottom-left', x: 40, y: -40 }),
  button('btnClose', '知道了', { at: 'bottom-right', x: -40, y: -40, w: 220, style: 'primary' }),
)

/**
 * Built like the notice but 40 lower in height, and the scrolling part shrinks by the same 40, so
 * the space for the button is again 116.
 */
const AgeUI = dialog(
  '适龄提示',
  { icon: 'info', close: false, w: 760, h: 400 },
  part('', { x: 40, y: 118, w: 680, h: 166, scroll: 'y' }, text('labText', '', { w: 660, grow: true })),
  button('btnOK', '知道了', { at: 'bottom', y: -40, w: 220, style: 'primary' }),
)

uiPackage('Agreement', { AgreeUI, LoginBg, NoticeUI, AgeUI })
