/*
 * Declares a screen of thanks with a column of phases on the left and a list of comments on the
 * right. A comment row takes its height from its words: the reply follows the comment's bottom
 * edge, an empty strip follows the reply, and the row grows around them. An invisible area 140
 * high keeps short rows from shrinking below that.
 */
import { area, bare, button, face, holder, icon, list, page, pageFont, pop, screen, screenHead, text, theme, tile, uiPackage } from './kit/index'
import { buttonFace, rowFace, slipFace } from './kit/surfaces'

const ROW = 1036

const comment = text('labComment', '', { size: 24, x: 132, y: 20, w: 660, grow: true })
/**
 * The comment starts at 20, so 24 leaves 4 between its bottom and the reply.
 */
const replyAt = 24 + comment.h
/**
 * Without the follow rule a comment of several lines would run over the reply, since replyAt is
 * worked out from the height before any words are set.
 */
const reply = text('labReply', '', { size: 20, color: 'accent', x: 132, y: replyAt, w: 660, grow: true, follow: { labComment: 'top-bottom' } })

/** As high as its words. */
const item = bare(
  ROW,
  140,
  { grow: 'h' },
  face(rowFace(140), { at: 'fill' }),
  area('', { w: 1, h: 140, touch: false }),
  holder('comHead', 84, 84, { x: 24, y: 24 }),
  comment,
  reply,
  area('', { x: 132, y: replyAt + reply.h, w: 660, h: 20, touch: false, follow: { labReply: 'top-bottom' } }),
  tile(
    'btnZan',
    { at: 'right', x: -24, w: 176, h: 64, transitions: { t0: pop('in') } },
    face(buttonFace('plain', 64), { at: 'fill', show: { button: ['up', 'down'] } }),
    icon('like', 28, 'main', { at: 'left', x: 16, looks: { button: { disabled: { color: 'accent' } } } }),
    text('title', '', { style: 'label', at: 'left', x: 52, w: 112, align: 'center' }),
  ),
)

/**
 * An unselected phase has no face, just dim words; selecting it brings the slip and dark ink.
 */
const phase = bare(
  180,
  72,
  { as: 'radio' },
  face(slipFace(72), { at: 'fill', show: { button: 'selected' } }),
  text('title', '', { style: 'heading', color: 'dim', at: 'left', x: 28, w: 140, looks: { button: { selected: { color: theme.ink[0] } } } }),
)

const MainUI = screen(
  { cut: { x: 800, y: 400 } },
  page(),
  ...screenHead('btnBack', 'charm', '鸣谢榜'),
  text('', '这些改动，都来自灯客们的建议', { color: 'dim', x: 300, y: 34 }),
  button('btnRefresh', '刷新', { at: 'top-right', x: -220, y: 16, w: 128 }),
  button('btnFeedback', '我有建议', { style: 'primary', at: 'top-right', x: -24, y: 16, w: 180 }),
  list('lstPhase', 'phase', { x: 24, y: 104, w: 180, h: 592, gap: 12 }),
  list('lstItem', 'item', { x: 220, y: 104, w: ROW, h: 592, select: 'none' }),
)

uiPackage('Thanks', { MainUI, item, phase, phase_fnt_1: pageFont('Noto Sans SC'), phase_fnt_2: pageFont('Noto Serif SC') })
