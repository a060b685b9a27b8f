import type { LightColor } from '#battle/light/MyLight'
import type { ShadowRenderMgr } from '#battle/light/ShadowRenderMgr'
import type { Material } from '#platform/engine/render/Material'
import type { Texture } from '#platform/engine/render/Texture'

/** How `ShadowRenderMgr` gives lights, walls and sizes to its materials. A subclass overrides what its kind of materials needs; here nothing is done. */
export class ShaderDataProvider {
  constructor(protected readonly renderer: ShadowRenderMgr) {}

  setSamplerTexture(_material: Material): void {}

  clearLastFrameData(): void {}

  uploadData(): void {}

  initCustomData(_material: Material): void {}

  calcDenom(): void {}

  setShadowMapTexture(_material: Material, _texture: Texture): void {}

  setUseHighShadow(_flag: number): void {}

  setShadowMapScale(_material: Material, _scale: number): void {}

  /** Four samples of four numbers each. */
  setPossionDisk(_material: Material, _samples: ArrayLike<number>): void {}

  setLightImg(_material: Material, _texture: Texture): void {}

  setDenom(_material: Material): void {}

  setScreenSize(_material: Material, _isLightingMap: boolean): void {}

  /** Red, green, blue and alpha from 0 to 1. */
  setDarkShadowColor(_material: Material, _color: ArrayLike<number>): void {}

  initEnvColor(): void {}

  updateLight(): void {}

  /** `data`: x and y in canvas pixels from the left and bottom edges, the intensity, and the range at the present zoom. */
  updateCenterViewLight(_color: LightColor, _data: ArrayLike<number>): void {}

  updateWall(): void {}

  /** Unit vectors: the edges and the middle of the cone of light. */
  calcSightSideVec(_left: ArrayLike<number>, _right: ArrayLike<number>, _middle: ArrayLike<number>): void {}
}
