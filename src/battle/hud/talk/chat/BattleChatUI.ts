/*
 * Switches one chat panel between channels. The current channel is whatever stands first in
 * channelHistory, and the other methods read it through curChannel. A click on a tab goes to
 * setChannel, which reorders that history and lets showChannel bring the page, tabs, block button,
 * phrases and record in line with it. OnEcsUpdate rechecks the channels' availability and lays out
 * the record while it is in view, so a channel can also change without a click.
 */
import { BATTLE_UI, bindToBattleUi, createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { BattleChatQuickListItem } from '#battle/hud/talk/chat/BattleChatQuickListItem'
import type { BattleChatStickerPanel } from '#battle/hud/talk/chat/BattleChatStickerPanel'
import { ChatPanelBase } from '#battle/hud/talk/chat/ChatPanelBase'
import { ChatRecordPage } from '#battle/hud/talk/chat/ChatRecordPage'
import { quickPhraseType } from '#battle/hud/talk/chat/quickPhrases'
import { checkChatInService, checkUnblocked } from '#battle/hud/talk/chat/sending'
import { BattleChatChannel, BattleChatMode } from '#common/define/Enums'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { BattleTipTypeData } from '#tables/readers/BattleTipConfig'
import { BattleTipConfig } from '#tables/readers/BattleTipConfig'
import { MyScrollList } from '#widgets/lists/MyScrollList'
import { selectPage } from '#widgets/selectPage'

const { Camp, Entire, Audience, Sticker, SprayPaint, Record } = BattleChatChannel

/**
 * The order is also the first channelHistory, so the panel starts on Camp. The second entries must
 * match the names of the tab children.
 */
const TABS = [
  [Camp, 'tabCamp'],
  [Entire, 'tabEntire'],
  [Audience, 'tabAudience'],
  [Sticker, 'tabSticker'],
  [SprayPaint, 'tabSprayPaint'],
  [Record, 'tabRecord'],
] as const

/** The chat panel: a tab for each channel, ready-made phrases, stickers, and all that has been said. */
export class BattleChatUI extends ChatPanelBase {
  private tabs: { channel: BattleChatChannel; tab: FuiButton }[] = []
  /** The one chosen last comes first. */
  private channelHistory: BattleChatChannel[] = TABS.map(([channel]) => channel)
  private quickDataArr: BattleTipTypeData[] = []
  private quickList!: MyScrollList<BattleChatQuickListItem>
  private recordPage!: ChatRecordPage
  private btnBlock!: FuiButton

  override onConstruct(): void {
    super.onConstruct()
    this.quickList = this.listIn('quickListContainer')
    this.quickList.itemProvider = () => createBattleUi<BattleChatQuickListItem>('ChatQuickListItem')!
    // Reads quickDataArr when a row is drawn, so updateQuickBarrageList can replace the whole
    // array without setting the renderer again.
    this.quickList.itemRenderer = (index, row) => row.setData(this.quickDataArr[index], this)
    this.recordPage = new ChatRecordPage(this.listIn('recordListContainer'))
    this.btnBlock = this.getChild('btnBlock')
    this.btnBlock.onClick(this.onBlockClick, this)
    this.getChild('btnInputText').onClick(this.openInput, this)
    this.getChild('btnSpeechToText').onClick(this.dictate, this)
    this.tabs = TABS.map(([channel, name]) => ({ channel, tab: this.getChild(name) }))
    for (const { channel, tab } of this.tabs) tab.onClick(() => this.setChannel(channel))
    selectPage(this.getChild<FuiComponent>('tabCamp'), 'camp', CombatApi.controlEntity?.roleType ?? 0)
    // Called directly, because setChannel returns early for the channel that is already current.
    // updateTabs may then move on if Camp isn't available.
    this.showChannel()
    this.updateTabs()
    this.getChild<BattleChatStickerPanel>('stickerPanel').initSticker()
    this.getChild<BattleChatStickerPanel>('sprayPaintPanel').initSprayPaint()
  }

  /**
   * The history is never empty: it starts with the channels of TABS, and setChannel only moves one
   * to the front.
   */
  get curChannel(): BattleChatChannel {
    return this.channelHistory[0]
  }

  get isBlockCurrentChannel(): boolean {
    return Boolean(CombatApi.battleProxy.chat.isChatChannelBlocked[this.curChannel])
  }

  override show(isShown: boolean): void {
    super.show(isShown)
    // Must follow super.show, which sets `visible`: updateRecord skips a hidden panel, so lines
    // that came in meanwhile are drawn here. With false, a reader gets his old place back unless
    // he was near the end.
    if (isShown) this.showChannel(false)
  }

  setChannel(channel: BattleChatChannel): void {
    if (channel === this.curChannel) return
    // Moves the channel to the front without a duplicate. From Camp, Entire, Audience, choosing
    // Audience gives Audience, Camp, Entire; if Audience then closes, Camp is the next to be
    // tried.
    this.channelHistory = [channel, ...this.channelHistory.filter((other) => other !== channel)]
    this.showChannel()
  }

  override updateQuickBarrageList(): void {
    const mode = CombatApi.battleProxy.instanceTypeData?.chatMode ?? BattleChatMode.DEFAULT
    const type = quickPhraseType(mode, this.curChannel, CombatApi.controlEntity)
    // Leaves the list as it is for a channel without phrases.
    if (type === undefined) return
    this.quickDataArr = BattleTipConfig.inst.getListByType(type)
    this.quickList.numItems = this.quickDataArr.length
  }

  /** The record isn't built before it is shown. */
  override updateRecord(toEnd = false): void {
    if (this.visible && this.curChannel === Record) this.recordPage.rebuild(toEnd)
  }

  override OnEcsUpdate(_elapsed: number, engineTime: number): void {
    this.updateTabs()
    if (this.visible && this.curChannel === Record) this.recordPage.keepLaidOut(engineTime)
  }

  protected override mayType(): boolean {
    // The second check isn't reached when the first fails, so the player doesn't get two refusals
    // at once.
    return checkChatInService() && checkUnblocked(this.curChannel)
  }

  protected override mayDictate(): boolean {
    return checkChatInService()
  }

  /** `toEnd`: the record is scrolled to its end; else a reader stays where he was. */
  private showChannel(toEnd = true): void {
    selectPage(this, 'channel', this.curChannel)
    for (const { channel, tab } of this.tabs) tab.selected = channel === this.curChannel
    this.btnBlock.selected = this.isBlockCurrentChannel
    this.updateQuickBarrageList()
    this.updateRecord(toEnd)
  }

  /** When the current channel closes, the one used before takes its place. */
  private updateTabs(): void {
    const { chat } = CombatApi.battleProxy
    for (const { channel, tab } of this.tabs) tab.visible = chat.isChatChannelAvaliable(channel)
    // The search starts at the most recent channel, and `chat` is passed along as `this` for the
    // method. Record is the fallback even if it isn't available itself; setChannel then ignores
    // repeated calls, so the panel isn't redrawn in each tick.
    if (!chat.isChatChannelAvaliable(this.curChannel)) this.setChannel(this.channelHistory.find(chat.isChatChannelAvaliable, chat) ?? Record)
  }

  private onBlockClick(): void {
    const channel = this.curChannel
    // The stickers, spray paints and record can't be blocked, so a click there changes nothing in
    // the model.
    const canBlock = channel === Camp || channel === Entire || channel === Audience
    if (canBlock && CombatApi.battleProxy.chat.switchChatChannelBlocked(channel)) {
      if (channel === Audience) CombatApi.hud(EcsDefine.HUD_CHAT_RECORD_UI)?.clearAll()
      else CombatApi.hud(EcsDefine.HUD_NOTICE_UI)?.closeBarrageNotice(channel)
    }
    // Read back from the model in every case, so the button shows the stored state even if nothing
    // was switched.
    this.btnBlock.selected = this.isBlockCurrentChannel
  }

  private listIn<Row extends FuiComponent>(name: string): MyScrollList<Row> {
    const container = this.getChild<FuiComponent>(name)
    const list = container.addChild(new MyScrollList<Row>())
    // The size is taken once, from the container as it is at construction.
    list.setVisibleSize(container.width, container.height)
    return list
  }
}

bindToBattleUi(BattleChatUI, BATTLE_UI, 'ChatUI')
