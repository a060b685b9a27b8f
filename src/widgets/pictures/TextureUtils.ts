/*
 * Fits a sprite's picture into a box by changing its node. `pictureOf` finds the frame's rect, or
 * logs an error and gives null, which leaves the node as it is; `factors` then turns rect and box
 * into one factor per axis. The size variant multiplies the rect by them, while the scale variant
 * writes them to the node's scale.
 */
import { FixType } from '#common/define/Enums'
import { Sprite } from '#platform/engine/render/Sprite'
import type { SceneNode } from '#platform/engine/SceneNode'
import type { Size } from '#platform/util/geometry'

const NO_SPRITE = '传入的node没有设置sprite'

/** Fits the picture of a node's sprite into a box. */
export class TextureUtils {
  static setFixedSize(node: SceneNode | null, width: number, height: number, kind = FixType.NONE): void {
    const picture = pictureOf(node, '传入的node没有设置sprite.spriteFrame')
    if (!picture) return
    const [x, y] = factors(picture, width, height, kind)
    node?.setSize(picture.width * x, picture.height * y)
  }

  /** Never covers: `NO_BORDER` stretches. */
  static setFixedScale(node: SceneNode | null, width: number, height: number, kind = FixType.NONE): void {
    const picture = pictureOf(node, NO_SPRITE)
    if (picture) node?.setScale(...factors(picture, width, height, kind === FixType.NO_BORDER ? FixType.NONE : kind))
  }
}

/**
 * For a 320 x 268 picture in a 134 x 134 box, x is 0.41875 and y is 0.5: `SHOW_ALL` takes the
 * smaller for both axes, `NO_BORDER` the larger.
 */
function factors(picture: Size, width: number, height: number, kind: FixType): [x: number, y: number] {
  const x = width / picture.width
  const y = height / picture.height
  if (kind === FixType.NONE) return [x, y]
  const both = { [FixType.FIX_WIDTH]: x, [FixType.FIX_HEIGHT]: y, [FixType.SHOW_ALL]: Math.min(x, y), [FixType.NO_BORDER]: Math.max(x, y) }[kind]
  return [both, both]
}

function pictureOf(node: SceneNode | null, noFrame: string): Size | null {
  const sprite = node?.isValid ? node.getComponent(Sprite) : null
  if (sprite?.spriteFrame) return sprite.spriteFrame.rect
  if (!node?.isValid) console.error('传入的node不可用')
  else console.error(sprite ? noFrame : NO_SPRITE)
  return null
}
