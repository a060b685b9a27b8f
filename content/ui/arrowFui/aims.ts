/** Each has a page for the aim as it is, and a red one for a finger on the cancel area or a target that is barred. */
import { BY_CENTRE, hudDisc } from '../kit/hud'
import type { Place } from '../kit/index'
import { bare, drawing, face, glow, holder, part, picture, theme } from '../kit/index'
import { disc, path } from '../kit/svg'

const COLORS = [theme.words.good, theme.state.down]
const PAGES = { opaque: false, touch: false, controllers: { c1: COLORS.length } }

/** An arrow that points up from its foot. Only the shaft is stretched. */
function arrowOf(w: number, h: number): ReturnType<typeof bare> {
  const side = w * 0.27
  const outline = `M${w / 2} 2L${w - 2} ${w * 0.7}H${w - side}V${h}H${side}V${w * 0.7}H2Z`
  const drawn = (line: string) => drawing(w, h, path(outline, line, { line, width: 2, alpha: 0.35 }), { slice: [0, w, 0, 4] })
  return bare(w, h, { ...PAGES, pivot: [0.5, 1, 1] }, ...COLORS.map((color, c1) => face(drawn(color), { at: 'fill', show: { c1 } })))
}

const area = (size: number, line: string, alpha: number) => drawing(size, size, disc(size / 2, size / 2, size / 2, line, { line, width: 2, alpha }))

const circle = bare(
  0,
  0,
  PAGES,
  ...['greenCom', 'redCom'].map((name, c1) => picture(name, area(400, COLORS[c1], 0.1), { ...BY_CENTRE, show: { c1 } })),
  part('smallComp', { ...PAGES, ...BY_CENTRE, w: 120, h: 120 }, ...COLORS.map((color, c1) => face(area(120, color, 0.35), { at: 'fill', show: { c1 } }))),
)

/** Each skin is shown in the middle of the range of directions that selects it. */
const skins = [90, 210, 330].flatMap((degrees, i) => {
  const [x, y] = [Math.cos, Math.sin].map((along) => Math.round(130 * along((degrees * Math.PI) / 180)))
  const around = (size: number): Place => ({ x: x - size / 2, y: y - size / 2 })
  return [
    glow(170, { ...around(170), show: { c1: i + 1 } }),
    hudDisc(84, 'night', around(84)),
    hudDisc(92, 'amber', { ...around(92), show: { c1: i + 1 } }),
    // The code shows the skins 50 high.
    holder(`box${i}`, 50, 50, { ...around(50), pivot: [0.5, 0.5], scale: 1.2 }),
  ]
})

/** The small one lies on the minimap, and shows about as far as the large one does on the ground. */
export const items = { arrow: arrowOf(72, 200), arrowSmall: arrowOf(16, 54), circle, skinStrip: bare(0, 0, { ...PAGES, controllers: { c1: 4 } }, ...skins) }
