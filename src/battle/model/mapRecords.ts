import type { ITEMTYPE } from '#battle/define/SceneDefine'
import type { BattleShaderInfo } from '#battle/model/BattleShaderInfo'
import type { Vec2 } from '#platform/util/geometry'

/** A door of the map, for which the battle creates an entity. */
export interface SceneInfo {
  /** "door_" and its number: the entity's key. */
  id: string
  type: ITEMTYPE
  /** Row of the effect table; 0 or less: no entity. */
  skinId: number
  xpos: number
  ypos: number
  width: number
  height: number
  tiledList: Vec2[]
  shaderInfo: BattleShaderInfo
}

export interface BattleGrassInfo {
  grassType: number
  /** From 1 up, stepping into the grass may make a sound. */
  goGrassSound: number
  /** Per cent. */
  goGrassSoundRate: number
}

export interface BattleWaterInfo {
  watersType: number
  /** The area's tiles, by column and row. */
  point: Vec2[]
}

export interface Roof {
  readonly roofId: number
  hideRoof(): void
  showRoof(): void
}
