import type { StatusComp } from '#battle/comps/StatusComp'
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { checkIsMyControlHero } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { Id } from '#battle/define/snapshot'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { squaredDistanceToGhost } from '#battle/hud/notices/pieces/ghosts'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { StatusDefine } from '#common/define/StatusDefine'
import { GlobalValue } from '#common/GlobalValue'
import { CommConfig } from '#tables/readers/CommConfig'

const SHOWN_MS = 4000

const isUnseen = (statuses: StatusComp) => statuses.isVisible || statuses.hasClientRuleType(StatusDefine.STATUS_TYPE_SKILL_YIRONG)

/** Once a battle, shows a newcomer who is chased an item that helps him to escape. */
export class BattleAiChaseUI extends BaseBattleUI {
  private shownTime = 0

  override onConstruct(): void {
    super.onConstruct()
    this.visible = false
  }

  /** A hero has used an item. If it is the player's, the hint has done its work. */
  useItem(heroUid: Id): void {
    if (this.visible && checkIsMyControlHero(heroUid)) this.shownTime = SHOWN_MS
  }

  override OnEcsUpdate(elapsed: number): void {
    const me = CombatApi.battleProxy.getRoleInfo(GlobalValue.userInfo.userID)
    const hero = me && CombatApi.creator.getEntity(me.heroUid)
    if (!me || !hero?.attributeComp) return
    const isChased = hero.attributeComp.aiChase && hero.attributeComp.hp > 0
    if (this.visible) {
      this.shownTime += elapsed
      if (!isChased || this.shownTime >= SHOWN_MS) this.finish(me)
    } else if (isChased && squaredDistanceToGhost(hero, isUnseen) <= CommConfig.inst.aiChaseDistance) this.visible = pointAtItem(me)
  }

  private finish(me: BattleRoleInfo): void {
    for (const item of me.bagDic.values()) item.showHandMc = false
    this.removeFromParent()
    CombatApi.creator.removeEntityByName(EcsDefine.HUD_AI_CHASE_UI)
  }
}

/** Returns whether the player has such an item. The hand is drawn by the item's slot. */
function pointAtItem(me: BattleRoleInfo): boolean {
  for (const wanted of CommConfig.inst.aiChaseItemList) {
    for (const item of me.bagDic.values()) {
      if (item.bag !== CombatDefine.BAG_TYPE_ITEM || item.typeData?.subID !== wanted) continue
      item.showHandMc = true
      return true
    }
  }
  return false
}

bindToBattleUi(BattleAiChaseUI, BATTLE_UI, 'aiChaseUI')
