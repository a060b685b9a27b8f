/*
 * Builds the mailbox, a list of rows with buttons that act on many mails at once, and the window
 * of a single mail. Row and window have controllers of their own, so a claimed mail has to be
 * marked in both, each with its own received.
 */
import { bare, button, dialog, icon, list, part, redDot, rule, stain, text, uiPackage } from './kit/index'
import { emptyNote } from './kit/social'

const ROW = { w: 800, h: 76 }

/**
 * The gift stands only while there is a bonus not yet received; received at 1 puts a note near its
 * place. Reading removes the dot and mutes the icon and the title.
 */
const MailListItem = bare(
  ROW.w,
  ROW.h,
  { as: 'button', on: 'paper', controllers: { bonus: 2, read: 2, received: 2 } },
  stain({ at: 'fill', show: { button: 'down' } }),
  icon('mail', 44, '#AB7F42', { at: 'left', x: 16, looks: { read: { 1: { alpha: 0.45 } } } }),
  redDot({ x: 46, y: 8, show: { read: 0 } }),
  text('title', '', { style: 'number', at: 'left', x: 84, w: 400, looks: { read: { 1: { color: '#7A6244' } } } }),
  icon('gift', 32, 'accent', { at: 'right', x: -216, show: { bonus: 1, received: 0 } }),
  text('', '已领取', { style: 'label', color: 'good', at: 'right', x: -196, show: { received: 1 } }),
  text('txtDate', '', { size: 20, color: 'dim', at: 'right', x: -16, w: 150, align: 'right' }),
  rule(ROW.w, { at: 'bottom-left', alpha: 0.3 }),
)

const MailListWindow = dialog(
  '邮件',
  { icon: 'mail', w: 880, h: 620, controllers: { empty: 2 } },
  list('mailList', 'MailListItem', { x: 40, y: 106, w: ROW.w, h: 5 * ROW.h, gap: 0, select: 'none' }),
  emptyNote('mail', '信箱里空空的', { at: 'center', show: { empty: 1 } }),
  button('btnReceiveAll', '一键领取', { style: 'primary', x: 40, y: 518, w: 200 }),
  button('btnDeleteReceived', '删除已读', { x: 250, y: 518, w: 200 }),
)

/** Of the common item cells. */
const CELL_SCALE = 0.85

/**
 * The buttons made here stand in one place, and btnC picks one: 0 for delete, 1 for claim, 2 for
 * the survey.
 */
const action = (name: string, title: string, style: 'primary' | 'danger', btnC: number) =>
  button(name, title, { style, x: 520, y: 456, w: 200, show: { btnC } })

/**
 * The list is laid out at 664 / 0.85, about 781, and scaled back to 664. Without a bonus the text
 * area grows from 204 to 340 and ends at 448, so the stain and the list, which begin at 328 and
 * 332, have to be hidden then.
 */
const MailDetailWindow = dialog(
  '',
  { icon: 'mail', w: 760, h: 560, controllers: { forever: 2, bonus: 2, received: 2, btnC: 3 } },
  // Six whole lines, or ten without attachments.
  part('contentBox', { x: 44, y: 108, w: 672, h: 204, scroll: 'y', looks: { bonus: { 0: { h: 340 } } } }, text('lblContent', '', { w: 640, grow: true })),
  stain({ x: 40, y: 328, w: 680, h: 116, show: { bonus: 1 } }),
  list('bonusList', 'commui/ItemBox', {
    axis: 'x',
    x: 48,
    y: 332,
    w: 664 / CELL_SCALE,
    h: 108 / CELL_SCALE,
    scale: CELL_SCALE,
    gap: 0,
    select: 'none',
    show: { bonus: 1 },
    looks: { received: { 1: { alpha: 0.5 } } },
  }),
  text('', '已领取', { style: 'heading', color: 'good', x: 600, y: 368, w: 104, align: 'right', show: { bonus: 1, received: 1 } }),
  text('txtValidDate', '有效期至 {date}', { size: 20, color: 'dim', x: 44, y: 472, w: 400, show: { forever: 0 } }),
  text('', '长期有效', { size: 20, color: 'dim', x: 44, y: 472, show: { forever: 1 } }),
  action('btnDelete', '删除', 'danger', 0),
  action('btnReceive', '领取', 'primary', 1),
  action('btnQues', '填写问卷', 'primary', 2),
)

uiPackage('Mail', { MailListItem, MailListWindow, MailDetailWindow })
