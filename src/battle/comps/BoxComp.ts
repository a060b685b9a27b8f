import type { Id, PreItem } from '#battle/define/snapshot'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import { passedTime } from '#common/BattleTime'
import type { Vec2 } from '#platform/util/geometry'
import type { BattleBoxTypeData } from '#tables/readers/BattleBoxConfig'

/** Entry of `showUserIDs` for all users. */
const EVERYBODY = '-1'

/** Whether a box or a ground item with this list exists for the user. */
export function isShownTo(showUserIDs: readonly Id[], userId: string): boolean {
  for (let i = 0; i < showUserIDs.length; i++) {
    const id = String(showUserIDs[i])
    if (id === userId || id === EVERYBODY) return true
  }
  return showUserIDs.length === 0
}

/** A coffer with this many open stages counts as fully open, and the centre button no longer offers it. Its table may allow other numbers (`maxOpenCount`). */
export const COFFER_STAGES = 3

/** A box or a coffer. Times are battle ms. */
export class BoxComp extends BaseComponent {
  static override readonly field = 'boxComp'

  boxTypeData!: BattleBoxTypeData
  /** The element of a coffer. */
  color = 0
  /** Empty or holding "-1": everybody. */
  showUserIDs: readonly Id[] = []
  /** The place to which a coffer is about to move. */
  changePox: Vec2 | null | undefined = null
  /** 1: the tutorial points at it. */
  guideHand = 0

  // --- opening
  /** Percent. */
  progress = 0
  /** Percent a second. */
  speed = 0
  /** When its last stage was opened; -1 before that. */
  allOpenTime = -1
  /** Whether the animation of an opened stage has still to be played. */
  playCountAni = false
  openUserIdList: string[] = []
  /** Whether the box is being opened from afar. */
  isUseItemOpen = false
  openEffectKeyBySkin = ''

  // --- its announced content
  preEndTime = 0
  preItems: readonly PreItem[] | null = null

  // --- a seal
  blockEndTime = 0
  blockType: string | undefined = ''
  blockSourceId: number | undefined = 0
  blockEntityKey = ''

  // --- hints
  /** Users who have seen the effect for the first sight of the box. */
  firstViewDic = new Set<string>()
  canOpenCofferTipEffectKey = ''

  private stages = 0

  get type(): number {
    return this.boxTypeData.type
  }

  get maxOpenCount(): number {
    return this.boxTypeData.openCount
  }

  get openCount(): number {
    return this.stages
  }

  set openCount(count: number) {
    if (this.stages >= this.maxOpenCount || count === this.stages) return
    this.stages = Math.min(count, this.maxOpenCount)
    if (this.stages === this.maxOpenCount) this.allOpenTime = passedTime()
    this.playCountAni = count !== 0
  }

  /** ms that a whole opening takes at the present speed. */
  get totalTime(): number {
    return (100 / this.speed) * 1000
  }

  get isOpening(): boolean {
    return this.openUserIdList.length > 0
  }

  /** Whether the box is sealed now. A `blockEndTime` of 0 means that there is no seal. */
  get isLock(): boolean {
    return this.blockEndTime > 0 && this.blockEndTime >= passedTime()
  }

  checkInOpenList(userId: Id): boolean {
    return this.openUserIdList.includes(String(userId))
  }

  addOpenUserID(userId: Id): void {
    if (!this.checkInOpenList(userId)) this.openUserIdList.push(String(userId))
  }

  removeOpenUserID(userId: Id): void {
    const at = this.openUserIdList.indexOf(String(userId))
    if (at >= 0) this.openUserIdList.splice(at, 1)
  }

  getIsShowedFirstViewEffect(userId: Id): boolean {
    return this.firstViewDic.has(String(userId))
  }

  setShowedFirstViewEffect(userId: Id): void {
    this.firstViewDic.add(String(userId))
  }

  removeOpenBoxEffectBySkin(): void {
    this.removeEffect('openEffectKeyBySkin')
  }

  removeCanOpenCofferTipEffect(): void {
    this.removeEffect('canOpenCofferTipEffectKey')
  }

  removeBlockEffect(): void {
    this.removeEffect('blockEntityKey')
  }

  override dispose(): void {
    this.removeOpenBoxEffectBySkin()
    this.removeCanOpenCofferTipEffect()
    this.removeBlockEffect()
    super.dispose()
  }

  private removeEffect(field: 'openEffectKeyBySkin' | 'canOpenCofferTipEffectKey' | 'blockEntityKey'): void {
    this.engine.removeEntityByGroup(this[field])
    this[field] = ''
  }
}
