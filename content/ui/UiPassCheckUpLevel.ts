/*
 * Builds two full-screen messages, one for a new pass level and one for the unlocked paid pass.
 * Both come from `celebration`, which lays down a backdrop, the words and a medal, and takes what
 * differs as arguments. The finished windows are registered as one package on the last line.
 */
import type { Box, Part } from './kit/index'
import { area, brush, button, glow, icon, part, screen, steps, stone, text, theme, uiPackage, veil } from './kit/index'
import { appear, vanish } from './kit/results'

/** A medal below the words. `dark`: what lies behind them; `onMedal`: what lies on it. */
function celebration(details: Part, dark: Box, words: string, onMedal: Box[], ...more: Box[]): Box {
  // What comes in `more` stays outside 'uiCom', so its fading in and out doesn't touch the
  // buttons. The smaller stone leaves an even rim of 6 on the larger: (200 - 188) / 2, hence y 152
  // after 146.
  return screen(
    details,
    dark,
    area('bgCom', { at: 'fill' }),
    part(
      'uiCom',
      { at: 'center', y: -50, w: 800, h: 440, opaque: false, transitions: { t0: steps({ '': appear(0, 0.4) }), t1: steps({ '': vanish(0, 0.5) }) } },
      glow(560, { at: 'top', y: -30, alpha: 0.45, touch: false }),
      brush(words, 72, { at: 'top', touch: false }),
      stone(200, theme.brass[1], { at: 'top', y: 146 }),
      stone(188, theme.night[2], { at: 'top', y: 152 }),
      ...onMedal,
    ),
    ...more,
  )
}

/**
 * Shared by the buttons and the closing hint. Without an x it is centred.
 */
const foot = { at: 'center', y: 230, w: 220 } as const

/**
 * On page 1 of isGetC two buttons stand at -126 and 126, 32 apart. On page 0 the reward button is
 * gone and the other moves to the middle.
 */
const MainUI = celebration(
  { controllers: { isGetC: 2 } },
  // On the common backdrop, which alone is lighter.
  veil(...theme.veil),
  '通行证升级',
  [
    text('labelLevel', '', { style: 'title', size: 84, color: theme.lamp[1], at: 'top', y: 188, w: 180, align: 'center' }),
    text('', '当前等级', { style: 'heading', x: 310, y: 380, w: 124 }),
    text('labelUpLevel', '', { style: 'heading', x: 438, y: 380, w: 64 }),
  ],
  button('btnIknow', '我知道了', { ...foot, x: -126, looks: { isGetC: { 0: { x: 0 } } } }),
  button('btnGetReward', '领取奖励', { ...foot, x: 126, style: 'primary', show: { isGetC: 1 } }),
)

const PassCheckAdvMainUI = celebration(
  {},
  veil(...theme.veilReward),
  '进阶成功',
  [icon('pass', 120, theme.lamp[1], { at: 'top', y: 186 }), text('', '本赛季的进阶奖励已全部解锁', { style: 'heading', y: 380, w: 800, align: 'center' })],
  text('txtClose', '点击任意处继续', { style: 'hint', ...foot, align: 'center' }),
)

uiPackage('UiPassCheckUpLevel', { MainUI, PassCheckAdvMainUI })
