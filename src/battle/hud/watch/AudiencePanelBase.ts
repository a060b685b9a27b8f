import { CombatApi } from '#battle/context/CombatApi'
import { hudBus } from '#battle/context/player'
import { BattleEvent } from '#battle/define/BattleEvent'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntitySubType } from '#battle/define/EntityType'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'

const { COLLISION_USER_DANGER_WARNING: DANGER } = CombatDefine

/** The base of the panels with which a player who controls no hero follows another player's. */
export class AudiencePanelBase<Data = unknown> extends BaseBattleUI<Data> {
  curRoleInfo: BattleRoleInfo | null = null
  /** The player whose hero this panel has given the danger warning. It may differ from `curRoleInfo`, which the watch bar sets before it switches. */
  private warnedRole: BattleRoleInfo | null = null

  /** Fills the screen between its margins. */
  fitScreen(): void {
    const { width, height } = GlobalValue.getScreenSize()
    this.x = GlobalValue.screenPaddingWidth
    this.setSize(width - 2 * this.x, height)
  }

  /** Moves everything that depends on the view to that role. */
  updateHeroInfo(role: BattleRoleInfo | null = this.curRoleInfo): void {
    if (!role) return
    this.clearBar()
    this.moveView(role)
    this.doOldData()
    this.curRoleInfo = role
    this.doNewData(role)
    CombatApi.facade.sendNotification(MainNotes.BATTLE_CHANGE_VIEW, role.heroUid)
    CombatApi.creator.changePlayerLayer()
    CombatApi.link.boxes.showOpeningOf(role.userID)
    const viewed = CombatApi.battleProxy.getRoleInfo(CombatApi.viewEntity?.ownerBattleUserId)
    if (viewed) viewed.bagDirty = true
    hudBus().dispatchEvent(BattleEvent.VIEWER_CHANGED)
  }

  /** The camera moves when the server has agreed. */
  protected moveView({ userID }: BattleRoleInfo): void {
    CombatApi.link.requests.substitute({ userID })
  }

  protected clearBar(): void {
    CombatApi.link.getSetUICompDataByKey(EcsDefine.HUD_BOX_OPEN_BAR, null)
  }

  private doOldData(): void {
    if (!this.warnedRole) return
    clearMoveMusic()
    heroOf(this.warnedRole)?.collisionComp?.removeCollision(DANGER)
  }

  private doNewData(role: BattleRoleInfo): void {
    this.warnedRole = role
    const hero = heroOf(role)
    if (!hero?.isRole()) return
    // The player's own hero has had the warning from the start, so the old one is replaced.
    hero.collisionComp.removeCollision(DANGER)
    hero.collisionComp.addCollision(DANGER, 0, 0, hero.attributeComp.dangerWarning ** 2)
    setCofferBox(role, hero)
  }
}

function heroOf(role: BattleRoleInfo): CoreEntity | undefined {
  return CombatApi.creator.getEntity(role.heroUid)
}

/** Stops the sounds of steps and of boxes being opened at the old place. */
function clearMoveMusic(): void {
  for (const { soundComp } of CombatApi.creator.getEntitysBysubType(EntitySubType.Hum)) {
    soundComp?.clearMoveAudio()
    soundComp?.stopOpenBox()
  }
}

/** Coffers that the role has found stay in view; the others go back to the rules of sight. */
function setCofferBox({ userID }: BattleRoleInfo, hero: CoreEntity): void {
  const { battleProxy, creator } = CombatApi
  for (const id of battleProxy.getCofferboxIdList()) {
    const sight = creator.getEntity(id)?.viewVisibleComp
    if (!sight) continue
    sight.enable = !battleProxy.getCofferView(userID, id)
    if (!sight.enable) sight.viewerList.add(hero.hashCode)
  }
}
