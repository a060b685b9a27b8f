import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntityType } from '#battle/define/EntityType'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { GlobalValue } from '#common/GlobalValue'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { Tagged } from '#platform/ui/text/Tagged'
import type { CommConfig } from '#tables/readers/CommConfig'

/** Once a battle, advises a player who opens a coffer without certain items to bring one. */
export class BattleCenterItemPromptUI extends BaseBattleUI<CommConfig['itemPromptParam']> {
  private shownTime = 0

  override OnEcsUpdate(elapsed: number): void {
    const advice = this.m_pData
    if (!advice?.itemList || !this.parent) return
    if (this.visible) {
      this.shownTime += elapsed
      if (this.shownTime > advice.time) this.finish()
    } else if (isOpeningCoffer() && lacksAll(advice.itemList)) {
      this.getChild('txt').text = Tagged.of(advice.desc)
      this.visible = true
    }
  }

  private finish(): void {
    this.removeFromParent()
    LocalStorageMgr.instance.setOpenBoxPrompt(String(CombatApi.battleProxy.battleID))
    CombatApi.creator.removeEntityByName(EcsDefine.HUD_HUMAN_CENTER_ITEM_PROMPT)
  }
}

function isOpeningCoffer(): boolean {
  const key = CombatApi.viewEntity?.attributeComp?.openBoxUid
  return !!key && CombatApi.creator.getEntity(key)?.type === EntityType.CofferBox
}

function lacksAll(itemIds: readonly number[]): boolean {
  const me = CombatApi.battleProxy.getRoleInfo(GlobalValue.userInfo.userID)
  if (!me) return false
  for (const { bag, curTypeData: row } of me.bagDic.values()) if (bag === CombatDefine.BAG_TYPE_ITEM && row && itemIds.includes(row.id)) return false
  return true
}

bindToBattleUi(BattleCenterItemPromptUI, BATTLE_UI, 'centerItemPromptUI')
