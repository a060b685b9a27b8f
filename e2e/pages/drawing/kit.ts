/*
 * Gives the drawing pages their small building blocks: textures painted on a canvas, nodes,
 * sprites and cameras hung under a parent, and access to the shader bundle. The two shared
 * pictures are painted while the module loads, so importing modules wait until they are ready.
 * Materials can be fetched only after loadShaders has resolved.
 */
import { assets } from '#platform/engine/assets/assets'
import { Camera } from '#platform/engine/render/Camera'
import { Material } from '#platform/engine/render/Material'
import { Sprite } from '#platform/engine/render/Sprite'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { Texture } from '#platform/engine/render/Texture'
import { SceneNode } from '#platform/engine/SceneNode'

export async function paint(width: number, height: number, draw: (context: CanvasRenderingContext2D) => void): Promise<Texture> {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  draw(canvas.getContext('2d') as CanvasRenderingContext2D)
  return new Texture(width, height, await createImageBitmap(canvas))
}

/** Upright stripes of one width. */
export function stripes(...colors: string[]): Promise<Texture> {
  return paint(colors.length * 32, 64, (context) => {
    // Stripe i begins at i x 32, so four colours give a texture 128 wide.
    for (const [i, fillStyle] of colors.entries()) Object.assign(context, { fillStyle }).fillRect(i * 32, 0, 32, 64)
  })
}

export const white = new SpriteFrame(await stripes('#ffffff'))

/** An arrow up on a frame, so that turned, flipped and stretched pictures give themselves away. */
export const frame = new SpriteFrame(
  await paint(64, 64, (context) => {
    context.fillStyle = '#b5651d'
    context.beginPath()
    context.roundRect(0, 0, 64, 64, 16)
    context.fill()
    context.fillStyle = 'rgb(255 240 200 / 0.5)'
    context.beginPath()
    context.roundRect(8, 8, 48, 48, 8)
    context.fill()
    context.fillStyle = '#104080'
    context.fill(new Path2D('M32 12 L50 34 H38 V52 H26 V34 H14 Z'))
  }),
)

export function addNode(parent: SceneNode, x = 0, y = 0): SceneNode {
  const node = new SceneNode()
  node.setPosition(x, y)
  parent.addChild(node)
  return node
}

export function addSprite(parent: SceneNode, change: Partial<Sprite> = {}, width = 80, height = 80, type = Sprite): Sprite {
  const sprite = addNode(parent).addComponent(type)
  sprite.sizeMode = 'custom'
  sprite.node.setSize(width, height)
  // The change comes last, so a picture or size mode given in it replaces the default.
  Object.assign(sprite, { spriteFrame: frame }, change)
  return sprite
}

export function addCamera(root: SceneNode): Camera {
  // The middle of a view of 1280 x 720, which puts the origin at its lower left corner.
  return addNode(root, 640, 360).addComponent(Camera)
}

/** The client's own bundle, as the content build has left it. */
export function loadShaders(): Promise<unknown> {
  return new Promise((resolve, reject) => assets.loadMany({ bundle: 'shaders', dir: '' }, null, (error, loaded) => (error ? reject(error) : resolve(loaded))))
}

/**
 * Looks the material up and loads nothing; the cast hides the undefined that comes back while the
 * bundle is absent.
 */
export function material(name: string): Material {
  return assets.getBundle('shaders')?.get(name, Material) as Material
}
