/*
 * Shows a small button that slides in from the left, shifts between slots and slides out again.
 * Moves are not run by a tween engine: `show`, `updatePos` and `hide` only record a target, and
 * the owner advances it through `step`. Positions are kept relative to the screen's lower edge and
 * become real coordinates only in `pose`, so a resize just applies the current pose again.
 */
import { FriendPage, LogId, PersonalTabType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { Click, Controller } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyComponent } from '#framework/module/MyComponent'
import { UIButton } from '#framework/ui/UIButton'
import { HudLocalEvent } from '#modules/HudMain/HudLocalEvent'
import { HudHintType } from '#modules/HudMain/HudMainEnums'
import { logAndOpen } from '#modules/HudMain/openers'
import type { FuiController } from '#platform/ui/FuiController'

const MOVE_SECONDS = 0.5
/** The lowest slot, from the screen's lower edge. */
const BOTTOM = 200
const GAP = 8

/**
 * `field` names the child whose text `setData` fills, and the number is appended to `words`: 3 new
 * fans give 粉丝+3.
 */
const KINDS: Record<HudHintType, { field: string; words: string; open(): void }> = {
  [HudHintType.FANS]: { field: 'txtFans', words: '粉丝+', open: () => ModuleMgr.openModule(UIDefine.Friend, false, FriendPage.fans) },
  [HudHintType.GIFT]: {
    field: 'txtCharm',
    words: '魅力值+',
    open: () => logAndOpen(LogId.Log_2019, UIDefine.PersonalSet, { type: PersonalTabType.Gift1 }, false),
  },
  [HudHintType.LIKE]: { field: 'txtLike', words: '获赞+', open: () => logAndOpen(LogId.Log_2020, UIDefine.Friend, FriendPage.likes) },
}

interface Pose {
  x: number
  /** Distance from the screen's lower edge. */
  y: number
  alpha: number
}

interface Move {
  from: Pose
  to: Pose
  elapsed: number
  done?: () => void
}

/** A hint at new fans, likes or charm. `HudLeftCom` calls `step` to move it. */
export class HudHintCom extends MyComponent(UIButton) {
  type = HudHintType.FANS
  num = 0
  /** The hint's slot, counted from the bottom. */
  posIndex = 0
  /**
   * True from the call of `hide` until its move has ended. `HudLeftCom` doesn't wait for hints
   * that are leaving.
   */
  isHiding = false
  /**
   * Runs when hiding starts, not when it ends, so the owner can free the slot while the hint is
   * still moving out.
   */
  beforeHide: (() => void) | null = null

  @Controller('type') private typeC!: FuiController
  private currentPose: Pose = { x: 0, y: 0, alpha: 0 }
  private currentMove: Move | null = null

  get isTweening(): boolean {
    return this.currentMove !== null
  }

  setData(type: HudHintType, num: number): void {
    this.type = type
    this.num = num
    this.typeC.selectedIndex = type
    this.getChild(KINDS[type].field).text = KINDS[type].words + num
    this.getTransition('update').play()
  }

  @Click()
  onHint(): void {
    // During a move, `move` would drop the one that `hide` asks for, although `beforeHide` had
    // already run.
    if (this.isTweening) return
    KINDS[this.type].open()
    this.hide(true)
  }

  // --- moves

  show(): void {
    this.visible = true
    this.pose({ x: -this.width, y: this.slotY(0), alpha: 0 })
    this.move({ x: 0, y: this.slotY(0), alpha: 1 }, () => LocalEventDispatcher.getInst(UIDefine.HudMain).dispatchEvent(HudLocalEvent.HINT_MOVE_COMPLETE))
  }

  updatePos(): void {
    const y = this.slotY(this.posIndex)
    if (y !== this.currentPose.y) this.move({ x: 0, y, alpha: 1 })
  }

  onResize(): void {
    this.pose(this.currentPose)
  }

  /** Moves out to the left after a tap, otherwise upwards. */
  hide(toLeft = false): void {
    this.beforeHide?.()
    this.isHiding = true
    const to = toLeft ? { x: -this.width, y: this.currentPose.y } : { x: 0, y: this.slotY(this.posIndex + 1) }
    this.move({ ...to, alpha: 0 }, () => {
      this.visible = false
      this.isHiding = false
      this.removeFromParent()
    })
  }

  /** Continues the move by `dt` seconds. Returns a function to call when the move has ended with this step. */
  step(dt: number): (() => void) | undefined {
    const move = this.currentMove
    if (!move) return undefined
    move.elapsed += dt
    if (move.elapsed >= MOVE_SECONDS) {
      this.currentMove = null
      // Sets the exact target, since the last step usually overshoots the duration.
      this.pose(move.to)
      return move.done
    }
    // The share of the way still to go, squared so that the hint slows down towards the end. After
    // 0.25 s it is 0.25, so a slide from x -200 to 0 has reached -50.
    const left = (1 - move.elapsed / MOVE_SECONDS) ** 2
    const between = (key: keyof Pose) => move.to[key] + (move.from[key] - move.to[key]) * left
    this.pose({ x: between('x'), y: between('y'), alpha: between('alpha') })
    return undefined
  }

  private move(to: Pose, done?: () => void): void {
    // A running move is kept, and a new one is dropped together with its `done`, so callers must
    // wait until the hint rests. `from` stays intact because `pose` replaces `currentPose` rather
    // than changing it.
    this.currentMove ??= { from: this.currentPose, to, elapsed: 0, done }
  }

  private pose(pose: Pose): void {
    this.currentPose = pose
    this.setPosition(pose.x, GlobalValue.getScreenSize().height + pose.y)
    this.alpha = pose.alpha
  }

  private slotY(slot: number): number {
    // Negative is upwards. A hint 60 high has slot 0 at -200 and slot 1 at -268, which is 452 on a
    // screen 720 high.
    return -BOTTOM - (this.height + GAP) * slot
  }
}
