/** What the screens about roles share. */
import type { Box, Place } from './index'
import { face, glow, holder, icon, numberFont, part, pill, tabs, text, theme, well } from './index'
import { panelFace, tagFace } from './surfaces'

/** The item "LevelFnt" of a package. Code writes a level as "l12", and this font shows the "l" as "Lv.". */
export const levelFont = () => numberFont({ l: 'Lv.' }, 22, theme.words.main, theme.night[0])

/** In the "LevelFnt" of the package `pkg`. */
export function levelText(pkg: string, name: string, style: Parameters<typeof text>[2]): Box {
  return text(name, '', { font: `ui://${pkg}/LevelFnt`, size: 22, color: '#FFFFFF', h: 30, ...style })
}

/** For `RoleFigure`: the feet stand on `x`, `y` from the anchor. */
export function figureHolder(name: string, scale: number, place: Place): Box {
  return holder(name, 200, 270, { ...place, scale, pivot: [0.5, 1, 1], touch: false })
}

/** For a `RoleFigure` that stands at the holder's origin. */
export function figureSpot(name: string, scale: number, place: Place): Box {
  return holder(name, 1, 1, { ...place, scale, pivot: [0, 0, 1], touch: false })
}

/** A bonus that a skin gives; code writes the amount into its title. */
export function skinBonus(name: string, place: Place): Box {
  const style = { style: 'label', color: 'good', at: 'left' } as const
  const words = [icon('fast', 24, 'good', { at: 'left', x: 12 }), text('', '速度', { ...style, x: 44 }), text('title', '', { ...style, x: 88, w: 44 })]
  return part(name, { ...place, w: 140, h: 40, as: 'label', touch: false }, pill({ w: 140, h: 40 }, ...words))
}

/** A tag whose title is a number of days. */
export function daysLabel(name: string, place: Place): Box {
  const style = { style: 'label', size: 18, color: theme.inkOnLamp, at: 'left' } as const
  const words = [text('', '剩', { ...style, x: 8 }), text('title', '', { ...style, x: 26, w: 34, align: 'center' }), text('', '天', { ...style, x: 60 })]
  return part(name, { ...place, w: 86, h: 28, as: 'label', touch: false }, face(tagFace('time'), { at: 'fill' }), ...words)
}

/** Both camps and each of them, on the pages 0 to 2 of a controller. */
export function campTabs(controller: string, place: Place): Box {
  return tabs(controller, { tabAll: '全部', tabHuman: '五行者', tabGhost: '审判者' }, place)
}

/** The ground of a card that holds a role, or none; the card has the controllers "empty" and "roleType". */
export function roleCardGround(w: number): Box[] {
  const light = (roleType: number[], color: string) => glow(w, { y: 40, alpha: 0.3, show: { empty: 0, roleType } }, color)
  return [
    face(panelFace(400), { at: 'fill', show: { empty: 0 } }),
    light([0, 1], theme.camp.human),
    light([2], theme.camp.ghost),
    well({ at: 'fill', show: { empty: 1 } }),
    icon('role', 64, theme.night[4], { at: 'center', show: { empty: 1 } }),
  ]
}
