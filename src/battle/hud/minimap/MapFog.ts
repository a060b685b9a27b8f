import type { Id } from '#battle/define/snapshot'
import { GlobalValue } from '#common/GlobalValue'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import type { Vec2 } from '#platform/util/geometry'

/** Width and height of the fog, in units of the minimap in the corner. Other views convert their positions. */
export const FOG_SIZE = 220
const CELL_SIZE = 8
const COLUMNS = Math.round(FOG_SIZE / CELL_SIZE)
const CELLS_PER_SAVE = 15

/** Where the player has been. Memory keeps the cells over a reconnect, storage over a restart of the client. */
export class MapFog {
  /** The middle of each clearing, the latest last. Every view draws those that it hasn't drawn yet. */
  readonly clearings: Vec2[] = []
  /** 1 for an explored cell, row after row. */
  private readonly cells: (number | null)[]
  private unsavedCells = 0

  constructor(private readonly battleId: Id) {
    // A replay has no connection whose opening would clear what the player's last battle has left in memory.
    const stored = GlobalValue.watchRecord ? [] : (GlobalValue.pointMap ?? LocalStorageMgr.instance.getMapFog(battleId))
    this.cells = Array.from({ length: COLUMNS * COLUMNS }, (_, cell) => (stored[cell] === 1 ? 1 : null))
    GlobalValue.pointMap = this.cells
    for (const [cell, isExplored] of this.cells.entries())
      if (isExplored) this.clearings.push({ x: CELL_SIZE * (cell % COLUMNS), y: CELL_SIZE * Math.floor(cell / COLUMNS) })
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
    this.clearings.push({ x, y })
  }

  saveIfDue(): void {
    if (this.unsavedCells < CELLS_PER_SAVE) return
    this.unsavedCells = 0
    LocalStorageMgr.instance.setMapFog(this.battleId, this.cells)
  }
}

/** -1 outside the grid. */
function cellAt(x: number, y: number): number {
  const column = Math.round(x / CELL_SIZE)
  const row = Math.round(y / CELL_SIZE)
  return column >= 0 && column < COLUMNS && row >= 0 && row < COLUMNS ? column + COLUMNS * row : -1
}
