import type { WeightedValue } from '#common/WeightFloat'
import { WeightFloat } from '#common/WeightFloat'
import { storedHooks } from '#framework/stored/storedHooks'

/** So small that any other value nearly replaces the basic one. */
const BASIC_WEIGHT = 0.01
const OVERRIDE_WEIGHT = 10

/** Zoom and offset of the battle's view. Each caller sets values under a key of its own, and their weighted mean is used. Offsets are in screen units, y down. */
export class SceneViewPortMgr {
  static readonly BASIC = 'basic'
  static readonly inst = new SceneViewPortMgr()
  readonly offsetX = new WeightFloat()
  readonly offsetY = new WeightFloat()
  readonly scale = new WeightFloat()

  constructor() {
    this.clear()
  }

  setBasicOffset(x: number, y: number): void {
    this.setOffsetX(x, SceneViewPortMgr.BASIC, BASIC_WEIGHT)
    this.setOffsetY(y, SceneViewPortMgr.BASIC, BASIC_WEIGHT)
  }

  setBasicScale(scale: number): void {
    this.setScale(scale, SceneViewPortMgr.BASIC, BASIC_WEIGHT)
  }

  setOffsetX(value: number, key: string, weight = OVERRIDE_WEIGHT): void {
    this.offsetX.setValue(key, value, weight)
  }

  setOffsetY(value: number, key: string, weight = OVERRIDE_WEIGHT): void {
    this.offsetY.setValue(key, value, weight)
  }

  setScale(value: number, key: string, weight = OVERRIDE_WEIGHT): void {
    this.scale.setValue(key, value, weight)
  }

  removeOffsetX(key: string): void {
    this.offsetX.removeValue(key)
  }

  removeOffsetY(key: string): void {
    this.offsetY.removeValue(key)
  }

  removeScale(key: string): void {
    this.scale.removeValue(key)
  }

  getSceneScale(): number {
    return this.scale.value
  }

  getOffsetX(): number {
    return this.offsetX.value
  }

  getOffsetY(): number {
    return this.offsetY.value
  }

  getBasicScale(): WeightedValue | undefined {
    return this.scale.getValue(SceneViewPortMgr.BASIC)
  }

  clear(): void {
    for (const number of [this.offsetX, this.offsetY, this.scale]) number.reset()
    this.setBasicOffset(0, 0)
    this.setBasicScale(1)
  }
}

storedHooks.setBasicScale = (scale) => SceneViewPortMgr.inst.setBasicScale(scale)
