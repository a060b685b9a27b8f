/** Skills with a special condition, or with additional data in the request. */

import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { allCoffers, refuse } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntitySubType, EntityType } from '#battle/define/EntityType'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { BaseCast } from '#battle/scripts/cast/BaseCast'
import { MainNotes } from '#common/define/MainNotes'

const SEARCHED = [EntityType.ItemBox, EntityType.KeyBox, EntityType.SuperKeyBox]

/** Only for the downed. */
class Cast_1001 extends BaseCast {
  protected override checkHurtInfloor(showTips: boolean): boolean {
    return !!this.attributeComp && (this.attributeComp.hurtInfloor || refuse(showTips && `被击倒后才可以使用${this.m_pInfo.skillTypeData.name}`))
  }
}

/** Needs a key. */
class Cast_1002 extends BaseCast {
  protected override checkUserTouchEndOther(): boolean {
    return !!CombatApi.battleProxy.getMyRoleInfo()?.getBagNum(CombatDefine.BAG_TYPE_KEY) || refuse('身上未携带钥匙，无法使用')
  }
}

/** Searches the boxes that the role sees. */
class Cast_1003 extends BaseCast {
  protected override checkUserTouchEndOther(): boolean {
    const range = CombatApi.controlEntity?.fanViewComp?.viewRange
    const isSeen = ({ positionComp, viewVisibleComp: view }: CoreEntity) =>
      range !== undefined && CombatMath.getDistance(this.positionComp, positionComp) <= range ** 2 && (view?.isInView || view?.isInFanView)
    const boxUidList = CombatApi.creator.getEntitysByTypeList(SEARCHED).flatMap((box) => (isSeen(box) ? box.key : []))
    this.m_pSendData = { boxUidList }
    return boxUidList.length > 0 || refuse('未看到可搜寻物品，无需使用')
  }
}

/** Can't be used beside an escape door or a coffer; the distance is squared. */
class Cast_1006 extends BaseCast<{ distance: number }> {
  protected override checkUserTouchEndOther(): boolean {
    const isNear = ({ positionComp }: CoreEntity) => CombatMath.getDistance(this.positionComp, positionComp) < (this.m_pParam?.distance ?? 0)
    return ![...CombatApi.creator.getEntitysBysubType(EntitySubType.EscapeDoor), ...allCoffers()].some(isNear) || refuse('请在红色圈外布置天袭')
  }
}

/** Needs a coffer that isn't sealed. */
class Cast_1008 extends BaseCast {
  protected override checkUserTouchEndOther(): boolean {
    return allCoffers().some(({ boxComp }) => !boxComp?.isLock) || refuse('所有玄关已封闭，无需使用该技能')
  }
}

/** Needs a human who stands and isn't hidden. */
class Cast_1009 extends BaseCast {
  override OnUserTouchBegin(): boolean {
    if (!super.OnUserTouchBegin()) return false
    CombatApi.facade.sendNotification(MainNotes.GUIDE_SKILL_BTN_TOUCH_START, { info: this.m_pInfo })
    return true
  }

  protected override checkUserTouchEndOther(): boolean {
    if (this.m_pInfo.castDataByTable?.noSend !== undefined) return false
    const standing = CombatApi.creator.getEntitysBysubType(EntitySubType.Hum).filter((human) => human.attributeComp?.hurtInfloor === false)
    if (standing.length === 0) return refuse('当前躲藏者均淘汰，请稍后再试')
    return standing.some((human) => human.statusComp?.isVisible === false) || refuse('当前五行者隐身中，请稍后使用')
  }
}

/** Acts on the statue for which the button is shown. */
class Cast_1015 extends BaseCast {
  protected override cast(): void {
    if (this.m_pExData?.effectUid !== undefined) this.m_pSendData.effectUid = this.m_pExData.effectUid
    super.cast()
  }
}

/** The ghost's attack. A tutorial may determine its data. */
export class Cast_Attack_01 extends BaseCast {
  protected override UserTouchEndToServer(): boolean {
    const preset = this.m_pInfo.castDataByTable
    this.m_pSendData = { ...preset }
    if (!preset) return super.UserTouchEndToServer()
    this.cast()
    return true
  }
}

registerScripts({ Cast_1001, Cast_1002, Cast_1003, Cast_1006, Cast_1008, Cast_1009, Cast_1015, Cast_Attack_01 })
