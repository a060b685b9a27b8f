import { BaseComponent } from '#battle/ecs/BaseComponent'

/** The places of one element's coffer in the ghost's tutorial. */
export interface BattleGuideCofferInfo {
  color: number
  keyBoxData: unknown
  dropKeyPointList: unknown[]
  moveDataList: unknown[]
}

/** The coffer that the tutorial points at, and the places of the human and the ghost there. */
export interface CofferGuidePoint {
  color: number
  hxpos: number
  hypos: number
  gxpos: number
  gypos: number
}

/** The task that a tutorial gives to the player's hero. Every `distance` is squared. */
export class GuideComp extends BaseComponent {
  static override readonly field = 'guideComp'

  // --- the target: an area, a point or an entity
  guideArea: { posX: number; posY: number; width: number; height: number } | null = null
  guidePointDiatance: { posX: number; posY: number; distance: number } | null = null
  roadData: { type?: number; subType?: number; color?: number; guideUid?: number; distance: number } | null = null
  /** The area in which the player has to put a trap. */
  trapData: { x: number; y: number; w: number; h: number } | null = null

  // --- coffers
  cofferData: CofferGuidePoint | null = null
  cofferDataList: BattleGuideCofferInfo[] = []
  /** The server's time, shifted as for dates, at which the player first opened a stage of one. */
  cofferStartTime = 0
  /** The player may open one only while `num` are being opened; `desc` says so. */
  openCofferData: { num: number; desc: string } | null = null

  /** ms until the button appears that skips the fight; NaN until it has been read from the table. */
  ghostSkinTime = Number.NaN
  showDropBtn = true
  /** Toasts that are shown when the player moves or uses an item although the tutorial forbids it. */
  forbitMoveDesc = ''
  forbitUseItemDesc = ''
}
