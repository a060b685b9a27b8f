/** Items that are used by a tap. Each has its own condition. */

import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { allCoffers, refuse } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import type { SceneInfo } from '#battle/model/mapRecords'
import { isFindable } from '#battle/scripts/aimTargets'
import type { ItemUseParam } from '#battle/scripts/itemUse/BaseItemUse'
import { BaseItemUse } from '#battle/scripts/itemUse/BaseItemUse'
import { CSV_STATUS_TYPE, GameModeID, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'

/** Bars the first of the map's doors that is within `distance`, which is squared. */
export class itemUse_1001 extends BaseItemUse {
  protected override checkUserTouchEndOther(): boolean {
    const isInReach = ({ xpos, ypos, width, height }: SceneInfo) =>
      CombatMath.getDistance(this.position, { sceneX: xpos + width / 2, sceneY: ypos + height / 2 }) <= (this.m_pParam?.distance ?? 0)
    const door = CombatApi.creator.getEntity(CombatApi.sceneProxy.doorList.find(isInReach)?.id)
    if (!door) return refuse('附近没有可进行封锁的门')
    this.m_pSendData.doorId = door.key
    return true
  }
}

/** Heals. Players with at most `starNum` stars get a hint that walking interrupts it. */
export class itemUse_1002 extends BaseItemUse<ItemUseParam & { starNum?: number }> {
  protected override checkUserTouchEndOther(): boolean {
    return this.attributeComp?.hp !== this.attributeComp?.maxHp || refuse('健康状态无法使用')
  }

  protected override useItem(blocksSlot = true): void {
    super.useItem(blocksSlot)
    const isNovice = GlobalValue.userInfo.getModeData(GameModeID.free).humanStar <= (this.m_pParam?.starNum ?? -1)
    if (isNovice && this.hero?.roleMoveComp.isMove) refuse('移动中无法使用药包')
  }
}

/** Reveals the element of a human who hasn't been down yet. */
export class itemUse_1005 extends BaseItemUse {
  protected override checkUserTouchEndOther(): boolean {
    const { battleProxy, creator } = CombatApi
    const me = battleProxy.getMyRoleInfo()
    if (!me) return true
    const hasSecret = battleProxy.getRolesByType(RoleType.HUMAN).some(({ userID }) => {
      const attributes = creator.getHeroEntityByUserId(userID)?.attributeComp
      return attributes && !attributes.isElementExposed && !me.getServerKnowFiveElemId(userID)
    })
    return hasSecret || refuse('所有五行者属性已暴露，无法使用')
  }
}

/** Cures the after-effects of an attack. */
export class itemUse_1006 extends BaseItemUse {
  protected override checkUserTouchEndOther(): boolean {
    return this.hero?.statusComp.hasStatusByStausType(CSV_STATUS_TYPE.STATUS_TYPE_ATTACK_BUFF) || refuse('你身上没有损伤，无需使用')
  }
}

/** Seals coffers. */
export class itemUse_1007 extends BaseItemUse {
  protected override checkUserTouchEndOther(): boolean {
    return allCoffers().some(({ boxComp }) => !boxComp.isLock) || refuse('所有玄关已封闭，无需使用该道具')
  }
}

/** Points at an opponent. */
export class itemUse_1009 extends BaseItemUse {
  protected override checkUserTouchEndOther(): boolean {
    return CombatApi.creator.getRoleEntitysByDiffCamp(this.hero?.camp ?? 0).some(isFindable) || refuse('对手当前隐匿踪迹，无法看到')
  }
}

/** Restores stamina. */
export class itemUse_1010 extends BaseItemUse {
  protected override checkUserTouchEndOther(): boolean {
    return this.attributeComp?.power !== this.attributeComp?.maxPower || refuse('你体力已满，无需使用')
  }
}

registerScripts({ itemUse_1001, itemUse_1002, itemUse_1005, itemUse_1006, itemUse_1007, itemUse_1009, itemUse_1010 })
