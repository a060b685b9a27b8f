/** What a player sees when he is cut short: by the clock, his breath, an enemy, a refusal or a lost connection. */
import { expect, it } from 'vitest'
import type { Scene, Steps } from '#app/tour/battle/testing'
import { playScene } from '#app/tour/battle/testing'
import { seedDice } from '#app/tour/sameEverywhere'
import { CombatApi } from '#battle/context/CombatApi'
import { give, tap } from '#battle/hud/controls/testing'
import { effectRows } from '#server/battle/rules/effectRows'
import type { BattleOptions } from '#server/battle/testing'

const DEEP_WATER = { x: 1240, y: 2440 }
const HIDER = { roleId: 119, mapId: 4 }
const SPOTLIGHT = 806
/** Skills of ghosts. */
const [WEB, SEAL] = [2013, 2014]
const LAMP_WHEEL = 304

/** As if only that much time were left. */
const endIn =
  (ms: number) =>
  ({ battle }: Scene) => {
    // The deadline counts from the match's present time, not from its beginning. With 20,000 ms
    // played and 10,500 asked for, endTime becomes beginTime + 30,500, and after the wait of 600
    // about 9,900 are left, just below the mark that the step is named after.
    CombatApi.sceneProxy.endTime = CombatApi.sceneProxy.beginTime + battle.match.time + ms
    return battle.wait(600)
  }

/**
 * The steps of a scene share one battle and run in the order written, so each begins where the one
 * before it ended, perhaps with a finger still down.
 */
const SCENES: Record<string, [BattleOptions, Steps]> = {
  diving: [
    {},
    {
      'in the water': ({ battle }) => battle.place(DEEP_WATER),
      'he dives': ({ battle }) => tap(battle, 'OperationBtn'),
      'no air is left': ({ battle }) => {
        // Lowering the oxygen saves the wait for it to run out. The condition below needs a hero
        // at full health, or it would hold at once.
        battle.match.heroes.update(battle.seat.hero, { oxygen: 10 })
        return battle.until(() => battle.hero.attributeComp.hp < battle.hero.attributeComp.maxHp)
      },
      'he comes up': ({ battle }) => tap(battle, 'OperationBtn'),
      'and has his breath back': ({ battle }) => battle.until(() => battle.seat.hero.attribs.oxygen === 100),
      'he dives again': ({ battle }) => tap(battle, 'OperationBtn'),
      'and is out of breath once more': ({ battle }) => {
        // A fixed wait replaces the comparison with maxHp, which may already be true from the
        // first dive.
        battle.match.heroes.update(battle.seat.hero, { oxygen: 0 })
        return battle.wait(600)
      },
    },
  ],
  'the last minute': [
    {},
    {
      'a minute is left': endIn(60_500),
      'ten seconds are left': endIn(10_500),
    },
  ],
  disguise: [
    HIDER,
    {
      'he only taps the skill': async ({ battle }) => {
        // The figures that he is offered are drawn now.
        Math.random = () => 0
        // Math.random must be fixed before this tap and stay so while the figures are drawn, so
        // seedDice comes only after the wait.
        tap(battle, 'skillIconBox')
        await battle.wait(200)
        seedDice()
      },
      'he chooses a figure': async (scene) => {
        scene.touch('skillIconBox')
        await scene.battle.wait(200)
        // The angle is in radians. The finger is not lifted here, because the next step slides it
        // on to comWheelCancel.
        scene.push(Math.PI / 2)
      },
      'he changes his mind': async (scene) => {
        scene.slideTo('comWheelCancel')
        await scene.battle.wait(200)
        scene.lift()
      },
      'he looks at the figures again': async (scene) => {
        scene.touch('skillIconBox')
        await scene.battle.wait(200)
      },
      'he takes another one': async (scene) => {
        scene.push(0)
        await scene.battle.wait(200)
        scene.lift()
      },
    },
  ],
  'struck down': [
    {},
    {
      'he aims': async (scene) => {
        await give(scene.battle, SPOTLIGHT)
        scene.touch('itemIconBox0')
        await scene.battle.wait(300)
        // He is still aiming when the blow falls in the next step; the finger goes up only when he
        // asks for help.
        scene.push(0)
      },
      'he is hit': (scene) => scene.hit(scene.battle.seat, 900),
      'he asks for help': async (scene) => {
        scene.lift()
        tap(scene.battle, 'btnChat')
      },
      'his last life is lost': ({ battle, ghost }) => battle.match.life.eliminate(battle.seat.hero, ghost),
      'he asks for news': async ({ battle }) => {
        tap(battle, 'btnChat')
        await battle.wait(200)
        tap(battle, 'btnChat')
      },
    },
  ],
  'lost in the middle': [
    {},
    {
      'he takes a web apart, beside a sealed coffer': async (scene) => {
        const { battle, ghost } = scene
        const { match, seat } = battle
        const coffer = scene.coffer(1)
        await scene.stand(coffer.pos)
        match.boxes.seal(coffer, 30_000, { skillId: SEAL })
        const { x, y } = seat.hero.pos
        // His position is read after he has been moved to the coffer, so the web lies 90 units
        // along y from where he stands now.
        match.placed.create(effectRows([WEB])[0], { caster: ghost.hero, cause: {}, radian: 0, point: { x, y: y + 90 } })
        await battle.wait(600)
        tap(battle, 'commOperationBtn')
      },
      'he steps aside, and begins again': async ({ battle }) => {
        await battle.walk(0, 100)
        await battle.wait(400)
        // The connection is lost during this second attempt. The step after that waits until
        // match.placed.all is empty, so nothing but the web may remain placed in this scene.
        tap(battle, 'commOperationBtn')
      },
      'the connection is lost': ({ battle }) => battle.reconnect(),
      'he is done': ({ battle }) => battle.until(() => battle.match.placed.all.length === 0),
      'he turns the wheel of the lamps': async (scene) => {
        await scene.stand(scene.element(LAMP_WHEEL).pos)
        await scene.battle.wait(600)
        tap(scene.battle, 'commOperationBtn')
      },
      'the connection is lost again': ({ battle }) => battle.reconnect(),
    },
  ],
}

it.each(Object.entries(SCENES))('%s', async (name, [options, steps]) => {
  // The scene's name is also its file's name, and moments.test.ts keeps its records in the same
  // folder, so no two scenes of either may share a name.
  await expect(await playScene(options, steps)).toMatchFileSnapshot(`records/${name}.txt`)
})
