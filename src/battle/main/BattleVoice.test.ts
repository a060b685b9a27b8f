/*
 * These tests run battle voice through a simulated battle, with `RoomSwitcher.switchTo` stubbed so
 * that no real room is entered. Switches, gags and server pushes go in; the rooms asked for, the
 * status requests sent and the state of the shared voice manager are checked. Each test calls
 * `withVoice` first, because the stub and the remembered room come from there.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { battleClient, enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { BattleVoice } from '#battle/main/BattleVoice'
import { FUNCTION_SWITCH, GameModeID, MicroStatus, VoiceType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { AgoraReMgr } from '#services/voice/AgoraReMgr'
import { RoomSwitcher } from '#services/voice/RoomSwitcher'

const voices = AgoraReMgr.instance

/** A player who has played enough to have voice, and whose last room the voice manager still remembers. */
async function withVoice() {
  await battleClient()
  const modeData = GlobalValue.userInfo.getModeData(GameModeID.free)
  // The real record is the prototype, so only this count is replaced and the user's own data stays
  // unchanged.
  vi.spyOn(GlobalValue.userInfo, 'getModeData').mockReturnValue(Object.create(modeData, { humanNomalCnt: { value: 9 } }))
  const switchTo = vi.spyOn(RoomSwitcher.prototype, 'switchTo').mockResolvedValue()
  await voices.joinChannel('team room', 'token')
  // Forgets the call for the team room but keeps the stub, so `rooms` lists only what the battle
  // asks for.
  switchTo.mockClear()
  // Leaving passes null and adds nothing here, and entering the same room twice counts once.
  return { rooms: () => [...new Set(switchTo.mock.calls.flatMap(([room]) => room?.id ?? []))] }
}

afterEach(() => {
  vi.restoreAllMocks()
  Object.assign(GlobalValue.userInfo, { gmFunctionSwitch: {}, gagEndTime: 0 })
})

it('enters no room while battle voice is switched off, and the battle’s own when it comes back', async () => {
  const { rooms } = await withVoice()
  GlobalValue.userInfo.gmFunctionSwitch[FUNCTION_SWITCH.GAME_VOICE] = 1
  const battle = await enterBattle({ quiet: true })
  // Two requests, because both microphone and speaker are muted.
  expect([rooms(), battle.sent('changeVoiceStatus').length, voices.getMyVoiceData()?.radioStatus]).toEqual([[], 2, MicroStatus.Mute])

  // Cleared before the notification, because `joinChannel` checks the switch again.
  GlobalValue.userInfo.gmFunctionSwitch = {}
  CombatApi.facade.sendNotification(MainNotes.GM_FUNCTION_SWITCH, { ids: [FUNCTION_SWITCH.GAME_VOICE], type: 0 })
  await battle.frames(2)
  expect(rooms()).toEqual([battle.match.snapshot().voiceID])
  await battle.leave()
})

it('who watches a match while his team waits isn’t heard by it', async () => {
  await withVoice()
  GlobalValue.isAudience = true
  await new BattleVoice(CombatApi.scope).joinChannel()
  // Reset before the check, because `afterEach` doesn't do it and a failure would leave later
  // tests watching.
  GlobalValue.isAudience = false
  // The raw calls are compared, since `rooms` would drop the null that stands for leaving.
  expect(vi.mocked(RoomSwitcher.prototype.switchTo).mock.calls).toEqual([[null]])
})

it('a gagged player joins with only his microphone muted; portraits mark who speaks and who is shielded', async () => {
  const { rooms } = await withVoice()
  GlobalValue.userInfo.gagEndTime = -1
  const battle = await enterBattle({ quiet: true })
  expect([rooms().length, battle.sent('changeVoiceStatus').length, voices.selfMicroStatus]).toEqual([1, 1, MicroStatus.Mute])

  const [shielded, bot] = CombatApi.battleProxy.roles.filter((role) => role.AIType).map((role) => role.userID)
  voices.getMyVoiceData()!.shieldList = [shielded]
  // All three have the same level, so different marks can only come from the shield list and
  // `AIType`.
  voices.streamLvObj = { [battle.userID]: 5, [shielded]: 5, [bot]: 5 }
  const marks = () => [battle.userID, shielded, bot].map((id) => battle.heroOf(id).attributeComp.voiceState)
  CombatApi.facade.sendNotification(MainNotes.AGORA_STATUS_CHANGE, VoiceType.Micro)
  // A microphone change returns early and leaves the marks alone.
  expect(marks()).toEqual([0, 0, 0])
  CombatApi.facade.sendNotification(MainNotes.AGORA_UPDATE_STREAM_LEVEL)
  // The shield list is checked before `AIType`, so a shielded bot gets 2, while the other bot
  // stays 0 despite its level.
  expect(marks()).toEqual([1, 2, 0])
  await battle.leave()
})

it('a gag during a battle also closes the microphone, and whom the player has blocked stays so when voice is switched off and on', async () => {
  await withVoice()
  const battle = await enterBattle({ quiet: true })
  const [blocked] = CombatApi.battleProxy.roles.filter((role) => role.AIType).map((role) => role.userID)
  battle.push('MSG_VOICE_STATUS_CHANGE', { userID: battle.userID, voiceType: 'microphone', status: MicroStatus.Camp })
  battle.push('MSG_VOICE_SHIELDLIST_CHANGE', { userID: battle.userID, shieldList: [blocked] })
  await battle.frames(2)
  // Spied on only now, so that the pushes above aren't counted.
  const muteMicrophone = vi.spyOn(OpenTarnApi, 'muteLocalAudio')
  GlobalValue.userInfo.gagEndTime = -1
  CombatApi.facade.sendNotification(MainNotes.USER_GAG)
  expect(muteMicrophone.mock.calls).toEqual([[true]])

  // First off (1), then on again (0).
  for (const type of [1, 0]) {
    GlobalValue.userInfo.gmFunctionSwitch = type ? { [FUNCTION_SWITCH.GAME_VOICE]: 1 } : {}
    CombatApi.facade.sendNotification(MainNotes.GM_FUNCTION_SWITCH, { ids: [FUNCTION_SWITCH.GAME_VOICE], type })
    await battle.frames(2)
  }
  expect(voices.getMyVoiceData()?.shieldList).toEqual([blocked])
  await battle.leave()
})
