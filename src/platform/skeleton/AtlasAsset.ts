import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'
import type { Texture } from '#platform/engine/render/Texture'

type FrameRow = [x: number, y: number, width: number, height: number]

export interface AtlasFile {
  /** File of the page, in the same bundle. */
  page: string
  /** From the page's top left corner, in design units. */
  frames: Record<string, FrameRow>
}

/** A page with pictures of a skeleton's parts. */
export class AtlasAsset extends Asset {
  readonly texture: Texture
  /** The skeleton's pictures are spread over several pages. */
  autoSearch = false
  private readonly frames: ReadonlyMap<string, FrameRow>

  constructor(texture: Texture, frames: AtlasFile['frames']) {
    super()
    this.texture = texture
    this.frames = new Map(Object.entries(frames))
  }

  engFrame(image: string): FrameRow | null {
    return this.frames.get(image) ?? null
  }
}

registerLoader('atlas', {
  type: AtlasAsset,
  async load(source) {
    const file: AtlasFile = await source.json()
    return new AtlasAsset(await source.needPicture(file.page), file.frames)
  },
})
