import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { EcsDefine } from '#battle/define/EcsDefine'
import { ExitQuestion } from '#battle/extras/tv/ExitQuestion'
import type { RecordControlBar } from '#battle/extras/tv/RecordControlBar'
import { AudiencePanelBase } from '#battle/hud/watch/AudiencePanelBase'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { passedTime } from '#common/BattleTime'
import { RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { CommConfig } from '#tables/readers/CommConfig'
import { selectPage } from '#widgets/selectPage'

/** The spectator gets an alert if no further part of the replay has arrived for this time. */
const MISSING_PART_TIMEOUT_MS = 12_000

/** Pages of "ctrlType". */
enum Page {
  Human,
  Ghost,
  Replay,
}

/** A spectator's panel with the exit button and the controls of replays. Reports to the audience room whom he watches. */
export class TvAudienceUI extends AudiencePanelBase {
  recordControlBar!: RecordControlBar
  private readonly exit = new ExitQuestion()
  /** Battle time of the last switch to another player, if it hasn't been reported to the audience room yet. */
  private lastChangeTargetTime: number | null = null
  /** Engine time at which the replay last had something to play. */
  private lastPlayedAt = 0
  private isBrokenOff = false

  private get isReplay(): boolean {
    return RecordPlayer.inst.isWatchRecord
  }

  override onConstruct(): void {
    super.onConstruct()
    this.recordControlBar = this.getChild('recordControlBar')
    this.getChild('btnExit1').node.on('touch-start', this.OnExitBtnClick, this)
    this.fitScreen()
  }

  onBattleStart(): void {
    this.recordControlBar.showSelf()
    AudienceTvHandler.instance.getRoomInfo(({ code }) => {
      if (!code || this.isDisposed) return
      Log.i('TvAudienceUI', '加载过程中可能发生断线，重新进入观战房间')
      this.reconnectAudienceRoom()
    })
  }

  onClientReconnect(): void {
    this.reconnectAudienceRoom()
  }

  override updateHeroInfo(role: BattleRoleInfo | null): void {
    if (!role) return
    const side = role.roleType === RoleType.GHOST ? Page.Ghost : Page.Human
    selectPage(this, 'ctrlType', this.isReplay ? Page.Replay : side)
    super.updateHeroInfo(role)
    CombatApi.hud(EcsDefine.HUD_CHAT_RECORD_UI)?.clearAll()
    if (!this.isReplay) this.lastChangeTargetTime = passedTime()
  }

  override OnEcsUpdate(elapsed: number, engineTime: number): void {
    if (!this.visible) return
    if (this.isReplay) this.recordControlBar.onEcsUpdate(elapsed, engineTime)
    this.reportWatchedPlayer()
    this.checkRecord(engineTime)
  }

  setDebug(isOn: boolean): void {
    this.visible = isOn
  }

  override dispose(): void {
    this.exit.dispose()
    super.dispose()
  }

  private OnExitBtnClick(): void {
    this.exit.ask()
  }

  /** Enters the audience room. At that time the spectator may not watch anybody yet. */
  private reconnectAudienceRoom(): void {
    const userID = this.curRoleInfo?.userID ?? GlobalValue.watchUserId
    if (this.isReplay || !userID) return
    const tv = AudienceTvHandler.instance
    void tv.enterRoom(userID, undefined, ({ data }) => {
      const followed = this.curRoleInfo?.userID
      // Who watches a record is behind, so the player may be in his next battle already, where comments on this one would puzzle him.
      if (data && GlobalValue.watchRecord && String(data.videoId) !== String(tv.watchedVideo)) tv.exitAudience()
      else if (followed && followed !== GlobalValue.watchUserId) tv.switchChannel(followed)
    })
  }

  /** Reports whom the spectator watches. After several quick switches, only the last one is reported. */
  private reportWatchedPlayer(): void {
    if (this.lastChangeTargetTime === null || !this.curRoleInfo) return
    if (this.lastChangeTargetTime + 1000 * CommConfig.inst.audienceSwitchChannelCd >= passedTime()) return
    this.lastChangeTargetTime = null
    AudienceTvHandler.instance.switchChannel(this.curRoleInfo.userID)
  }

  /** Shows an alert if the next part of the replay doesn't arrive. Otherwise the picture would freeze without a message. */
  private checkRecord(engineTime: number): void {
    const isPartMissing = GlobalValue.watchRecord && !GlobalValue.isInSettlement && RecordPlayer.inst.hasPlayedAll
    if (!isPartMissing || !this.lastPlayedAt) this.lastPlayedAt = engineTime
    if (this.isBrokenOff || engineTime - this.lastPlayedAt < MISSING_PART_TIMEOUT_MS) return
    this.isBrokenOff = true
    this.exit.announceEnd('比赛画面已中断，请重新选择观战对象')
  }
}

bindToBattleUi(TvAudienceUI, BATTLE_UI, 'TvAudienceUI')
