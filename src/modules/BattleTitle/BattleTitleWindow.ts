/*
 * Turns a settlement record into the list of won titles and shows one of them at a time, with
 * icon, text and sound. `onStartUp` builds the list and shows the first title. A tap on a row goes
 * through `switchTo`, which plays the hiding animation and calls `showSelected` after a delay.
 * `selected` is the index into `titles` that both the list's highlight and the shown title follow.
 */
import type { IBattleSettlement, SettlementParams } from '#common/define/settlement'
import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import type { WonTitle } from '#modules/BattleTitle/BattleTitleListItem'
import { BattleTitleListItem } from '#modules/BattleTitle/BattleTitleListItem'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged } from '#platform/ui/text/Tagged'
import { SoundMgr } from '#services/sound/SoundMgr'
import { BattleTitleConfig } from '#tables/readers/BattleTitleConfig'
import { ResultWindow } from '#widgets/features/results/ResultWindow'
import { ownEntry } from '#widgets/features/results/record'
import { logLeaving } from '#widgets/features/results/resultActions'
import { putInto } from '#widgets/putInto'
import { selectPageIfThere } from '#widgets/selectPage'

const SWITCH_MS = 250
const CLOSE_MS = 250

/**
 * Ids without a table row drop out. An `evaluateScore` title takes its count from the user info
 * instead of the settlement; any other takes `cnt`, or 0 when that is missing.
 */
function titlesOf(record: IBattleSettlement): WonTitle[] {
  return (ownEntry(record)?.titleList ?? []).flatMap(({ id, cnt = 0 }) => {
    const row = BattleTitleConfig.inst.getTypeData(id)
    return row ? { row, count: row.statisticsType === 'evaluateScore' ? GlobalValue.userInfo.getBattleTitle(id) : cnt } : []
  })
}

/** The titles that the player has won, one at a time. */
export class BattleTitleWindow extends ResultWindow {
  private iconContainer!: FuiComponent
  private tipCom!: FuiComponent
  private tfCount!: FuiTextField
  private lstTitle!: FuiList

  declare private record: IBattleSettlement
  private titles: WonTitle[] = []
  private selected = 0
  /** By title id. */
  private readonly icons = new Map<number, FuiComponent>()

  protected override initComponents(): void {
    this.registerComponent('BattleTitleListItem', BattleTitleListItem)
  }

  protected override initEvent(): void {
    // They lie over "touchContinueArea".
    this.iconContainer.touchable = this.tipCom.touchable = false
    this.lstTitle.itemRenderer = (i, row: BattleTitleListItem) => row.setData(this.titles[i])
    this.lstTitle.onItemClick((row) => this.switchTo(this.lstTitle.children.indexOf(row)))
  }

  override onStartUp({ data }: SettlementParams): void {
    this.record = data
    this.titles = titlesOf(data)
    // One title needs no choice: with one the list is hidden and has 0 rows, with two it has 2.
    this.lstTitle.visible = this.titles.length > 1
    this.lstTitle.numItems = this.lstTitle.visible ? this.titles.length : 0
    this.selected = 0
    if (this.lstTitle.visible) this.lstTitle.selectedIndex = 0
    this.showSelected()
  }

  private switchTo(index: number): void {
    // While either animation runs, a tap is dropped, so two switches can't overlap.
    const isIgnored = index === this.selected || this.isLeaving || this.isPlaying('showIcon', 'hideIcon')
    if (!isIgnored) {
      this.selected = index
      this.getTransition('hideIcon').play()
      this.scheduleOnce(() => this.showSelected(), SWITCH_MS)
    }
    // Runs for ignored taps too, so that the highlight goes back to the title on show.
    this.lstTitle.selectedIndex = this.selected
  }

  private showSelected(): void {
    const title = this.titles.at(this.selected)
    // Without titles `at(0)` is undefined, and nothing is played.
    if (!title) return
    const { id, clientTxt, sfxId } = title.row
    selectPageIfThere(this.tipCom, 'title', id)
    this.tfCount.text = Tagged.of(clientTxt).replace('{cnt}', () => title.count)
    // Icons are only taken off, not disposed, because `icons` hands them out again when their
    // title returns.
    for (const shown of this.icons.values()) shown.removeFromParent()
    const icon = this.icons.get(id) ?? this.createObject<FuiComponent>(`icon_${id}`)
    if (icon) {
      this.icons.set(id, icon)
      icon.setPivot(0.5, 0.5, true)
      putInto(this.iconContainer, icon)
      icon.getTransition('t0').play()
    }
    this.getTransition('showIcon').play()
    SoundMgr.instance.playEffect(sfxId)
  }

  @Click('touchContinueArea')
  onContinue(): void {
    if (this.isLeaving) return
    logLeaving('称号', this.record)
    // Cancels a switch that still waits, or its title would appear, with its sound, while the
    // window closes.
    this.unScheduleAll()
    this.leaveAfter(CLOSE_MS, 'close')
  }

  protected override clear(): void {
    // Icons taken off earlier have no parent any more, so they are reached through the map.
    for (const icon of this.icons.values()) icon.dispose()
    this.icons.clear()
  }
}
