/** What is shown ahead of the server's answer, or takes a while, when a refusal, a second tap or a lost connection comes between. */
import { beforeAll, describe, expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { battleClient, enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { finger, give, tap } from '#battle/hud/controls/testing'
import { startChatCooldown } from '#battle/hud/talk/chat/sending'
import { delayMessages, shownEffects } from '#battle/link/testing'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import { TypeDefine } from '#common/define/TypeDefine'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'
import { AgoraReMgr } from '#services/voice/AgoraReMgr'
import { ATGuideConfig } from '#tables/readers/ATGuideConfig'

const [KEY, BANDAGE, SPOTLIGHT, SUPER_KEY] = [800, 801, 806, 2001]
/** Her skill has a wind-up. */
const HEALER = 102

beforeAll(() => battleClient({ draw: false }))

interface TimedAction {
  name: string
  route: string
  button: string
  /** Name of the bar that shows the action. */
  bar: string
  stage?: (battle: TestBattle) => Promise<unknown>
  isDone: (battle: TestBattle) => boolean
}

const ACTIONS: TimedAction[] = [
  {
    name: 'a wind-up',
    route: BattleServerRoute.cast,
    button: 'skillIconBox',
    bar: 'progressBar',
    isDone: ({ hero }) => hero.skillComp.getSkillInfo(1021)!.isCd,
  },
  {
    name: 'a bandage',
    route: BattleServerRoute.useItem,
    button: 'itemIconBox0',
    bar: 'progressBar',
    async stage(battle) {
      const { hero } = battle.seat
      battle.match.life.hit(hero, 300, { caster: hero, cause: {}, radian: 0 })
      await give(battle, BANDAGE)
    },
    isDone: ({ hero }) => hero.attributeComp.hp === 600,
  },
  {
    name: 'a search',
    route: BattleServerRoute.openBox,
    button: 'openBoxBtn',
    bar: 'searchBarUI',
    stage(battle) {
      const { x, y } = battle.match.boxes.all.find(({ content }) => content)!.pos
      return battle.place({ x, y: y + 40 })
    },
    isDone: ({ seat }) => seat.openings === 1,
  },
  {
    name: 'a coffer',
    route: BattleServerRoute.openBox,
    button: 'openBoxBtn',
    bar: 'cofeBoxBar',
    async stage(battle) {
      const [{ pos, color }] = battle.match.boxes.coffers
      await give(battle, KEY, color)
      await battle.place({ x: pos.x, y: pos.y + 60 })
    },
    isDone: ({ seat }) => seat.stages === 1,
  },
  {
    name: 'a coffer from afar',
    route: BattleServerRoute.openBoxByItem,
    button: 'itemIconBox0',
    bar: 'cofeBoxBar',
    stage: (battle) => give(battle, SUPER_KEY),
    isDone: ({ seat }) => seat.stages === 1,
  },
]

async function enterFor({ stage }: Pick<TimedAction, 'stage'>): Promise<TestBattle> {
  const battle = await enterBattle({ quiet: true, roleId: HEALER, itemIds: [] })
  await stage?.(battle)
  await battle.wait(1500)
  return battle
}

/** Everything that shows a player that his hero is busy. */
function signsOf({ tester, hero, window }: TestBattle) {
  return {
    bars: ['progressBar', 'cofeBoxBar', 'searchBarUI', 'ChargeTimeUI', 'comWheelCancel'].filter((bar) => tester.sees(bar)),
    action: hero.roleActionComp.actionTypeData?.id,
    isFacingHeld: !hero.displayComp.angleBool || hero.displayComp.localAngleFst,
    aims: window!.contentPane!.getChild<FuiComponent>('uiScaleLayer').numChildren,
    sight: hero.fanViewComp?.viewRange,
    zoom: Math.round(100 * SceneViewPortMgr.inst.getSceneScale()),
    effects: shownEffects().filter((id) => [10_211, 801, 8061].includes(id)),
  }
}

describe.each(ACTIONS)('$name', (action) => {
  const requests = (battle: TestBattle) => battle.client.requests.filter(({ route }) => route === action.route)

  it('is taken back when refused, and a double tap then sends it once', async () => {
    const battle = await enterFor(action)
    const atRest = signsOf(battle)
    battle.client.server.game.faults.add({ at: action.route, reply: { code: 1, errMsg: '不行' } })
    tap(battle, action.button)
    await battle.wait(500)
    expect(signsOf(battle)).toEqual(atRest)

    const before = requests(battle).length
    tap(battle, action.button)
    tap(battle, action.button)
    await battle.frames(6)
    expect([requests(battle).length - before, battle.tester.sees(action.bar)]).toEqual([1, true])
    await battle.until(() => action.isDone(battle))
    await battle.leave()
  })

  it('outlasts a lost connection, and leaves nothing behind', async () => {
    const battle = await enterFor(action)
    const atRest = signsOf(battle)
    tap(battle, action.button)
    await battle.frames(4)
    await battle.reconnect()
    expect(battle.tester.sees(action.bar)).toBe(!!battle.seat.hero.task)
    await battle.until(() => action.isDone(battle))
    await battle.wait(2000)
    expect(signsOf(battle)).toEqual(atRest)
    await battle.leave()
  })
})

it.each([ACTIONS[0], ACTIONS[1], ACTIONS[4]])('$name is called off by a later tap, or by walking', async (action) => {
  const battle = await enterFor(action)
  const atRest = signsOf(battle)
  for (const callOff of [() => tap(battle, action.button), () => battle.walk(0, 100)]) {
    tap(battle, action.button)
    await battle.wait(350)
    expect(battle.tester.sees(action.bar)).toBe(true)
    await callOff()
    await battle.wait(1000)
    expect([signsOf(battle), battle.seat.hero.task?.kind, action.isDone(battle)]).toEqual([atRest, undefined, false])
  }
  await battle.leave()
})

it('a second tap before anything is shown of a bandage does not call it off', async () => {
  const battle = await enterFor(ACTIONS[1])
  delayMessages(battle, () => 400)
  // It goes by the last ten measurements, and those from before were quick.
  CombatApi.pingValueList.length = 0
  await battle.until(() => CombatApi.pingValue > 300)
  tap(battle, ACTIONS[1].button)
  await battle.wait(300)
  expect(battle.tester.sees(ACTIONS[1].bar)).toBe(false)
  tap(battle, ACTIONS[1].button)
  await battle.wait(1000)
  expect(battle.seat.hero.task?.kind).toBeDefined()
  await battle.leave()
})

type Thumb = ReturnType<typeof finger>

it.each<[string, number, (battle: TestBattle, thumb: Thumb) => unknown]>([
  ['fires after a long rest of the finger', 1, (battle) => battle.wait(1000)],
  ['is called off over the cancel area', 2, (_, thumb) => thumb.moveTo('comWheelCancel')],
  [
    'goes on after a lost connection',
    1,
    (battle, thumb) => {
      thumb.push(0)
      return battle.reconnect()
    },
  ],
  [
    'ends when the finger lifts while the connection is lost',
    2,
    async (battle, thumb) => {
      const back = battle.reconnect()
      thumb.lift()
      await back
    },
  ],
  [
    'ends when it is held too long',
    2,
    (battle, thumb) => {
      thumb.push(0)
      return battle.wait(11_000)
    },
  ],
])('a charge %s', async (_, usesLeft, meanwhile) => {
  const battle = await enterFor({})
  const item = await give(battle, SPOTLIGHT)
  const atRest = signsOf(battle)
  const thumb = finger(battle, 'itemIconBox0')
  await battle.wait(300)
  expect(item.chargeStart).toBeDefined()
  await meanwhile(battle, thumb)
  thumb.lift()
  await battle.wait(3000)
  expect([item.usesLeft, battle.seat.hero.task?.kind, signsOf(battle)]).toEqual([usesLeft, undefined, atRest])
  await battle.leave()
})

it('a refused charge is taken back', async () => {
  const battle = await enterFor({ stage: (one) => give(one, SPOTLIGHT) })
  const atRest = signsOf(battle)
  battle.client.server.game.faults.add({ at: BattleServerRoute.useItem, reply: { code: 1, errMsg: '不行' } })
  const thumb = finger(battle, 'itemIconBox0')
  await battle.wait(300)
  thumb.lift()
  await battle.wait(3000)
  expect(signsOf(battle)).toEqual(atRest)
  await battle.leave()
})

it.each([
  ['a charge', 'itemIconBox0', 'ChargeTimeUI'],
  ['the large map', 'btnDanger', 'MapSelectPosUI/btnClose'],
  ['the chat', 'btnChat', 'tabSticker'],
])('%s is gone from the screen when the match ends', async (name, button, shown) => {
  const battle = await enterFor({ stage: (one) => give(one, SPOTLIGHT) })
  const thumb = finger(battle, button)
  if (name !== 'a charge') thumb.lift()
  await battle.wait(300)
  expect(battle.tester.sees(shown)).toBe(true)
  battle.host.abort()
  await battle.wait(500)
  expect(battle.tester.sees(shown)).toBe(false)
  await battle.quit()
})

it('in a trial that begins again, running and chatting work at once, and there are still no voice buttons', async () => {
  vi.spyOn(ATGuideConfig.prototype, 'getGuideListByScenario').mockReturnValue([])
  const battle = await enterBattle({ battleType: TypeDefine.BATTLE_TYPE_ATGUIDE, taskId: 2 })
  await battle.wait(3000)
  const run = async () => {
    const thumb = finger(battle, 'runBtn')
    await battle.wait(300)
    thumb.lift()
  }
  await run()
  startChatCooldown()
  battle.host.restart()
  await battle.frames(6)
  battle.client.requests.length = 0
  await run()
  expect([battle.sent('startRun').length > 0, CombatApi.battleProxy.chat.isInChatCD]).toEqual([true, false])

  // The voice manager still knows the last match, and announces its status when the app comes back from the background.
  AgoraReMgr.instance.initUsersStatus([{ userID: battle.userID, camp: 1 }])
  expect(battle.tester.sees('radioBtn')).toBe(false)
  expect(battle.takeErrors()).toEqual([])
  await battle.quit()
})
