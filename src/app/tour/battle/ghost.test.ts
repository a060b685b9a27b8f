/** What the ghost sees in a standard battle. */
import { expect, it } from 'vitest'
import type { Steps } from '#app/tour/battle/testing'
import { endTruce, OPEN_GROUND, openStage, playScene } from '#app/tour/battle/testing'
import { levelDoor, tap } from '#battle/hud/controls/testing'
import { GameModeID } from '#common/define/Enums'
import type { Seat } from '#server/battle/state'
import { rowOf } from '#server/tables'

/**
 * The `!` promises that some seat has this element. With a wrong number the result is undefined,
 * and the step fails only where it reads a field of it. If two seats shared an element, the first
 * would be taken.
 */
const byElement = (seats: readonly Seat[], element: number) => seats.find((seat) => seat.element === element)!

/**
 * CURSED is given as a status, while SUPER_KEY is the row of the item table from which a key is
 * made.
 */
const [CURSED, SUPER_KEY] = [306, 2001]

/** The window that explains the order opens only in ranked matches. */
const OPTIONS: Record<string, Parameters<typeof playScene>[0] | undefined> = {
  'ghost skills': { itemIds: [814] },
  'beginner as ghost': { isBeginner: true, mode: GameModeID.match5v1 },
}

/** The human of that element. */
const fallBeside =
  (element: number): Steps[string] =>
  async (scene) => {
    // Looked up when the step runs, since the seats don't exist yet while the table of steps is
    // built.
    const due = byElement(scene.rivals, element)
    // Only the human is moved. He lands about 72 from OPEN_GROUND, so the ghost must have been put
    // there by an earlier step, as 'a human is in sight' does.
    await scene.battle.place({ x: OPEN_GROUND.x + 60, y: OPEN_GROUND.y + 40 }, due.userID)
    scene.hit(due, 900)
    await scene.battle.wait(1000)
  }
const eliminate =
  (element: number): Steps[string] =>
  async ({ battle, rivals }) => {
    // Waits for the overTime of that seat rather than for a fixed time, so the next step begins
    // once the server has noted the end of this human.
    tap(battle, 'killBtn')
    await battle.until(() => byElement(rivals, element).overTime !== null)
  }

/**
 * A key serves three times: as the name of the test, as the name of its record and to find its
 * entry in OPTIONS. Rename it in one place only, and the scene silently runs without its options.
 * The steps build on what the ones before have left behind, so their order matters.
 */
const SCENES: Record<string, Steps> = {
  'ghost skills': {
    'his head start is over': ({ battle }) => battle.until(() => [...battle.hero.skillComp.skillDic.values()].every((skill) => !skill.isCd)),
    'a finger rests on a skill': async (scene) => {
      // The finger stays down after this step. The push and the lift of the next two steps belong
      // to the same touch.
      scene.touch('skillIconBox0')
      await scene.battle.wait(1200)
    },
    'it aims': (scene) => scene.push(0),
    'and casts': (scene) => scene.lift(),
    'a finger rests on another one': async (scene) => {
      scene.touch('skillIconBox1')
      await scene.battle.wait(1200)
    },
    'he leaves it': async (scene) => {
      // The finger from the step before slides to the cancel wheel before it is lifted, so this
      // touch ends there and not on the skill.
      scene.slideTo('comWheelCancel')
      await scene.battle.wait(200)
      scene.lift()
    },
    'he attacks': async (scene) => {
      await scene.battle.wait(1500)
      scene.touch('attackComp')
      await scene.battle.wait(100)
      scene.lift()
    },
    'a skill for any place on the map': async ({ battle }) => {
      await battle.wait(3000)
      tap(battle, 'skillIconBox3')
    },
    'he chooses the place': ({ battle }) => tap(battle, 'MapSelectPosUI/mapComp'),
    'beside a door': (scene) => scene.stand(levelDoor(scene.battle).shape.middle, 50),
    'he aims with his item': async (scene) => {
      scene.touch('itemIconBox')
      await scene.battle.wait(200)
      scene.push(0)
    },
    'and uses it': (scene) => scene.lift(),
    'the chat': ({ battle }) => tap(battle, 'btnChat'),
    'beside a web of his own': async ({ battle }) => {
      tap(battle, 'btnChat')
      await battle.place(OPEN_GROUND)
      // Sent to the match as an act of the ghost himself, past the buttons, so that the web lies
      // exactly 100 beside the place where he has just been put.
      battle.match.act(battle.userID, 'cast', { skillId: 2013, pos: { x: OPEN_GROUND.x + 100, y: OPEN_GROUND.y } })
      await battle.wait(2000)
    },
    'he takes it away': async ({ battle }) => {
      tap(battle, 'commOperationBtn')
      await battle.wait(2500)
    },
    'the map again': async ({ battle }) => {
      // This skill was already used in this scene, so the cool-downs are started with 0 before its
      // button is tapped again.
      battle.match.skills.startCoolDowns(battle.seat.hero, 0)
      await battle.wait(400)
      tap(battle, 'skillIconBox3')
    },
    'he stays where he is': ({ battle }) => tap(battle, 'MapSelectPosUI/btnClose'),
    'his first skill again': async (scene) => {
      scene.touch('skillIconBox0')
      await scene.battle.wait(200)
      scene.push(Math.PI)
    },
    'he casts it': (scene) => scene.lift(),
  },
  hunting: {
    'he may eliminate others': endTruce,
    'a human is in sight': async ({ battle, rivals }) => {
      battle.match.skills.startCoolDowns(battle.seat.hero, 0)
      await battle.place(OPEN_GROUND)
      await battle.place({ x: OPEN_GROUND.x + 100, y: OPEN_GROUND.y }, byElement(rivals, 2).userID)
    },
    'he is hit': (scene) => scene.hit(byElement(scene.rivals, 2)),
    'he is down, but it is not his turn': (scene) => scene.hit(byElement(scene.rivals, 2)),
    'the ghost wants to eliminate him': ({ battle }) => tap(battle, 'killBtn'),
    'the first of the order lies beside him': fallBeside(1),
    'he is eliminated': eliminate(1),
    'the next one is near': async (scene) => {
      await scene.battle.wait(4000)
      await scene.battle.place({ x: OPEN_GROUND.x + 90, y: OPEN_GROUND.y + 60 }, byElement(scene.rivals, 3).userID)
    },
    'somebody rescues him': ({ battle, rivals }) => battle.match.life.revive(byElement(rivals, 2).hero, 300),
    'and he leaves footprints': async ({ battle, rivals }) => {
      const { userID, hero } = byElement(rivals, 2)
      // Copied before he moves, so the end at y + 80 is the same point as the target, wherever
      // hero.pos is by then.
      const { x, y } = hero.pos
      battle.match.act(userID, 'startMove', { pos: { x, y }, target: { x, y: y + 80 }, rad: Math.PI / 2, id: 1 })
      await battle.wait(1000)
      battle.match.act(userID, 'stopMove', { pos: { x, y: y + 80 } })
    },
    'a coffer is opened': ({ battle, rivals }) => openStage(battle, byElement(rivals, 4), 2),
    'one of his own element is opened too': ({ battle, rivals }) => openStage(battle, byElement(rivals, 4), 4),
    'a curse marks the one in sight': ({ battle, rivals }) => battle.match.statuses.give(byElement(rivals, 3).hero, CURSED),
    'another one is opened from afar': ({ battle: { match }, rivals }) => {
      const opener = byElement(rivals, 5)
      const key = match.bags.newItem(rowOf('item', SUPER_KEY)!)
      // The key has to be in the opener's bag first, because the action names it only by its uid.
      match.bags.add(opener, key)
      match.perform(opener, 'openBoxByItem', { itemUid: key.uid })
    },
    'and is done': async ({ battle, rivals }) => {
      // Counts the stages of seat 5 alone. The coffers opened in the steps before were the work of
      // seat 4.
      await battle.until(() => byElement(rivals, 5).stages > 0)
      await battle.wait(1000)
    },
    'the next of the order lies beside him': fallBeside(2),
    'and another one too': fallBeside(3),
    'and is eliminated too': eliminate(2),
  },
  'beginner as ghost': {
    'he may eliminate others': endTruce,
    'the first of the order is down, far away': async (scene) => {
      scene.hit(byElement(scene.rivals, 1), 900)
      await scene.battle.wait(5000)
    },
    'another one lies beside him': async (scene) => {
      const early = byElement(scene.rivals, 2)
      // Measured from where the ghost stands now, as this scene never puts him on OPEN_GROUND.
      await scene.battle.place({ x: scene.battle.seat.hero.pos.x + 50, y: scene.battle.seat.hero.pos.y }, early.userID)
      scene.hit(early, 900)
    },
    'he wants to eliminate him': ({ battle }) => tap(battle, 'killBtn'),
    'he has read it': ({ battle }) => battle.tester.tap('btnClose'),
    'he tries again': ({ battle }) => tap(battle, 'killBtn'),
  },
}

// Each entry becomes a test of its own: playScene goes through the steps, and what it returns is
// compared with the record of that name. 'hunting' has no options, and spreading undefined adds
// nothing, so it runs with `as: 'ghost'` alone. The outer await is needed because the comparison
// with a file is asynchronous.
it.each(Object.entries(SCENES))('%s', async (name, steps) => {
  await expect(await playScene({ as: 'ghost', ...OPTIONS[name] }, steps, name === 'ghost skills')).toMatchFileSnapshot(`records/${name}.txt`)
})
