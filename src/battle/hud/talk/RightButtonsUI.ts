import { bindToBattleChild, createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { checkIsMyControlHero, logAction } from '#battle/context/player'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { LikePush } from '#battle/define/pushes'
import type { BattleData } from '#battle/define/snapshot'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { signalCooldownLeft } from '#battle/hud/minimap/mapSignals'
import { touchIn } from '#battle/hud/pieces/touches'
import type { ChatPanelBase } from '#battle/hud/talk/chat/ChatPanelBase'
import { passedTime } from '#common/BattleTime'
import { BattleLikeType, LogId, OpenMapType, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isMe } from '#common/users'
import type { RawTouch } from '#platform/engine/input'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiImage } from '#platform/ui/FuiImage'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { BattleMiscConfig } from '#tables/readers/BattleMiscConfig'
import { CommConfig } from '#tables/readers/CommConfig'
import { selectPage } from '#widgets/selectPage'

/** Pages of "roleType". */
enum Side {
  Spectator,
  Team,
  Alone,
}

/** The map opens when a finger has left a signal button by its width and this margin. */
const DRAG_MARGIN = 20
/** y of the chat button for a player who is out of the battleground. */
const CHAT_Y_WHEN_OUT = 85
const NEVER = Number.NEGATIVE_INFINITY

/** The column at the right edge: the two map signals, the chat, and the answer to a like. */
export class RightButtonsUI extends BaseBattleUI<BattleData> {
  private btnNote!: FuiButton
  private btnChat!: FuiButton
  private signals: { button: FuiButton; cooldown: FuiImage }[] = []
  private chatUI: ChatPanelBase | null = null
  /** From this widget to the chat panel's upper right corner. */
  private chatOffset = { x: 0, y: 0 }
  private lastReceiveLikeTime = NEVER
  /** True while a finger drags a signal onto the map. */
  private touchMap = false

  override onConstruct(): void {
    super.onConstruct()
    this.btnNote = this.getChild('btnNote')
    this.btnChat = this.getChild('btnChat')
    this.setUpSignal(this.btnNote, OpenMapType.BLUE)
    this.setUpSignal(this.getChild('btnDanger'), OpenMapType.RED)
    this.btnChat.onClick(this.onBtnChatClick, this)
    // Any touch that reaches the screen closes the panel, so this one is stopped.
    this.btnChat.node.on('touch-start', (touch: RawTouch) => touch.stopPropagation())
    this.getChild('btnReplyLike').onClick(this.onBtnReplyClick, this)
    selectPage(this, 'roleType', GlobalValue.isAudience ? Side.Spectator : Side.Team)
    if (RecordPlayer.inst.isWatchRecord) this.visible = false
  }

  get roleSelectIndex(): Side {
    const { battleProxy: battle } = CombatApi
    const { roles } = battle
    const camp = battle.getMyRoleInfo()?.camp
    let size = 0
    for (let i = 0; i < roles.length; i++) if (roles[i].camp === camp) size++
    return size >= 2 ? Side.Team : Side.Alone
  }

  get isSelfDead(): boolean {
    const hero = CombatApi.controlEntity
    return !GlobalValue.isAudience && checkIsMyControlHero(hero?.key) && Boolean(hero?.attributeComp?.isDie)
  }

  override OnEcsUpdate(): void {
    const battle = CombatApi.battleProxy
    const isBattleground = battle.battleType === TypeDefine.BATTLE_TYPE_BATTLE_GROUND
    this.updateCD()
    // The screen's size may change while the panel is open.
    if (this.chatUI?.visible) this.placeChat(this.chatUI)
    this.updateChatButton(battle.chat.hasChatChannelAvaliable)
    if (isBattleground) this.btnNote.visible = false
    if (!GlobalValue.isAudience) selectPage(this, 'roleType', this.roleSelectIndex)
    const { isSelfDead } = this
    selectPage(this, 'isDie', isSelfDead)
    if (isSelfDead && isBattleground) this.btnChat.y = CHAT_Y_WHEN_OUT
    selectPage(this, 'showReplyLike', this.lastReceiveLikeTime + BattleMiscConfig.inst.replyLikeShowTime > passedTime())
  }

  // --- likes

  checkLikeReply({ likeUserID, likeType }: LikePush): void {
    if (likeType !== BattleLikeType.REPLY_LIKE && isMe(likeUserID)) this.lastReceiveLikeTime = passedTime()
  }

  /** The request doesn't name the other player, because the server knows whose like is answered. */
  private onBtnReplyClick(): void {
    logAction(LogId.Log_1149)
    CombatApi.link.requests.behaviorLike(GlobalValue.userInfo.userID, BattleLikeType.REPLY_LIKE)
    this.lastReceiveLikeTime = NEVER
  }

  // --- signals

  openMap4Signal(type: OpenMapType): void {
    if (this.m_pData && signalCooldownLeft() === 0) CombatApi.hud(EcsDefine.HUD_MISC_UI)?.openMap4Signal(this.m_pData, type)
  }

  /** A tap opens the map and leaves it open; a drag opens it and drops the signal where the finger is lifted. */
  private setUpSignal(button: FuiButton, type: OpenMapType): void {
    this.signals.push({ button, cooldown: button.getChild('gray') })
    button.onClick(() => this.onSignalClick(type))
    button.node.on('touch-move', (touch: RawTouch) => this.onTouchMove(touch, button, type))
    button.node.on('touch-end', this.onTouchEnd, this)
    button.node.on('touch-cancel', this.onTouchEnd, this)
  }

  private onSignalClick(type: OpenMapType): void {
    if (this.isSelfDead) return
    this.cancelOtherOperation()
    this.openMap4Signal(type)
  }

  private onTouchMove(touch: RawTouch, button: FuiButton, type: OpenMapType): void {
    if (!this.touchMap && this.touchable && Math.abs(touchIn(this, touch).x - button.x) > DRAG_MARGIN + button.width) {
      this.touchMap = true
      this.onSignalClick(type)
    }
    if (this.touchMap) this.shownMap()?.callImgPos(touch.x, touch.y)
  }

  private onTouchEnd(touch: RawTouch): void {
    if (this.touchMap) this.shownMap()?.mapTouchPos(touch)
    this.touchMap = false
  }

  /** null after a refused opening, so that the drag sets no signal on a map that nobody sees. */
  private shownMap() {
    const map = CombatApi.hud(EcsDefine.HUD_MAP_SELECT_POS_UI)
    return map?.parent ? map : null
  }

  private updateCD(): void {
    const left = signalCooldownLeft()
    for (let i = 0; i < this.signals.length; i++) {
      const { button, cooldown } = this.signals[i]
      button.touchable = left === 0
      cooldown.visible = left > 0
      cooldown.fillAmount = left / CommConfig.inst.smallMapCd
    }
  }

  private cancelOtherOperation(): void {
    if (!GlobalValue.isAudience && CombatApi.controlEntity?.roleType === RoleType.HUMAN) CombatApi.hud(EcsDefine.HUD_HUMAN_CONTROL_UI)?.resetOperationMode()
    CombatApi.hud(EcsDefine.HUD_HERO_ICON_UI)?.hideMenuUI()
  }

  // --- chat

  showBattleChatUI(): void {
    this.showChat('ChatUI', 12, -24)
  }

  showAudienceChatUI(): void {
    this.showChat('AudienceChatUI', 32, 0)
  }

  /** Spectators get the full panel too: it has their channel, and the record. */
  private onBtnChatClick(): void {
    this.cancelOtherOperation()
    logAction(LogId.Log_1135)
    this.showBattleChatUI()
  }

  private showChat(item: string, x: number, y: number): void {
    if (!this.chatUI) {
      this.chatUI = createBattleUi<ChatPanelBase>(item)
      if (!this.chatUI) return
      this.chatUI.name = item
      CombatApi.creator.createUIEntity(this.chatUI, EcsDefine.HUD_CHAT_UI, { data: null })
    }
    const panel = this.chatUI
    this.parent?.addChild(panel)
    this.chatOffset = { x, y }
    this.placeChat(panel)
    panel.show(this.btnChat.selected)
  }

  private placeChat(panel: ChatPanelBase): void {
    panel.setPosition(this.x + this.chatOffset.x - panel.width, this.y + this.chatOffset.y)
  }

  private updateChatButton(hasChannel: boolean): void {
    if (this.btnChat.visible && !hasChannel) this.chatUI?.hideAll()
    this.btnChat.visible = hasChannel
    if (this.btnChat.selected && !this.chatUI?.visible) this.btnChat.selected = false
  }
}

bindToBattleChild(RightButtonsUI, 'UISkin', 'rightButtonsUI')
