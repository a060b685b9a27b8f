/** Other modes than the standard battle: what they show at their beginning, after something has happened, and at their end. */
import { afterEach, beforeAll, expect, it } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { beginBattleBy, enterBattle } from '#app/battles/testing'
import type { Step } from '#app/tour/together/StepNotes'
import { TwoPlayers } from '#app/tour/together/testing'
import { DamageType, GameModeID } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { Seat } from '#server/battle/state'
import type { BattleOptions } from '#server/battle/testing'
import { battleHostOf } from '#server/battles'
import { ServerLogicMediator } from '#session/ServerLogicMediator'

/**
 * One pair of players serves all cases, so a case starts from what the ones before it left in
 * their accounts.
 */
let pair: TwoPlayers
/**
 * The battle of the running case. Steps must read it when they run, since it is set by an earlier
 * step and closeGame may replace it.
 */
let battle: TestBattle
beforeAll(async () => {
  pair = await TwoPlayers.start()
})
// Also runs after a failed case, so no battle reaches into the next one. Every case therefore has
// to begin a battle.
afterEach(() => battle.quit())

const enter = (options: BattleOptions): Step => [
  'the battle begins',
  async () => {
    // The options come last, so a case can still turn quiet off.
    battle = await enterBattle({ quiet: true, ...options })
  },
]
const step = (title: string, act: () => unknown, ms = 1000): Step => [
  title,
  async () => {
    // Awaiting works for both kinds of action, those that return a promise and those that return
    // nothing. The time runs only after the action is done.
    await act()
    await battle.wait(ms)
  },
]
/**
 * Filtered anew at each call, in the order of the seats. The battleground case relies on this
 * order: slice(0, 1) takes the first enemy, and slice(1) later takes the rest.
 */
const others = () => battle.match.seats.filter(({ camp }) => camp !== battle.seat.camp)
const eliminate = (seats: Seat[]) => {
  for (const { hero } of seats) battle.match.life.eliminate(hero, battle.seat)
}

/** Each screen of the results takes a tap only after a while. */
const CONTINUE_BUTTONS = ['hint', 'tfCount', 'btnNext', 'btnOK', 'btnClose']
/**
 * One step for any of the result screens. Cases repeat it once per screen.
 */
const goOn: Step = [
  'go on',
  async () => {
    const { tester } = battle
    await battle.wait(3500)
    // The order of the list decides when several are in sight, so 'btnClose' is tapped only if
    // none of the others is there. If none is found, the step just waits on and does not fail.
    const button = CONTINUE_BUTTONS.find((names) => tester.sees(names))
    if (button) await tester.tap(button)
    await battle.wait(2500)
  },
]

/** The next login finds the match still running. */
const closeGame: Step = [
  'the game was closed during a match',
  async () => {
    const { server, player } = pair.client
    // Enters a battle only if the player has none on the server. The second closeGame of the case
    // thus leaves the very match to which the player has just returned.
    if (!server.game.battles.has(player)) battle = await enterBattle({ quiet: true })
    MVCMgr.facade.sendNotification(MainNotes.EXIT_BATTLE)
    // The question about the match belongs to the lobby, so the lobby has to be open and the
    // battle gone before it is pushed.
    await battle.until(() => ModuleMgr.moduleIsOpen(UIDefine.HudMain) && !ModuleMgr.moduleIsOpen(UIDefine.BattleModule))
    // The game is not really started again, and this flag sits on a single instance that lives on.
    // It has to be cleared by hand.
    ServerLogicMediator.instance.selectReconnectFlag = false
    const { mode, battleType } = battle.match.plan
    // There is no real login either, so the message is pushed here, with the mode and type of the
    // match just left.
    server.game.push(player, 'SELECT_RECONNECT', { mode, battleType })
  },
]

const { BATTLE_TYPE_BATTLE_HUNTING, BATTLE_TYPE_BATTLE_GROUND } = TypeDefine
/**
 * The keys become the names of the tests and of their records.
 */
const cases: Record<string, Step[]> = {
  hunting: [
    enter({ mode: GameModeID.hunting, battleType: BATTLE_TYPE_BATTLE_HUNTING }),
    step(
      'the own team hunts',
      () => {
        const { camp } = battle.seat
        // Puts the own camp first and keeps the other two in order: for camp 2 the result is [2,
        // 1, 3].
        Object.assign(battle.match.mode, { order: [camp, ...[1, 2, 3].filter((one) => one !== camp)] })
      },
      19_000,
    ),
    step('a hider is found', () => battle.match.mode.credit('down', battle.seat)),
    step(
      'the last round ends',
      () => {
        const { mode } = battle.match
        // The round number has to be 3 before the round ends, so that this counts as the last one.
        // The cast below is needed because the type of the mode does not offer endRound.
        Object.assign(mode, { roundNum: 3 })
        ;(mode as unknown as { endRound(): void }).endRound()
      },
      3000,
    ),
    goOn,
    goOn,
    goOn,
    step('go back', () => battle.tester.tap('backBtn'), 5000),
  ],
  battleground: [
    enter({ mode: GameModeID.battleground, battleType: BATTLE_TYPE_BATTLE_GROUND }),
    step('an enemy is out', () => eliminate(others().slice(0, 1))),
    step('safe rooms are named', () => {}, 15_000),
    step('fog', () => {}, 15_000),
    step('all enemies are out', () => eliminate(others().slice(1)), 3000),
    goOn,
    goOn,
    goOn,
  ],
  trial: [
    [
      'enter a trial',
      async () => {
        // This battle is begun through the screens and not by options, so the callback has to find
        // the host by itself. It waits until the server has one, which is why the result can be
        // taken as present.
        battle = await beginBattleBy(async ({ tester, server, player }) => {
          ModuleMgr.openModule(UIDefine.AdvancedTest)
          for (const button of ['btnTabNew', 'btnEnter']) await tester.tap(button)
          await tester.until(() => !!battleHostOf(player, server.game))
          return battleHostOf(player, server.game)!
        })
        await battle.until(() => battle.tester.sees('TaskDescUI'))
      },
    ],
    step('the time is over', () => battle.until(() => battle.tester.sees('GuideFail'))),
    'restartBtn',
    step('again', () => battle.until(() => battle.tester.sees('TaskDescUI')), 3000),
    step('the prey is down', () => {
      // The damage equals the health a hero has left, so a single blow is meant to bring each one
      // down.
      for (const { hero } of others()) battle.match.life.damage(hero, hero.attribs.hp, DamageType.DenseFog)
    }),
    step('back in the list', () => battle.until(() => battle.tester.sees('btnTabNew'))),
  ],
  'running match': [
    closeGame,
    step(
      'tap sureBtn',
      async () => {
        // Waits for the battle to run again before the 3 s begin, so the notes do not depend on
        // how long the return takes.
        await battle.tester.tap('winComp/sureBtn')
        await battle.until(() => battle.isRunning)
      },
      3000,
    ),
    closeGame,
    'winComp/btnClose',
    [
      'the lobby opens again, as after another match',
      () => {
        ModuleMgr.closeModule(UIDefine.HudMain)
        ModuleMgr.openModule(UIDefine.HudMain)
      },
    ],
  ],
}

it.each(Object.entries(cases))('%s', async (name, steps) => {
  // The pair performs the steps and returns the notes as text, which has to equal the record of
  // that name.
  await expect(await pair.watch(steps)).toMatchFileSnapshot(`records/modes/${name}.txt`)
})
