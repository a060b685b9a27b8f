/** The frame of every dialog, what lies behind windows, and the plain dialogs of all screens. */

import { plate } from '../kit/hud'
import {
  area,
  bare,
  button,
  check,
  column,
  fade,
  glow,
  holder,
  icon,
  loader,
  markButton,
  page,
  panel,
  paper,
  part,
  pop,
  progress,
  rich,
  row,
  rule,
  screen,
  seal,
  sheetHead,
  slip,
  text,
  theme,
  use,
  veil,
} from '../kit/index'
import { textWidth } from '../kit/measure'

const wide = { '': 'width' } as const

/** Replaces the child "$windowFrame" of a window; the title strip also moves it. */
export const WindowFrame = bare(
  600,
  344,
  { as: 'label', on: 'paper', controllers: { showTitle: ['none', 'usual', 'centred'], showClose: ['no', 'yes'] } },
  paper({ at: 'fill' }),
  area('titleArea', { w: 600, h: 94, follow: wide }),
  rule(528, { x: 36, y: 94, follow: wide, show: { showTitle: ['usual', 'centred'] } }, 'titleBg'),
  part(
    'title',
    {
      as: 'label',
      x: 100,
      y: 32,
      w: 400,
      h: 44,
      opaque: false,
      follow: wide,
      looks: { showTitle: { centred: { x: 100 } } },
      show: { showTitle: ['usual', 'centred'] },
    },
    loader('titleLoader', { at: 'left', w: 400, h: 44, align: 'left' }),
    text('title', '', { style: 'dialog', at: 'left', w: 400, h: 44 }),
  ),
  text('$debugTxt', '', { style: 'hint', at: 'bottom-left', x: 24, y: -8, w: 300, hidden: true }),
  markButton('btnClose', 'close', { at: 'top-right', x: -18, y: 18, show: { showClose: 'yes' } }),
)

/** Dims what lies below a window and keeps touches from it. */
export const ModalLayer = bare(1280, 720, { transitions: { show: fade(0, 1), hide: fade(1, 0) } }, veil(theme.veil[0], theme.veil[1]))

/** Behind windows that are no sheet of paper. */
export const CommBg = bare(600, 400, {}, panel({ at: 'fill' }), text('txtDebug', '', { style: 'hint', x: 24, y: 16, w: 300, hidden: true }))
/** Behind full screens: the town, far away. */
export const CommPageBg = bare(1280, 720, {}, page(), text('txtDebug', '', { style: 'hint', x: 24, y: 696, w: 300, hidden: true }))
export const BlackBg = bare(1280, 720, {}, veil('#000000', 1))
/** Covers a battle while its results come and go. It is there at once, because the result before it ends with the same page. */
export const Bg = screen({ transitions: { show: fade(1, 1, 0.3), hide: fade(1, 0, 0.3) } }, page())

const opening = { transitions: { show: pop('in', 'uiCom'), hide: pop('out', 'uiCom') } }

const message = column(
  { name: 'message', live: true, x: 40, y: 98, gap: 0 },
  area('$contentPaddingTop', { w: 520, h: 24, touch: false }),
  rich('txtContent', '', { size: 26, w: 520, align: 'center', grow: true, follow: wide }),
  area('', { w: 520, h: 12, touch: false, show: { bottomTip: ['text', 'box'] } }),
  text('txtBottomTip', '', { size: 20, w: 520, align: 'center', color: 'dim', grow: true, follow: wide, show: { bottomTip: 'text' } }),
  // Wide enough for the longest words that the code writes there.
  check('selectedBox', '今日不再提示', { w: 46 + textWidth('禁止此人进入(5分钟)', 20), show: { bottomTip: 'box' } }),
  area('$contentPaddingBottom', { w: 520, h: 32, touch: false }),
)
const messageEnd = 98 + message.h
const withButtons = { btnType: ['sure', 'cancel', 'both'] }

/** Its height depends on the message and the buttons. */
export const AlertManager = screen(
  { opaque: false, ...opening },
  part(
    'uiCom',
    {
      at: 'center',
      w: 600,
      h: messageEnd + 104,
      on: 'paper',
      grow: 'h',
      pivot: [0.5, 0.5],
      controllers: { btnType: ['none', 'sure', 'cancel', 'both'], bottomTip: ['none', 'text', 'box'], showCloseC: ['no', 'yes'] },
    },
    use('winFrame', WindowFrame, { at: 'fill', pages: { showTitle: 'usual' } }),
    part('titleSeal', { x: 36, y: 30, w: 48, h: 48, opaque: false, touch: false, optional: true }, seal('info')),
    message,
    row(
      { name: 'buttons', live: true, at: 'top', y: messageEnd, gap: 32, follow: { '': 'center-center', message: 'top-bottom' }, show: withButtons },
      button('cancelBtn', '取消', { w: 220, show: { btnType: ['cancel', 'both'] } }),
      button('sureBtn', '确定', { w: 220, style: 'primary', show: { btnType: ['sure', 'both'] } }),
    ),
    area('', { y: messageEnd, w: 40, h: 16, touch: false, follow: { message: 'top-bottom' } }),
    area('', { y: messageEnd + 64, w: 40, h: 40, touch: false, follow: { message: 'top-bottom' }, show: withButtons }),
    markButton('btnClose', 'close', { at: 'top-right', x: -18, y: 18, show: { showCloseC: 'yes' } }),
  ),
)

/** Asks whether to go back into a running battle. */
export const ReconnectWindow = screen(
  { opaque: false, transitions: { show: pop('in', 'winComp'), hide: pop('out', 'winComp') } },
  part(
    'winComp',
    { at: 'center', w: 600, h: 344, on: 'paper', pivot: [0.5, 0.5] },
    use('winFrame', WindowFrame, { at: 'fill', title: '回到对局', pages: { showTitle: 'usual' } }),
    seal('enter', 48, { x: 36, y: 30 }),
    text('', '你还有一局没有结束，\n参赛者放弃可能会扣除信誉分。', { size: 26, at: 'top', y: 122, w: 520, align: 'center' }),
    row({ at: 'bottom', y: -40, gap: 32 }, button('btnClose', '放弃', { w: 220 }), button('sureBtn', '回到对局', { w: 220, style: 'primary' })),
  ),
)

/** Lies over everything while the connection is being restored. */
export const reConnetUI = screen(
  {},
  veil(theme.veil[0], theme.veil[1]),
  glow(260, { at: 'center', y: -30 }),
  icon('lamp', 84, undefined, { at: 'center', y: -30 }),
  text('', '灯火闪了一下，正在重新连接……', { style: 'heading', at: 'center', y: 56 }),
)

/** A legal text: the page's own view lies over "webCom". */
export const AgreementWindow = screen(
  {},
  veil(theme.veil[0], theme.veil[1]),
  paper(
    { at: 'center', w: 880, h: 600 },
    seal('agreement', 48, { x: 36, y: 30 }),
    text('labWebTitle', '', { style: 'dialog', x: 100, y: 32, w: 700 }),
    rule(808, { x: 36, y: 94 }),
    holder('webCom', 808, 380, { x: 36, y: 108 }),
    button('btnCloseWeb', '知道了', { at: 'bottom', y: -36, w: 220, style: 'primary' }),
  ),
)

/** A title and an explanation, beside what they belong to. */
export const CommTextTips = bare(
  420,
  160,
  { grow: 'h', on: 'paper' },
  slip({ at: 'fill' }),
  text('txtTitle', '', { style: 'heading', size: 24, x: 20, y: 16, w: 380 }),
  rich('txtDesc', '', { size: 20, color: 'dim', x: 20, y: 54, w: 380, grow: true }),
  area('', { y: 84, w: 20, h: 20, touch: false, follow: { txtDesc: 'top-bottom' } }),
)

/** What a decoration looks like: a frame, or words in its colour. */
const FrameSample = bare(112, 112, { opaque: false }, text('txtColor', '文字颜色', { style: 'label', at: 'center', w: 112, align: 'center' }))

const frameTimeoutWindow = screen(
  {
    opaque: false,
    transitions: { show: pop('in', 'winCom'), hide: pop('out', 'winCom') },
    controllers: { type: ['none', 'head', 'bubble', 'barrage', 'chat', 'flow', 'name', 'scroll'] },
  },
  part(
    'winCom',
    { at: 'center', w: 600, h: 420, on: 'paper', pivot: [0.5, 0.5] },
    use('winFrame', WindowFrame, { at: 'fill', pages: { showTitle: 'usual' } }),
    seal('time', 48, { x: 36, y: 30 }),
    panel({ x: 40, y: 124, w: 144, h: 144 }),
    icon('lamp', 84, undefined, { x: 70, y: 154, alpha: 0.15 }),
    loader('ldrIcon', { x: 56, y: 140, w: 112, h: 112, url: 'FrameSample' }),
    text('txtName', '', { style: 'heading', x: 212, y: 128, w: 348 }),
    text('', '已经到期。', { x: 212, y: 172, w: 348 }),
    text('txtFrom', '获得途径：{from}', { size: 20, color: 'dim', x: 212, y: 214, w: 348, h: 64 }),
    button('btnOK', '知道了', { at: 'bottom', y: -40, w: 220, style: 'primary' }),
  ),
)

/** While a battle catches up with the server. It is shown in the middle of the screen, but the plate stands at the top, below the notices and a running announcement: the hero stays free. */
export const SyncGameTips = bare(
  344,
  720,
  { opaque: false, touch: false },
  plate(
    { y: 140, w: 244, h: 30 },
    icon('wait', 20, 'accent', { at: 'left', x: 10 }),
    text('', '正在追上对局的进度……', { style: 'label', size: 18, at: 'left', x: 36, w: 204 }),
  ),
)

/** Records speech, which is sent as text. */
export const SpeechToText = bare(
  600,
  344,
  { on: 'paper', controllers: { c1: ['start', 'recording', 'recognising', 'result', 'failed'] }, transitions: { show: pop('in'), hide: pop('out') } },
  paper({ at: 'fill' }),
  ...sheetHead('voice', '语音输入', 600),
  progress('progress', { x: 60, y: 140, w: 400, h: 20, show: { c1: 'recording' } }),
  text('labSecond', '', { style: 'number', x: 476, y: 134, w: 80, show: { c1: 'recording' } }),
  text('', '说完了就点“完成”。', { at: 'top', y: 178, color: 'dim', show: { c1: 'recording' } }),
  text('', '正在辨认……', { size: 26, at: 'top', y: 150, show: { c1: 'recognising' } }),
  text('labText', '', { size: 26, x: 40, y: 150, w: 520, h: 80, align: 'center', show: { c1: 'result' } }),
  text('', '没有听清，再说一次吧。', { size: 26, at: 'top', y: 150, show: { c1: 'failed' } }),
  button('btnCancel', '取消', { at: 'bottom', x: -126, y: -40, w: 220 }),
  button('btnComplete', '完成', { at: 'bottom', x: 126, y: -40, w: 220, style: 'primary', show: { c1: ['start', 'recording'] } }),
  button('btnSend', '发送', { at: 'bottom', x: 126, y: -40, w: 220, style: 'primary', show: { c1: ['recognising', 'result', 'failed'] } }),
)

export const windows = {
  ModalLayer,
  WindowFrame,
  CommBg,
  CommPageBg,
  BlackBg,
  Bg,
  AlertManager,
  ReconnectWindow,
  reConnetUI,
  AgreementWindow,
  CommTextTips,
  FrameSample,
  frameTimeoutWindow,
  SyncGameTips,
  SpeechToText,
}
