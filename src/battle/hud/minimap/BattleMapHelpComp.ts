/*
 * Turns a drag that starts on the button into a signal at a place on the minimap. The start of the
 * touch fixes one end of the line, moves stretch and turn it, and a release inside the map
 * converts the point to the scene, sends the signal and starts the cooldown. setData has to come
 * first, because no drag starts without a view. From then on the host's update redraws the
 * cooldown until it has run out and the button is ready again.
 */
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { BattleSmallMapComp } from '#battle/hud/minimap/BattleSmallMapComp'
import { broadcastSignal, MapSignalType } from '#battle/hud/minimap/mapSignals'
import { onScreen, onTouches } from '#battle/hud/pieces/touches'
import { passedTime } from '#common/BattleTime'
import { Log } from '#common/Log'
import { MathUtil } from '#common/MathUtil'
import { isMe } from '#common/users'
import { UIButton } from '#framework/ui/UIButton'
import type { RawTouch } from '#platform/engine/input'
import type { FuiImage } from '#platform/ui/FuiImage'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Vec2 } from '#platform/util/geometry'
import { selectPage } from '#widgets/selectPage'

/** A button from which the player drags a line onto the minimap to send a signal. It has a cooldown of its own. */
export class BattleMapHelpComp extends UIButton {
  private lineImg!: FuiObject
  private view: BattleSmallMapComp | null = null
  private signalType = MapSignalType.NOTE
  /** ms */
  private cooldown = 0
  /** Battle ms; -1 while the button is ready. */
  private cooldownEnd = -1
  private dragStart: Vec2 | null = null

  override onConstruct(): void {
    super.onConstruct()
    this.lineImg = this.getChild('lineImg')
    this.lineImg.visible = this.lineImg.touchable = false
    this.showCooldown(0)
    onTouches(this, this, this.onTouchStart, this.onTouchEnd, this.onTouchMove)
  }

  setData(cooldown: number, signalType: MapSignalType, view: BattleSmallMapComp): void {
    this.cooldown = cooldown
    this.signalType = signalType
    this.view = view
  }

  /** The host calls it in every frame. */
  update(): void {
    // The share runs from 1 down to 0. With a cooldown of 5000 that ends at 65000, it is 0.6 at
    // 62000.
    if (this.cooldownEnd >= 0) this.showCooldown((this.cooldownEnd - passedTime()) / this.cooldown)
  }

  private onTouchStart(touch: RawTouch): void {
    const viewer = CombatApi.viewEntity
    const isWatching = viewer && !isMe(viewer.ownerBattleUserId)
    // Someone who watches another player can't send signals in that player's place.
    if (!this.view || this.cooldownEnd >= 0 || isWatching) return
    this.dragStart = onScreen(touch)
    this.lineImg.visible = true
    // Gives the line a length of 0 at once, so that it doesn't appear with the length of the
    // previous drag.
    this.onTouchMove(touch)
  }

  private onTouchMove(touch: RawTouch): void {
    if (!this.dragStart) return
    const { x, y } = onScreen(touch)
    const dx = x - this.dragStart.x
    const dy = y - this.dragStart.y
    // The height is the line's length. For the rotation, 90 of the 450 degrees allow for the
    // upright picture and 360 keep the sum positive: a drag to the right has the angle 0 and gives
    // 90.
    this.lineImg.height = Math.hypot(dx, dy)
    // The line is drawn pointing up.
    if (dx !== 0 || dy !== 0) this.lineImg.rotation = (Math.round(MathUtil.rad2Deg(Math.atan2(dy, dx))) + 450) % 360
  }

  private onTouchEnd(touch: RawTouch): void {
    const { view } = this
    if (!this.dragStart || !view) return
    // The drag ends here in any case, but a cancelled touch or a release outside the map costs no
    // cooldown.
    this.dragStart = null
    this.lineImg.visible = false
    if (!touch.isReleased) return
    const point = view.viewPointOf(touch)
    if (point.x > 0 && point.y > 0 && point.x < view.width && point.y < view.height) {
      this.cooldownEnd = passedTime() + this.cooldown
      broadcastSignal(this.signalType, view.toScene(point))
    } else Log.d('小地图外面')
  }

  private showCooldown(shareLeft: number): void {
    const isCooling = shareLeft > 0
    // Also stops update from calling this again until the next signal.
    if (!isCooling) this.cooldownEnd = -1
    this.getChild<FuiImage>('img').fillAmount = isCooling ? shareLeft : 0
    this.getChild('btn').touchable = !isCooling
    selectPage(this, 'c1', isCooling)
  }
}

bindToBattleUi(BattleMapHelpComp, BATTLE_UI, 'BattleMapHelpComp')
