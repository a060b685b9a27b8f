import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntityType } from '#battle/define/EntityType'
import type { HeroEntry, Id, MoveInfo } from '#battle/define/snapshot'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import type { Entries } from '#battle/main/rebuild/reconcile'
import { forEachEntry, reconcile } from '#battle/main/rebuild/reconcile'
import { listOf } from '#tables/listOf'

/** Scripts of later phases of a cast that take back what earlier ones have shown or hidden, each with one that does only that. */
const REVERTS: Readonly<Record<string, string | undefined>> = {
  Skill_Comm_1003: 'Skill_Comm_1003',
  comm_1011: 'comm_1011',
  comm_1002: 'comm_1002',
  Skill_Other_1004: 'comm_1002',
}

export function doHeroData(heroes: Entries<HeroEntry>, isRestart: boolean): void {
  if (!heroes) return
  const { creator } = CombatApi
  // All heroes are reset before any of them is updated, because the update of a rescuer restarts the rescue on another hero.
  forEachEntry(heroes, restRoleData)
  const known = new Set(creator.getEntitysByType(EntityType.Role))
  reconcile(heroes, {
    types: [EntityType.Role],
    keyOf: (entry) => entry.uid,
    create: (entry) => creator.createRole(entry),
    update(hero, entry) {
      if (known.has(hero)) creator.updateRole(entry, isRestart)
      if (!hero.isRole()) return
      if (isRestart) for (const skill of hero.skillComp.skillDic.values()) skill.sendTime = 0
      if (entry.moveInfo) resumeMove(hero, entry.moveInfo)
    },
    beforeRemoval(key) {
      CombatApi.minimap?.removeHeroMapPoint(key)
      CombatApi.battleProxy.removeMoveEntity(key)
    },
  })
}

/** Ends what the hero was doing before the snapshot. */
function restRoleData({ uid, isOver }: HeroEntry): void {
  const { creator } = CombatApi
  creator.removeEntityByName(uid + EcsDefine.ROLE_ANI_UI_RESCUE)
  creator.removeEntityByName(EcsDefine.openGongStation + uid)
  const hero = creator.getEntity(uid)
  if (!hero?.isRole()) return
  hero.soundComp.pauseAllSound()
  const attributes = hero.attributeComp
  if (!isOver) attributes.removeDieEffectKey()
  attributes.removeOpenBoxEffectBySkin()
  attributes.removeRescueEntity()
  attributes.removeUseItemEffectKeyBySkin()
  attributes.isRescueing = false
  attributes.rescueUserId = ''
  attributes.openBoxUid = ''
  hero.skillComp.curSkillInfo = null
  for (const skill of hero.skillComp.skillDic.values()) revertCast(hero, skill)
  hero.displayComp.unflagAngleBool(CombatDefine.FORBID_ANGLE_BY_OPENBOX)
  const { humanTypeData: row, actionTypeData: action, otherActionInfo } = hero.roleActionComp
  if (action && !otherActionInfo && (action.id === row?.openBoxAni || action.id === row?.dismantleEffectAni)) hero.roleActionComp.setAction(0)
}

/** Takes back what later phases of a cast would take back, because the snapshot doesn't say whether they were missed. */
function revertCast(hero: RoleEntity, { skillId, skillTypeData: row }: BattleSkillInfo): void {
  for (const refs of [row.startClientScripts, row.preCancleClientScripts, row.startClientBackSwingScripts, row.endClientScripts]) {
    for (const { name, param } of listOf(refs)) {
      const script = REVERTS[name]
      if (script) hero.scriptComp.addScript({ name: script, param: { effect_list: param?.effect_list } }, { skillId })
    }
  }
}

/** Shows the action of a hero who is still busy with a thing on the map. `restRoleData` has ended it. */
export function resumeAction(userId: Id, action: 'openBoxAni' | 'dismantleEffectAni'): void {
  const actions = CombatApi.creator.getHeroEntityByUserId(userId)?.roleActionComp
  if (actions?.humanTypeData) actions.setAction(actions.humanTypeData[action])
}

function resumeMove(hero: RoleEntity, { pos, rad, target, speed, moveState, movePathType, cornerPos }: MoveInfo): void {
  CombatApi.sync.resumeMove(hero, { heroUid: hero.key, beginPos: pos, targetPos: target, speedScale: speed, rad, moveState, movePathType, cornerPos })
}
