/*
 * Keeps the lines of the battle's chat and decides which channels the local player may use. Pushed
 * messages pass a check of availability and of the player's own blocks, then the sender is turned
 * into a label and the line is stored, after which the chat window is told to refresh. Labels come
 * from the BattleProxy, so they reveal a living player's element only if the local player knows
 * it. The cool-downs are derived on reading from three time stamps, which other code sets when
 * something is sent.
 */
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { ChatPush } from '#battle/define/pushes'
import type { Id } from '#battle/define/snapshot'
import type { BattleProxy } from '#battle/model/BattleProxy'
import { passedTime } from '#common/BattleTime'
import { BattleBarrageType, BattleChatChannel, GameModeID, RoleType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Tagged } from '#platform/ui/text/Tagged'
import { BattleMiscConfig } from '#tables/readers/BattleMiscConfig'
import { CommConfig } from '#tables/readers/CommConfig'
import { FunctionSwitchConfig } from '#tables/readers/FunctionSwitchConfig'
import { StickerConfig } from '#tables/readers/StickerConfig'

/** Plain text, partly typed by players. It has to be escaped before it is put into a text with tags. */
export interface ChatLine {
  /**
   * For players this is the whole label with its closing colon, such as "2号木："; for spectators and
   * fallen players it is only a bracketed tag, and their name stands in the content.
   */
  name: string
  content: string
}

export interface ChatMessage {
  channel: BattleChatChannel
  userID: Id
  /**
   * Used only if the sender isn't among the battle's players.
   */
  userName?: string
  content: string
}

/** Older lines are dropped, because the chat record shows all of them. */
const MAX_LINES = 200
/**
 * Zero wouldn't do, because it is a real battle time: with a cool-down of 340, the player would be
 * kept from chatting at the start.
 */
const NEVER = Number.NEGATIVE_INFINITY

/** The battle's chat record, with the channels and cool-downs of the local player. */
export class BattleChat {
  /** Oldest first. */
  readonly chatRecord: ChatLine[] = []
  /** The channels that the player has switched off. */
  isChatChannelBlocked: Partial<Record<BattleChatChannel, boolean>> = {}
  /** Battle times. They are set by the code that sends. */
  lastChatTimeMs = NEVER
  lastUseStickerTimeMs = NEVER
  lastUseSprayPaintTimeMs = NEVER

  constructor(private readonly battle: BattleProxy) {}

  // --- channels

  isChatChannelAvaliable(channel: BattleChatChannel): boolean {
    switch (channel) {
      case BattleChatChannel.Camp:
        return this.isCampChatChannelAvaliable
      case BattleChatChannel.Entire:
        return this.isEntireChatChannelAvaliable
      case BattleChatChannel.Audience:
        return this.isAudienceChatChannelAvaliable
      case BattleChatChannel.Sticker:
      case BattleChatChannel.SprayPaint:
        return this.isStickerChannelAvaliable
      default:
        // Of the channels without a case, only the record is open, and it has no conditions.
        return channel === BattleChatChannel.Record
    }
  }

  get isCampChatChannelAvaliable(): boolean {
    if (!CommConfig.inst.enableCampChat || GlobalValue.isAudience) return false
    // A ghost gets in only while the viewed entity is disguised, except in the hunting mode, where
    // the role doesn't matter.
    return CombatApi.controlEntity?.roleType === RoleType.HUMAN || this.isGhostTransform || this.battle.mode === GameModeID.hunting
  }

  get isEntireChatChannelAvaliable(): boolean {
    return Boolean(CommConfig.inst.enableEntireChat) && !GlobalValue.isAudience
  }

  get isAudienceChatChannelAvaliable(): boolean {
    if (!CommConfig.inst.enableAudienceChat) return false
    const hero = CombatApi.controlEntity
    // A player needs a hero, and a human must not be down. If the hero has no attributes yet, he
    // counts as standing.
    return GlobalValue.isAudience || (hero !== null && !(hero.camp === RoleType.HUMAN && hero.attributeComp?.isOver))
  }

  get isStickerChannelAvaliable(): boolean {
    return !GlobalValue.isAudience && FunctionSwitchConfig.inst.enableCustomize
  }

  get hasChatChannelAvaliable(): boolean {
    // Stickers and the record don't count here; only channels for written messages do.
    return this.isCampChatChannelAvaliable || this.isEntireChatChannelAvaliable || this.isAudienceChatChannelAvaliable
  }

  /** Whether the viewed ghost is disguised as a human. */
  get isGhostTransform(): boolean {
    return CombatApi.viewEntity?.statusComp?.hasClientRuleType(StatusDefine.STATUS_TYPE_SKILL_YIRONG) ?? false
  }

  /** Returns whether the channel is blocked now. */
  switchChatChannelBlocked(channel: BattleChatChannel): boolean {
    // A channel without an entry counts as open, so the first call blocks it.
    const blocked = !this.isChatChannelBlocked[channel]
    this.isChatChannelBlocked[channel] = blocked
    return blocked
  }

  // --- cool-downs

  /** To be called when the battle's clock starts again. */
  endCooldowns(): void {
    // Stamps of the old clock would lie in the future: 90000 read at time 0 gives -90000, which is
    // below any cool-down, and the player would stay locked out.
    this.lastChatTimeMs = NEVER
    this.lastUseStickerTimeMs = NEVER
    this.lastUseSprayPaintTimeMs = NEVER
  }

  get isInChatCD(): boolean {
    return since(this.lastChatTimeMs) < BattleMiscConfig.inst.chatCd
  }

  get isInUseStickerCD(): boolean {
    return since(this.lastUseStickerTimeMs) < BattleMiscConfig.inst.useStickerCd
  }

  get isInUseSprayPaintCD(): boolean {
    return since(this.lastUseSprayPaintTimeMs) < BattleMiscConfig.inst.useSprayPaintCd
  }

  // --- lines

  addChatRecord({ channel, userID, userName = '', content }: ChatMessage): void {
    // A sender without a role is taken for a spectator. For a fallen player the element is read
    // straight from his role, because a fall reveals it; for the living, speaker() asks what the
    // local player knows.
    const sender = this.battle.getRoleInfo(userID)
    if (!sender) this.add('[观众]', `${userName}：${content}`)
    else if (sender.isOver) this.add('[旁观]', `${this.battle.getRoleIndexName(userID, true)}${elementName(sender.fiveElemId)}：${content}`)
    else this.add(this.speaker(userID, true, channel === BattleChatChannel.Camp), content)
  }

  /** Of a notice of the server, which may have tags, only the words are recorded. */
  addBarrageChatRecord({ channel, userID, userName, desc, barrageType = BattleBarrageType.BARRAGE }: ChatPush): void {
    // Players' text is kept as typed, so that something in it that looks like a tag isn't lost.
    const content = barrageType === BattleBarrageType.BARRAGE ? desc : String(Tagged.of(desc))
    if (this.isChatChannelAvaliable(channel) && !this.isChatChannelBlocked[channel]) this.addChatRecord({ channel, userID, userName, content })
  }

  addAudienceChatRecord(message: Omit<ChatMessage, 'channel'>): void {
    if (!this.isChatChannelBlocked[BattleChatChannel.Audience]) this.addChatRecord({ ...message, channel: BattleChatChannel.Audience })
  }

  addStickerRecord(userId: Id, stickerId: number): void {
    const row = StickerConfig.inst.getTypeData(stickerId, false)
    // Stickers whose row is missing or isn't marked customize leave no line.
    if (row?.customize) this.add(this.speaker(userId), `(表情)${row.name}`)
  }

  addOpenHallwayRecord(userId: Id, coffer: { color: number }): void {
    this.add(this.speaker(userId), `成功开启${elementName(coffer.color)}玄关`)
  }

  private speaker(userId: Id, ghostByRoleName = false, checkYiRong = false): string {
    const name = this.battle.getRoleIndexName(userId, ghostByRoleName, { checkYiRong }) ?? ''
    // An unknown element adds nothing, which gives "3号：" instead of "3号木：".
    return `${name}${elementName(this.battle.getFiveElementId(userId))}：`
  }

  private add(name: string, content: string): void {
    // push returns the new length, so the 201st line drops the oldest. One shift is enough, since
    // lines come in singly.
    if (this.chatRecord.push({ name, content }) > MAX_LINES) this.chatRecord.shift()
    // The line is kept even if the chat window doesn't exist.
    CombatApi.hud(EcsDefine.HUD_CHAT_UI)?.updateRecord()
  }
}

function since(time: number): number {
  // For NEVER this gives Infinity, which is below no finite cool-down.
  return passedTime() - time
}

function elementName(element: number | undefined): string {
  return CombatDefine.FIVE_NAME[element ?? 0] ?? ''
}
