/** Lessons about equipment and boxes, which the sample tutorials leave out, run by the tutorials that know them. */

import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest'
import { GuideDefine } from '#common/define/GuideDefine'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { TaskQueueHelper } from '#common/TaskQueueHelper'
import type { Steps } from '#content/tutorials/steps'
import { close, step, waitFor } from '#content/tutorials/steps'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { EquipModel } from '#models/EquipModel'
import type { BaseGuideMediator } from '#modules/guide/BaseGuideMediator'
import { loadGuideUi } from '#modules/guide/battle/preloads'
import { ClientGhostGuideMediator } from '#modules/guide/ClientGhostGuideMediator'
import { ClientHumanGuide2Mediator } from '#modules/guide/ClientHumanGuide2Mediator'
import { runIn } from '#modules/guide/steps/testing'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { updateRole } from '#server/belongings'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { queueModule } from '#session/rules/popups'
import type { BaseGuideConfig } from '#tables/BaseGuideConfig'
import { GhostGuideConfig } from '#tables/readers/GhostGuideConfig'
import { Guide2Config } from '#tables/readers/Guide2Config'
import { enterSeasoned, tapItem } from '#widgets/features/items/testing'

const END = 100
const rest = waitFor('GUIDE_OPEN_MINMAP')
/**
 * Awaited before the tests are defined, and one client serves them all. Equipment, match state and
 * window size therefore carry over from one test to the next.
 */
const client = await enterSeasoned()
const { tester } = client

/**
 * Set by `run` and read by the cleanup, so each test has to start a tutorial.
 */
let guide: BaseGuideMediator

function run(Tutorial: new (name: string) => BaseGuideMediator, table: BaseGuideConfig, ...steps: Steps): void {
  guide = runIn(Tutorial, table, { 1: steps, [END]: [rest] })
}

/**
 * Undefined when the tutorial has no current step.
 */
const current = () => guide.data.curGuideTypeData?.id

// The tutorials' screens are loaded once for the file. The queue calls back when it has finished,
// and the flag turns that into something the tester can wait for.
beforeAll(async () => {
  let isLoaded = false
  const queue = new TaskQueueHelper(() => {
    isLoaded = true
  })
  loadGuideUi(queue)
  queue.start()
  await tester.until(() => isLoaded)
})

// The expectation comes last because it may throw. By then the tutorial no longer listens and the
// spies are gone, so a failure doesn't reach into the next test.
afterEach(() => {
  MVCMgr.facade.removeMediator(guide.getMediatorName())
  vi.restoreAllMocks()
  expect(client.errors).toEqual([])
})
afterAll(() => client.close())

test.for([
  ['human', ClientHumanGuide2Mediator, Guide2Config.inst, 'CHECK_HAS_EQUIP_HUMAN', 102, 4011],
  ['ghost', ClientGhostGuideMediator, GhostGuideConfig.inst, 'CHECK_HAS_EQUIP', 308, 4111],
] as const)('a %s is led to his first piece of equipment, once', async ([, Tutorial, table, kind, roleId, itemId]) => {
  // The ghost's check looks at the whole list of ghosts and not just at role 308, so equipment on
  // 301 could end the lesson at once. The change is made on the server, and the test waits until
  // the client knows of it.
  updateRole(client.player, 301, { equipList: {} }, client.server.game)
  await tester.until(() => EquipModel.inst.getEquippedRidListByRoleID(301).length === 0)
  // Steps 1 to 7. Step 1 jumps to END if there is nothing to teach, and step 5 is the one that
  // waits for the player to put something on.
  const lesson = [
    step(kind, { roleId, itemId, step: END }),
    step('OPEN_MODULE', { module: UIDefine.RoleEquip, param: { gotoRoleId: roleId } }),
    waitFor('GUIDE_GET_MODULE_UI', { module: UIDefine.RoleEquip }),
    step('GET_MODULE_COMP', { key: 'equipBagPanel', global: 1 }),
    waitFor('EQUIP_ADD_SUCCESS'),
    step('REST_MASK'),
    close(UIDefine.RoleEquip),
  ]
  run(Tutorial, table, ...lesson)
  await tester.until(() => current() === 5)
  await tester.wait(500)
  // The panel has been lifted into the mask by step 4, so the list is looked for there. Any item
  // will do.
  await tapItem(client, FuiUtil.getChildRecursive<FuiList>(guide.screens.mask!, 'equipList'), () => true)
  await tester.until(() => current() === END)
  expect(EquipModel.inst.getEquippedRidListByRoleID(roleId)).toHaveLength(1)

  // The role now wears something, so the same lesson jumps to END within the call.
  run(Tutorial, table, ...lesson)
  expect(current()).toBe(END)
})

// Box 1 lets the lesson go on to the step after the check, while 999 makes it jump. Both are
// decided before `run` returns.
test.for([
  [1, 2],
  [999, END],
])('a lesson about box %i goes on at step %i', ([boxId, next]) => {
  run(ClientHumanGuide2Mediator, Guide2Config.inst, step('CHECK_HAS_BOX', { boxId, step: END }), rest)
  expect(current()).toBe(next)
})

test('where the table names the first ghost, whoever has looked at him is invited to play him, after a match if one has begun', async () => {
  const table = GhostGuideConfig.inst
  // The changed row is a copy, so the shared table stays as it is. The spy still calls the real
  // method while its own return value is being worked out, which is why the row can be read here.
  vi.spyOn(table, 'getTypeData').mockReturnValue({ ...table.getTypeData(0)!, args: { skinId: 30801 } })
  vi.spyOn(MVCMgr.roleProxy, 'getGhostRoleList').mockReturnValue(MVCMgr.roleProxy.getGhostRoleList().slice(0, 1))
  run(ClientGhostGuideMediator, table, rest)
  const isInvited = () => ModuleMgr.moduleIsOpen(UIDefine.GetHongYueModule)
  // Without a match the invitation follows the closing of the hint. With one it must hold back for
  // a second, and come when the match is over and the lobby has opened.
  for (const isMatching of [false, true]) {
    MVCMgr.roomProxy.isMatching = isMatching
    MVCMgr.facade.sendNotification(MainNotes.SKIN_HINT_CLOSE, { skinId: 30801 })
    if (isMatching) {
      await tester.wait(1000)
      expect(isInvited()).toBe(false)
      MVCMgr.roomProxy.isMatching = false
      MVCMgr.facade.sendNotification(MainNotes.MODULE_OPEN_COMPLETE, UIDefine.HudMain)
    }
    await tester.until(isInvited)
    // Closed again, or the second round would find the invitation of the first.
    ModuleMgr.disposeModule(UIDefine.GetHongYueModule)
  }
  // The lesson's own invitation is enough, also for somebody who closes it.
  queueModule(UIDefine.GetHongYueModule, false, {})
  MVCMgr.facade.sendNotification(MainNotes.SKIN_HINT_CLOSE, { skinId: 30801 })
  // Closing the invitation must not bring a new one, although both notices that led to one above
  // are sent again.
  await tester.tap('closeBtn')
  MVCMgr.facade.sendNotification(MainNotes.MODULE_OPEN_COMPLETE, UIDefine.HudMain)
  await tester.wait(1000)
  expect(isInvited()).toBe(false)
})

test.for([
  [false, 'begins in a room', 2],
  [true, 'waits for the end of a match', 1],
] as const)('matching %o: a second tutorial %s', ([isMatching, , next]) => {
  // The answer is the same in both rows, so they differ in `isMatching` alone. Without a match
  // step 1 ends at once, and with one it is still waiting.
  vi.spyOn(ModuleMgr, 'getOpenedModule').mockReturnValue(null)
  MVCMgr.roomProxy.isMatching = isMatching
  run(ClientGhostGuideMediator, GhostGuideConfig.inst, step('WAIT_MVC_NOTICE_LIST', { moduleList: [UIDefine.HudMain] }), rest)
  // Restoring the spies doesn't touch this field, so it is put back by hand, before an expectation
  // can fail.
  MVCMgr.roomProxy.isMatching = false
  expect(current()).toBe(next)
})

test('a button that a lesson has lifted out of the lobby keeps its place there when the window changes its size', async () => {
  const lift = step('GET_MODULE_COMP', { key: 'adjudicatorBtn', global: 1, posX: 132 })
  run(ClientHumanGuide2Mediator, Guide2Config.inst, waitFor('GUIDE_GET_MODULE_UI', { module: UIDefine.HudMain }), lift, rest)
  const { hudContent, screens } = guide
  const mask = screens.mask!
  const button = FuiUtil.getChildRecursive(mask, 'adjudicatorBtn')
  // The pointing hand is the last child beside the button.
  const hand = button.parent!.children.at(-1)!
  const start = FuiUtil.getChildRecursive(hudContent!, 'btnStartGame')
  // Distances from the start button, which stays in the lobby. If the lifted button and the hand
  // follow the lobby, these don't change with the width, although the positions on the screen do.
  const apart = () => [button, hand].map((one) => Math.round(one.localToGlobal().x - start.localToGlobal().x))
  const before = apart()
  for (const width of [1560, 1280]) {
    client.ports.screen.resize(width, 720)
    await tester.wait(300)
    expect([apart(), button.isWithin(mask)], `${width}`).toEqual([before, true])
  }
  // The button is also given back at a width other than the one at which it was lifted. It must
  // leave the mask and still have its old distance from the start button.
  client.ports.screen.resize(1560, 720)
  mask.reset()
  await tester.wait(300)
  expect([apart()[0], button.isWithin(mask)]).toEqual([before[0], false])
  // The screen is shared, so it gets its former size back.
  client.ports.screen.resize(1280, 720)
})

test('the film at the beginning stays in the middle, above its skip button, when the window gets lower', async () => {
  run(ClientHumanGuide2Mediator, Guide2Config.inst, rest)
  const { screen } = client.ports
  screen.resize(1024, 768)
  guide.screens.playVideo(() => {})
  await tester.until(() => tester.sees('jumpBtn'))
  const button = FuiUtil.getChildRecursive(FuiRoot.inst, 'jumpBtn')
  const film = button.parent!.getChild('box')
  // At a width of 1280 the film begins at the left edge. At 1560 there are 280 more, half of them
  // on each side, which gives 140. Its top stays at 60, and its lower edge must not pass the top
  // of the button.
  for (const [width, height, left] of [
    [1024, 768, 0],
    [1560, 720, 140],
    [1280, 720, 0],
  ]) {
    // There is no wait after the resize, so the layout has to follow within the call.
    screen.resize(width, height)
    expect([film.x, film.y, film.y + film.height <= button.y], `${width} x ${height}`).toEqual([left, 60, true])
  }
})

test('the view that waits for his match closes when no match comes', async () => {
  run(ClientHumanGuide2Mediator, Guide2Config.inst, step('OPEN_BATTLE_LOAD_UI'), rest)
  // The view is recognised by its loading entry for the battle.
  const isWaiting = () => !!FullViewLoading.getLoadItemData(GuideDefine.ENTER_BATTLE)
  await tester.until(isWaiting)
  // Called without any match data, this must take the entry away again.
  MatchHandler.instance.TeamRoomMatch()
  await tester.until(() => !isWaiting())
})
