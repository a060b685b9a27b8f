/*
 * Turns shapes into triangles and groups successive ones of equal colour and opacity into layers.
 * Each layer becomes one piece when the face is built, and a start noted per shape lets the list
 * be cut back later.
 */
import { Texture } from 'pixi.js'
import { FaceView } from '#platform/browser/draw/FaceView'
import { toBgr } from '#platform/browser/draw/Piece'
import { addShape } from '#platform/browser/draw/triangulate'
import type { Shape } from '#platform/engine/render/shapes'
import type { Triangles } from '#platform/engine/render/spriteMesh'
import type { GraphicsFace } from '#platform/ports'

/** The triangles of successive shapes of the same colour. */
interface Layer extends Triangles {
  color: number
  alpha: number
}

/** Where a shape begins in its layer, so that later ones can be removed. */
interface Start {
  layer: number
  positions: number
  indices: number
}

export class ShapesView extends FaceView implements GraphicsFace {
  private readonly layers: Layer[] = []
  private readonly starts: Start[] = []

  add(shape: Shape): void {
    let layer = this.layers.at(-1)
    // Without a layer, the first comparison already differs, so the second one never meets
    // undefined.
    if (layer?.color !== shape.color || layer.alpha !== shape.alpha) {
      layer = { color: shape.color, alpha: shape.alpha, positions: [], uvs: [], indices: [] }
      this.layers.push(layer)
    }
    // Noted before the triangles are added, while the lengths still point to where they will
    // begin.
    this.starts.push({ layer: this.layers.length - 1, positions: layer.positions.length, indices: layer.indices.length })
    addShape(layer, shape)
    this.change()
  }

  /**
   * Keeps the first `count` shapes; with no more than that, nothing happens. After red, red, blue,
   * `keep(2)` finds blue at position 0 of layer 1 and drops that layer, while `keep(1)` shortens
   * layer 0.
   */
  keep(count: number): void {
    const start = this.starts[count]
    if (!start) return
    this.starts.length = count
    const { layer, positions, indices } = start
    this.layers.length = positions === 0 ? layer : layer + 1
    if (positions > 0) {
      this.layers[layer].positions.length = this.layers[layer].uvs.length = positions
      this.layers[layer].indices.length = indices
    }
    this.change()
  }

  protected build(): boolean {
    this.pieces.length = this.layers.length
    let changed = false
    this.layers.forEach((layer, i) => {
      const piece = this.piece(i)
      piece.texture = Texture.WHITE
      piece.tint = toBgr(layer.color)
      piece.alpha = layer.alpha
      // Called even if a change is already known, because it also hands over the arrays.
      if (piece.setTriangles(layer.positions, layer.uvs, layer.indices)) changed = true
    })
    return changed
  }
}
