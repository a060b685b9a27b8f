/** Sound and picture on the left, view and controls on the right. */
import type { Box, Place } from '../kit/index'
import { bare, button, drawing, face, icon, part, slider, stain, tabs, text, theme, toggle } from '../kit/index'
import { box, disc } from '../kit/svg'

export const PANEL = { w: 1032, h: 340 }
const PITCH = 68
/** Where the second column begins, and how far from its name a control stands. */
const RIGHT = 536
const CONTROL = 160
const COLUMN = PANEL.w - RIGHT

const at = (x: number, line: number, more: Place = {}): Place => ({ x, y: line * PITCH + 2, ...more })

const name = (words: string, place: Place) => text('', words, { style: 'heading', size: 24, ...place, w: words.length * 24 + 2, h: 64 })

/** A name, and behind it the button for its tip. It takes more touches than its mark covers; where a control follows closely, that one has them. */
function explained(words: string, tip: string, place: Place): Box[] {
  const mark = icon('help', 26, 'dim', { at: 'center' })
  return [name(words, place), button(tip, '', { ...place, x: place.x! + words.length * 24 - 10, style: 'bare', w: 80, h: 64, parts: [mark] })]
}

const switched = (words: string, control: string, place: Place) => [
  ...explained(words, `${control}Tips`, place),
  toggle(control, { ...place, x: place.x! + CONTROL }),
]

const volume = (words: string, control: string, level: string, line: number) => [
  name(words, at(0, line)),
  toggle(control, at(CONTROL, line)),
  slider(level, at(CONTROL + 88, line, { w: COLUMN - CONTROL - 88 })),
]

function preset(control: string, words: string, page: string, x: number): Box[] {
  const lit = drawing(84, 64, box(1, 3, 82, 58, 17, 'none', { line: theme.lamp[2], width: 3 }))
  return [
    button(control, words, { x: x - 8, y: 2, w: 88, h: 64, size: 22, drawn: { w: 72, h: 48 } }),
    face(lit, { x: x - 6, y: 2, touch: false, show: { cameraC: page } }),
  ]
}

const joystick = drawing(44, 44, disc(22, 22, 22, theme.night[3], { line: theme.brass[1], width: 2 }) + disc(22, 22, 9, theme.lamp[1]))
const skill = (x: number, y: number, r: number) => disc(x, y, r, theme.night[3], { line: theme.brass[1], width: 2 })
const skills = drawing(52, 44, skill(36, 28, 16) + skill(9, 34, 9) + skill(15, 12, 9) + disc(36, 28, 6, theme.lamp[1]))

/** The lower edge of a battle's screen. Code gives each side its width; the control stands at the inner end. */
const opCom = part(
  'opCom',
  { ...at(RIGHT, 3), w: COLUMN, h: 56, touch: false },
  stain({ at: 'fill' }),
  part('joystickCom', { x: 16, y: 6, w: 120, h: 44 }, face(joystick, { at: 'right', x: 10 })),
  part('skilCom', { x: COLUMN - 16, y: 6, w: 120, h: 44, pivot: [1, 0, 1] }, face(skills, { at: 'left', x: -10 })),
)

const wide = { w: COLUMN - CONTROL }

export const SettingCom = bare(
  PANEL.w,
  PANEL.h,
  { on: 'paper', controllers: { picCtrl: 3, btnOpC: 3, cameraC: ['empty', 'near', 'standard'], forceNet: ['no', 'offered'] } },
  ...volume('音效', 'btnMute', 'muteSlider', 0),
  ...volume('音乐', 'btnBgSound', 'bgSoundSlider', 1),
  ...switched('点赞音效', 'btnLikeSound', at(0, 2)),
  ...switched('网络加速', 'btnNetSet', at(264, 2, { show: { forceNet: 'offered' } })),
  ...switched('高帧率', 'btnFrame', at(0, 3)),
  ...switched('抗锯齿', 'btnAntiAlias', at(264, 3)),
  ...explained('画质', 'btnPicTips', at(0, 4)),
  tabs('picCtrl', { btnPic0: '流畅', btnPic1: '均衡', btnPic2: '精美' }, at(CONTROL, 4, wide)),

  name('视野距离', at(RIGHT, 0)),
  ...preset('btnNear', '近', 'near', RIGHT + CONTROL),
  slider('cameraSlider', at(RIGHT + CONTROL + 84, 0, { w: wide.w - 168 })),
  ...preset('btnStandard', '标准', 'standard', PANEL.w - 72),
  name('摇杆位置', at(RIGHT, 1)),
  slider('joystickSlider', at(RIGHT + CONTROL, 1, wide)),
  name('技能位置', at(RIGHT, 2)),
  slider('skillSlider', at(RIGHT + CONTROL, 2, wide)),
  opCom,
  ...explained('操作模式', 'btnOpTips', at(RIGHT, 4)),
  tabs('btnOpC', { btnOp0: '自由', btnOp1: '跟随', btnOp2: '固定' }, at(RIGHT + CONTROL, 4, wide)),
)
