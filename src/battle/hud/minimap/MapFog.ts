import type { Id } from '#battle/define/snapshot'
import { GlobalValue } from '#common/GlobalValue'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { DataTexture } from '#platform/engine/render/DataTexture'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'

/** The fog counts in the units of the minimap in the corner, whichever view explores it. */
export const FOG_SIZE = 220
/** The side of a cell. */
const ACCURACY = 8
const COLUMNS = Math.round(FOG_SIZE / ACCURACY)
const SAVE_EVERY = 15

// In texels, of which there are two to a unit.
const TEXELS = 2 * FOG_SIZE
const CLEARING_RADIUS = 25
const SOFT_EDGE = 10
const DARK = [16, 23, 54, 175]

/**
 * Where the player has been. The cells outlast a reconnect in memory and a restart of the client in storage. All views
 * show one picture, which is painted and uploaded only when a new cell is explored.
 */
export class MapFog {
  readonly frame: SpriteFrame
  /** 1 for an explored cell, row after row. */
  private readonly cells: (number | null)[]
  private readonly texture = new DataTexture(TEXELS, TEXELS)
  private readonly texels = new Uint8Array(TEXELS * TEXELS * 4)
  private unsavedCells = 0

  constructor(private readonly battleId: Id) {
    // A replay has no connection whose opening would clear what the player's last battle has left in memory.
    const known = GlobalValue.watchRecord ? [] : (GlobalValue.pointMap ?? LocalStorageMgr.instance.getMapFog(battleId))
    this.cells = Array.from({ length: COLUMNS * COLUMNS }, (_, cell) => (known[cell] === 1 ? 1 : null))
    GlobalValue.pointMap = this.cells

    for (let at = 0; at < this.texels.length; at++) this.texels[at] = DARK[at & 3]
    for (const [cell, isExplored] of this.cells.entries()) if (isExplored) this.clearAround(ACCURACY * (cell % COLUMNS), ACCURACY * Math.floor(cell / COLUMNS))
    this.texture.update(this.texels)
    this.frame = new SpriteFrame(this.texture)
  }

  isExplored(x: number, y: number): boolean {
    return this.cells[cellAt(x, y)] === 1
  }

  /** A point outside the grid explores nothing. */
  explore(x: number, y: number): void {
    const cell = cellAt(x, y)
    if (this.cells[cell] !== null) return
    this.cells[cell] = 1
    this.unsavedCells++
    this.clearAround(x, y)
    this.texture.update(this.texels)
  }

  saveIfDue(): void {
    if (this.unsavedCells < SAVE_EVERY) return
    this.unsavedCells = 0
    LocalStorageMgr.instance.setMapFog(this.battleId, this.cells)
  }

  dispose(): void {
    this.frame.destroy()
    this.texture.destroy()
  }

  private clearAround(x: number, y: number): void {
    const reach = CLEARING_RADIUS + SOFT_EDGE / 2
    const lastRow = Math.min(TEXELS - 1, 2 * y + reach)
    const lastColumn = Math.min(TEXELS - 1, 2 * x + reach)
    for (let row = Math.max(0, Math.floor(2 * y - reach)); row <= lastRow; row++) {
      for (let column = Math.max(0, Math.floor(2 * x - reach)); column <= lastColumn; column++) {
        const density = (Math.sqrt((column - 2 * x) ** 2 + (row - 2 * y) ** 2) - CLEARING_RADIUS) / SOFT_EDGE + 0.5
        const alphaAt = (row * TEXELS + column) * 4 + 3
        this.texels[alphaAt] = Math.min(this.texels[alphaAt], Math.max(0, density * DARK[3]))
      }
    }
  }
}

/** -1 outside the grid. */
function cellAt(x: number, y: number): number {
  const column = Math.round(x / ACCURACY)
  const row = Math.round(y / ACCURACY)
  return column >= 0 && column < COLUMNS && row >= 0 && row < COLUMNS ? column + COLUMNS * row : -1
}
