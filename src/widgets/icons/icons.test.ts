/** Tests the lobby's icons together with the server's pushes. */
import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { ActivityModuleType, IconAreaType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ActivityOpenParams } from '#models/activity/ActivityMgr'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { BaseActivityMediator } from '#models/activity/BaseActivityMediator'
import { BaseActivityWindow } from '#models/activity/BaseActivityWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { updateUser } from '#server/belongings'
import { updateActivity } from '#server/handlers/activityHandler'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { ModuleIconConfig } from '#tables/readers/ModuleIconConfig'
import { TaskCallingConfig } from '#tables/readers/TaskCallingConfig'
import type { BaseIconMediator } from '#widgets/icons/BaseIconMediator'

/**
 * Shared by all tests, which build on each other: an icon hidden in one is still hidden in the
 * next.
 */
let client: Awaited<ReturnType<typeof enterLobby>>

const LEFT = ['ActivityCenter', 'FirstCharge', 'NewPlayerTask', 'Activity7']
const mediatorOf = (module: string) => MVCMgr.facade.retrieveMediator<BaseIconMediator>(`${module}IconMediator`)
/** The column from the top; "!" for a red dot. */
function column(): string {
  // The order comes from `LEFT` and not from the screen, so a misplaced icon shows in its number.
  const shown = LEFT.flatMap((module) => (client.tester.sees(`${module}IconMediator`) ? [{ module, icon: mediatorOf(module)!.icon! }] : []))
  return shown.map(({ module, icon }) => `${icon.y}:${module}${icon.redDot?.getController('type')?.selectedIndex ? '!' : ''}`).join(' ')
}
async function columnBecomes(expected: string): Promise<void> {
  // The timeout is swallowed, so that the comparison below fails instead and shows both columns.
  await client.tester.until(() => column() === expected, 3000).catch(() => {})
  expect(column()).toBe(expected)
}

beforeAll(async () => {
  client = await enterLobby()
  await client.tester.until(() => client.tester.sees('ActivityCenter2IconMediator'))
  // In the tables these icons share a place; here each of the three gets its own in the column.
  for (const { moduleName } of ModuleIconConfig.inst.dicList) if (!LEFT.includes(moduleName)) ModuleMgr.removeModuleIcon(moduleName)
  // The ids 1, 5 and 7 get the indexes 2, 3 and 4, which puts them below the activity center in
  // this order.
  for (const [i, id] of [1, 5, 7].entries()) ActivityConfig.inst.getTypeData(id)!.iconPosData = { area: IconAreaType.LEFT, index: i + 2 }
  // Loaded anew, so that the icons are created with the changed rows.
  for (const id of [1, 5, 7]) {
    ActivityMgr.removeActivityIcon(id)
    ActivityMgr.loadActivityIcon(id)
  }
})

afterAll(async () => {
  expect(client.errors).toEqual([])
  await client.close()
})

it('the icons are shown after the login, and a tap marks the activity as seen', async () => {
  const { tester } = client
  await columnBecomes('0:ActivityCenter! 85:FirstCharge! 170:NewPlayerTask! 255:Activity7')
  await tester.until(() => tester.sees('Activity3IconMediator'))
  // Replaced, so that no page opens over the icons and a tap has only the icon's own effects.
  const opened = vi.spyOn(ModuleMgr, 'openModule').mockImplementation(() => {})
  await tester.tap('NewPlayerTaskIconMediator')
  await tester.tap('ActivityCenterIconMediator')
  await tester.tap('FirstChargeIconMediator')
  // The icons of the two activities open the activity center too, not a module of their own.
  expect(opened.mock.calls.map(([module]) => module)).toEqual(Array(3).fill('ActivityCenter'))
  await columnBecomes('0:ActivityCenter 85:FirstCharge 170:NewPlayerTask 255:Activity7')
  // This change is announced twice, and only the second time concerns the activity.
  const { taskCalling } = client.player.userInfo
  const { nums } = TaskCallingConfig.inst.getTypeData(4)!
  // The other tasks are copied, so only task 4 changes. Only the activity center gets its dot
  // back.
  updateUser(client.player, { taskCalling: { ...taskCalling, 4: { nums, con: [] } } }, client.server.game)
  await columnBecomes('0:ActivityCenter! 85:FirstCharge 170:NewPlayerTask 255:Activity7')
  await tester.tap('ActivityCenterIconMediator')
  opened.mockRestore()
  await columnBecomes('0:ActivityCenter 85:FirstCharge 170:NewPlayerTask 255:Activity7')
  // The icon of activity 3 is on the screen but wasn't tapped, so it alone is still new.
  expect([1, 3, 5].map((id) => ActivityMgr.getActivityData(id)?.isNew)).toEqual([false, true, false])
})

it('pushes change the red dots; a new reward is announced at once in the lobby, and after the battle in a battle', async () => {
  const { player, server } = client
  const tip = vi.spyOn(MVCMgr.activityProxy, 'showNewRewardTip').mockImplementation(() => {})
  updateUser(player, { taskDaily: { actNum: 0, doing: { 1: { num: 1 } }, finish: [] } }, server.game)
  await columnBecomes('0:ActivityCenter! 85:FirstCharge 170:NewPlayerTask 255:Activity7!')
  expect(tip).toHaveBeenCalledOnce()

  // In a battle the red dots below still change at once; only the announcement is held back.
  GlobalValue.isInBattle = true
  updateActivity(player, 35, { flag: 1 }, server.game)
  updateActivity(player, 1, { value: 6 }, server.game)
  await columnBecomes('0:ActivityCenter! 85:FirstCharge! 170:NewPlayerTask 255:Activity7!')
  GlobalValue.isInBattle = false
  // Still the one call from before the battle, and the flag remembers that another is due.
  expect([tip.mock.calls.length, MVCMgr.activityProxy.isNewRewardTipDelayed]).toEqual([1, true])
  // Called by hand here. The two changes made during the battle lead to one announcement together.
  MVCMgr.activityProxy.checkDelayedNewRewardTip()
  expect(tip).toHaveBeenCalledTimes(2)

  // Stores the counts, as the activity's page does when it is opened.
  ActivityMgr.setCustomDataValue(7, { lastReadCnts: 1 })
  await columnBecomes('0:ActivityCenter! 85:FirstCharge! 170:NewPlayerTask 255:Activity7')
})

it('the other icons close the gap when one is hidden or its activity is over', async () => {
  const { player, server } = client
  updateActivity(player, 1, { flag: 0b11 }, server.game)
  await columnBecomes('0:ActivityCenter! 85:NewPlayerTask 170:Activity7')
  expect(mediatorOf('FirstCharge')).toBeFalsy()
  // The icon is only hidden, and its mediator stays. The column is read right after this without
  // waiting, so the others have to move up at once.
  mediatorOf('ActivityCenter')!.visible = false
  expect(column()).toBe('0:NewPlayerTask 85:Activity7')
  // From the icon up to its box and then to the panel, whose first child holds the lines. Two
  // icons need one line; the others, created for the longer column, are hidden.
  const lines = mediatorOf('Activity7')!.icon!.parent!.parent!.children[0] as FuiComponent
  expect(lines.children.filter((line) => line.visible).length).toBe(1)

  ActivityConfig.inst.getTypeData(3)!.endTime = '2025~1~1'
  // The changed row announces nothing by itself, so an update from the server follows it.
  updateUser(player, { loginTime: server.game.seconds }, server.game)
  await client.tester.until(() => !mediatorOf('Activity3'))
})

it('an icon that is removed while it loads is never shown, and two requests create only one', async () => {
  ActivityMgr.removeActivityIcon(7)
  ActivityMgr.loadActivityIcon(7)
  // Removed before its package has been loaded. The wait gives the load time to end, and its late
  // result must not bring the icon back.
  ActivityMgr.removeActivityIcon(7)
  await client.tester.wait(200)
  expect(column()).toBe('0:NewPlayerTask')
  ActivityMgr.loadActivityIcon(7)
  ActivityMgr.removeActivityIcon(7)
  // The cancelled first load must not stop this new one, and the repeated request must not add a
  // second icon.
  ActivityMgr.loadActivityIcon(7)
  ActivityMgr.loadActivityIcon(7)
  await columnBecomes('0:NewPlayerTask 85:Activity7')
  // The hidden activity center is still in the box, next to the two visible icons; a duplicate
  // would make four.
  expect(mediatorOf('Activity7')!.icon!.parent!.children.length).toBe(3)
})

it('a page gets its records when it opens and after each change, but not after it is closed', async () => {
  const { player, server, tester } = client
  // Holds the `isUpdate` of each call: false for the opening, true for a change.
  const updates: boolean[] = []
  class Page extends BaseActivityWindow {
    override get listFieldInterests() {
      return [3, '5']
    }
    override onSetUserActivityInfo(isUpdate: boolean): void {
      updates.push(isUpdate)
    }
  }
  const page = new Page()
  class PageMediator extends BaseActivityMediator {
    override startModule(params: ActivityOpenParams): void {
      super.startModule(params)
      this.relateView(page, 'page')
      this.dispatchModuleOpenComplete()
    }
  }
  ModuleMgr.registerModule('Activity3', PageMediator)
  // With this module type the activity opens in the module registered above instead of in the
  // activity center.
  ActivityMgr.openActivity(3, { moduleType: ActivityModuleType.STANDALONE })
  expect([updates, page.typeData.activityName]).toEqual([[false], '成长之路'])

  updateActivity(player, 20, {}, server.game)
  server.game.push(player, 'msgActivityUpdate', { 3: { data: { 1: 1 } }, 5: {} })
  await tester.until(() => updates.length > 1)
  ModuleMgr.disposeModule('Activity3')
  // It names an activity that the page follows, but the page is closed, so nothing may be added to
  // `updates`.
  MVCMgr.facade.sendNotification(MainNotes.UPDATE_USER_ACTIVITY_INFO, { 3: {} })
  expect(updates).toEqual([false, true, true])
})
