/** What is chosen, dragged or marked in the middle of a battle, and where it then stands. */
import { expect, it } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { nameOf, readBattle } from '#app/tour/battle/readBattle'
import type { Scene, Steps } from '#app/tour/battle/testing'
import { endTruce, KEY, OPEN_GROUND, openScene, openStage, refuse } from '#app/tour/battle/testing'
import { Notebook } from '#app/tour/Notebook'
import { CombatApi } from '#battle/context/CombatApi'
import { RIGHT_BUTTON } from '#battle/hud/controls/pieces/touchControls'
import { finger, give, tap } from '#battle/hud/controls/testing'
import { BattleSmallMapComp } from '#battle/hud/minimap/BattleSmallMapComp'
import { MapSignalType } from '#battle/hud/minimap/mapSignals'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import { BattleLikeType, GameModeID } from '#common/define/Enums'
import type { SceneNode } from '#platform/engine/SceneNode'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { rowOf } from '#server/tables'

const [BANDAGE, POTION, SUPER_KEY] = [801, 802, 2001]
const [METAL, WOOD] = [1, 2]
/** Parts of the HUD that only hold others, or that players don't see. */
const OUT_OF_SIGHT = /^(?:\$|emptyArea|wordsLayer|debugUI)/
/**
 * Time for the screen to come to rest after a step, before it is noted.
 */
const SETTLE_MS = 400
/**
 * Clips whose names begin like this are left out of the sounds heard in a step.
 */
const STEPS = /^step/
/** Notices, which go by themselves. */
const PASSING = /^(?:noticeUI|promptUI|battleMiscUI)$/
/** A finger that stays down until the step is noted. */
let letGo: (() => void) | undefined
/** Their places stand beside their words. */
const TOLD = /^(?:(?:Role|Ghost)PointUI|five\d|MapSignalTip|HallwayOpeningTips)/
/** A finger can drag it. */
const ITEM_ICON = /^itemIconBox/
/** Parts of a map that only hold others. */
const HOLDER = /[bB]ox$/

/**
 * Scale and turn are told only when they differ visibly from the normal. An object at 100.4,50.6
 * with scaleX 1.25 and rotation 0.5 gives "at 100,51 scaled 1.25" after its name, since a turn of
 * up to one degree is dropped. A change of scaleY alone does not show.
 */
const lineOf = (object: FuiObject) => {
  const { x, y, scaleX, rotation } = object
  return [
    `${nameOf(object)} at ${Math.round(x)},${Math.round(y)}`,
    Math.abs(scaleX - 1) > 0.01 && `scaled ${scaleX.toFixed(2)}`,
    Math.abs(rotation) > 1 && `turned ${Math.round(rotation)}`,
  ]
    .filter(Boolean)
    .join(' ')
}
/**
 * Only the object's own opacity counts here, while activeInHierarchy also covers the nodes above
 * it.
 */
const isShown = ({ node }: FuiObject) => node.activeInHierarchy && node.opacity > 0

/**
 * Goes down through holders and gives a line for each mark in them, but none for the holder
 * itself. What TOLD matches is dropped first, together with its contents. An unnamed child is
 * never opened as a holder, because HOLDER looks at the name alone and not at the package item.
 */
function marksOn(view: FuiComponent): string[] {
  const marks = view.children.filter((child) => isShown(child) && !TOLD.test(nameOf(child)))
  return marks.flatMap((child) => (child instanceof FuiComponent && HOLDER.test(child.name) ? marksOn(child) : [lineOf(child)]))
}

/**
 * An inactive node ends the search of its whole branch, so hidden maps are not found. The search
 * also ends at a map, so one inside another would not be listed.
 */
function mapsUnder(node: SceneNode): BattleSmallMapComp[] {
  if (!node.active) return []
  return node.owner instanceof BattleSmallMapComp ? [node.owner] : node.children.flatMap(mapsUnder)
}

/** The HUD's parts and the items in hand, the joystick, and the marks on each map. */
function placesIn({ window }: TestBattle): [string, string[]][] {
  const { panel } = window!
  // Who watches has none.
  const stick = CombatApi.hud('HUD_MOVE_CONTROL_UI')?.findChild<FuiComponent>('ui')
  // Without a joystick the list is empty instead of undefined, so that the result can be put
  // together in the same way for a player who only watches.
  const moving = stick?.children.filter((child) => isShown(child) && /^(?:dir|thumb)$/.test(child.name)) ?? []
  const slots = CombatApi.hud('HUD_HUMAN_CONTROL_UI')?.children.filter((child) => isShown(child) && ITEM_ICON.test(child.name)) ?? []
  // The entries end up in a Map when a step is noted, so of two maps in sight with the same
  // mapUseType only the later would remain.
  const maps = mapsUnder(panel.node).map((map): [string, string[]] => [`map ${map.mapUseType}`, marksOn(map)])
  const widgets = panel.children.filter((widget) => isShown(widget) && !OUT_OF_SIGHT.test(widget.name))
  return [['places', [...widgets, ...slots].map(lineOf)], ['joystick', stick ? [stick, ...moving].map(lineOf) : []], ...maps]
}

/** Changes settings, and closes them. */
const set =
  (...names: string[]) =>
  async ({ battle }: Scene) => {
    // The names are buttons tapped in turn while the settings are open, and the tap near the
    // screen's corner closes them. A button that switches something needs a second call to switch
    // it back, as with btnLikeSound.
    await battle.tester.tap('settingBtn')
    for (const name of names) await battle.tester.tap(name)
    battle.client.ports.input.tap(4, 4)
    await battle.wait(600)
  }

/** Pulls a slider's grip to the right. */
async function pull({ battle }: Scene, slider: string, pixels: number): Promise<void> {
  const grip = finger(battle, `${slider}/grip`)
  // The direction is fixed at 0, so a negative number of pixels pulls to the left: -60 takes back
  // an earlier 60.
  grip.push(0, pixels)
  await battle.wait(100)
  grip.lift()
}

/** Puts the finger beside the joystick, and then far away from it. */
async function reachFar(scene: Scene): Promise<void> {
  const { input } = scene.battle.client.ports
  const id = input.press(300, 480)
  await scene.battle.wait(100)
  // The finger travels 120 to the side and 100 in height, about 156 in all, which takes it well
  // away from where it was pressed.
  input.move(id, 420, 380)
  await scene.battle.wait(700)
  // The finger stays down so that the record shows the joystick in use. There is room for one such
  // finger only: a second call within a step would overwrite the first release, and that finger
  // would never go up.
  letGo = () => input.release(id)
}

/**
 * Looks up the seat anew at each call, so the result changes when the view moves to another hero.
 * Somebody must be in view, or there is no seat to return.
 */
const watchedBy = ({ match }: TestBattle) => match.seats.find(({ hero }) => String(hero.uid) === CombatApi.viewEntity?.key)!

/** The last steps are taken in the next match. */
const SCENES: Record<string, [Parameters<typeof openScene>[0], Steps, Steps?]> = {
  'settings hold at once': [
    {},
    {
      'the joystick keeps its place': reachFar,
      'it comes to the finger': async (scene) => {
        // The setting is changed before the finger goes down, since reachFar leaves it pressed
        // until the step has been noted.
        await set('btnOp0')(scene)
        await reachFar(scene)
      },
      'it is dragged along': async (scene) => {
        await set('btnOp1')(scene)
        await reachFar(scene)
      },
      'it keeps its place again': async (scene) => {
        await set('btnOp2')(scene)
        await reachFar(scene)
      },
      'both sides come nearer to the middle': async (scene) => {
        await scene.battle.tester.tap('settingBtn')
        for (const slider of ['joystickSlider', 'skillSlider']) await pull(scene, slider, 60)
        scene.battle.client.ports.input.tap(4, 4)
      },
      'and go back': async (scene) => {
        await scene.battle.tester.tap('settingBtn')
        for (const slider of ['joystickSlider', 'skillSlider']) await pull(scene, slider, -60)
        scene.battle.client.ports.input.tap(4, 4)
      },
      'the window gets smaller, with the chat open': async ({ battle }) => {
        tap(battle, 'btnChat')
        await battle.wait(300)
        // This is narrower but also higher than the 1280 by 720 of the next step: the sides change
        // from 16:9 to 16:10, so the layout has to adapt to another shape and not just to another
        // size.
        battle.client.ports.screen.resize(1200, 750)
      },
      'and larger again': ({ battle }) => {
        battle.client.ports.screen.resize(1280, 720)
        tap(battle, 'btnChat')
      },
      'a like': ({ battle, mates: [mate] }) => battle.match.act(mate.userID, 'behaviorLike', { userID: battle.userID, likeType: BattleLikeType.LIKE }),
      'he answers it': ({ battle }) => tap(battle, 'btnReplyLike'),
      'his answer is shown': ({ battle }) => battle.wait(5000),
      'another one, without its sound': async (scene) => {
        // The sound is switched before the like is sent, so the line of sounds heard shows the
        // difference. The later step depends on this one, as its tap on the same button switches
        // the sound on again.
        await set('btnLikeSound')(scene)
        scene.battle.match.act(scene.mates[1].userID, 'behaviorLike', { userID: scene.battle.userID, likeType: BattleLikeType.LIKE })
      },
      'and with it': async (scene) => {
        await scene.battle.wait(3000)
        await set('btnLikeSound')(scene)
        scene.battle.match.act(scene.mates[2].userID, 'behaviorLike', { userID: scene.battle.userID, likeType: BattleLikeType.LIKE })
      },
    },
  ],
  'keys and items in hand': [
    {},
    {
      'two keys and two items': async ({ battle }) => {
        for (const color of [METAL, WOOD]) await give(battle, KEY, color)
        for (const id of [BANDAGE, POTION]) await give(battle, id)
      },
      'a finger on a key': (scene) => scene.touch('key0/bg'),
      'it lets go': (scene) => scene.lift(),
      'it takes the key to the other slot': async (scene) => {
        scene.touch('key0/bg')
        scene.slideTo('key1/bg')
        await scene.battle.wait(200)
        scene.lift()
      },
      'a finger rests on an item': async (scene) => {
        scene.touch('itemIconBox0')
        // The finger stays on the item through this step and the next, which pushes it; only the
        // step after that lifts it.
        await scene.battle.wait(1700)
      },
      'it drags the item away': (scene) => scene.push(-Math.PI / 2),
      'and lets it go': (scene) => scene.lift(),
      'a key is dragged away': async (scene) => {
        scene.touch('key0/bg')
        await scene.battle.wait(200)
        scene.slideTo('joystickUI/bg')
        await scene.battle.wait(200)
        scene.lift()
      },
      'the other one can not be dropped': async ({ battle }) => {
        // The refusal has to be arranged before the tap that sends the request.
        refuse(battle, BattleServerRoute.dropItem)
        tap(battle, 'key1/bg', RIGHT_BUTTON)
      },
      'others take their places': async ({ battle }) => {
        await give(battle, KEY, WOOD)
        await give(battle, POTION)
      },
    },
  ],
  'marks for a human': [
    {},
    {
      'a danger and a note': async ({ battle, mates }) => {
        tap(battle, 'btnNote')
        await battle.wait(600)
        // The first teammate marks a danger with index 2 at 900,500, the second a note with index
        // 3 at 900,800.
        for (const [i, type] of [MapSignalType.DANGER, MapSignalType.NOTE].entries())
          battle.match.act(mates[i].userID, 'broadcastMinimap', { index: 2 + i, type, x: 900, y: 500 + 300 * i })
      },
      'one teammate lies, another opens a coffer': async (scene) => {
        scene.hit(scene.mates[0], 900)
        await openStage(scene.battle, scene.mates[1], WOOD)
      },
      'the ghost is in sight': async ({ battle, ghost }) => {
        await battle.place(OPEN_GROUND)
        // The hero is placed first, and the ghost then only 80 units away from him.
        await battle.place({ x: OPEN_GROUND.x + 80, y: OPEN_GROUND.y }, ghost.userID)
      },
      'a mark is dragged out of its button': async (scene) => {
        tap(scene.battle, 'MapSelectPosUI/btnClose')
        await scene.battle.wait(600)
        scene.touch('btnDanger')
        scene.slideTo('joystickUI/bg')
        // The large map was closed at the start of this step and has to be there again before the
        // finger can be led onto it, hence the pause over the joystick. The mark is still held
        // when the step is noted.
        await scene.battle.wait(600)
        scene.slideTo('MapSelectPosUI/mapComp')
      },
      'and dropped': (scene) => scene.lift(),
      'he silences his team, guesses an element, and is about to drop something': async (scene) => {
        const { battle } = scene
        for (const name of ['btnChat', 'tabEntire', 'tabCamp', 'btnBlock']) await battle.tester.tap(name)
        scene.openMenu(4)
        await battle.tester.tap('maskUI/btn3')
        await give(battle, BANDAGE)
        tap(battle, 'btnDrop')
      },
    },
    {
      'the chat': ({ battle }) => tap(battle, 'btnChat'),
      'a place to note': async ({ battle }) => {
        // The chat is still open from the step before, so this tap closes it.
        tap(battle, 'btnChat')
        await battle.wait(300)
        tap(battle, 'btnNote')
      },
    },
  ],
  'watching others': [
    {},
    {
      'he is eliminated': async ({ battle, mates, ghost }) => {
        const { match } = battle
        for (const [i, mate] of mates.entries()) {
          match.bags.add(mate, match.bags.newItem(rowOf('item', KEY)!, 1 + i))
          // The slice makes the bags differ: teammates 0 and 2 get both items, teammate 1 only the
          // potion. Their keys have the colours 1, 2 and 3 in turn.
          for (const id of [BANDAGE, POTION].slice(i % 2)) match.bags.add(mate, match.bags.newItem(rowOf('item', id)!))
        }
        // The bags are filled before he is eliminated, so whoever he then watches has something to
        // show.
        match.life.eliminate(battle.seat.hero, ghost)
        await battle.wait(4000)
      },
      'the one he watches opens a coffer': ({ battle }) => {
        const { boxes, moves } = battle.match
        const { hero, bags } = watchedBy(battle)
        // Relies on the key that each teammate got in the step before: its colour decides which
        // coffer he can open.
        const coffer = boxes.coffers.find(({ color }) => color === bags.key[0]!.color)!
        // He is moved beside the coffer first, since he may be anywhere on the map when he is told
        // to open it.
        moves.teleport(hero, { x: coffer.pos.x, y: coffer.pos.y + 60 })
        battle.match.perform(hero.seat, 'openBox', { boxId: coffer.uid })
        return battle.wait(1000)
      },
      'and falls': (scene) => {
        scene.hit(watchedBy(scene.battle), 900)
        return scene.battle.wait(1000)
      },
      'the next one': ({ battle }) => {
        // A point inside the switch is turned into screen coordinates, so the tap still lands on
        // it if the layout moves.
        const { x, y } = battle.window!.panel.watchTargetSwitch.localToGlobal(200, 30)
        battle.client.ports.input.tap(x, y)
        return battle.wait(1000)
      },
      'is eliminated': ({ battle, ghost }) => {
        // The view has moved on since the last step, so this is the next teammate and not the one
        // who fell.
        battle.match.life.eliminate(watchedBy(battle).hero, ghost)
        return battle.wait(5000)
      },
    },
  ],
  'marks for a ghost': [
    { as: 'ghost', isBeginner: true, mode: GameModeID.match5v1 },
    {
      'he may eliminate others': endTruce,
      'a coffer is being opened': async ({ battle, rivals: [opener] }) => {
        const { match } = battle
        const coffer = match.boxes.coffers[1]
        // The key takes its colour from the coffer, and it is in the bag before the opening
        // begins.
        match.bags.add(opener, match.bags.newItem(rowOf('item', KEY)!, coffer.color))
        await battle.place({ x: coffer.pos.x, y: coffer.pos.y + 60 }, opener.userID)
        match.perform(opener, 'openBox', { boxId: coffer.uid })
        await battle.wait(1500)
      },
      'he stops': ({ battle: { match }, rivals: [opener] }) => match.tasks.cancel(opener.hero),
      'and goes on': async ({ battle, rivals: [opener] }) => {
        // The opener has not been moved since he stopped, so he can go on with the same coffer
        // from where he stands.
        battle.match.perform(opener, 'openBox', { boxId: battle.match.boxes.coffers[1].uid })
        await battle.wait(1500)
      },
      'the first of the order lies': async (scene) => {
        scene.hit(scene.rivals.find(({ element }) => element === 1)!, 900)
        await scene.battle.wait(1000)
      },
      'a moment later': ({ battle }) => battle.wait(3000),
      'somebody opens another one from afar': ({ battle: { match }, rivals }) => {
        // The key is kept in a variable because openBoxByItem names the item by its uid and no box
        // at all. This rival is not placed near a coffer beforehand.
        const key = match.bags.newItem(rowOf('item', SUPER_KEY)!)
        match.bags.add(rivals[3], key)
        match.perform(rivals[3], 'openBoxByItem', { itemUid: key.uid })
      },
    },
  ],
}

/**
 * Notes the state at rest, then takes each step, lets the screen settle and notes it again. Both
 * the notes and the scene depend on this order, as every step builds on what the last one left
 * behind.
 */
async function play(scene: Scene, notebook: Notebook, start: string, steps: Steps): Promise<void> {
  const { battle } = scene
  const { log } = battle.client.ports.audio
  // Marks how much of the sound log has been told. If it held 12 entries at the last note and
  // holds 15 now, entries 12 to 14 belong to this step.
  let heard = log.length
  const note = (title: string) => {
    notebook.note(title, new Map([...readBattle(battle), ...placesIn(battle)]), true)
    // Loops are left out because readBattle lists those that are playing under 'sounds'.
    const sounds = log.slice(heard).filter(({ loop, clip }) => !loop && !STEPS.test(clip))
    heard = log.length
    // Names are told once and in alphabetical order, so neither repeats nor the order of playing
    // change the record. A silent step gets no line.
    if (sounds.length > 0) notebook.add(`  heard: ${[...new Set(sounds.map(({ clip }) => clip))].sort().join(', ')}`)
  }
  note(start)
  for (const [title, act] of Object.entries(steps)) {
    await act(scene)
    await battle.wait(SETTLE_MS)
    note(title)
    // Only now may a finger left by reachFar go up, after the note has caught it. Clearing letGo
    // keeps the next step from releasing it again.
    letGo?.()
    letGo = undefined
  }
  await battle.leave()
  // Checked after leaving, so that faults which arise on the way out fail the test too.
  expect(scene.clocks.faults).toEqual(new Set())
}

it.each(Object.entries(SCENES))(
  '%s',
  async (name, [options, steps, nextSteps]) => {
    const scene = await openScene(options)
    const notebook = new Notebook(PASSING, false)
    // Other records tell how a battle begins, but not where everything stands.
    notebook.note('', readBattle(scene.battle))
    // The text is dropped here, whereas at the end the same call supplies what is compared with
    // the file.
    notebook.tearOut()
    await play(scene, notebook, 'at rest', steps)
    // The second battle is opened only after play has left the first. Both write into one
    // notebook, so a single record holds the two matches.
    if (nextSteps) await play(await openScene(options), notebook, 'the next match', nextSteps)
    await expect(notebook.tearOut()).toMatchFileSnapshot(`records/${name}.txt`)
  },
  120_000,
)
