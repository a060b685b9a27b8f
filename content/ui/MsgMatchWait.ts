/*
 * Builds the waiting dialog of a queue, without a close button, showing time waited and time
 * expected side by side.
 */
import type { Box } from './kit/index'
import { dialog, stain, text, uiPackage } from './kit/index'

/**
 * Two clocks of 244 with 24 between them reach from 44 to 556, leaving 44 at the right.
 */
function clock(name: string, words: string, x: number, color: string): Box {
  return stain(
    { x, y: 184, w: 244, h: 112 },
    text('', words, { style: 'label', color: 'dim', y: 14, w: 244, align: 'center' }),
    text(name, '', { style: 'number', size: 36, color, y: 48, w: 244, align: 'center' }),
  )
}

const MsgMatchWait = dialog(
  '排队中',
  { w: 600, h: 344, icon: 'wait', close: false },
  text('', '镇上的对局都坐满了，请稍候片刻。', { x: 44, y: 126, w: 512, align: 'center' }),
  clock('waitTime', '已等待', 44, 'accent'),
  clock('wantTime', '预计等待', 312, 'main'),
)

uiPackage('MsgMatchWait', { MsgMatchWait })
