/*
 * Lays out the runs of a text block as textured boxes, whose pictures come from a shared
 * TextCache. A build takes the cached texts it needs, points one piece at each of their parts, and
 * then gives back the texts of the build before. Each view enters itself in the living set when
 * created and leaves it in destroy().
 */
import { FaceView } from '#platform/browser/draw/FaceView'
import { PAGE_SIZE } from '#platform/browser/draw/PageSource'
import { toBgr } from '#platform/browser/draw/Piece'
import type { CachedText, TextCache } from '#platform/browser/draw/TextCache'
import { GAP } from '#platform/browser/draw/TextPages'
import { ports } from '#platform/engine/current'
import type { TextBlock, TextRun } from '#platform/engine/render/text'
import type { TextFace } from '#platform/ports'

/** Shows a text block, from the upper left corner of the node's box. */
export class TextView extends FaceView implements TextFace {
  private block: TextBlock | null = null
  /**
   * Holds one entry for each take(), duplicates included, because every take() must be matched by
   * one give().
   */
  private taken: CachedText[] = []
  private count = 0

  constructor(
    private readonly words: TextCache,
    private readonly living: Set<TextView>,
  ) {
    super()
    living.add(this)
  }

  setBlock(block: TextBlock | null): void {
    this.block = block
    this.change()
  }

  /** Draws the same text anew. */
  redraw(): void {
    this.change()
  }

  override destroy(): void {
    this.living.delete(this)
    for (const word of this.taken) this.words.give(word)
    this.taken = []
    super.destroy()
  }

  protected build(): boolean {
    const old = this.taken
    this.taken = []
    this.count = 0
    let changed = false
    for (const run of this.block?.runs ?? []) {
      if (!run.text.trim()) continue
      const { stroke = 0, strokeColor = 0, color } = run.style
      // add() stands before ||, since the other order would skip it once changed is true. The
      // outline gets the pieces before those of the letters.
      if (stroke > 0) changed = this.add(run, stroke, strokeColor) || changed
      changed = this.add(run, 0, color) || changed
    }
    // Drops pieces left over from a longer text.
    this.pieces.length = this.count
    // The old texts are released last, so that unchanged ones needn't be drawn again.
    for (const word of old) this.words.give(word)
    return changed
  }

  private add({ text, x, y, style }: TextRun, outline: number, color: number): boolean {
    const word = this.words.take(text, style, outline)
    this.taken.push(word)
    const { scale } = this.words
    // y counts down from the top of the box, while top counts upwards. With box.y 0, height 100, y
    // 10, ascent 20, up 44 and scale 2, it is 100 - 10 - 20 + 22 = 92.
    const top = this.box.y + this.box.height - y - ports().text.metrics(style).ascent + word.up / scale
    let changed = false
    for (const part of word.parts) {
      const piece = this.piece(this.count++)
      const { page } = part.place
      const [pageX, pageY] = [part.place.x + GAP, part.place.y + GAP]
      const width = part.place.width - 2 * GAP
      const height = part.place.height - 2 * GAP
      const left = this.box.x + x + (part.x - word.left) / scale
      // Corners run lower left, lower right, upper left, upper right. Rows on a page count
      // downwards, so the lower edge is pageY + height.
      const uv = [pageX, pageY + height, pageX + width, pageY + height, pageX, pageY, pageX + width, pageY].map((pixels) => pixels / PAGE_SIZE)
      piece.texture = page.texture
      piece.tint = toBgr(color)
      piece.crisp = true
      changed = piece.setBox(left, top - height / scale, left + width / scale, top, uv) || changed
    }
    return changed
  }
}
