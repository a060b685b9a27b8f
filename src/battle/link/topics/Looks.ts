import { ApertureComp } from '#battle/comps/ApertureComp'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { ChangeSkinPush } from '#battle/define/pushes'
import { SceneDefine } from '#battle/define/SceneDefine'
import type { Id } from '#battle/define/snapshot'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { notify } from '#battle/link/common'
import { Topic } from '#battle/link/Topic'
import { RoleAniSkin } from '#battle/skins/RoleAniSkin'
import { RoleType } from '#common/define/Enums'
import { ShaderDefine } from '#common/define/ShaderDefine'
import { GhostActionConfig } from '#tables/readers/GhostActionConfig'
import { HumanActionConfig } from '#tables/readers/HumanActionConfig'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { DBParser } from '#widgets/skins/DBParser'

/** A hero takes another look: a transformation, a disguise as another player, or its own skin again. */
export class Looks extends Topic {
  $BATTLE_EFFECT_CHANGE_HERO_SKIN(body: ChangeSkinPush): void {
    const hero = this.hero(body.heroUid)
    const skin = hero && RoleSkinConfig.inst.getTypeData(body.skinId)
    if (!skin) return
    const role = skin.roleID ? skin.roleTypeData : null
    hero.soundComp.clearMoveAudio()
    notify(CombatDefine.BATTLE_USER_CHANGED_CAMP, { userID: hero.ownerBattleUserId, camp: this._takeSeat(hero, body.tragetUserId) })
    this._changeEffects(hero, skin, body)
    this._changeFigure(hero, skin)
    changeActions(hero, skin, role?.type === RoleType.GHOST)
    hero.positionComp.renderPosImmediately = true
    hero.positionComp.needFoot = skin.needFoot === 1
    hero.roleMoveComp.collisionRadius = skin.collision
    if (!role) return
    if (role.showHalo !== 1) hero.removeComponent(ApertureComp)
    else if (!hero.apertureComp) hero.addComponent(this.creator.getComp(ApertureComp))
  }

  /** A disguise takes the seat and camp of its model, and its end gives them back. Gives the new camp, or 0. */
  private _takeSeat({ attributeComp: attributes, ownerBattleUserId }: RoleEntity, imitated: Id | undefined): number {
    if (!imitated && !attributes.tragetUserId) return 0
    attributes.tragetUserId = String(imitated || '')
    const seat = this.model.getRoleInfo(imitated || ownerBattleUserId)
    if (!seat) return 0
    attributes.index = seat.index
    attributes.changedCamp = imitated ? seat.camp : 0
    return seat.camp
  }

  /** Shadow and lasting effect stay when both skins have the same. */
  private _changeEffects(hero: RoleEntity, skin: RoleSkinTypeData, body: ChangeSkinPush): void {
    const attributes = hero.attributeComp
    const old = attributes.roleSkinTypeData
    const shadowKey = EcsDefine.shadowEffect + hero.key
    this.creator.createEffect(old.disAppearEffectId, { ...body, source: hero })
    attributes.roleSkinTypeData = skin
    this.creator.createEffect(skin.appearEffectId, { ...body, source: hero })
    if (old.shadowEffectId !== skin.shadowEffectId) {
      this.creator.removeEntityByName(shadowKey + old.shadowEffectId)
      this.creator.createEffect(skin.shadowEffectId, { source: hero, key: shadowKey + skin.shadowEffectId })
    }
    if (old.normalEffectId !== skin.normalEffectId) {
      attributes.removeNormalEffect()
      attributes.normalEffectKey = this.effectOn(hero, skin.normalEffectId)?.key ?? ''
    }
  }

  private _changeFigure(hero: RoleEntity, skin: RoleSkinTypeData): void {
    const display = hero.displayComp
    const figure = DBParser.instance.getDbSkin(skin.bunldName, skin.dbRes, 'Armature', RoleAniSkin, true)
    if (!figure) return
    notify(SceneDefine.REMOVE_ITEM_TO_SCENE, { display: display.content })
    display.content.free()
    figure.show()
    figure.setMaterial(hero === CombatApi.viewEntity ? ShaderDefine.MainRoleMat : skin.shaderName)
    figure.roleWidth = skin.width
    figure.roleHeight = skin.height
    display.content = figure
    if (skin.topside > 0) {
      display.layer = this.creator.getLayer(skin.topside, display.layer)
      display.layerIndex = skin.layerIndex
      display.viewOnTopLayer = skin.viewOnTopLayer
    }
    notify(SceneDefine.ADD_ITEM_TO_SCENE, { display: figure, layer: display.layer })
  }
}

function changeActions({ roleActionComp: actions }: RoleEntity, { actionId }: RoleSkinTypeData, isGhost: boolean): void {
  if (actions.actionTypeData?.break === 1) actions.setAction(0)
  actions.humanTypeData = isGhost ? null : HumanActionConfig.inst.getTypeData(actionId)
  actions.ghostTypeData = isGhost ? GhostActionConfig.inst.getTypeData(actionId) : null
  const appearAni = (actions.humanTypeData ?? actions.ghostTypeData)?.appearAni
  if (appearAni) actions.setAction(appearAni)
}
