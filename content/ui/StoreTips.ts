/*
 * Declares a dialog that lists two ways of getting 精粹, each a row with its own button.
 */
import { button, dialog, icon, stain, text, uiPackage } from './kit/index'

const source = (name: string, y: number, sign: string, title: string, words: string) =>
  stain(
    { x: 40, y, w: 600, h: 104 },
    icon(sign, 48, 'accent', { at: 'left', x: 24 }),
    text('', title, { style: 'heading', x: 92, y: 16 }),
    text('', words, { size: 20, color: 'dim', x: 92, y: 56 }),
    button(name, '前往', { at: 'right', x: -20, w: 140 }),
  )

/**
 * The rows are 104 high and start at 118 and 238, so 16 lies between them.
 */
const GetJingcuiTip = dialog(
  '获取精粹',
  { w: 680, h: 384, icon: 'jingcui' },
  source('btnGo1', 118, 'task', '每日任务', '完成任务，攒活跃度换奖励'),
  source('btnGo2', 238, 'signIn', '周卡与月卡', '开通后每天都能领取'),
)

uiPackage('StoreTips', { GetJingcuiTip })
