import { DynamicSoundComp } from '#battle/comps/DynamicSoundComp'
import { EffectNode, RoleNode } from '#battle/comps/nodes'
import { CombatApi } from '#battle/context/CombatApi'
import type { Id } from '#battle/define/snapshot'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { CoreEntity } from '#battle/ecs/CoreEntity'
import { ECSEngine } from '#battle/ecs/ECSEngine'
import type { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { createEffect, createSkillItemEffect } from '#battle/world/create/effects'
import { changeFigure, createShadow } from '#battle/world/create/looks'
import { createRole } from '#battle/world/create/roles'
import { updateRole } from '#battle/world/create/roleUpdate'
import { createDoorItem, createItem, createrBox, createSceneElement } from '#battle/world/create/things'
import { createUIEntity, createUIEntityInLayer } from '#battle/world/create/widgets'
import { changeLayer, layerOf, moveToItsLayer } from '#battle/world/layers'
import { GlobalValue } from '#common/GlobalValue'
import type { AudioItem } from '#services/sound/AudioItem'

/** The target of a role's walk in a tutorial. The director reads further fields of the step's record. */
export interface GuidedWalk {
  guideUid: number
  posX: number
  posY: number
}

/** The operations of the tutorial's director that the rest of the battle uses. */
export interface GuideDirector {
  joyStickMoved: boolean
  guideHideAllPlayer(): void
  guideMoveToPoint(walk: GuidedWalk): void
  setForbidSkill(step: unknown): void
  doStatusToServer(step: unknown): void
  flashCoffer(step: unknown): void
  setTrapData(step: unknown): void
  resetSkillCd(skill: { guideId: number; skillId: number }): void
}

/** The engine of the battle's entities, and their factory. Queries return new lists in the order of creation. */
export class Creator extends ECSEngine<CoreEntity> {
  override entityClass = CoreEntity
  /** Only set in battles that load the tutorial's code. */
  guideMgr: GuideDirector | undefined

  readonly createEffect = createEffect
  readonly createSkillItemEffect = createSkillItemEffect
  readonly createRole = createRole
  readonly updateRole = updateRole
  readonly changeFigure = changeFigure
  readonly createShadow = createShadow
  readonly createrBox = createrBox
  readonly createItem = createItem
  readonly createDoorItem = createDoorItem
  readonly createSceneElement = createSceneElement
  readonly createUIEntity = createUIEntity
  readonly createUIEntityInLayer = createUIEntityInLayer
  readonly getLayer = layerOf
  readonly changeLayer = changeLayer

  constructor() {
    super()
    CombatApi.creator = this
    GlobalValue.guideCreator = this
  }

  // --- queries

  getEntityList(): CoreEntity[] {
    return [...this.entities]
  }

  getEntitysByType(type: number): CoreEntity[] {
    return this.getEntityList().filter((entity) => entity.type === type)
  }

  getEntitysByTypeList(types: readonly number[]): CoreEntity[] {
    return this.getEntityList().filter((entity) => types.includes(entity.type))
  }

  getEntitysBysubType(subType: number): CoreEntity[] {
    return this.getEntityList().filter((entity) => entity.subType === subType)
  }

  getRoleEntitys(): RoleEntity[] {
    return Array.from(this.getNodeList(RoleNode), (node) => node.entity)
  }

  getRoleEntitysByCamp(camp: number): RoleEntity[] {
    return this.getRoleEntitys().filter((role) => role.camp === camp)
  }

  /** Roles of camp 0 are neutral and aren't included. */
  getRoleEntitysByDiffCamp(camp: number): RoleEntity[] {
    return this.getRoleEntitys().filter((role) => role.camp !== 0 && role.camp !== camp)
  }

  getHeroEntityByUserId(userId: Id | null | undefined): RoleEntity | undefined {
    const hero = this.getEntity(CombatApi.battleProxy.getRoleInfo(userId)?.heroUid)
    return hero?.isRole() ? hero : undefined
  }

  getUIEntitySkin(key: string): BaseBattleUI | undefined {
    return this.getEntity(key)?.uiComp?.skin
  }

  checkHasStatusByUserId(userId: Id | null | undefined, rule: string): boolean {
    return this.getHeroEntityByUserId(userId)?.statusComp.hasClientRuleType(rule) ?? false
  }

  // --- changes

  /** To be called when the player follows another hero. */
  reviewEffects(): void {
    for (const { effectComp } of this.getNodeList(EffectNode)) effectComp.reviewViewer()
  }

  changePlayerLayer(): void {
    for (const role of this.getRoleEntitys()) moveToItsLayer(role)
  }

  addDynamicSound(host: CoreEntity, range: number, item: AudioItem): void {
    if (!host.isAlive) return
    const sounds = host.dynamicSoundComp ?? host.addComponent(this.getComp(DynamicSoundComp))
    sounds.addItem(range, item)
  }

  /** An effect that loops isn't removed at once: it plays its ending first. */
  protected override end(entity: CoreEntity): boolean {
    const effect = entity.effectComp
    if (!effect?.isInLoop || effect.willEnd || this.isDisposed) return super.end(entity)
    effect.willEnd = true
    return false
  }

  protected override release(entity: CoreEntity): void {
    // Scripts end first, because they still use the entity's components and its skin. One of them may remove the entity.
    entity.scriptComp?.removeAllScripts()
    if (!entity.isAlive) return
    CombatApi.minimap?.removeCommTag(entity.hashCode)
    if (entity.isRole()) CombatApi.battleProxy?.removeMoveEntity(entity.key)
    super.release(entity)
  }
}
