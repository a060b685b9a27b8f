/*
 * Works out from the snapshot of a battle which folders and assets to load, and registers
 * interface packages once loading is over. Folders of the interface, the map and its plug-ins go
 * straight into the shared PreloadLists; what is found by table ids goes through one TableWalk,
 * which fills the same lists. LearnerRules is asked about optional hints and guides. PreloadRun
 * calls build first and addPackages after loading, and this order matters, because build leaves
 * behind which honor tips were found and whether the lesson on colours is included.
 */
import { BattlePlugPkgName, BundleDefine, CustomizeType, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { isSameUser } from '#common/users'
import { assets } from '#platform/engine/assets/assets'
import { JsonAsset } from '#platform/engine/assets/JsonAsset'
import { TiledMapAsset } from '#platform/engine/assets/TiledMapAsset'
import { SkeletonAsset } from '#platform/skeleton/SkeletonAsset'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { isOwnOrWatched, LearnerRules } from '#services/preload/run/LearnerRules'
import type { PreloadLists } from '#services/preload/run/PreloadLists'
import { getResObj } from '#services/preload/run/PreloadLists'
import type { BattleSnapshot, SnapshotHero, SnapshotUser } from '#services/preload/run/snapshot'
import { entriesOf } from '#services/preload/run/snapshot'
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
/** Players who haven't chosen one have one of these, whichever side they are on. */
const DEFAULT_HONOR_TIPS = [1, 2]

/** Lists the files that one battle needs. */
export class PreloadPlan {
  private readonly walk: TableWalk
  private readonly rules: LearnerRules
  /**
   * Undefined if the snapshot has no map id or the table has no such row. Then build leaves out
   * the map's folders and also the hints, because addHints is reached only through addMap.
   */
  private readonly map: MapTypeData | undefined
  private readonly instancePlugs: readonly string[]
  private readonly users: readonly SnapshotUser[]
  private readonly heroes: readonly SnapshotHero[]
  private readonly honorTipPackages = new Set<string>()
  /**
   * Decided in addHints and read again in addPackages, so that the package is registered only if
   * its folder was listed.
   */
  private knowsFiveColors = false

  constructor(
    private readonly battle: BattleSnapshot,
    private readonly lists: PreloadLists,
  ) {
    this.walk = new TableWalk(lists, battle.battleType)
    this.rules = new LearnerRules(battle)
    this.map = rowsOf(MapConfig.inst, battle.mapId)[0]
    this.instancePlugs = listOf(InstanceConfig.inst.getTypeDataEx(battle.mode, battle.battleType)?.battlePlug)
    this.users = entriesOf(battle.userList)
    this.heroes = entriesOf(battle.heroList)
  }

  /** Fills the lists. The bundles of the effects must be loaded. */
  build(): void {
    this.addInterface()
    if (this.map) this.addMap(this.map)
    this.addCommon()
    for (const user of this.users) this.addUser(user)
    for (const hero of this.heroes) this.addHero(hero)
    this.addScene()
    // Has to come after the heroes and the scene, because it looks through what is in the lists by
    // then. The items that are followed below it get no variants from this step.
    this.addVariants()
    this.addHonorTips()
    this.walk.loadItem(ITEMS_OF_EVERY_BATTLE)
  }

  /** To be called when the resources are loaded. */
  addPackages(): void {
    const map = this.map
    if (this.rules.isNewPlayerSpecRule()) addPackage(BATTLE_PLUG, NewPlayerSpecRuleUI)
    addPackage(BundleDefine.ARROW_FUI, 'arrowFui', 'fui')
    if (map) {
      // For a map whose dir is m1 this is the package m1/fui/m1. The next one lies in the folder
      // of the map's icon instead.
      addPackage(MAP, map.dir, `${map.dir}/fui`)
      addPackage(MAP, map.packName, map.mapIcon)
    }
    addPackage(BundleDefine.ATGuide, 'ATGuide', 'fui')
    for (const name of [...listOf(map?.battlePlug), ...this.instancePlugs]) {
      if (name !== KnowFiveColor || this.knowsFiveColors) addPackage(BATTLE_PLUG, name)
    }
    for (const name of this.honorTipPackages) addPackage(HONOR_TIP_UI, name)
  }

  // --- folders

  private addInterface(): void {
    const lists = this.lists
    const { battleType } = this.battle
    if (this.rules.isNewPlayerSpecRule()) lists.addDir(NewPlayerSpecRuleUI, BATTLE_PLUG)
    lists.addDir('fui', BundleDefine.ARROW_FUI)
    lists.addDir('fui', UIDefine.BattleModule)
    lists.addDir('', BundleDefine.SHADER)
    lists.addDir('promptIcon', BundleDefine.BATTLE)
    if (battleType !== BATTLE_TYPE_GUIDEGHOST && battleType !== BATTLE_TYPE_BATTLE_HUNTING) lists.addDir('BattleIcon', BundleDefine.EVALUATE)
    lists.addDir('', BundleDefine.STATUS_ICON)
    if (battleType === BATTLE_TYPE_ATGUIDE) lists.addDir('fui', BundleDefine.ATGuide)
  }

  private addMap(map: MapTypeData): void {
    const lists = this.lists
    if (this.walk.usesNormalMaps && map.normalMapdir) lists.addDir(map.normalMapdir, BundleDefine.NORMALMAP)
    this.addPlugs(listOf(map.battlePlug))
    this.addAreaSounds(map)
    this.addHints(map)
    lists.addDir(map.mapIcon, MAP)
    lists.addDir(`${map.dir}/fui`, MAP)
    // The battle of this type has a tiled map of its own in the folder of the same map: with dir
    // m1 and tmxName a, the path is m1/guidemapGhost instead of m1/a.
    const tiledName = this.battle.battleType === BATTLE_TYPE_GUIDEGHOST ? 'guidemapGhost' : map.tmxName
    lists.resources.push(getResObj(`${map.dir}/${tiledName}`, MAP, TiledMapAsset), getResObj(`${map.dir}/mapSDF`, MAP, JsonAsset))
  }

  private addHints(map: MapTypeData): void {
    const lists = this.lists
    const rules = this.rules
    for (const path of [...rules.skillHintPictures(), ...rules.rulePictures()]) this.walk.loadPicture(path, BundleDefine.BATTLE_SKILL_HINT)
    this.knowsFiveColors = rules.needsKnowFiveColor(this.instancePlugs)
    if (this.knowsFiveColors) lists.addDir(KnowFiveColor, BATTLE_PLUG)
    if (rules.needsBronzeTip()) lists.addDir(BronzeTip, BATTLE_PLUG)
    this.addPlugs(this.instancePlugs)
    for (const name of rules.itemUsePackages(map)) lists.addDir(name, BundleDefine.BATTLE_ITEM_USE)
    if (rules.needsBattlegroundGuide()) lists.addDir('', BundleDefine.BATTLE_GROUND_GUIDE_UI)
  }

  /** The plug-in for the lesson on colours is loaded by a rule of its own. */
  private addPlugs(names: readonly string[]): void {
    for (const name of new Set(names)) if (name !== KnowFiveColor) this.lists.addDir(name, BATTLE_PLUG)
  }

  private addHonorTips(): void {
    const tips = HonorTipConfig.inst
    for (const { useCustomize, roleType = RoleType.HUMAN } of this.users) {
      // A player without a choice gives NaN, which counts as a default just as 1 and 2 do. So a
      // missing choice or 2 leads to the default tip for his role type, while 7 leads to row 7,
      // and an id without a row adds nothing.
      const chosen = Number(useCustomize?.[CustomizeType.honorTip] ?? Number.NaN)
      const isDefault = Number.isNaN(chosen) || DEFAULT_HONOR_TIPS.includes(chosen)
      const tip = isDefault ? tips.getDefault(roleType) : rowsOf(tips, chosen)[0]
      if (tip?.resId) this.honorTipPackages.add(`HonorTip${tip.resId}`)
    }
    for (const name of this.honorTipPackages) this.lists.addDir(name, HONOR_TIP_UI)
  }

  // --- through the tables

  private addAreaSounds({ mapId }: MapTypeData): void {
    const shapes = this.heroes.flatMap(({ roleId }) => rowsOf(RoleConfig.inst, roleId)).map((role) => role.roleShapeType)
    for (const { roleShapeType, floorSoundId, walkSoundId, runSoundId } of AreaSoundConfig.inst.getTypeDataListByMapId(mapId)) {
      // Sounds of an area are listed only if some hero has a role of that shape; a shape of 0 or
      // less matches nobody.
      if (roleShapeType > 0 && shapes.includes(roleShapeType)) this.walk.loadSound([floorSoundId, walkSoundId, runSoundId])
    }
  }

  /** Files that are needed whoever plays. */
  private addCommon(): void {
    const walk = this.walk
    for (const { id } of EffectConfig.inst.getPreloadList(this.battle.mapId ?? 0)) walk.loadEffect(id)
    walk.loadSoundRows(MusicConfig.inst.getCommPreloadList())
    for (const { id } of RoleConfig.inst.getPreloadList()) walk.loadRole(id, undefined, true)
    const [group] = rowsOf(BattleItemDropGroupConfig.inst, this.map?.dropGroupId)
    // The first number of each drop is the id of a row that names the item: from [31, 5] only 31
    // is looked up. Without a map or a drop group there is nothing to follow.
    for (const drop of listOf(group?.mayDropGroups)) walk.loadItem(rowsOf(BattleItemBoxDropConfig.inst, drop[0])[0]?.itemId)
    for (const { id } of listOf(this.map?.sound_scene)) walk.loadSound(id)
  }

  private addUser({ itemList, keyList, useCustomize, useRoleInfo }: SnapshotUser): void {
    for (const { cid } of [...entriesOf(itemList), ...entriesOf(keyList)]) this.walk.loadItem(cid)
    for (const { roleSkinId } of rowsOf(ItemFxConfig.inst, Object.values(useCustomize?.[CustomizeType.itemFx] ?? {}))) this.walk.loadSkin(roleSkinId)
    this.walk.loadSkin(useRoleInfo?.skinId)
  }

  /**
   * The hero's customizations go along with his role and his statuses, so that their effects are
   * listed in his variants at once. His skin is followed without them. If no role is found,
   * loadRole gets no id and does nothing.
   */
  private addHero(hero: SnapshotHero): void {
    const context = this.contextOf(hero)
    const role = RoleConfig.inst.getPlayed(hero.roleId, hero.roleType)
    this.walk.loadSkin(RoleSkinConfig.inst.getWorn(hero.skinId, role)?.id)
    this.walk.loadRole(role?.id, context)
    for (const { statusId } of entriesOf(hero.status)) this.walk.loadStatus(statusId, context)
  }

  private addScene(): void {
    const walk = this.walk
    const { mapId = 0, boxList, itemList, sceneList } = this.battle
    // Despite its name, skinId in a box's row is used as the id of an effect.
    for (const { cid } of entriesOf(boxList)) walk.loadEffect(rowsOf(BattleBoxConfig.inst, cid)[0]?.skinId)
    for (const { cid } of entriesOf(itemList)) walk.loadItem(cid)
    walk.loadMapSceneElement(mapId)
    walk.loadServerSceneElement(entriesOf(sceneList))
  }

  /**
   * Adds the customized variants of effects that no single hero's rows led to: any hero may cause them. The battle waits only for those of the player,
   * or of the one whom he watches.
   */
  private addVariants(): void {
    const lists = this.lists
    const effectBundles = EffectConfig.inst.getBundleList()
    // The entries are copied first, because addVariant is given lists.resources to add to while
    // the loop runs. Entries that already have a suffix are variants themselves and are passed
    // over.
    const plain = [...lists.resources, ...lists.illegalPaths].filter((one) => !one.suffix && one.type === SkeletonAsset && effectBundles.includes(one.bundle))
    for (const entry of plain) {
      for (const hero of this.heroes) {
        // With 3 plain effects and 10 heroes this asks 30 times. A hero without a variant of the
        // effect gets no suffix and adds nothing.
        const suffix = suffixOf(this.contextOf(hero), entry.bundle, entry.tempPath)
        if (suffix) lists.addVariant(entry, suffix, isOwnOrWatched(hero.userID) ? lists.resources : lists.variants)
      }
    }
  }

  /**
   * Joins three sources: what the owner has chosen as a user, what the hero carries himself, and
   * the row of the hero's skin. For a hero whose owner is not among the users the first stays
   * undefined.
   */
  private contextOf({ userID, useCustomize, skinId }: SnapshotHero): CustomizeContext {
    const owner = this.users.find((user) => isSameUser(user.userID, userID))
    return { userCustomize: owner?.useCustomize, heroCustomize: useCustomize, skinTd: rowsOf(RoleSkinConfig.inst, skinId)[0] }
  }
}

/**
 * If the bundle isn't there, the package is skipped silently. The folder defaults to the name, so
 * a plug-in p is sought at p/p.
 */
function addPackage(bundleName: string, name: string, folder = name): void {
  const bundle = assets.getBundle(bundleName)
  if (bundle) FuiPackage.add(bundle, `${folder}/${name}`)
}
