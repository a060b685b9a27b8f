import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { BattleNoticeItem } from '#battle/hud/talk/barrage/BattleNoticeItem'
import type { Sender } from '#battle/hud/talk/barrage/senders'

/** A line of chat in modes with teams. It shows whether the sender is a teammate or an opponent, and his name. */
export class BattleNoticeItemEx extends BattleNoticeItem {
  protected override nameBeforeWords(): string {
    return this.barrageInfo.userName
  }

  protected override fillTitle(sender: Sender | undefined): void {
    this.showTitle(sender ? relationTo(sender) : '')
  }
}

function relationTo({ role }: Sender): string {
  const viewer = CombatApi.viewEntity
  if (!viewer) return ''
  if (role.userID === viewer.ownerBattleUserId) return '我'
  return role.camp === viewer.camp ? '队友' : '对手'
}

bindToBattleUi(BattleNoticeItemEx, BATTLE_UI, 'BattleNoticeItemEx')
