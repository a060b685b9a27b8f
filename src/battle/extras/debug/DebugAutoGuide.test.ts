/*
 * Plays tutorial steps in a test battle and checks what the automatic player does after each. The
 * tests send the notification that ends a step, then let battle time pass and look at entities,
 * HUD, messages and requests. The expected times follow from the pauses in `DebugAutoGuide`, so
 * changing those means changing the waits here. Each test leaves its battle at the end.
 */
import { expect, it, vi } from 'vitest'
import { battleClient, enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntityType } from '#battle/define/EntityType'
import { watchNotification } from '#battle/link/testing'
import type { GuideDirector } from '#battle/world/Creator'
import { DebugValue } from '#common/DebugValue'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { CMD } from '#net/CMD'
import { Mediator } from '#platform/notify/Mediator'
import { FuiComponent } from '#platform/ui/FuiComponent'

/**
 * The switches are set after the client is ready and before the battle is entered, so the
 * automatic player is on from the first step.
 */
async function enterPlayingItself(as: 'human' | 'ghost') {
  await battleClient()
  DebugValue.isDebug = DebugValue.isDebugAuToGuide = true
  return enterBattle({ as, quiet: true })
}

const endStep = (name: string, param?: object) => MVCMgr.facade.sendNotification(MainNotes.GUIDE_END_NODE, { typeData: { autoParam: { name, param } } })
const showMessage = (name: string) => MyLayerMgr.instance.gameMessageLayer.addChild(Object.assign(new FuiComponent(), { name }))

it('opens a box, picks up what falls out, walks and closes messages, but only while it is switched on', async () => {
  const battle = await enterPlayingItself('human')
  const { x, y } = CombatApi.creator.getEntitysByType(EntityType.ItemBox)[0].positionComp!
  // The role is put 45 units from the box, and the step's action then opens it without a touch.
  await battle.place({ x, y: y + 45 })
  endStep('openBox')
  await battle.until(() => CombatApi.creator.getEntitysByType(EntityType.Item).length > 0)
  const uid = CombatApi.creator.getEntitysByType(EntityType.Item)[0].key
  endStep('pickItem', { uid })
  await battle.until(() => !CombatApi.creator.getEntity(uid))

  const director = { joyStickMoved: false, guideMoveToPoint: vi.fn() }
  const walk = { guideUid: 1, posX: 300, posY: 960 }
  CombatApi.creator.guideMgr = director as unknown as GuideDirector
  endStep('moveToPoint', walk)
  expect([director.joyStickMoved, director.guideMoveToPoint.mock.calls]).toEqual([true, []])
  await battle.wait(2100)
  expect(director.guideMoveToPoint.mock.calls).toEqual([[walk]])

  const closed = watchNotification(MainNotes.GUIDE_UI_MC_PLAY_COMPLETE)
  const messages = ['lesson', 'lesson', 'other'].map(showMessage)
  endStep('removeUI', { uiName: 'lesson' })
  // The name of a method that every object inherits must not count as an action.
  endStep('toString')
  DebugValue.isDebugAuToGuide = false
  endStep('removeUI', { uiName: 'other' })
  // Both messages named "lesson" are gone after one step, with a single notification. "other"
  // stays, because the switch was already off when its step ended.
  expect([messages.map(({ parent }) => !!parent), closed.length]).toEqual([[false, false, true], 1])
  for (const message of messages) message.dispose()
  await battle.leave()
})

it('shows the map for a while and casts after the pause of the step', async () => {
  const battle = await enterPlayingItself('ghost')
  const [skill] = battle.hero.skillComp.skillDic.values()
  const { skillId } = skill
  const [opened, touched] = [MainNotes.GUIDE_OPEN_MINMAP, MainNotes.GUIDE_SKILL_BTN_TOUCH_START].map(watchNotification)
  const cast = vi.spyOn(CombatApi.link.skills, 'cast')
  endStep('openMap', { skillId })
  endStep('cast', { skillId })
  endStep('castShiTong', { skillId, time: 500 })
  const stateAfter = async (ms: number) => {
    await battle.wait(ms)
    return [cast.mock.calls.length, opened.length, !!CombatApi.hud(EcsDefine.HUD_MAP_SELECT_POS_UI)?.parent]
  }
  // The checks come 600, 2100 and 5100 ms after the steps. At 600 the cast with its own pause of
  // 500 has run. At 2100 the default pause of 2000 has brought the second cast and the map. At
  // 5100 the map is hidden again, which happens at about 4000.
  expect([await stateAfter(600), await stateAfter(1500), await stateAfter(3000)]).toEqual([
    [1, 0, false],
    [2, 1, true],
    [2, 1, false],
  ])
  // One touch for two casts: `castShiTong` announces the button, `cast` does not.
  expect(touched).toEqual([{ info: skill }])
  await battle.leave()
})

it.each([
  ['gameOver', 'FiveMc5', 'ClientHumanGuideMediator', ['skipGuide', 'skipGhostGuide']],
  ['ghostGameOver', 'GhostEndUI3', 'ClientGhostGuide2Mediator', ['skipGhostGuide', 'skipGuide']],
] as const)('%s skips both tutorials and leaves the battle', async (action, messageName, mediatorName, requests) => {
  const battle = await enterPlayingItself('human')
  const skipped: string[] = []
  // The requests are replaced, so nothing is sent, and their order is recorded because it differs
  // between the two endings.
  for (const name of requests) vi.spyOn(CMD.instance, name).mockImplementation(() => void skipped.push(name))
  MVCMgr.facade.registerMediator(new Mediator(mediatorName))
  const message = showMessage(messageName)
  endStep(action)
  await battle.until(() => !ModuleMgr.moduleIsOpen(UIDefine.BattleModule))
  expect([skipped, !!message.parent, !!MVCMgr.facade.retrieveMediator(mediatorName)]).toEqual([requests, false, false])
  // `gameOver` disposes its message, while `ghostGameOver` merely takes it off the layer, so that
  // one still has to be disposed here.
  if (!message.isDisposed) message.dispose()
  await battle.quit()
})
