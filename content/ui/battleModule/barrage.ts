/** What flies across the screen. Code sets the fields of a notice side by side and gives it their width. */
import { hudText } from '../kit/hud'
import type { Box, Part } from '../kit/index'
import { bare, button, face, steps, theme } from '../kit/index'
import { pillFace } from '../kit/surfaces'
import type { WordStyle } from '../kit/types'

const HEIGHT = 44

const field = (name: string, style: WordStyle = {}) => hudText(name, '', { size: 22, y: 6, ...style })
const answer = (title: string) => button('btnReply', title, { style: 'primary', y: 4, w: 96, h: 36, size: 20, optional: true, show: { canReply: 1 } })

function notice(edge: keyof typeof EDGES, controllers: Part['controllers'], ...boxes: Box[]): Box {
  const ground = pillFace(`notice.${edge}`, HEIGHT, theme.night[1], EDGES[edge], theme.line.hair, 0.66, 0.8)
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
    180,
    { opaque: false, transitions: { showReport: reportButton(0, 1), hideReport: reportButton(1, 0) } },
    button('btnReport', '举报', { style: 'danger', w: 112, h: 48, hidden: true }),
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
  BattleNoticeServerImgFontItem: notice('news', {}, field('txtDesc', { style: 'heading', color: 'accent' })),
  AudienceTVRecommendNoticeItem: notice(
    'news',
    { canReply: 2, ctrlColor: 4 },
    field('txtRole', { color: 'dim' }),
    field('txtTitle', { optional: true }),
    field('txtDesc', { looks: { ctrlColor: STREAK_COLOURS } }),
    answer('喝彩'),
  ),
}
