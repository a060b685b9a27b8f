/** The layers of the battle's scene, and the notifications for its displays. */
export const SceneDefine = {
  SCENE_BG_LAYER_ZERO: 'SCENE_BG_LAYER_ZERO',
  SCENE_BG_LAYER: 'SCENE_BG_LAYER',
  GRASS_LAYER: 'GRASS_LAYER',
  SKILL_BG_LAYER: 'SKILL_BG_LAYER',
  SCENE_FORNT_LAYER: 'SCENE_FORNT_LAYER',
  WALL_LAYER: 'WALL_LAYER',
  ITEM_LAYER: 'ITEM_LAYER',
  SKILL_FORNT_LAYER: 'SKILL_FORNT_LAYER',
  PLAYER_MYSELF_LAYER: 'PLAYER_LAYER',
  PLAYER_DIE_LAYER: 'PLAYER_DIE_LAYER',
  PLAYER_LIVE_LAYER: 'PLAYER_LIVE_LAYER',
  PLAYER_FLOOR_LAYER: 'PLAYER_FLOOR_LAYER',
  PLAYER_FORNT_LAYER: 'PLAYER_FORNT_LAYER',
  ROOF_LAYER: 'ROOF_LAYER',
  SCENE_UI_LAYER: 'SCENE_UI_LAYER',

  /** {`display`, `layer`, `addInBg`} */
  ADD_ITEM_TO_SCENE: 'ADD_ITEM_TO_SCENE',
  /** {`display`} */
  REMOVE_ITEM_TO_SCENE: 'REMOVE_ITEM_TO_SCENE',
  /** {`display`, `oldLayer`, `newLayer`, `addInBg`} */
  CHANGE_ITEM_LAYER: 'CHANGE_ITEM_LAYER',
  /** {`display`}: the `DisplayComp` of the role, not its content. */
  CHANGE_VIEW_ROLE: 'CHANGE_VIEW_ROLE',
  SCENE_INITED: 'SCENE_INITED',
} as const

export enum ITEMTYPE {
  Null = 0,
  Wall = 1,
  Obstacle = 2,
  Grass = 3,
  Bron = 4,
  Door = 5,
  Gate = 6,
  Item = 7,
  Table = 8,
}
