/** Functions that open the replay of a battle in the list. */
import { DateUtil } from '#common/DateUtil'
import { AUDIENCE_TYPE } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { DAY_MS } from '#common/durations'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { showAlert } from '#framework/ui/alerts'
import type { CombatRecord } from '#modules/PersonalSet/records/combatRecords'
import { RecordPlayer, tellIfDamaged } from '#services/replay/RecordPlayer'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { watchJoining } from '#session/rules/joining'
import { CommConfig } from '#tables/readers/CommConfig'

const MAX_REPLAY_AGE_MS = 7 * DAY_MS
const NOT_READY = '回放文件正在生成中，请1分钟后再试'
/** The status of a damaged file, which `tellIfDamaged` tells. */
const DAMAGED = 500

/** The release time of this version, as a timestamp in ms. */
function versionStamp(): number {
  const time = CommConfig.inst.getTypeData('versionTime')?.list?.time
  const shift = ServerTime.instance.getServerDateValue() - ServerTime.instance.getTimeStamp()
  return time ? DateUtil.configToMillisecond(time) - shift : 0
}

/** Shows a message if the replay is too old. After that, battles up to this time have no replay button. */
export function hasExpired({ endTime = 0 }: CombatRecord): boolean {
  const limits: [stamp: number, why: string][] = [
    [endTime ? versionStamp() : 0, '版本更新，回放文件已失效'],
    [ServerTime.instance.getTimeStamp() - MAX_REPLAY_AGE_MS, '比赛已超过7天，回放文件已失效'],
  ]
  const passed = limits.find(([stamp]) => stamp > endTime * 1000)
  if (!passed) return false
  LocalStorageMgr.instance.lastHideRecordTime = passed[0]
  showAlert(passed[1])
  return true
}

/** true: the download has begun, and the battle opens by itself when it is over. */
export async function startReplay({ id, videoID }: CombatRecord, isPageShown: () => boolean): Promise<boolean> {
  const { userID } = GlobalValue.userInfo
  const hasJoined = watchJoining()
  const { code, url } = await AudienceTvHandler.instance.getVideoUrl(videoID, userID)
  if (!isPageShown() || hasJoined()) return false
  if (code || !url) {
    showAlert(NOT_READY)
    return false
  }
  const download = RecordPlayer.inst.watchWholeRecord(url, userID, AUDIENCE_TYPE.RECORD, (status, done) => {
    tellIfDamaged(status)
    // A file that can't be loaded ends the download.
    if (!done && RecordPlayer.inst.loadingRecord) return
    if (done) GlobalValue.watchCombatLogId = id
    // Who has gone on to a match isn't interrupted there.
    else if (status !== DAMAGED && !hasJoined()) showAlert(NOT_READY)
    MVCMgr.inputCacheProxy.watchWholeRecord = undefined
    MVCMgr.facade.sendNotification(MainNotes.RECORD_FILE_DOWNLOAD_END)
  })
  MVCMgr.inputCacheProxy.watchWholeRecord = download
  MVCMgr.facade.sendNotification(MainNotes.RECORD_FILE_DOWNLOAD, download)
  return true
}
