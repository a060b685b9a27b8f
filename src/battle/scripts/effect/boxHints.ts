/** Scripts on boxes and coffers. These are created as effects, and get their `BoxComp` after their scripts. */

import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { registerScripts } from '#battle/context/ScriptDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { CoreEntity, EffectEntity } from '#battle/ecs/CoreEntity'
import { EffectScript } from '#battle/scripts/effect/EffectScript'
import { HeldEffect } from '#battle/scripts/HeldEffect'
import { GameModeID, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'

/** The viewed role, if it isn't a ghost, sees the box and is within reach of it. */
function humanViewerOf(box: EffectEntity, squaredReach: number): CoreEntity | undefined {
  const viewer = CombatApi.viewEntity
  if (!viewer || viewer.roleType === RoleType.GHOST || !box.viewVisibleComp?.isInView) return undefined
  return CombatMath.getDistance(box.positionComp, viewer.positionComp) <= squaredReach ? viewer : undefined
}

/** Shows an effect when a human finds the box for the first time. */
class effect_2005 extends EffectScript<{ distance: number; effect_id: number }> {
  protected override step(): boolean {
    const source = this.m_pEntity
    const box = source.boxComp
    const user = humanViewerOf(source, this.m_pParam.distance)?.ownerBattleUserId
    if (!GlobalValue.gameStart || !box || user === undefined || box.getIsShowedFirstViewEffect(user)) return false
    this.m_pCreator.createEffect(this.m_pParam.effect_id, { source })
    box.setShowedFirstViewEffect(user)
    return false
  }
}

/** Shows a new player that his key fits this coffer. */
class effect_2006 extends EffectScript<{ dist: number; effect_id: number }> {
  protected override step(): boolean {
    const source = this.m_pEntity
    const box = source.boxComp
    if (!box) return false
    const canBeOpened = box.openCount < box.maxOpenCount && !box.isOpening && !GlobalValue.isInSettlement
    const isWanted = canBeOpened && humanViewerOf(source, this.m_pParam.dist) && isNewPlayer() && CombatApi.battleProxy.getMyRoleInfo()?.hasKeyColor(box.color)
    if (isWanted) box.canOpenCofferTipEffectKey ||= this.m_pCreator.createEffect(this.m_pParam.effect_id, { source })?.key ?? ''
    else if (box.canOpenCofferTipEffectKey) box.removeCanOpenCofferTipEffect()
    return false
  }
}

function isNewPlayer(): boolean {
  const range = CombatDefine.SHOW_OPEN_COFFER_TIP_STAR_RANGE
  const stars = GlobalValue.userInfo.getModeData(GameModeID.free).humanStar
  return stars >= range[0] && stars <= range[1]
}

/**
 * Shows a marker from the start of the game until somebody begins to open the box. It isn't created earlier, because its row may show it to some
 * viewers only, and there is none before the start.
 */
class effect_2007 extends EffectScript<{ effect_id: number }> {
  private readonly marker = new HeldEffect()

  protected override step(): boolean {
    if (GlobalValue.gameStart && CombatApi.viewEntity && !this.marker.isWanted) this.marker.create(this.m_pParam.effect_id, { source: this.m_pEntity })
    return this.m_pEntity.boxComp?.isOpening ?? false
  }

  protected override release(): void {
    this.marker.remove()
  }
}

registerScripts({ effect_2005, effect_2006, effect_2007 })
