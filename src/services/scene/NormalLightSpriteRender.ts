import { Sprite } from '#platform/engine/render/Sprite'
import { NormalLightSpriteAssembler, NormalLightSpriteAssemblerTiled } from '#services/scene/litAssemblers'

/** A picture of the map for the material with a normal map. One that is turned after it was drawn needs `FlushProperties`. */
export class NormalLightSpriteRender extends Sprite {
  setProgress(_progress?: number): void {
    this.markVertices()
  }

  FlushProperties(): void {
    this.markVertices()
  }

  override _resetAssembler(): void {
    if (this.type === 'sliced') console.error('法线不支持九宫，已使用默认方式渲染')
    this.assembler = this.type === 'tiled' ? new NormalLightSpriteAssemblerTiled() : new NormalLightSpriteAssembler()
  }
}
