import type { WRAP_MODE } from 'pixi.js'
import { BufferImageSource, ImageSource, Texture as PixiTexture, TextureSource } from 'pixi.js'
import { DataTexture } from '#platform/engine/render/DataTexture'
import { RenderTexture } from '#platform/engine/render/RenderTexture'
import type { Texture } from '#platform/engine/render/Texture'

const WRAPS: Record<Texture['wrap'], WRAP_MODE> = { clamp: 'clamp-to-edge', repeat: 'repeat' }

/** The drawing library's texture for one of the engine; an empty one if it has been released. */
export function pixiTexture(texture: Texture): PixiTexture {
  if (!texture.isValid) return PixiTexture.EMPTY
  if (!texture.engGpu) {
    texture.engGpu = new PixiTexture({ source: makeSource(texture) })
    if (texture.wrap !== 'clamp') setWrap(texture)
  }
  return texture.engGpu as PixiTexture
}

export function setWrap(texture: Texture): void {
  const { style } = (texture.engGpu as PixiTexture).source
  style.addressMode = WRAPS[texture.wrap]
  style.update()
}

/** Frees a texture's memory. The library's object stays as one transparent pixel, because batches may refer to it until they are rebuilt. */
export function freeTexture(texture: Texture): void {
  const twin = texture.engGpu as PixiTexture
  const { source } = twin
  twin.destroy()
  source.unload()
  source.emit('destroy', source)
  source.resource = null
  source.uploadMethodId = 'none'
  source.autoGenerateMipmaps = false
  source.mipLevelCount = 1
  source.pixelWidth = source.pixelHeight = 1
  source.autoGarbageCollect = true
}

function makeSource(texture: Texture): TextureSource {
  const { width, height, engSource } = texture
  if (texture instanceof RenderTexture) return new TextureSource({ width, height })
  if (texture instanceof DataTexture) {
    const resource = engSource as Uint8Array
    return new BufferImageSource({ resource, width, height, format: 'rgba8unorm', alphaMode: 'no-premultiply-alpha', scaleMode: 'nearest' })
  }
  // The nearest of the sizes is sharper than a mixture of two, and costs less.
  const sizes = texture.engShrinks && ({ autoGenerateMipmaps: true, mipmapFilter: 'nearest' } as const)
  return new ImageSource({ resource: engSource as ImageBitmap, ...sizes })
}
