import type { Id } from '#battle/define/snapshot'
import { GlobalValue } from '#common/GlobalValue'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { DataTexture } from '#platform/engine/render/DataTexture'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'

/** Width and height of the fog, in units of the minimap in the corner. Other views convert their positions. */
export const FOG_SIZE = 220
const CELL_SIZE = 8
const COLUMNS = Math.round(FOG_SIZE / CELL_SIZE)
const CELLS_PER_SAVE = 15

// Sizes in texels; a unit has two.
const TEXELS = 2 * FOG_SIZE
const CLEARING_RADIUS = 25
const SOFT_EDGE = 10
const FOG_COLOR = [16, 23, 54, 175]

/**
 * Where the player has been. Memory keeps the cells over a reconnect, storage over a restart of the client. All views show
 * one picture, which is painted and uploaded only when a new cell is explored.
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
    const stored = GlobalValue.watchRecord ? [] : (GlobalValue.pointMap ?? LocalStorageMgr.instance.getMapFog(battleId))
    this.cells = Array.from({ length: COLUMNS * COLUMNS }, (_, cell) => (stored[cell] === 1 ? 1 : null))
    GlobalValue.pointMap = this.cells

    for (let at = 0; at < this.texels.length; at++) this.texels[at] = FOG_COLOR[at & 3]
    for (const [cell, isExplored] of this.cells.entries())
      if (isExplored) this.clearAround(CELL_SIZE * (cell % COLUMNS), CELL_SIZE * Math.floor(cell / COLUMNS))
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
    if (this.unsavedCells < CELLS_PER_SAVE) return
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
        this.texels[alphaAt] = Math.min(this.texels[alphaAt], Math.max(0, density * FOG_COLOR[3]))
      }
    }
  }
}

/** -1 outside the grid. */
function cellAt(x: number, y: number): number {
  const column = Math.round(x / CELL_SIZE)
  const row = Math.round(y / CELL_SIZE)
  return column >= 0 && column < COLUMNS && row >= 0 && row < COLUMNS ? column + COLUMNS * row : -1
}
