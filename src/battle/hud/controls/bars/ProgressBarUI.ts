/*
 * Keeps one progress record per user and draws that of the viewed role. `setData` only changes the
 * records; `OnEcsUpdate` advances them all, then compares the viewed user's record with the one on
 * show and switches bar, look and sound if it is another object. The identity of a record
 * therefore decides whether an action counts as new: a message with the same key updates the
 * object in place, another key brings a new object.
 */
import { BattleProgressBarInfo } from '#battle/comps/BattleProgressBarInfo'
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { hasRule } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { ProgressBarUIData } from '#battle/define/ProgressBarUIData'
import { BarRemoval } from '#battle/define/ProgressBarUIData'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { StatusDefine } from '#common/define/StatusDefine'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { AudioItem } from '#services/sound/AudioItem'
import { SoundMgr } from '#services/sound/SoundMgr'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

enum Pace {
  normal,
  fast,
  slow,
}

const FULL = 100

/** The bar of the viewed role's timed action. The records of all players are kept up to date, so that the bar is right when the view changes. */
export class ProgressBarUI extends BaseBattleUI<ProgressBarUIData> {
  /** At most one bar for each user. */
  private records: BattleProgressBarInfo[] = []
  /**
   * The record on show, compared by identity; a new object for the same user makes the bar start
   * again.
   */
  private m_pCurInfo: BattleProgressBarInfo | undefined
  private m_pAudioItem: AudioItem | null | undefined
  /**
   * Weak keys let a colour go together with its record, so removal needs no clean-up here.
   */
  private readonly colours = new WeakMap<BattleProgressBarInfo, number>()

  override onConstruct(): void {
    super.onConstruct()
    this.visible = false
  }

  override setData(data: ProgressBarUIData | null): void {
    if (data?.isRemove === BarRemoval.ALL) this.restUI()
    if (data?.userId === undefined) return
    const current = this.recordOf(String(data.userId))
    if (!data.isRemove) this.store(data, current)
    else if (current?.key === data.key) this.remove(current)
  }

  restUI(): void {
    this.records = []
    this.showRecord(undefined)
  }

  override OnEcsUpdate(elapsed: number): void {
    // Runs backwards because `remove` puts a shorter array in place of `records` during the loop;
    // only the places after `i` shift, and those are done.
    for (let i = this.records.length - 1; i >= 0; i--) {
      const record = this.records[i]
      record.update(elapsed)
      if (record.autoRemove && record.progress >= FULL) this.remove(record)
    }
    if (!CombatApi.viewEntity) return
    const look = this.getController('c2')
    // Read before `showRecord`, which may change the page too; the comparison below has to notice
    // both ways of changing it.
    const oldPage = look.selectedIndex
    const record = this.recordOf(CombatApi.viewEntity.ownerBattleUserId)
    if (record !== this.m_pCurInfo) this.showRecord(record)
    if (!record || CombatApi.frameJam.value) return
    // When a status that slows the action ends, the bar keeps its look until the next action.
    const pace = paceOf(record)
    if (pace !== Pace.normal) look.selectedIndex = pace
    // Fetched after the page is set, since the page decides which bar is loaded.
    const { bar } = this
    if (!bar) return
    bar.min = 0
    bar.max = FULL
    // Another look brings another bar, which may still show what its designer has put in.
    const shown = look.selectedIndex === oldPage ? bar.value : 0
    // The bar never runs backwards within one look: if it shows 42 and the record says 40.7, it
    // stays at 42.
    bar.value = Math.max(shown, Math.min(Math.floor(record.progress), FULL))
  }

  override dispose(): void {
    this.stopSound()
    super.dispose()
  }

  private get bar(): FuiProgressBar | null {
    return this.getChild<FuiLoader>('barLoader').component as FuiProgressBar | null
  }

  private recordOf(userId: string): BattleProgressBarInfo | undefined {
    for (let i = 0; i < this.records.length; i++) if (this.records[i].userID === userId) return this.records[i]
    return undefined
  }

  private store(data: ProgressBarUIData, current: BattleProgressBarInfo | undefined): void {
    const { key = '', type = 0, progress = 0, totalTime = 0, soundId = 0, ignoreStatus = false, cofeBox } = data
    // A repeated key keeps the object, so the sound isn't started again and the bar isn't set back
    // to 0.
    const record = current?.key === key ? current : new BattleProgressBarInfo()
    // The bar of a back-swing removes itself, because servers don't always report its end.
    const autoRemove = data.autoRemove ?? key === CombatDefine.BAR_TYPE_BACK_SINGING
    Object.assign(record, { userID: String(data.userId), key, type, progress, totalTime: Math.max(totalTime, 1), soundId, ignoreStatus, autoRemove })
    if (cofeBox) this.colours.set(record, cofeBox)
    // Taking out the user's old record before the push keeps it to one per user, also when it is
    // the same object.
    this.remove(current)
    this.records.push(record)
  }

  private remove(record: BattleProgressBarInfo | undefined): void {
    this.records = this.records.filter((other) => other !== record)
  }

  private showRecord(record: BattleProgressBarInfo | undefined): void {
    this.m_pCurInfo = record
    this.visible = !!record
    this.stopSound()
    if (!record) return
    selectPageIfThere(this, 'c1', record.type)
    selectPageIfThere(this, 'cofeBoxType', this.colours.get(record) ?? 0)
    selectPage(this, 'c2', paceOf(record))
    // Needed for a new record with an unchanged look, where the old bar's value would otherwise
    // hold the new one up.
    if (this.bar) this.bar.value = 0
    if (record.soundId) this.m_pAudioItem = SoundMgr.instance.playEffect(record.soundId)
  }

  private stopSound(): void {
    this.m_pAudioItem?.stopAllEffect()
    this.m_pAudioItem = null
  }
}

function paceOf({ type, ignoreStatus }: BattleProgressBarInfo): Pace {
  // With `ignoreStatus` no role is handed to the status checks below.
  const role = ignoreStatus ? null : CombatApi.viewEntity
  if (type === CombatDefine.YILIAO_PROGRESS_TYPE && hasRule(role, StatusDefine.STATUS_RESCUE_BAR_DE_BUFF)) return Pace.slow
  if (type !== CombatDefine.OPEN_COFFER_PROGRESS_TYPE) return Pace.normal
  // Tested before the speed-up, so a role with both statuses gets the slow look.
  if (hasRule(role, StatusDefine.STATUS_OPEN_COFFER_BOX_BAR_DE_BUFF)) return Pace.slow
  return hasRule(role, StatusDefine.STATUS_OPEN_COFFER_BOX_BAR_ADD_BUFF) ? Pace.fast : Pace.normal
}

// The coffer's bar differs only in its item, which has a page for each colour.
bindToBattleChild(ProgressBarUI, 'UISkin', 'progressBar', 'cofeBoxBar')
