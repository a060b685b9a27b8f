/**
 * What flies past below the portraits. Code lets the lines cross a layer as wide as the screen and sets their fields side by side; the layer is shown
 * at half its size, so everything is drawn twice as large here.
 */
import { hudText } from '../kit/hud'
import type { Box, Part } from '../kit/index'
import { bare, button, face, steps, theme } from '../kit/index'
import { pillFace } from '../kit/surfaces'
import type { WordStyle } from '../kit/types'

const HEIGHT = 52

const field = (name: string, style: WordStyle = {}) => hudText(name, '', { size: 36, y: 0, ...style })
const answer = (title: string) => button('btnReply', title, { style: 'plain', w: 110, h: HEIGHT, size: 36, optional: true, show: { canReply: 1 } })

function notice(edge: keyof typeof EDGES, controllers: Part['controllers'], ...boxes: Box[]): Box {
  const ground = pillFace(`notice.${edge}`, HEIGHT, theme.night[1], EDGES[edge], 2 * theme.line.hair, 0.9, 0.8)
  return bare(240, HEIGHT, { controllers }, face(ground, { at: 'fill' }, undefined, undefined, 'bg'), ...boxes)
}

const EDGES = { chat: theme.night[5], news: theme.brass[1] }
/** Longer streaks have rarer colours. */
const STREAK_COLOURS = Object.fromEntries(theme.quality.slice(2).map((color, page) => [page, { color }]))

const reportButton = (from: number, to: number) =>
  steps({
    btnReport: [
      [0, { alpha: from, visible: true }],
      [0.12, { alpha: to, visible: to > 0 }],
    ],
  })

export const items = {
  BattleNoticeUI: bare(
    1280,
    120,
    { opaque: false, clip: true, transitions: { showReport: reportButton(0, 1), hideReport: reportButton(1, 0) } },
    // Code puts it below a line, where the layer ends; it is shown on the line.
    button('btnReport', '举报', { style: 'danger', w: 130, h: HEIGHT, size: 36, pivot: [0, 1, 1], hidden: true }),
  ),
  BattleNoticeItem: notice(
    'chat',
    { canReply: 2, ctrlProp: 2 },
    field('txtTitle', { optional: true }),
    field('txtProp', { show: { ctrlProp: 1 } }),
    field('txtDesc'),
    answer('回复'),
  ),
  BattleNoticeItemEx: notice('chat', { canReply: 2 }, field('txtTitle', { color: 'accent', optional: true }), field('txtDesc'), answer('回复')),
  BattleNoticeOpenCoffer: notice('news', { canReply: 2 }, field('txtTitle', { optional: true }), field('txtDesc', { color: 'accent' }), answer('回复')),
  BattleNoticeServerImgFontItem: notice('news', {}, field('txtDesc', { style: 'heading', size: 36, color: 'accent' })),
  AudienceTVRecommendNoticeItem: notice(
    'news',
    { canReply: 2, ctrlColor: 4 },
    field('txtRole', { color: 'dim' }),
    field('txtTitle', { optional: true }),
    field('txtDesc', { looks: { ctrlColor: STREAK_COLOURS } }),
    answer('喝彩'),
  ),
}
