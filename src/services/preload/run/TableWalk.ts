/*
 * Starts from ids in a snapshot or a table and collects the assets of the rows they lead to. Ids
 * become rows in rowsOf, and follow hands each row to a visitor, which adds the row's own assets
 * to the PreloadLists and goes on to the ids it holds, so the walk runs depth first through roles,
 * skills, statuses, scripts and effects. A hero's CustomizeContext is handed down along the way to
 * loadLook, where it chooses the variant of a skeleton. The rows on the present path are shared by
 * these steps, which ends cycles.
 */
import { Config } from '#common/Config'
import { BundleDefine } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { ParticleAsset } from '#platform/engine/render/ParticleAsset'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { Texture } from '#platform/engine/render/Texture'
import type { PreloadLists } from '#services/preload/run/PreloadLists'
import type { SnapshotElement } from '#services/preload/run/snapshot'
import type { BaseConfig } from '#tables/BaseConfig'
import { listOf } from '#tables/listOf'
import type { EffectTypeData } from '#tables/readers/EffectConfig'
import { EffectConfig } from '#tables/readers/EffectConfig'
import type { Customizations } from '#tables/readers/EffectSuffixConfig'
import { EffectSuffixConfig } from '#tables/readers/EffectSuffixConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { MusicTypeData } from '#tables/readers/MusicConfig'
import { MusicConfig } from '#tables/readers/MusicConfig'
import { ParticleEffectConfig } from '#tables/readers/ParticleEffectConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { SceneElementConfig } from '#tables/readers/SceneElementConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'
import { SkillItemEffectConfig } from '#tables/readers/SkillItemEffectConfig'
import { StatusConfig } from '#tables/readers/StatusConfig'
import type { ScriptRef } from '#tables/ScriptRef'

/** The customizations of one hero. They decide which variants of his effects are loaded. */
export interface CustomizeContext {
  userCustomize?: Customizations
  heroCustomize?: Customizations
  skinTd?: RoleSkinTypeData
}

/** An id or a list of ids, as in tables and server records. Ids without a row are left out. */
type Ids = unknown

type Scripts = readonly ScriptRef[] | null

/**
 * Takes one id, a list or a list of lists, so callers can pass several columns at once: [[3, 4],
 * 0, '5', null] gives the rows 3, 4 and 5. Text is converted to a number, while 0, null and
 * whatever isn't a number drop out, as do ids without a row. A repeated id gives its row
 * repeatedly.
 */
export function rowsOf<Row extends object>(reader: BaseConfig<Row>, ids: Ids): Row[] {
  return [ids].flat(2).flatMap((id) => (Number(id) ? (reader.getTypeData(Number(id), false) ?? []) : []))
}

export function suffixOf({ userCustomize, heroCustomize, skinTd }: CustomizeContext, bundle: string, path: string): string {
  return EffectSuffixConfig.inst.getCustomizeSuffix(userCustomize, heroCustomize, skinTd, bundle, path, false)
}

/** Follows the ids in table rows to further rows, and adds the assets of all these rows to the lists. */
export class TableWalk {
  readonly usesNormalMaps: boolean
  /** Rows that are being followed. They aren't followed again, because a summoned role may summon its summoner. */
  private readonly path = new Set<object>()

  constructor(
    private readonly lists: PreloadLists,
    battleType: number,
  ) {
    this.usesNormalMaps = Config.useNormalMap && battleType !== TypeDefine.BATTLE_TYPE_BATTLE_GROUND
  }

  /** `withDefaultSkin`: for summoned roles, because no snapshot names their skins. */
  loadRole(ids: Ids, context?: CustomizeContext, withDefaultSkin = false): void {
    this.follow(RoleConfig.inst, ids, (role) => {
      this.loadSoundRows(MusicConfig.inst.getListByRoleId(role.id))
      // A summoned role inherits the summoner's context, so its effects come in his variants too.
      // If it summons him in turn, follow stops there.
      this.loadRole(role.getCallRoleList(), context, true)
      if (withDefaultSkin) this.loadSkin(listOf(role.skinList)[0])
      this.loadEffect(EffectConfig.inst.getListByRoleId(role.id), context)
      this.loadScriptData([role.battleScripts, role.hitScripts], context)
      this.loadEffect([role.appearEffectId, role.disAppearEffectId], context)
      this.loadSkill([role.passiveSkills, role.skills, role.norAttack], context)
    })
  }

  loadSkin(ids: Ids): void {
    this.follow(RoleSkinConfig.inst, ids, (skin) => {
      this.lists.addSkeleton(skin.dbRes, BundleDefine.DB_ASSETS, '', { armatureName: 'Armature', classTypeName: 'RoleAniSkin', effectId: 0 })
      // imgRes only decides whether there is a picture; the one that is listed is smallIcon.
      if (skin.imgRes) this.loadPicture(skin.smallIcon, BundleDefine.SKIN_LARGE_IMG)
      // Followed without a context, so these effects are listed plain. PreloadPlan.addVariants
      // looks for the heroes' variants of them later.
      this.loadEffect([skin.appearEffectId, skin.disAppearEffectId, skin.shadowEffectId, skin.normalEffectId])
      this.loadSound([skin.sound_walk, skin.sound_run, skin.sound_crawl, skin.sound_walkOnGrass, skin.sound_hit, skin.sound_fall, skin.sound_die])
    })
  }

  loadSkill(ids: Ids, context?: CustomizeContext): void {
    this.follow(SkillConfig.inst, ids, (skill) => {
      this.loadScriptData([skill.initClientScripts, skill.preStartClientScripts, skill.preCancleClientScripts], context)
      this.loadScriptData([skill.startClientScripts, skill.endClientScripts, skill.resultClientScripts], context)
      this.loadSkillItemEffect(skill.effects, context)
      this.loadStatus([skill.singingEndArgs?.statuses, skill.actionOverArgs?.statuses], context)
    })
  }

  loadSkillItemEffect(ids: Ids, context?: CustomizeContext): void {
    this.follow(SkillItemEffectConfig.inst, ids, (row) => {
      const loadGiven = (given: typeof row.applyArg) => {
        this.loadStatus([given?.statusId, given?.statuses], context)
        this.loadSkin(given?.skinId)
      }
      this.loadEffect([row.clientEffectId, row.removeEffectId], context)
      loadGiven(row.applyArg)
      this.loadSkillItemEffect(row.applyEffects, context)
      this.loadEffect(row.dismantleEffectId, context)
      loadGiven(row.clearArg)
    })
  }

  loadStatus(ids: Ids, context?: CustomizeContext): void {
    this.follow(StatusConfig.inst, ids, (status) => {
      this.loadScriptData([status.clientScriptList], context)
      this.loadEffect([status.endEffect, status.startEffect, status.breakEffect], context)
      this.loadSkin(status.applyArg?.effectStatusList?.TRANSFIGURATION?.skinIds)
      this.loadPicture(status.icon, BundleDefine.STATUS_ICON)
    })
  }

  /** Assets that scripts name under other keys are loaded when the scripts run. */
  loadScriptData(columns: readonly Scripts[], context?: CustomizeContext): void {
    for (const { param } of columns.flatMap(listOf)) {
      if (!param) continue
      // A script may set just a few of these keys. The missing ones need no checks, since rowsOf
      // drops them.
      this.loadEffect([param.effect_id, param.target_effect_id, param.hit_effectId, param.noHit_effectId, param.hitNoDamage_effectId], context)
      this.loadStatus(param.status_list, context)
      this.loadEffect([param.start_effect_id, param.loop_effect_id, param.end_effect_id, param.effect_list], context)
      this.loadSound(param.soundId)
    }
  }

  loadEffect(ids: Ids, context?: CustomizeContext): void {
    this.follow(EffectConfig.inst, ids, (effect) => {
      // Linked effects are walked before the effect's own look is added, so with nextId 11 in row
      // 10 the assets of 11 reach the lists first.
      this.loadEffect([effect.nextId, effect.synId], context)
      this.loadSound([effect.endSound, effect.startSound])
      if (this.usesNormalMaps && effect.useNormalMap === 1) this.lists.addInLoadList(effect.normalMapName, BundleDefine.NORMALMAP, Texture)
      this.loadLook(effect, context)
      this.loadScriptData([effect.scripts], context)
    })
  }

  /**
   * A skeleton takes precedence: particles are looked up only if the armature or the url is
   * missing. An effect with neither adds no look, though its sounds and scripts are still
   * followed.
   */
  private loadLook({ id, armature, url, bundleName, className, particleID }: EffectTypeData, context?: CustomizeContext): void {
    if (armature && url) {
      const suffix = context ? suffixOf(context, bundleName, url) : ''
      this.lists.addSkeleton(url, bundleName, suffix, { armatureName: armature, classTypeName: className, effectId: id })
      return
    }
    const [particles] = rowsOf(ParticleEffectConfig.inst, particleID)
    if (particles) this.lists.addInLoadList(particles.url, particles.bundleName, ParticleAsset)
  }

  loadItem(ids: Ids): void {
    this.follow(ItemConfig.inst, ids, (item) => {
      this.loadSoundRows(MusicConfig.inst.getListByItemId(item.id))
      if (item.icon) for (const icon of [item.battleBagIcon, item.icon]) this.loadPicture(icon, BundleDefine.ITEM_ICON)
      this.loadEffect(EffectConfig.inst.getListByItemId(item.id))
      this.loadSkillItemEffect(item.effects)
      this.loadScriptData([item.preUseItemClientScripts, item.useItemClientScripts, item.canclePreClientScripts])
      // As in a box's row, skinId is used as the id of an effect here.
      this.loadEffect(item.skinId)
    })
  }

  loadMapSceneElement(mapId: number): void {
    this.loadServerSceneElement(SceneElementConfig.inst.getSceneElementsByMap(mapId))
  }

  loadServerSceneElement(elements: readonly SnapshotElement[]): void {
    for (const { id, effectId } of elements) {
      this.follow(SceneElementConfig.inst, id, (row) => {
        // An effect in the element wins over the one in its row, even if it is 0: an element with
        // id 5 and effectId 0 loads no effect but still the scripts of row 5, while one with only
        // id 5 takes the effect of the row.
        this.loadEffect(effectId ?? row.effectId)
        this.loadScriptData([row.clientScripts])
      })
    }
  }

  loadSound(ids: Ids): void {
    this.loadSoundRows(rowsOf(MusicConfig.inst, ids))
  }

  /**
   * Nothing further is looked up from a sound row, so these rows skip follow. A table lookup that
   * returns undefined counts as an empty list.
   */
  loadSoundRows(rows: readonly MusicTypeData[] = []): void {
    for (const row of rows) this.lists.addLoadMuic(row)
  }

  loadPicture(path: string, bundle: string): void {
    this.lists.addInLoadList(path, bundle, SpriteFrame)
  }

  /**
   * Keeps a row in the path only while its own visitor runs. If role 1 summons 2 and 2 summons 1,
   * the second 1 is skipped, but a later hero with role 1 is followed again, which is necessary
   * because his context may choose other variants. Rows are compared as objects, so equal ids in
   * different tables don't clash, but cycles end only if a reader returns the same object for the
   * same id.
   */
  private follow<Row extends object>(reader: BaseConfig<Row>, ids: Ids, visit: (row: Row) => void): void {
    for (const row of rowsOf(reader, ids)) {
      if (this.path.has(row)) continue
      this.path.add(row)
      visit(row)
      this.path.delete(row)
    }
  }
}
