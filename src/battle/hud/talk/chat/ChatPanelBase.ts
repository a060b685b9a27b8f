/*
 * Carries a player's words from a chat panel to its current channel. openInput swaps the panel for
 * a text box that is told the channel, while dictate sends the recognised text itself. Both ask
 * for a gag first and then for the subclass's own conditions, through mayType and mayDictate. The
 * text box is made at first use, kept for later ones and disposed of together with the panel.
 */
import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { refuse } from '#battle/context/player'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import type { BattleChatInputUI } from '#battle/hud/talk/chat/BattleChatInputUI'
import { checkSendable, sendOwnWords } from '#battle/hud/talk/chat/sending'
import type { BattleChatChannel } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { centred } from '#framework/ui/centred'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { RawTouch } from '#platform/engine/input'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { CommConfig } from '#tables/readers/CommConfig'

/** What both chat panels do: they close at a touch elsewhere, and take typed and dictated words. */
export abstract class ChatPanelBase extends BaseBattleUI {
  private chatInputUI: BattleChatInputUI | null = null

  abstract get curChannel(): BattleChatChannel

  override onConstruct(): void {
    super.onConstruct()
    // Touches inside the panel must not reach the root, whose listener below would close it.
    this.node.on('touch-start', (touch: RawTouch) => touch.stopPropagation())
    FuiRoot.inst.node.on('touch-start', this.closeUI, this)
  }

  override show(isShown: boolean): void {
    this.visible = isShown
    // Panel and text box take turns: opening one closes the other. Hiding the panel leaves the box
    // open, which openInput relies on; hideAll closes both.
    if (isShown) this.chatInputUI?.closeUI()
  }

  closeUI(): void {
    this.visible = false
  }

  hideAll(): void {
    this.closeUI()
    this.chatInputUI?.closeUI()
  }

  /** The battle's chat record has changed. */
  updateRecord(): void {}

  /** The player controls another role. */
  updateQuickBarrageList(): void {}

  override dispose(): void {
    // This listener sits on the root, not on the panel's own node, and would otherwise go on
    // calling a disposed panel.
    FuiRoot.inst.node.offOwner(this)
    this.chatInputUI?.dispose()
    super.dispose()
  }

  /** Further checks of a panel, after the one for a gag. */
  protected mayType(): boolean {
    return true
  }

  protected mayDictate(): boolean {
    return true
  }

  protected openInput(): void {
    if (GameTextTipsMgr.getInstance().checkGagSpeak() || !this.mayType()) return
    this.chatInputUI ??= createBattleUi<BattleChatInputUI>('ChatInputUI')
    const box = this.chatInputUI
    if (!box) return
    const { width, height } = GlobalValue.getScreenSize()
    centred(box).setPosition(Math.trunc(width / 2), Math.trunc(height / 2))
    this.parent?.addChild(box)
    box.init()
    // Handed over once. A later change of the panel's channel isn't passed on from here.
    box.channel = this.curChannel
    this.closeUI()
  }

  protected dictate(): void {
    if (GlobalValue.isWeb) refuse(GlobalDefine.h5SpeechToTextTips)
    else if (!GameTextTipsMgr.getInstance().checkGagSpeak() && this.mayDictate()) {
      const recording = OpenTarnApi.speechToText(CommConfig.inst.getTypeData('speechToTextTime')?.num, (text) => {
        // Runs when the text arrives, by which time the panel may be gone. The words go to the
        // channel that is current then, not the one at the start of the recording.
        if (!this.isDisposed && checkSendable(text)) sendOwnWords(this.curChannel, text)
      })
      void recording.then((window) => {
        if (!window) return
        // A phone may have asked whether the microphone may be used.
        if (GlobalValue.isInSettlement) window.dispose()
        else CombatApi.scope.listen(CombatApi.facade, MainNotes.GAME_SETTLEMENT, () => window.dispose())
      })
    }
  }
}
