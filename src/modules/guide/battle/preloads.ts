/** What a tutorial loads: as tasks of its start-up, and ahead of time while the film plays. */

import { BundleDefine } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import type { TaskQueueHelper } from '#common/TaskQueueHelper'
import { LoadMgr } from '#framework/load/LoadMgr'
import { GUIDE_UI } from '#modules/guide/screens/GuideBaseComp'
import { assets } from '#platform/engine/assets/assets'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { retryUntilBundleLoaded, retryUntilLoaded } from '#session/guide/retryLoading'
import { listOf } from '#tables/listOf'
import { EffectConfig } from '#tables/readers/EffectConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { MapConfig } from '#tables/readers/MapConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'

/** Rows of the map table. */
const TOWN_MAP = 1
const LESSON_MAP = 2

/** Name of the film's asset. */
export const INTRO_FILM = '1001'

function addFolder(queue: TaskQueueHelper, task: string, weight: number, bundleName: string, dir: string, loaded?: (bundle: Bundle) => void): void {
  const progress = (count: number, total: number) => queue.setProgress(task, count / total)
  const load = (bundle: Bundle, failed: () => void) =>
    bundle.loadDir(dir, progress, (error) => {
      if (error) return failed()
      loaded?.(bundle)
      queue.finishTask(task)
    })
  queue.addTask(() => retryUntilBundleLoaded(bundleName, load), 1, task, weight)
}

/** The package has a version for each order of the two tutorials. */
export function loadGuideUi(queue: TaskQueueHelper): void {
  const folder = GlobalValue.userInfo.isHumanFirstGuide ? 'fui' : 'fui1'
  addFolder(queue, 'guideUI', 30, BundleDefine.GUIDE, folder, (bundle) => FuiPackage.add(bundle, `${folder}/${GUIDE_UI}`))
}

export function loadIntro(queue: TaskQueueHelper, record: string): void {
  const task = 'loadVideo'
  const wanted = [record, INTRO_FILM].map((path) => ({ bundle: BundleDefine.GUIDE, path }))
  const progress = (loaded: number, total: number) => queue.setProgress(task, loaded / total)
  const load = (failed: () => void) => assets.loadMany(wanted, progress, (error) => (error ? failed() : queue.finishTask(task)))
  queue.addTask(() => retryUntilLoaded(load), 1, task, 20)
}

export function battlePreLoad(queue: TaskQueueHelper): void {
  const map = MapConfig.inst.getTypeData(LESSON_MAP, false)
  if (!map) {
    console.error(`不存在地图数据！！！请检查！！！ 地图ID${LESSON_MAP}`)
    return
  }
  addFolder(queue, 'loadMap', 20, BundleDefine.MAP, map.dir)
  addFolder(queue, 'loadbattleModule', 20, UIDefine.BattleModule, 'fui')
  const ghost = RoleSkinConfig.inst.getTypeData(TypeDefine.GUIDE_GHOST_ID)
  if (ghost) addFolder(queue, 'loadRoleSkin', 10, BundleDefine.DB_ASSETS, ghost.dbRes)
}

/** The skeletons of the lesson's effects, and then, if there is still time, the cards of the first real game. */
export function preLoadBattleRes(hasTime: () => boolean): void {
  const effects = EffectConfig.inst.getPreloadList(LESSON_MAP).filter(({ armature }) => armature)
  const skeletons = new Map(effects.map((row) => [`${row.bundleName}/${row.url}`, row]))
  const files = [...skeletons.values()].flatMap(({ bundleName: bundle, url }) =>
    [TypeDefine.DB_SKE, TypeDefine.DB_TEX].map((ending) => ({ bundle, path: url + ending })),
  )
  LoadMgr.getInstance().loadList(files, null, () => {
    if (hasTime()) preLoadItemUseExplain()
  })
}

function preLoadItemUseExplain(): void {
  const itemIds = listOf(MapConfig.inst.getTypeData(TOWN_MAP, false)?.misc?.itemUse1 as number[] | undefined)
  const folders = itemIds.flatMap((id) => ItemConfig.inst.getTypeData(id, false)?.battleItemUsePkgName || [])
  LoadMgr.getInstance().loadDirList(
    folders.map((path) => ({ bundle: 'battleItemUse', path })),
    null,
    () => {},
  )
}
