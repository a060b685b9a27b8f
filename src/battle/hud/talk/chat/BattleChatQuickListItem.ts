/*
 * Turns a touch on a phrase in a scrolling list into a chat message, unless the finger was
 * dragging. The panel that fills the list hands over the phrase and itself through `setData`,
 * which must come before the first touch. Press, move and release then share `canClick` and
 * `startY`, and a successful send closes that panel.
 */
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { logAction } from '#battle/context/player'
import { onTouches } from '#battle/hud/pieces/touches'
import type { ChatPanelBase } from '#battle/hud/talk/chat/ChatPanelBase'
import { broadcast, checkChatInService, checkSendable, checkUnblocked, startChatCooldown } from '#battle/hud/talk/chat/sending'
import { BattleChatChannel, LogId } from '#common/define/Enums'
import type { RawTouch } from '#platform/engine/input'
import { FuiLabel } from '#platform/ui/FuiLabel'
import type { BattleTipTypeData } from '#tables/readers/BattleTipConfig'
import { selectPage } from '#widgets/selectPage'

/** A finger that has moved this far drags the list. */
const DRAG_DISTANCE = 15

/** A ready-made phrase. A gagged player may still send it. */
export class BattleChatQuickListItem extends FuiLabel {
  private channel = BattleChatChannel.Camp
  private chatUI: ChatPanelBase | null = null
  private startY = 0
  private canClick = true

  override onConstruct(): void {
    super.onConstruct()
    onTouches(this, this, this.onPress, this.onRelease, this.onMove)
  }

  setData({ channel, content }: BattleTipTypeData, panel: ChatPanelBase): void {
    this.channel = channel
    this.chatUI = panel
    this.title = content
  }

  private onPress(touch: RawTouch): void {
    selectPage(this, 'c1', 1)
    this.startY = touch.y
    this.canClick = true
  }

  private onMove(touch: RawTouch): void {
    // Stays false until the next press, even if the finger comes back: a press at 100 that moves
    // to 116 and returns to 102 sends nothing. Sideways movement doesn't count.
    if (Math.abs(touch.y - this.startY) >= DRAG_DISTANCE) this.canClick = false
  }

  private onRelease(touch: RawTouch): void {
    // Comes before the early returns, so that a drag also ends the pressed look.
    selectPage(this, 'c1', 0)
    if (!this.canClick || !touch.isReleased) return
    logAction(LogId.Log_1138)
    // The first check that fails ends the attempt, so the cooldown starts only for a phrase that
    // goes out.
    if (!checkChatInService() || !checkUnblocked(this.channel) || !checkSendable(this.title)) return
    startChatCooldown()
    broadcast(this.channel, this.title, { userID: CombatApi.controlEntity?.ownerBattleUserId ?? '' })
    this.chatUI?.closeUI()
  }
}

bindToBattleUi(BattleChatQuickListItem, BATTLE_UI, 'ChatQuickListItem')
