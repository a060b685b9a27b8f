/** What is done once when the lobby opens, and doesn't need its window. */

import { Config } from '#common/Config'
import { DebugValue } from '#common/DebugValue'
import { AUDIENCE_TYPE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { resetRootTouches } from '#framework/ui/rootTouches'
import { PingMgr } from '#net/PingMgr'
import { app } from '#platform/engine/App'
import { assets } from '#platform/engine/assets/assets'
import { FuiObjectPool } from '#platform/ui/FuiObjectPool'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { globals } from '#platform/util/globals'
import { RecordPlayer, tellIfDamaged } from '#services/replay/RecordPlayer'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'

const PRELOADED_ITEM_BOXES = 25
/** Android apps up to this version can't measure pings. */
const LAST_APP_WITHOUT_PING = 4
/** `debugRecord` by the camp that the page names. */
const RECORD_CAMPS: Record<string, number | undefined> = { 1: 1, 2: 0 }

/** Loads windows in advance that would otherwise open slowly: rewards, bag, shop, the room and the loading screen. */
export function preloadWindows(): void {
  FuiObjectPool.common.preloadItem(FuiPackage.itemUrl(UIDefine.commui, 'ItemBox'), PRELOADED_ITEM_BOXES)
  for (const id of [UIDefine.Bag, UIDefine.Store]) assets.loadBundle(id, null, () => {})
  if (!Config.useModuleCache) return
  for (const id of [UIDefine.RoomModule, UIDefine.BattleLoadModule]) {
    ModuleMgr.openModule(id, false, undefined, true)
  }
}

/** Whether this device can measure the battle hosts. */
export function canMeasurePing(): boolean {
  return !Config.isAndroid || OpenTarnApi.getAppVersion().code > LAST_APP_WITHOUT_PING
}

export function collectPings(): void {
  if (PingMgr.instance.checkPing()) PingMgr.instance.startPingCollect()
}

/** Removes all locks that a battle has put on touches. */
export function unlockTouches(): void {
  GlobalValue.enableGrootFlag.clear()
  resetRootTouches()
}

/** The answers change the camp's model, which then notifies the lobby. */
export function loadTrainingCamp(): void {
  const camp = TrainingCampHandler.instance
  camp.getTrainingList()
  camp.getTrainingTask()
  camp.openTrainingCamp(false)
}

/** Plays the recorded battle that the hosting page names, if any. */
export function checkOpenVideo(): void {
  const url = app.isBrowser ? globals.lookup<string>('_videoUrl') : undefined
  if (!url) return
  DebugValue.debugVideoUrl = url
  const camp = RECORD_CAMPS[Number(globals.lookup('_videoCamp'))]
  if (camp === undefined) return
  GlobalValue.debugRecord = camp
  RecordPlayer.inst.watchWholeRecord(url, null, AUDIENCE_TYPE.RECORD, (status) => {
    globals.remove('_videoUrl')
    tellIfDamaged(status)
  })
}
