/** What flies past below the portraits. The code lets lines cross a layer as wide as the screen; ours is shown at half its size, so all is drawn twice as large. */
import { hudText } from '../kit/hud'
import type { Box, Part } from '../kit/index'
import { bare, button, picture, row, steps, theme } from '../kit/index'
import { pillFace } from '../kit/surfaces'
import type { WordStyle } from '../kit/types'

const HEIGHT = 52
const PADDING = 18

const field = (name: string, style: WordStyle = {}) => hudText(name, '', { size: 36, y: 0, ...style })
/** The sender's element, once everybody may know it. */
const element = () => field('txtProp', { show: { ctrlProp: 1 } })
const answer = (title: string) => button('btnReply', title, { style: 'plain', w: 110, h: HEIGHT, size: 36, optional: true, show: { canReply: 1 } })

/** As wide as its words. */
function notice(edge: keyof typeof EDGES, controllers: Part['controllers'], words: Box[], ...answers: Box[]): Box {
  const ground = pillFace(`notice.${edge}`, HEIGHT, theme.night[1], EDGES[edge], 2 * theme.line.hair, 0.9, 0.8)
  const fields = row({ name: 'fields', live: true, x: PADDING, h: HEIGHT, gap: 6 }, row({ live: true, h: HEIGHT, gap: 0 }, ...words), ...answers)
  return bare(
    fields.w + 2 * PADDING,
    HEIGHT,
    { controllers: { canReply: 2, ctrlProp: 2, ...controllers }, grow: 'w' },
    picture('bg', ground, { w: fields.w + 2 * PADDING, h: HEIGHT, follow: { fields: 'width' } }),
    fields,
  )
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
  // Room for four lines, one below the other: so many players may write in the same moment. Announcements stand below it.
  BattleNoticeUI: bare(
    1280,
    240,
    { opaque: false, clip: true, transitions: { showReport: reportButton(0, 1), hideReport: reportButton(1, 0) } },
    // Code puts it below a line, where the layer ends; it is shown on the line.
    button('btnReport', '举报', { style: 'danger', w: 130, h: HEIGHT, size: 36, pivot: [0, 1, 1], hidden: true }),
  ),
  BattleNoticeItem: notice('chat', {}, [field('txtTitle', { optional: true }), element(), field('txtDesc')], answer('回复')),
  BattleNoticeItemEx: notice(
    'chat',
    {},
    [row({ live: true, h: HEIGHT, gap: 10 }, field('txtTitle', { optional: true }), element(), field('txtDesc'))],
    answer('回复'),
  ),
  BattleNoticeOpenCoffer: notice('news', {}, [field('txtTitle', { optional: true }), element(), field('txtDesc', { color: 'accent' })], answer('回复')),
  BattleNoticeServerImgFontItem: notice('news', {}, [element(), field('txtDesc', { style: 'heading', size: 36, color: 'accent' })]),
  AudienceTVRecommendNoticeItem: notice(
    'news',
    { ctrlColor: 4 },
    [field('txtRole', { color: 'dim' }), field('txtTitle', { optional: true }), element(), field('txtDesc', { looks: { ctrlColor: STREAK_COLOURS } })],
    answer('喝彩'),
  ),
}
