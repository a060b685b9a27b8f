/** The places of the lobby's icons. Each function takes the visible icons of its area in order, and leaves out those for which there is no room. */

export interface Spot<Icon> {
  icon: Icon
  x: number
  y: number
}

interface BlockIcon {
  width: number
  height: number
  subIndex: number
}

/** Distance between two icons, in the column and in the row. */
export const PITCH = 85
const MAX_ICONS = 5
const GAP = 10
/** The rows of the right block from the top: their `subIndex`, and how many icons they hold. */
const BLOCK_ROWS = [
  [1, 1],
  [2, 1],
  [3, 2],
  [4, 1],
]

export function leftColumn<Icon>(icons: readonly Icon[]): Spot<Icon>[] {
  return icons.slice(0, MAX_ICONS).map((icon, slot) => ({ icon, x: 0, y: PITCH * slot }))
}

export function upRow<Icon>(icons: readonly Icon[]): Spot<Icon>[] {
  return icons.slice(0, MAX_ICONS).map((icon, slot) => ({ icon, x: 20 + PITCH * slot, y: 0 }))
}

/** Every row ends at x 0 and reads from left to right. */
export function rightBlock<Icon extends BlockIcon>(icons: readonly Icon[]): Spot<Icon>[] {
  const spots: Spot<Icon>[] = []
  let y = 0
  for (const [subIndex, most] of BLOCK_ROWS) {
    const row = icons.filter((icon) => icon.subIndex === subIndex).slice(0, most)
    if (row.length === 0) continue
    let x = GAP - row.reduce((sum, icon) => sum + icon.width + GAP, 0)
    for (const icon of row) {
      spots.push({ icon, x, y })
      x += icon.width + GAP
    }
    y += Math.max(...row.map((icon) => icon.height)) + GAP
  }
  return spots
}
