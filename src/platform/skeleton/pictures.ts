/** The pictures of slots, with their corners relative to the bone and in the texture. */
import type { Texture } from '#platform/engine/render/Texture'
import type { AtlasAsset } from '#platform/skeleton/AtlasAsset'
import type { DisplayData } from '#platform/skeleton/data'

/** x and y, u and v in turn: top left, top right, bottom left, bottom right. */
export interface Picture {
  /** null if no atlas has the picture; nothing is drawn then. */
  readonly texture: Texture | null
  readonly corners: readonly number[]
  readonly uvs: readonly number[]
}

const NOTHING: Omit<Picture, 'texture'> = { corners: [0, 0, 0, 0, 0, 0, 0, 0], uvs: [0, 0, 0, 0, 0, 0, 0, 0] }

export function makePicture(display: DisplayData, atlases: readonly AtlasAsset[]): Picture {
  const atlas = atlases.find((one) => one.engFrame(display.image))
  const frame = atlas?.engFrame(display.image)
  if (!atlas || !frame) return { texture: null, ...NOTHING }
  const [left, top, width, height] = frame
  const { texture } = atlas
  const cos = Math.cos(display.rotation)
  const sin = Math.sin(display.rotation)
  const corner = (dx: number, dy: number) => [display.x + cos * dx - sin * dy, display.y + sin * dx + cos * dy]
  const [x, y] = [width / 2, height / 2]
  const [u0, u1] = [left / texture.width, (left + width) / texture.width]
  const [v0, v1] = [top / texture.height, (top + height) / texture.height]
  return {
    texture,
    corners: [corner(-x, -y), corner(x, -y), corner(-x, y), corner(x, y)].flat(),
    uvs: [u0, v0, u1, v0, u0, v1, u1, v1],
  }
}
