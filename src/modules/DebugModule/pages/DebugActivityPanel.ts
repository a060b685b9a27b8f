/*
 * Wires a page of buttons and rows that reset activities, change their counters and finish tasks
 * through the session's handlers. The counter rows start with the present value from the
 * activity's record, so a tester edits it instead of typing it afresh.
 */
import { asJson, asNumber, closing, DebugPage, ZOOM } from '#modules/DebugModule/DebugPage'
import { CMD } from '#net/CMD'
import type { ActivityOper } from '#session/handlers/ActivityHandler'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { AdvancedTestHandler } from '#session/handlers/AdvancedTestHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { activityRecord } from '#tables/activityRecord'

const act = (id: number, oper: ActivityOper, extra?: object) => ActivityHandler.instance.doActivity(id, oper, extra)

function winsOf(id: number): unknown {
  // Undefined without a record; the callers then show a zero value.
  return activityRecord(id)?.winCnt
}

export class DebugActivityPanel extends DebugPage {
  protected override readonly zoom = ZOOM

  override onConstruct(): void {
    super.onConstruct()
    this.buttons({
      resetVersion: () => CMD.instance.setVersion(),
      readVersion: () => PlayerHandler.instance.readVersion(),
      act2Reset: () => act(2, 'reset'),
      act2AddCnts: () => act(2, 'addCnts'),
      act3Reset: () => act(3, 'reset'),
      act12Reset: () => act(12, 'reset'),
      act15Reset: () => act(15, 'reset'),
      atTaskReset: closing(() => AdvancedTestHandler.instance.testReset()),
    })
    this.input('act12SetWinCnt', asNumber, (winCnt) => act(12, 'setWinCnt', { winCnt })).inputContent = String(winsOf(12) ?? 0)
    // This counter is a list, so it is shown as JSON, `[0,0]` by default. The row reads the same
    // notation back, and the text can be submitted unchanged.
    this.input('act15SetWinCnt', asJson(), (winCnt) => act(15, 'setWinCnt', { winCnt })).inputContent = JSON.stringify(winsOf(15) ?? [0, 0])
    this.input(
      'atFinish',
      asNumber,
      closing((id: number) => AdvancedTestHandler.instance.testfinishTask(id)),
    )
  }
}
