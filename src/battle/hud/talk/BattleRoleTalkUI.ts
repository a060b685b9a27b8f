import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { SceneDefine } from '#battle/define/SceneDefine'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { Tagged } from '#platform/ui/text/Tagged'

/** The speech bubble of a computer role. It stands in the scene, where that role's script keeps it. */
export class BattleRoleTalkUI extends BaseBattleUI<{ talk: string }> {
  override setData(data: { talk: string } | null): void {
    super.setData(data)
    if (data) this.getChild('talkTxt').text = Tagged.of(data.talk)
    else CombatApi.facade.sendNotification(SceneDefine.REMOVE_ITEM_TO_SCENE, { display: this })
  }
}

bindToBattleUi(BattleRoleTalkUI, BATTLE_UI, 'roleTalk')
