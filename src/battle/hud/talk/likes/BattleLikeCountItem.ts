/*
 * Takes one like through its life: Shown when the data is set, Expired after three seconds, Gone
 * when hide has finished its animation. The line doesn't leave by itself; its owner has to see
 * Expired and call hide. A Gone line can be filled again.
 */
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { LikePush } from '#battle/define/pushes'
import type { TimerId } from '#platform/engine/time'
import type { Tween } from '#platform/engine/tween'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { selectPage } from '#widgets/selectPage'

export enum LikeLineStatus {
  Shown = 0,
  Expired = 1,
  Gone = 3,
}

const LINE_HEIGHT = 25
const LIFE_MS = 3000
const MOVE_SECONDS = 0.5

/** One line under a portrait: who has liked that player, and how often. */
export class BattleLikeCountItem extends FuiComponent {
  status = LikeLineStatus.Gone
  private expiryTimer: TimerId = 0
  private motion: Tween<FuiObject> | null = null

  get isNoble(): boolean {
    return this.packageItem?.name === 'BattleLikeCountNobleItem'
  }

  setLikeItemData({ userID, likeType, likeCnt }: LikePush): void {
    selectPage(this, 'typeC', likeType ?? 0)
    this.getChild('txtNum').text = CombatApi.battleProxy.getRoleInfo(userID)?.index ?? 0
    // A missing or zero count is shown as x1.
    this.getChild('txtCount').text = `x${likeCnt || 1}`
    // The row may be reused, and a timer left from the last like would let the new one expire
    // early. Alpha and visibility are restored below because hide has taken them away.
    this.stop()
    this.status = LikeLineStatus.Shown
    this.alpha = 1
    this.visible = true
    this.expiryTimer = CombatApi.scope.once(() => {
      this.status = LikeLineStatus.Expired
    }, LIFE_MS)
  }

  setItemPos(place: number): void {
    this.setPosition(0, LINE_HEIGHT * place)
  }

  /** Glides to that place. */
  turnUp(place: number): void {
    if (this.y !== LINE_HEIGHT * place) this.move({ y: LINE_HEIGHT * place, alpha: 1 })
  }

  hide(): void {
    // Leaves upwards by one line, from 0 to -25 for the top one.
    this.move({ y: this.y - LINE_HEIGHT, alpha: 0 }, () => {
      this.status = LikeLineStatus.Gone
      this.visible = false
    })
  }

  override dispose(): void {
    this.stop()
    super.dispose()
  }

  /** Does nothing while the row is moving already. */
  private move(to: Pick<FuiObject, 'y' | 'alpha'>, done = () => {}): void {
    // The owner repeats its calls in each tick. Starting anew each time would move hide's target
    // further up and put off its end.
    if (!this.motion?.running) this.motion = CombatApi.scope.tween<FuiObject>(this).to(MOVE_SECONDS, to).call(done).start()
  }

  private stop(): void {
    this.motion?.stop()
    CombatApi.scope.cancel(this.expiryTimer)
  }
}

bindToBattleUi(BattleLikeCountItem, BATTLE_UI, 'BattleLikeCountItem', 'BattleLikeCountNobleItem')
