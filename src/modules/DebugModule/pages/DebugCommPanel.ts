/*
 * Wires the general page: popups for pings, stars and a skill test, a row that grants items, and
 * the replay of a battle record from a typed address. A replay can't start over a running battle,
 * so that one is told to exit first and the start is put on a timer.
 */
import { DebugValue } from '#common/DebugValue'
import { AUDIENCE_TYPE } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { DebugInputItem } from '#modules/DebugModule/DebugInputItem'
import { asJson, DebugPage } from '#modules/DebugModule/DebugPage'
import { CMD } from '#net/CMD'
import { timers } from '#platform/engine/time'
import { RecordPlayer, tellIfDamaged } from '#services/replay/RecordPlayer'

/** By `GlobalValue.debugRecord`. */
const SIDES = ['审判', '五行']
/** Time for the present battle to close. */
const EXIT_MS = 500

export class DebugCommPanel extends DebugPage {
  private watchRecord!: DebugInputItem
  private videoCooike = 0

  override onConstruct(): void {
    super.onConstruct()
    // The row's own button replays for side 0, and `watchHuman` does so for side 1.
    this.watchRecord.findChild('btn')!.onClick(() => this.replay(0))
    // Checked first, because `input` needs the row to exist.
    if (this.findChild('addItem')) this.input('addItem', asJson(), (fields) => CMD.instance.GMFunc({ ...fields, methods: 'addItem' }))
    this.buttons({
      watchHuman: () => this.replay(1),
      btnPing: () => this.togglePopup('pingPanel'),
      btnDuanWei: () => this.togglePopup('duanWeiPanel'),
      btnTestSkill: () => this.togglePopup('testSkill'),
    })
  }

  private replay(side: number): void {
    const url = this.watchRecord.inputContent
    if (!url) return void Toasts.show('请输入正确的录像地址')
    // A second tap within the wait replaces the first start, so that two replays don't begin.
    timers.clear(this.videoCooike)
    DebugValue.debugVideoUrl = url
    GlobalValue.debugRecord = side
    Toasts.show(`下次进入观战,录像将自动观看${SIDES[side]}`)
    const start = () => RecordPlayer.inst.watchWholeRecord(url, null, AUDIENCE_TYPE.RECORD, tellIfDamaged)
    // Outside a battle there is nothing to wait for.
    if (!ModuleMgr.moduleIsOpen(UIDefine.BattleModule)) return void start()
    MVCMgr.facade.sendNotification(MainNotes.EXIT_BATTLE)
    this.videoCooike = timers.once(start, EXIT_MS)
  }
}
