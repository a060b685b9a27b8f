/*
 * Ties the inherited chat panel to the spectators' channel and routes touches on its two buttons
 * to handlers of the base class.
 */
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { ChatPanelBase } from '#battle/hud/talk/chat/ChatPanelBase'
import { BattleChatChannel } from '#common/define/Enums'

/** The small chat panel: typing and dictation on the spectators' channel. */
export class BattleAudienceChatUI extends ChatPanelBase {
  get curChannel(): BattleChatChannel {
    return BattleChatChannel.Audience
  }

  override onConstruct(): void {
    super.onConstruct()
    // Both handlers run as soon as the finger goes down, without waiting for a click.
    this.getChild('btnInputText').node.on('touch-start', this.openInput, this)
    this.getChild('btnSpeechToText').node.on('touch-start', this.dictate, this)
  }
}

bindToBattleUi(BattleAudienceChatUI, BATTLE_UI, 'AudienceChatUI')
