import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'
import type { Texture } from '#platform/engine/render/Texture'

type FrameRow = [x: number, y: number, width: number, height: number]

export interface AtlasFile {
  /** File of the texture, in the same bundle. */
  page: string
  /** From the texture's top left corner, in design units. */
  frames: Record<string, FrameRow>
}

/** A texture that contains pictures for a skeleton. */
export class AtlasAsset extends Asset {
  readonly texture: Texture
  /** True if the skeleton's pictures are in several textures. */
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
  pictureOf: ({ text }, siblings) => siblings.engPicture((JSON.parse(text) as AtlasFile).page),
  async load(source) {
    const file: AtlasFile = await source.json()
    return new AtlasAsset(await source.needPicture(file.page), file.frames)
  },
})
