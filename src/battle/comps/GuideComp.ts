import { BaseComponent } from '#battle/ecs/BaseComponent'

/** The coffer that the tutorial points at, and where the human and the ghost stand there. */
export interface CofferGuidePoint {
  color: number
  hxpos: number
  hypos: number
  gxpos: number
  gypos: number
}

/** What a tutorial asks of the player's hero. Every `distance` is squared. */
export class GuideComp extends BaseComponent {
  static override readonly field = 'guideComp'

  // --- where to go: into an area, to a point, or up to an entity
  guideArea: { posX: number; posY: number; width: number; height: number } | null = null
  guidePointDiatance: { posX: number; posY: number; distance: number } | null = null
  roadData: { type?: number; subType?: number; color?: number; guideUid?: number; distance: number } | null = null
  /** The area in which the player has to put a trap. */
  trapData: { x: number; y: number; w: number; h: number } | null = null

  // --- coffers
  cofferData: CofferGuidePoint | null = null
  /** The server's time at which the player first began to open one. */
  cofferStartTime = 0
  /** The player may open one only while `num` are being opened; `desc` says so. */
  openCofferData: { num: number; desc: string } | null = null

  /** ms until the button that skips the fight; not a number until it has been read. */
  ghostSkinTime = Number.NaN
  showDropBtn = true
  /** Toasts for what the tutorial forbids. */
  forbitMoveDesc = ''
  forbitUseItemDesc = ''
}
