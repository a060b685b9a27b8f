/*
 * Feeds a list of recent lines, whose length and lifetime come from the config, and leaves out
 * what the player has blocked.
 */
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { AudienceLine } from '#battle/hud/talk/chat/BattleChatRecordItem'
import { RecentLines } from '#battle/hud/talk/RecentLines'
import { BattleChatChannel } from '#common/define/Enums'
import { CommConfig } from '#tables/readers/CommConfig'

/** What has just been said in the battle's spectator room. */
export class BattleChatRecordUI extends RecentLines<AudienceLine> {
  protected readonly rowItem = 'ChatRecordItem'
  protected readonly maxLines = CommConfig.inst.battleChatRecordDispLimit
  protected readonly lifeSeconds = CommConfig.inst.battleChatRecordTimeLimit

  override addRecord(line: AudienceLine): void {
    // A line that arrives while the channel is blocked is dropped, not held back, so unblocking
    // doesn't bring it up later.
    if (!CombatApi.battleProxy.chat.isChatChannelBlocked[BattleChatChannel.Audience]) super.addRecord(line)
  }
}

bindToBattleChild(BattleChatRecordUI, 'UISkin', 'chatRecordUI')
