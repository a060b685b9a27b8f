/*
 * Builds the screen on which a player reports a problem: the kinds of problem stand on the left of
 * one sheet, the free text and a way to get in touch on the right. Places inside the paper count
 * from its own corner, so the right column is derived from the sheet's width.
 */
import { button, check, group, input, list, page, paper, rule, screen, screenHead, text, uiPackage } from './kit/index'

const heading = (words: string, x: number, y: number) => text('', words, { style: 'heading', x, y })

const SHEET = { w: 1120, h: 592 }
/** Where the sheet's second column begins. */
const RIGHT = 320
/**
 * 1120 - 320 - 48 = 752, so the fields end 48 short of the sheet's right edge, the same margin as
 * the left column has.
 */
const COLUMN = SHEET.w - RIGHT - 48

const MainUI = screen(
  { controllers: { recordC: ['no', 'yes'] } },
  page(),
  ...screenHead('btnBack', 'service', '意见反馈'),
  button('btnThank', '鸣谢榜', { at: 'top-right', x: -24, y: 16, w: 180, icon: 'charm' }),
  paper(
    { at: 'top', y: 104, w: SHEET.w, h: SHEET.h },
    heading('遇到了什么问题？', 48, 36),
    list('lstOption', 'check', { x: 48, y: 84, w: 240, h: 368, gap: 0, select: 'none' }),
    heading('详细说说', RIGHT, 36),
    text('txtRecord', '', { size: 20, color: 'accent', x: RIGHT + 130, y: 40, w: COLUMN - 130, align: 'right', show: { recordC: 'yes' } }),
    input('txtDesc', '写下你的建议，或问题发生的经过（400 字以内）', { x: RIGHT, y: 88, w: COLUMN, h: 280, lines: 8, size: 22 }),
    group(
      'grpQQ',
      { x: RIGHT, y: 384, w: COLUMN, h: 64 },
      text('', '联系方式', { style: 'label', color: 'dim', at: 'left' }),
      input('txtQQ', 'QQ 号（选填）', { x: 100, w: COLUMN - 100, size: 22 }),
    ),
    rule(1024, { x: 48, y: 470 }),
    text('', '玩家交流群', { style: 'label', color: 'dim', x: 48, y: 510 }),
    text('labQun', '', { style: 'number', x: 164, y: 507, w: 170 }),
    button('btnQun', '复制', { x: 340, y: 492, w: 128 }),
    button('btnSubmit', '提交', { at: 'bottom-right', x: -48, y: -36, w: 240, style: 'primary' }),
  ),
)

// The key "check" is the name by which lstOption finds its row, so the two have to change
// together.
uiPackage('Feedback', { MainUI, check: check('', '问题类型', { w: 240, h: 60, on: 'paper' }) })
