import { CombatApi } from '#battle/context/CombatApi'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { ChatPush, LikePush, MinimapWarnPush, VoiceChangePush } from '#battle/define/pushes'
import type { MinimapSignal } from '#battle/define/requests'
import type { Id } from '#battle/define/snapshot'
import type { Body } from '#battle/link/Topic'
import { Topic } from '#battle/link/Topic'
import { BattleBarrageType, BattleChatChannel, clientCommHandleOperEnums } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { GlobalValue } from '#common/GlobalValue'
import { AgoraReMgr } from '#services/voice/AgoraReMgr'
import { StickerConfig } from '#tables/readers/StickerConfig'

/** A bit of a sticker's `displayType`. */
const ON_HERO = 2

/** Communication between players: chat, stickers, likes, voice and marks on the minimap. */
export class Talk extends Topic {
  readonly $MSG_VOICE_STATUS_CHANGE = changeVoice
  readonly $MSG_VOICE_SHIELDLIST_CHANGE = changeVoice

  $BATTLE_BRO_CHANNEL(body: ChatPush): void {
    const line = { ...body, barrageType: body.barrageType ?? BattleBarrageType.BARRAGE }
    const blocked = AgoraReMgr.instance.getMyVoiceData()?.shieldList
    if (line.barrageType === BattleBarrageType.BARRAGE && blocked?.includes(String(line.userID))) return
    if (line.channel !== BattleChatChannel.Camp || this.sharesCampChat(line.userID)) this.showLine(line)
  }

  showLine(line: ChatPush): void {
    CombatApi.hud(EcsDefine.HUD_NOTICE_UI)?.addBarrageNotice(line)
    this.model.chat.addBarrageChatRecord(line)
  }

  $CLEAN_BATTLE_CHAT(): void {
    this.model.chat.chatRecord.length = 0
    CombatApi.hud(EcsDefine.HUD_CHAT_UI)?.updateRecord()
    CombatApi.hud(EcsDefine.HUD_CHAT_RECORD_UI)?.clearAll()
  }

  $BATTLE_BRO_STICKER({ userID, stickerId }: Body<'BATTLE_BRO_STICKER'>): void {
    const row = StickerConfig.inst.getTypeData(stickerId)
    if (!row) return
    CombatApi.hud(EcsDefine.HUD_HERO_ICON_UI)?.showSticker(userID, stickerId)
    const hero = row.displayType & ON_HERO ? this.heroOfUser(userID) : undefined
    if (hero) this.effectOn(hero, row.effectId)
    this.model.chat.addStickerRecord(userID, stickerId)
  }

  $BATTLE_BRO_OPEN_BEHAVIOR_LIKE({ userID, likeType }: Body<'BATTLE_BRO_OPEN_BEHAVIOR_LIKE'>): void {
    CombatApi.hud(EcsDefine.HUD_HERO_ICON_UI)?.openLike(userID, likeType)
  }

  $BATTLE_BRO_BEHAVIOR_LIKE(like: LikePush): void {
    CombatApi.hud(EcsDefine.HUD_MISC_UI)?.showLike(like)
    CombatApi.hud(EcsDefine.HUD_HERO_ICON_UI)?.showLikeCount(like)
    CombatApi.hud(EcsDefine.HUD_RIGHT_BUTTONS)?.checkLikeReply(like)
  }

  /** Replays have no voices, but show who was speaking. */
  $BATTLE_BRO_CLIENT_HANDLE({ oper, userID }: Body<'BATTLE_BRO_CLIENT_HANDLE'>): void {
    if (GlobalValue.watchRecord && oper === clientCommHandleOperEnums.speak) CombatApi.hud(EcsDefine.HUD_HERO_ICON_UI)?.virtuallySpeak(userID)
  }

  $BATTLE_BRO_MINIMAP(signal: MinimapSignal): void {
    CombatApi.minimap?.helpSingle(signal)
  }

  $BATTLE_BRO_MINIMAP_WARN(warning: MinimapWarnPush): void {
    CombatApi.minimap?.showWarn(warning)
  }

  /** Whether the local player sees the sender's messages to his camp. A disguised ghost reads and writes in the humans' channel. */
  private sharesCampChat(senderId: Id): boolean {
    const me = this.model.getMyRoleInfo()
    const sender = this.model.getRoleInfo(senderId)
    if (!me || !sender) return false
    return me.camp === sender.camp || [me, sender].some(({ userID }) => this.creator.checkHasStatusByUserId(userID, StatusDefine.STATUS_TYPE_SKILL_YIRONG))
  }
}

/** The battle model keeps it too, because the voice manager forgets everybody while battle voice is switched off. */
function changeVoice(body: VoiceChangePush): void {
  const role = CombatApi.battleProxy.getRoleInfo(body.userID)
  if (role && body.voiceType === 'microphone') role.microphoneStatus = body.status
  if (role && body.voiceType === 'loudspeaker') role.loudspeakerStatus = body.status
  if (role && body.shieldList) role.shieldList = body.shieldList
  AgoraReMgr.instance.voiceStatusChange(body)
}
