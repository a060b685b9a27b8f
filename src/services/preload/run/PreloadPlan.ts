import { BattlePlugPkgName, BundleDefine, CustomizeType, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { assets } from '#platform/engine/assets/assets'
import { JsonAsset } from '#platform/engine/assets/JsonAsset'
import { TiledMapAsset } from '#platform/engine/assets/TiledMapAsset'
import { SkeletonAsset } from '#platform/skeleton/SkeletonAsset'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { isOwnOrWatched, LearnerRules } from '#services/preload/run/LearnerRules'
import type { PreloadLists } from '#services/preload/run/PreloadLists'
import { getResObj } from '#services/preload/run/PreloadLists'
import type { BattleSnapshot, SnapshotHero, SnapshotUser } from '#services/preload/run/snapshot'
import type { CustomizeContext } from '#services/preload/run/TableWalk'
import { rowsOf, suffixOf, TableWalk } from '#services/preload/run/TableWalk'
import { listOf } from '#tables/listOf'
import { AreaSoundConfig } from '#tables/readers/AreaSoundConfig'
import { BattleBoxConfig } from '#tables/readers/BattleBoxConfig'
import { BattleItemBoxDropConfig } from '#tables/readers/BattleItemBoxDropConfig'
import { BattleItemDropGroupConfig } from '#tables/readers/BattleItemDropGroupConfig'
import { EffectConfig } from '#tables/readers/EffectConfig'
import { HonorTipConfig } from '#tables/readers/HonorTipConfig'
import { InstanceConfig } from '#tables/readers/InstanceConfig'
import { ItemFxConfig } from '#tables/readers/ItemFxConfig'
import type { MapTypeData } from '#tables/readers/MapConfig'
import { MapConfig } from '#tables/readers/MapConfig'
import { MusicConfig } from '#tables/readers/MusicConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'

const { BATTLE_TYPE_GUIDEGHOST, BATTLE_TYPE_ATGUIDE, BATTLE_TYPE_BATTLE_HUNTING } = TypeDefine
const { NewPlayerSpecRuleUI, KnowFiveColor, BronzeTip } = BattlePlugPkgName
const { MAP, BATTLE_PLUG, HONOR_TIP_UI } = BundleDefine

const ITEMS_OF_EVERY_BATTLE = [2001, 2002, 2003, 2004, 2005]
/** Players have one of these before they choose, whichever side they are on. */
const PLAIN_HONOR_TIPS = [1, 2]

/** Packages of all battles since the client was started. */
const honorTipPackages = new Set<string>()

/** Decides what one battle needs. */
export class PreloadPlan {
  private readonly _walk: TableWalk
  private readonly _rules: LearnerRules
  private readonly _map: MapTypeData | undefined
  private readonly _instancePlugs: readonly string[]
  private readonly _users: readonly SnapshotUser[]
  private readonly _heroes: readonly SnapshotHero[]
  private _knowsFiveColors = false

  constructor(
    private readonly _battle: BattleSnapshot,
    private readonly _lists: PreloadLists,
  ) {
    this._walk = new TableWalk(_lists, _battle.battleType)
    this._rules = new LearnerRules(_battle)
    this._map = rowsOf(MapConfig.inst, _battle.mapId)[0]
    this._instancePlugs = listOf(InstanceConfig.inst.getTypeDataEx(_battle.mode, _battle.battleType)?.battlePlug)
    this._users = listOf(_battle.userList)
    this._heroes = listOf(_battle.heroList)
  }

  /** Fills the lists. The bundles of the effects must be loaded. */
  build(): void {
    this._addInterface()
    if (this._map) this._addMap(this._map)
    this._addCommon()
    for (const user of this._users) this._addUser(user)
    for (const hero of this._heroes) this._addHero(hero)
    this._addScene()
    this._addVariants()
    this._addHonorTips()
    this._walk.loadItem(ITEMS_OF_EVERY_BATTLE)
  }

  /** To be called when the resources are loaded. */
  addPackages(): void {
    const map = this._map
    if (this._rules.isNewPlayerSpecRule()) addPackage(BATTLE_PLUG, NewPlayerSpecRuleUI)
    addPackage(BundleDefine.ARROW_FUI, 'arrowFui', 'fui')
    if (map) {
      addPackage(MAP, map.dir, `${map.dir}/fui`)
      addPackage(MAP, map.packName, map.mapIcon)
    }
    addPackage(BundleDefine.ATGuide, 'ATGuide', 'fui')
    for (const name of [...listOf(map?.battlePlug), ...this._instancePlugs]) {
      if (name !== KnowFiveColor || this._knowsFiveColors) addPackage(BATTLE_PLUG, name)
    }
    for (const name of honorTipPackages) addPackage(HONOR_TIP_UI, name)
  }

  // --- folders

  private _addInterface(): void {
    const lists = this._lists
    const { battleType } = this._battle
    if (this._rules.isNewPlayerSpecRule()) lists.addDir(NewPlayerSpecRuleUI, BATTLE_PLUG)
    lists.addDir('fui', BundleDefine.ARROW_FUI)
    lists.addDir('fui', UIDefine.BattleModule)
    lists.addDir('', BundleDefine.SHADER)
    lists.addDir('promptIcon', BundleDefine.BATTLE)
    if (battleType !== BATTLE_TYPE_GUIDEGHOST && battleType !== BATTLE_TYPE_BATTLE_HUNTING) lists.addDir('BattleIcon', BundleDefine.EVALUATE)
    lists.addDir('', BundleDefine.STATUS_ICON)
    if (battleType === BATTLE_TYPE_ATGUIDE) lists.addDir('fui', BundleDefine.ATGuide)
  }

  private _addMap(map: MapTypeData): void {
    const lists = this._lists
    if (this._walk.usesNormalMaps && map.normalMapdir) lists.addDir(map.normalMapdir, BundleDefine.NORMALMAP)
    this._addPlugs(listOf(map.battlePlug))
    this._addAreaSounds(map)
    this._addHints(map)
    lists.addDir(map.mapIcon, MAP)
    lists.addDir(`${map.dir}/fui`, MAP)
    const tiledName = this._battle.battleType === BATTLE_TYPE_GUIDEGHOST ? 'guidemapGhost' : map.tmxName
    lists.resources.push(getResObj(`${map.dir}/${tiledName}`, MAP, TiledMapAsset), getResObj(`${map.dir}/mapSDF`, MAP, JsonAsset))
  }

  private _addHints(map: MapTypeData): void {
    const lists = this._lists
    const rules = this._rules
    for (const path of [...rules.skillHintPictures(), ...rules.rulePictures()]) this._walk.loadPicture(path, BundleDefine.BATTLE_SKILL_HINT)
    this._knowsFiveColors = rules.needsKnowFiveColor(this._instancePlugs)
    if (this._knowsFiveColors) lists.addDir(KnowFiveColor, BATTLE_PLUG)
    if (rules.needsBronzeTip()) lists.addDir(BronzeTip, BATTLE_PLUG)
    this._addPlugs(this._instancePlugs)
    for (const name of rules.itemUsePackages(map)) lists.addDir(name, BundleDefine.BATTLE_ITEM_USE)
    if (rules.needsBattlegroundGuide()) lists.addDir('', BundleDefine.BATTLE_GROUND_GUIDE_UI)
  }

  /** The plug-in for the lesson on colours is loaded by a rule of its own. */
  private _addPlugs(names: readonly string[]): void {
    for (const name of new Set(names)) if (name !== KnowFiveColor) this._lists.addDir(name, BATTLE_PLUG)
  }

  private _addHonorTips(): void {
    const tips = HonorTipConfig.inst
    for (const { useCustomize, roleType = RoleType.HUMAN } of this._users) {
      const chosen = Number(useCustomize?.[CustomizeType.honorTip] ?? Number.NaN)
      const isPlain = Number.isNaN(chosen) || PLAIN_HONOR_TIPS.includes(chosen)
      const tip = isPlain ? tips.getDefault(roleType) : rowsOf(tips, chosen)[0]
      if (tip?.resId) honorTipPackages.add(`HonorTip${tip.resId}`)
    }
    for (const name of honorTipPackages) this._lists.addDir(name, HONOR_TIP_UI)
  }

  // --- through the tables

  private _addAreaSounds({ mapId }: MapTypeData): void {
    const shapes = this._heroes.flatMap(({ roleId }) => rowsOf(RoleConfig.inst, roleId)).map((role) => role.roleShapeType)
    for (const { roleShapeType, floorSoundId, walkSoundId, runSoundId } of AreaSoundConfig.inst.getTypeDataListByMapId(mapId)) {
      if (roleShapeType > 0 && shapes.includes(roleShapeType)) this._walk.loadSound([floorSoundId, walkSoundId, runSoundId])
    }
  }

  /** What doesn't depend on who plays. */
  private _addCommon(): void {
    const walk = this._walk
    for (const { id } of EffectConfig.inst.getPreloadList(this._battle.mapId ?? 0)) walk.loadEffect(id)
    walk.loadSoundRows(MusicConfig.inst.getCommPreloadList())
    for (const { id } of RoleConfig.inst.getPreloadList()) walk.loadRole(id, undefined, true)
    const [group] = rowsOf(BattleItemDropGroupConfig.inst, this._map?.dropGroupId)
    for (const drop of listOf(group?.mayDropGroups)) walk.loadItem(rowsOf(BattleItemBoxDropConfig.inst, drop[0])[0]?.itemId)
    for (const { id } of listOf(this._map?.sound_scene)) walk.loadSound(id)
  }

  private _addUser({ itemList, keyList, useCustomize, useRoleInfo }: SnapshotUser): void {
    for (const item of [...listOf(itemList), ...listOf(keyList)]) this._walk.loadItem(item?.cid)
    for (const { roleSkinId } of rowsOf(ItemFxConfig.inst, Object.values(useCustomize?.[CustomizeType.itemFx] ?? {}))) this._walk.loadSkin(roleSkinId)
    this._walk.loadSkin(useRoleInfo?.skinId)
  }

  private _addHero(hero: SnapshotHero): void {
    const context = this._contextOf(hero)
    const role = RoleConfig.inst.getPlayed(hero.roleId, hero.roleType)
    this._walk.loadSkin(RoleSkinConfig.inst.getWorn(hero.skinId, role)?.id)
    this._walk.loadRole(role?.id, context)
    for (const { statusId } of listOf(hero.status)) this._walk.loadStatus(statusId, context)
  }

  private _addScene(): void {
    const walk = this._walk
    const { mapId = 0, boxList, itemList, sceneList } = this._battle
    for (const { cid } of listOf(boxList)) walk.loadEffect(rowsOf(BattleBoxConfig.inst, cid)[0]?.skinId)
    for (const { cid } of listOf(itemList)) walk.loadItem(cid)
    walk.loadMapSceneElement(mapId)
    walk.loadServerSceneElement(listOf(sceneList))
  }

  /** Any hero may set off an effect that was reached without one. The player waits only for those that he sees for sure. */
  private _addVariants(): void {
    const lists = this._lists
    const effectBundles = EffectConfig.inst.getBundleList()
    const plain = [...lists.resources, ...lists.illegalPaths].filter((one) => !one.suffix && one.type === SkeletonAsset && effectBundles.includes(one.bundle))
    for (const entry of plain) {
      for (const hero of this._heroes) {
        const suffix = suffixOf(this._contextOf(hero), entry.bundle, entry.tempPath)
        if (suffix) lists.addVariant(entry, suffix, isOwnOrWatched(hero.userID) ? lists.resources : lists.variants)
      }
    }
  }

  private _contextOf({ userID, useCustomize, skinId }: SnapshotHero): CustomizeContext {
    const owner = this._users.find((user) => user.userID === userID)
    return { userCustomize: owner?.useCustomize, heroCustomize: useCustomize, skinTd: rowsOf(RoleSkinConfig.inst, skinId)[0] }
  }
}

function addPackage(bundleName: string, name: string, folder = name): void {
  const bundle = assets.getBundle(bundleName)
  if (bundle) FuiPackage.add(bundle, `${folder}/${name}`)
}
