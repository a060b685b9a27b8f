/*
 * Decides on a tap whether to start or cancel an opening, judging by the item's useEndTime, which
 * isn't set here. The opening is shown before the server answers, so an error code in the reply
 * leads to undoOpening, which takes the show back. The hook returns false on every path, even
 * after a request was sent.
 */
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import type { Coffer } from '#battle/context/player'
import { cofferOfColor } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import { BaseItemUse } from '#battle/scripts/itemUse/BaseItemUse'
import { passedTime } from '#common/BattleTime'

/** A super key. A tap opens the coffer of its colour from afar, and a second tap cancels that. It never requests "useItem". */
export class itemUse_1003 extends BaseItemUse {
  protected override checkUserTouchEndOther(): boolean {
    const { hero, m_pInfo: item } = this
    // A missing or zero keyColor falls back to the item's own colour.
    const coffer = item && cofferOfColor(Number(item.typeData?.keyColor) || item.color)
    if (!hero || !item || !coffer) return false
    const isUnderWay = item.useEndTime > passedTime()
    // Only an explicit false refuses, so a missing HUD doesn't. Cancelling skips this check, and a
    // refusal leaves the slot unblocked.
    if (!isUnderWay && CombatApi.hud(EcsDefine.HUD_HUMAN_CONTROL_UI)?.checkOpenBox(coffer, false, false, true) === false) return false
    this.blockSlot()
    if (isUnderWay) CombatApi.link.requests.cancelOpenBox(coffer.key)
    else open(hero, coffer, item)
    return false
  }
}

function open(hero: RoleEntity, coffer: Coffer, item: BagItemInfo): void {
  const { link, scope } = CombatApi
  const { ownerBattleUserId: userId } = hero
  const { key } = coffer
  hero.roleMoveComp.stopMove()
  link.boxes.setOpenBoxAction(false, coffer.boxComp, hero.attributeComp, hero.roleActionComp)
  // An angle of -90 gives 0 radians, which is along the x axis.
  const radian = CombatMath.deg2Rad((-hero.displayComp.angle - 90) % 360)
  link.requests.openBoxByItem(
    { radian, itemUid: item.uid },
    scope.guard(({ code }) => {
      if (code) undoOpening(userId, key)
    }),
  )
}

/** The entities are found by their keys, because they may have been created again before the reply. */
function undoOpening(userId: string, cofferKey: string): void {
  const hero = CombatApi.creator.getHeroEntityByUserId(userId)
  hero?.roleActionComp.setAction(0)
  hero?.soundComp.stopOpenBox()
  CombatApi.creator.getEntity(cofferKey)?.boxComp?.removeOpenUserID(userId)
}

registerScripts({ itemUse_1003 })
