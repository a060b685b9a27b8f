/** The positions in rows, columns and grids are calculated by the build: their members become direct children of the part around them. */
import type { Area, Piece, Rules, Sheet } from './Sheet'
import { placeBox } from './Sheet'
import type { Box, Flow, Ground, Place } from './types'

interface Slot {
  x: number
  y: number
  w: number
  h: number
}

/** A row, grid or unnamed group is no object, so its conditions are applied to each member. */
function rulesForMembers(sheet: Sheet, place: Place, area: Area): Rules {
  if (place.scale !== undefined || place.turn || place.looks) sheet.fail('only parts and named groups can be scaled, turned or changed by pages')
  return {
    show: [...(area.rules.show ?? []), ...sheet.shownOn(place)],
    hidden: place.hidden || area.rules.hidden,
    alpha: (place.alpha ?? 1) * (area.rules.alpha ?? 1),
    group: area.rules.group,
    isLoose: area.rules.isLoose,
  }
}

function flow(place: Flow, size: Box, slots: Slot[], boxes: readonly Box[], set?: Record<string, unknown>): Piece {
  return {
    ...size,
    place,
    write(sheet, area) {
      const spot = placeBox(place, size, area)
      const grouped = place.name !== undefined || place.live
      const name = place.name ?? (place.live ? sheet.groupName() : '')
      const rules = grouped ? { group: name } : rulesForMembers(sheet, place, area)
      boxes.forEach((box, i) => {
        const slot = slots[i]
        sheet.write([box], { ...slot, x: spot.x + slot.x, y: spot.y + slot.y, anchor: spot.anchor, flush: spot.flush, cut: spot.cut, slot: true, rules })
      })
      if (grouped) sheet.add(place, size, area, { is: 'group', name, set: place.live ? set : undefined })
    },
  }
}

const SHARE = { start: 0, center: 0.5, end: 1 }

function line(axis: 'row' | 'column', place: Flow, boxes: readonly Box[]): Box {
  const { gap = 16, pad = 0, align = 'center' } = place
  const [along, across] = axis === 'row' ? (['w', 'h'] as const) : (['h', 'w'] as const)
  const total = boxes.reduce((sum, box) => sum + box[along], 0) + gap * Math.max(0, boxes.length - 1)
  const widest = Math.max(0, ...boxes.map((box) => box[across]))
  const size = { w: 0, h: 0, [along]: place[along] ?? total + 2 * pad, [across]: place[across] ?? widest + 2 * pad }
  let next = pad
  const slots = boxes.map((box) => {
    const start = next
    next += box[along] + gap
    const side = pad + (size[across] - 2 * pad - box[across]) * SHARE[align]
    return axis === 'row' ? { x: start, y: side, w: box.w, h: box.h } : { x: side, y: start, w: box.w, h: box.h }
  })
  return flow(place, size, slots, boxes, { layout: axis, [axis === 'row' ? 'columnGap' : 'lineGap']: gap, skipHidden: true })
}

export function row(place: Flow, ...boxes: Box[]): Box {
  return line('row', place, boxes)
}

export function column(place: Flow, ...boxes: Box[]): Box {
  return line('column', place, boxes)
}

/** Cells are as large as the largest box. */
export function grid(place: Flow & { columns: number }, ...boxes: Box[]): Box {
  const { gap = 16, pad = 0, columns } = place
  const w = Math.max(0, ...boxes.map((box) => box.w))
  const h = Math.max(0, ...boxes.map((box) => box.h))
  const lines = Math.ceil(boxes.length / columns)
  const slots = boxes.map((box, i) => ({
    x: pad + (i % columns) * (w + gap) + (w - box.w) / 2,
    y: pad + Math.floor(i / columns) * (h + gap) + (h - box.h) / 2,
    w: box.w,
    h: box.h,
  }))
  const size = { w: place.w ?? 2 * pad + columns * (w + gap) - gap, h: place.h ?? 2 * pad + lines * (h + gap) - gap }
  return flow(place, size, slots, boxes)
}

/** Room between members. */
export function space(w: number, h: number): Box {
  return { w, h, place: {}, write() {} } as Piece
}

/** Members placed freely, shown and moved together. Without a name it is no object, and only hands its conditions down. */
export function group(name: string, place: Place, ...boxes: Box[]): Box {
  const ends = (boxes as Piece[]).map((box) => [(box.place.x ?? 0) + box.w, (box.place.y ?? 0) + box.h])
  const size = { w: place.w ?? Math.max(0, ...ends.map(([x]) => x)), h: place.h ?? Math.max(0, ...ends.map(([, y]) => y)) }
  return {
    ...size,
    place,
    write(sheet: Sheet, area: Area) {
      const spot = placeBox(place, size, area)
      const rules = name ? { group: name, isLoose: true as const } : rulesForMembers(sheet, place, area)
      // Of a group at the side of the screen only those members touch the side that lie there themselves.
      for (const box of boxes as Piece[]) sheet.write([box], { ...spot, flush: spot.flush && !box.place.x, rules })
      if (name) sheet.add(spot.cut ? { ...place, follow: {} } : place, size, area, { is: 'group', name })
    },
  } as Piece
}

/** A surface with boxes on it; both become children of the part around them. */
export function surface(
  place: Place,
  pad: number,
  boxes: readonly Box[],
  ground: Ground,
  draw: (sheet: Sheet, place: Place, size: Box, area: Area) => void,
): Box {
  const ends = (boxes as Piece[]).map((box) => [(box.place.x ?? 0) + box.w, (box.place.y ?? 0) + box.h])
  const size = { w: place.w ?? Math.max(0, ...ends.map(([x]) => x)) + 2 * pad, h: place.h ?? Math.max(0, ...ends.map(([, y]) => y)) + 2 * pad }
  return {
    ...size,
    place,
    write(sheet: Sheet, area: Area) {
      draw(sheet, place, size, area)
      const spot = placeBox(place, size, area)
      const free = spot.anchor === 'fill' && area.anchor === 'own'
      sheet.onGround(ground, () =>
        sheet.write(boxes, { ...spot, ...(free && { anchor: 'own', cut: area.cut }), rules: rulesForMembers(sheet, { ...place, looks: undefined }, area) }),
      )
    },
  } as Piece
}
