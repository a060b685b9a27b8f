/** For testers: the role's numbers, and the panel that tunes the light. It keeps to the left, so that the hero stays in view. */
import { hudText, plate } from '../kit/hud'
import { bare, button, check, input, markButton, text, use } from '../kit/index'

const BattleDebugUI = bare(300, 160, { opaque: false }, hudText('title', '', { w: 300, h: 160 }))

/**
 * The input ends at 336 and the button starts at 344, 420 less its own 76.
 */
const DebugInputItem = bare(
  420,
  44,
  { as: 'label' },
  text('title', '', { style: 'hint', at: 'left', w: 170 }),
  input('inputTxt', '', { x: 176, w: 160, h: 44, size: 20 }),
  button('btn', '应用', { at: 'right', w: 76, h: 44, size: 20 }),
)

/**
 * Each key becomes the name of a row's child and each value its title; the order here is the order
 * on the panel. The thirteenth row starts at 82 + 48 * 12 = 658 and ends at 702 of 720, so another
 * one needs a taller panel.
 */
const ROWS = {
  viewRange: '视野角度',
  viewIntensity: '视野亮度',
  viewColor: '视野颜色',
  viewDist: '视野光距离',
  fanRange: '扇形范围',
  fanOffset: '扇形偏移',
  centerRange: '中心范围',
  centerIntensity: '中心亮度',
  centerPointLightRange: '中心光范围',
  centerLightLimit: '中心亮度上限',
  centerColor: '中心颜色',
  envColor: '环境颜色',
  darkColor: '阴影颜色',
}
/**
 * Spaced 120 apart, from x 20 to 260; the keys are the names of the check boxes.
 */
const TOGGLES = { btnDebugLine: '障碍', btnJamFrame: '卡帧', btnRecordPath: '路径' }

const ViewLightPanel = bare(
  460,
  720,
  {},
  plate({ at: 'fill' }),
  ...Object.entries(TOGGLES).map(([name, title], i) => check(name, title, { x: 20 + 120 * i, y: 10 })),
  markButton('exitBtn', 'close', { at: 'top-right', x: -6, y: 4 }),
  ...Object.entries(ROWS).map(([name, title], i) => use(name, DebugInputItem, { x: 20, y: 82 + 48 * i, title })),
)

export const items = { BattleDebugUI, DebugInputItem, ViewLightPanel }
