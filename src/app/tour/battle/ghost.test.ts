/** What the ghost sees in a standard battle. */
import { expect, it } from 'vitest'
import type { Steps } from '#app/tour/battle/testing'
import { OPEN_GROUND, openStage, playScene } from '#app/tour/battle/testing'
import { levelDoor, tap } from '#battle/hud/controls/testing'
import type { Seat } from '#server/battle/state'

const byElement = (seats: readonly Seat[], element: number) => seats.find((seat) => seat.element === element)!

const SCENES: Record<string, Steps> = {
  'ghost skills': {
    'his head start is over': ({ battle }) => battle.until(() => [...battle.hero.skillComp.skillDic.values()].every((skill) => !skill.isCd)),
    'a finger rests on a skill': async (scene) => {
      scene.touch('skillIconBox0')
      await scene.battle.wait(1200)
    },
    'it aims': (scene) => scene.push(0),
    'and casts': (scene) => scene.lift(),
    'he attacks': async ({ battle }) => {
      await battle.wait(1500)
      tap(battle, 'attackComp')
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
  },
  hunting: {
    'a human is in sight': async ({ battle, rivals }) => {
      battle.match.skills.startCoolDowns(battle.seat.hero, 0)
      await battle.place(OPEN_GROUND)
      await battle.place({ x: OPEN_GROUND.x + 100, y: OPEN_GROUND.y }, byElement(rivals, 2).userID)
    },
    'he is hit': (scene) => scene.hit(byElement(scene.rivals, 2)),
    'he is down, but it is not his turn': (scene) => scene.hit(byElement(scene.rivals, 2)),
    'the ghost wants to eliminate him': ({ battle }) => tap(battle, 'killBtn'),
    'the first of the order lies beside him': async (scene) => {
      const due = byElement(scene.rivals, 1)
      await scene.battle.place({ x: OPEN_GROUND.x + 60, y: OPEN_GROUND.y + 40 }, due.userID)
      scene.hit(due, 900)
    },
    'he is eliminated': async (scene) => {
      await scene.battle.wait(1000)
      tap(scene.battle, 'killBtn')
      await scene.battle.until(() => byElement(scene.rivals, 1).overTime !== null)
    },
    'the next one is near': async (scene) => {
      await scene.battle.wait(4000)
      await scene.battle.place({ x: OPEN_GROUND.x + 90, y: OPEN_GROUND.y + 60 }, byElement(scene.rivals, 3).userID)
    },
    'somebody rescues him': ({ battle, rivals }) => battle.match.life.revive(byElement(rivals, 2).hero, 300),
    'a coffer is opened': ({ battle, rivals }) => openStage(battle, byElement(rivals, 4), 2),
  },
}

it.each(Object.entries(SCENES))('%s', async (name, steps) => {
  await expect(await playScene({ as: 'ghost' }, steps, name === 'ghost skills')).toMatchFileSnapshot(`records/${name}.txt`)
})
