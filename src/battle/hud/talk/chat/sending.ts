/** Checks and sends everything that a player says. A check that fails shows him the reason. */

import { CombatApi } from '#battle/context/CombatApi'
import { refuse } from '#battle/context/player'
import type { ChatRequest } from '#battle/define/requests'
import { passedTime } from '#common/BattleTime'
import { BattleBarrageType, BattleChatChannel, FUNCTION_SWITCH } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { showIfSwitchedOff } from '#framework/ui/featureSwitches'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'

export function checkChatInService(): boolean {
  // Turned round, because showIfSwitchedOff is true when the player has to be stopped.
  return !showIfSwitchedOff(FUNCTION_SWITCH.GAME_BARRAGE_VOICE)
}

export function checkUnblocked(channel: BattleChatChannel): boolean {
  // `refuse` runs only for a blocked channel, and its result becomes the result of the check. A
  // channel without an entry counts as unblocked.
  return !CombatApi.battleProxy.chat.isChatChannelBlocked[channel] || refuse('需开启消息才能发送')
}

export function checkSendable(text: string): boolean {
  // Tested before the cooldown, so an empty text gets its own message even while the player has to
  // wait.
  if (text === '') return refuse('请输入文字')
  return !CombatApi.battleProxy.chat.isInChatCD || refuse('消息发太快了，先缓缓哦')
}

export function broadcast(channel: BattleChatChannel, desc: string, more?: Partial<ChatRequest>): void {
  // `more` is spread last, so it can add fields such as logChat and also replace the defaults.
  const { userID } = GlobalValue.userInfo
  CombatApi.link.requests.broadcastChannel({ channel, type: channel, barrageType: BattleBarrageType.BARRAGE, userID, desc, ...more })
}

export function startChatCooldown(): void {
  CombatApi.battleProxy.chat.lastChatTimeMs = passedTime()
}

/** Typed or dictated, and therefore logged. */
export function sendOwnWords(channel: BattleChatChannel, text: string): void {
  // Starts before the channel is looked at and checks nothing itself: callers run checkSendable
  // first, as dictate does.
  startChatCooldown()
  if (channel === BattleChatChannel.Audience) AudienceTvHandler.instance.roomChat(text, text)
  else if (channel === BattleChatChannel.Camp || channel === BattleChatChannel.Entire) broadcast(channel, text, { logChat: text })
}
