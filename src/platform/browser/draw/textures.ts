import type { WRAP_MODE } from 'pixi.js'
import { BufferImageSource, ImageSource, Texture as PixiTexture, TextureSource } from 'pixi.js'
import { DataTexture } from '#platform/engine/render/DataTexture'
import { RenderTexture } from '#platform/engine/render/RenderTexture'
import type { Texture } from '#platform/engine/render/Texture'

const WRAPS: Record<Texture['wrap'], WRAP_MODE> = { clamp: 'clamp-to-edge', repeat: 'repeat' }

/** The library's texture for one of the engine's; a released one is empty. */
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

/**
 * Batches may hold the texture's source until they are rebuilt, so it is not destroyed: `unload` frees what the library keeps for it, and it
 * stays behind as one transparent pixel.
 */
export function freeTexture(texture: Texture): void {
  const twin = texture.engGpu as PixiTexture
  const { source } = twin
  twin.destroy()
  source.unload()
  source.emit('destroy', source)
  source.resource = null
  source.uploadMethodId = 'none'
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
  return new ImageSource({ resource: engSource as ImageBitmap })
}
