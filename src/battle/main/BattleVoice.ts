import type { BattleScope } from '#battle/context/BattleScope'
import { CombatApi } from '#battle/context/CombatApi'
import { VoiceState } from '#battle/define/BattleEnums'
import { EcsDefine } from '#battle/define/EcsDefine'
import { FUNCTION_SWITCH, MicroStatus, VoiceType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isSwitchedOff } from '#framework/ui/featureSwitches'
import { AgoraReMgr } from '#services/voice/AgoraReMgr'

/** Battles without voice chat. */
const SILENT_TYPES: readonly number[] = [TypeDefine.BATTLE_TYPE_GUIDEGHOST, TypeDefine.BATTLE_TYPE_GUIDEHUMAN]

/** The fields for the status of microphone and speaker in the battle model, the player's voice record and the voice manager. */
const STATUS_FIELDS = {
  [VoiceType.Micro]: { role: 'microphoneStatus', record: 'microStatus', self: 'selfMicroStatus' },
  [VoiceType.Radio]: { role: 'loudspeakerStatus', record: 'radioStatus', self: 'selfRadioStatus' },
} as const

/** The battle's voice room, and the marks of the players who are speaking. */
export class BattleVoice {
  constructor(private readonly scope: BattleScope) {}

  /** Joins the voice room, unless this battle has no voice chat. Who only watches would be heard by his own team, without a button to stop it. */
  async joinChannel(): Promise<void> {
    if (GlobalValue.isAudience) return AgoraReMgr.instance.leaveChannel()
    const battle = CombatApi.battleProxy
    const me = battle.getMyRoleInfo()
    if (!me || battle.instanceTypeData?.joinChannel === false || SILENT_TYPES.includes(battle.battleType)) return
    const camps = changedCamps()
    if (isSwitchedOff(FUNCTION_SWITCH.GAME_VOICE)) mute(VoiceType.Micro, VoiceType.Radio)
    else {
      this.muteIfGagged()
      await AgoraReMgr.instance.joinChannel(battle.voiceID, me.agoraToken, me.userID)
    }
    if (!this.scope.closed) AgoraReMgr.instance.initUsersStatus(battle.roles, 0, camps)
  }

  muteIfGagged(): void {
    if (GlobalValue.userInfo.checkGagSpeak()) mute(VoiceType.Micro)
  }

  /** Called when the server has switched off battle voice for maintenance. */
  async switchOff(): Promise<void> {
    if (this.scope.closed) return
    mute(VoiceType.Micro, VoiceType.Radio)
    await AgoraReMgr.instance.leaveChannel()
  }

  async switchOn(): Promise<void> {
    if (this.scope.closed) return
    if (AgoraReMgr.instance.selfRadioStatus === MicroStatus.Mute) mute(VoiceType.Micro, VoiceType.Radio)
    await this.joinChannel()
  }

  updateVoiceState(changed = VoiceType.Radio): void {
    if (changed === VoiceType.Micro) return
    const voices = AgoraReMgr.instance
    const shielded = voices.getMyVoiceData()?.shieldList
    for (const { userID, heroUid, AIType } of CombatApi.battleProxy.roles) {
      const attributes = CombatApi.creator.getEntity(heroUid)?.attributeComp
      if (!attributes) continue
      if (shielded?.includes(userID)) attributes.voiceState = VoiceState.Shielded
      else attributes.voiceState = !AIType && voices.streamLvObj[userID] ? VoiceState.Speaking : VoiceState.Silent
    }
  }
}

/** Also updates the battle model: the voice manager creates its records from it, and would switch both on again. */
function mute(...types: VoiceType[]): void {
  const voices = AgoraReMgr.instance
  const role = CombatApi.battleProxy.getRoleInfo(GlobalValue.userInfo.userID)
  const record = voices.getMyVoiceData()
  for (const type of types) {
    const fields = STATUS_FIELDS[type]
    CombatApi.link.requests.changeVoiceStatus(type, MicroStatus.Mute)
    if (role) role[fields.role] = MicroStatus.Mute
    if (record) record[fields.record] = MicroStatus.Mute
    voices[fields.self] = MicroStatus.Mute
    // The server's push finds the record changed already, so the service has to be told here.
    if (type === VoiceType.Micro) voices.selfMicroChange(record)
    CombatApi.hud(EcsDefine.HUD_SMALL_MAP_UI)?.agoraStatusChange(type)
  }
}

/** The players whose hero is disguised as another player, by user id. They talk with that player's camp. */
function changedCamps() {
  const { battleProxy, creator } = CombatApi
  const entries = battleProxy.roles.flatMap(({ userID, heroUid }) => {
    const { changedCamp: camp, tragetUserId } = creator.getEntity(heroUid)?.attributeComp ?? {}
    return camp && tragetUserId ? [[userID, { userID, camp, roleType: battleProxy.getRoleInfo(tragetUserId)?.roleType }] as const] : []
  })
  return Object.fromEntries(entries)
}
