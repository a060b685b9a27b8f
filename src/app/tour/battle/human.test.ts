/** What a human sees in a standard battle. */
import { expect, it } from 'vitest'
import type { Scene, Steps } from '#app/tour/battle/testing'
import { CHILLED, KEY, OPEN_GROUND, openStage, playScene, refuse, unlockExit } from '#app/tour/battle/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { RIGHT_BUTTON } from '#battle/hud/controls/pieces/touchControls'
import { give, levelDoor, tap } from '#battle/hud/controls/testing'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import { BattleChatChannel, GameModeID } from '#common/define/Enums'
import type { Seat } from '#server/battle/state'
import { SCENE_ELEMENTS } from '#server/battle/tuning'
import { rowOf } from '#server/tables'

/**
 * Rows of the item table. Steps hand them to give, which fills his bag, or to putDown, which lays
 * them on the ground.
 */
const [BANDAGE, POTION, CRANE, TEA, FIREWORK, LATCH, INCENSE] = [801, 802, 803, 804, 805, 807, 816]
/**
 * Elements, used both for a KEY and for the coffer it belongs to. In 'coffers' he first tries the
 * METAL coffer with a WOOD key, then the WOOD one.
 */
const [METAL, WOOD] = [1, 2]
/**
 * Statuses, like CHILLED. They are given straight to a hero, without the skill or item that would
 * bring them.
 */
const [UNSEEN, ROOTED] = [809, 2011]
const GRASS = { x: 1540, y: 1175 }
/**
 * What scene.element finds by these ids is live: steps read its place and status, and even set its
 * readyTime.
 */
const [ALTAR, LAMP_WHEEL] = [302, 304]
/**
 * Passed as the skillId when a coffer is sealed without a cast by the ghost.
 */
const SEALING = 2014
/** The usual choice of those that have several. */
const USUAL: Record<string, string | undefined> = { btnPic0: 'btnPic2', btnNear: 'btnStandard', btnOp1: 'btnOp2' }
/**
 * The order in which they are tapped. The way back goes through the same list from its end.
 */
const SWITCHES = ['btnLikeSound', 'btnMute', 'btnBgSound', 'btnFrame', 'btnAntiAlias', 'btnPic0', 'btnNear', 'btnOp1']

/**
 * Searches anew on each call and takes the first box that holds something. The `!` relies on there
 * being one.
 */
const boxOf = ({ battle }: Scene) => battle.match.boxes.all.find(({ content }) => content)!

/** Too far away to rescue him. */
const approach = ({ battle, mates: [{ hero }] }: Scene) => battle.place({ x: hero.pos.x + 150, y: hero.pos.y })

/** The others can answer that by a tap. */
function callTogether({ battle }: Scene, { userID }: Seat): void {
  // Sent in the name of the given user, so a teammate can call without a client of his own. The
  // text asks everybody to gather where he is.
  battle.match.act(userID, 'broadcastChannel', { channel: BattleChatChannel.Camp, desc: '大家来我这里集合' })
}

/** His settings tell what he knows of his element. */
const learnByFall =
  (who: (scene: Scene) => Seat): Steps[string] =>
  async (scene) => {
    const { battle } = scene
    // A tap in the corner closes the settings, as the step 'closed' does. The second use needs it,
    // because the first one ends with the settings open.
    battle.client.ports.input.tap(4, 4)
    // `who` is a function because the seats are known only once the scene runs. The settings are
    // opened a second after the fall, so that they can show what it has told him.
    scene.hit(who(scene), 900)
    await battle.wait(1000)
    tap(battle, 'settingBtn')
  }

/** Gives the first item to the altar, with that chance of a blessing. */
async function offer({ battle }: Scene, blessingChance: number): Promise<void> {
  const { blessingChance: usual } = SCENE_ELEMENTS
  // SCENE_ELEMENTS is shared by all scenes of this file, so the usual chance is put back. That
  // happens only after the 400 ms, when the offering has been dealt with. 1 stands for a sure
  // blessing, 0 for none.
  SCENE_ELEMENTS.blessingChance = blessingChance
  await battle.tester.tap('GongStation/imgContainer')
  await battle.wait(400)
  SCENE_ELEMENTS.blessingChance = usual
}

/**
 * Used twice by 'beginner'. The waits let the item appear in the list before it is tapped, and let
 * it reach the bag before the next step.
 */
const findBandage: Steps[string] = async (scene) => {
  scene.putDown(BANDAGE)
  await scene.battle.wait(600)
  tap(scene.battle, 'PickItemUI/nameTxt')
  await scene.battle.wait(600)
}

/**
 * Steps of a scene share one battle, so each depends on the items, places and wounds left by those
 * before. The keys 'beginner' and 'coffers' are also compared by name where the tests are made,
 * and every key names its record.
 */
const SCENES: Record<string, Steps> = {
  coffers: {
    'a key lies here': (scene) => scene.putDown(KEY, WOOD),
    'he picks it up': ({ battle }) => tap(battle, 'PickItemUI/nameTxt'),
    'beside a coffer of another element': (scene) => scene.stand(scene.coffer(METAL).pos),
    'he tries to open it': ({ battle }) => tap(battle, 'openBoxBtn'),
    'beside the coffer of his key': (scene) => scene.stand(scene.coffer(WOOD).pos),
    'he opens it': ({ battle }) => tap(battle, 'openBoxBtn'),
    'the first stage is done': ({ battle }) => battle.until(() => battle.seat.stages === 1),
    'a teammate opens the second one': ({ battle, mates: [mate] }) => openStage(battle, mate, WOOD),
    'and the last one': ({ battle, mates: [mate] }) => openStage(battle, mate, WOOD),
    'a moment later': ({ battle }) => battle.wait(4000),
    'at another one, slowly': async (scene) => {
      await give(scene.battle, KEY, METAL)
      await scene.stand(scene.coffer(METAL).pos)
      // The status slows him down, so he is still at work when the ghost seals this coffer in the
      // next step.
      scene.battle.match.statuses.give(scene.battle.seat.hero, CHILLED)
      await scene.battle.wait(400)
      tap(scene.battle, 'openBoxBtn')
    },
    'the ghost seals it': (scene) => scene.battle.match.boxes.seal(scene.coffer(METAL), 3000, { skillId: SEALING }),
    'he tries again': ({ battle }) => tap(battle, 'openBoxBtn'),
    'a teammate is faster': async (scene) => {
      const { battle, mates } = scene
      // As long as the seal, which was set to 3000 two steps ago.
      await battle.wait(3000)
      // The third argument puts the teammate there, at a distance of 70. The player keeps his
      // place at the same coffer.
      await scene.stand(scene.coffer(METAL).pos, 70, mates[0])
      // The teammate needs a METAL key of his own before he can open it. The player's tap follows
      // 400 ms later, when the other one is already at work.
      battle.match.bags.add(mates[0], battle.match.bags.newItem(rowOf('item', KEY)!, METAL))
      battle.match.perform(mates[0], 'openBox', { boxId: scene.coffer(METAL).uid })
      await battle.wait(400)
      tap(battle, 'openBoxBtn')
    },
  },
  altar: {
    'beside an altar': async (scene) => {
      // One item for each of the two offerings below. The last visit to the altar brings its own
      // POTION.
      for (const id of [BANDAGE, TEA]) await give(scene.battle, id)
      await scene.stand(scene.element(ALTAR).pos)
    },
    'an offering': ({ battle }) => tap(battle, 'commOperationBtn'),
    'it brings a blessing': (scene) => offer(scene, 1),
    'another one, too soon': async (scene) => {
      await scene.battle.wait(6000)
      // Sets the wait by hand, so that the next two steps fit it: after 2000 ms of 5000 the altar
      // still needs 3000, and the second wait uses up just these.
      scene.element(ALTAR).readyTime = scene.battle.match.time + 5000
      tap(scene.battle, 'commOperationBtn')
    },
    'he waits': ({ battle }) => battle.wait(2000),
    'it is ready': ({ battle }) => battle.wait(3000),
    'it brings a curse': (scene) => offer(scene, 0),
    'coffers open faster': async (scene) => {
      await scene.battle.wait(6000)
      // A METAL key for the METAL coffer. He opens it with the effects of both offerings behind
      // him.
      await give(scene.battle, KEY, METAL)
      await scene.stand(scene.coffer(METAL).pos)
      await scene.battle.wait(400)
      tap(scene.battle, 'openBoxBtn')
    },
    'the altar once more': async (scene) => {
      await give(scene.battle, POTION)
      await scene.stand(scene.element(ALTAR).pos)
      // Zero lies in the past of the match, so this time he needn't wait for the altar.
      scene.element(ALTAR).readyTime = 0
      await scene.battle.wait(400)
      tap(scene.battle, 'commOperationBtn')
    },
    'he walks away': ({ battle }) => battle.place(OPEN_GROUND),
    'and comes back': async (scene) => {
      // He walked away with the offering unfinished. Back at the altar, he has to press the button
      // again.
      await scene.stand(scene.element(ALTAR).pos)
      await scene.battle.wait(400)
      tap(scene.battle, 'commOperationBtn')
    },
  },
  beginner: {
    'he has not run yet': ({ battle }) => battle.wait(15_000),
    'he taps the hint': ({ battle }) => tap(battle, 'runPromptUI/txt'),
    'he finds a bandage': findBandage,
    'and another one': async (scene) => {
      // Leaves time for what the first bandage has brought up on the screen, before the second one
      // is put down.
      await scene.battle.wait(8000)
      await findBandage(scene)
    },
    'he is hurt': async (scene) => {
      scene.hit(scene.battle.seat)
      await scene.battle.wait(4000)
    },
    'he uses it': ({ battle }) => tap(battle, 'itemIconBox0'),
    'he runs until he is tired': async (scene) => {
      const { battle, ghost } = scene
      await battle.wait(2000)
      // The second argument says who is placed: the ghost. The player starts his run from where he
      // is.
      await battle.place(OPEN_GROUND, ghost.userID)
      scene.touch('runBtn')
      // Six walks of 1500 ms, 9 seconds in all, with the run button held down throughout. As 0 and
      // Math.PI are opposite directions, he runs to and fro and stays in the same area.
      for (let i = 0; i < 3; i++) for (const direction of [0, Math.PI]) await battle.walk(direction, 1500)
    },
    'and stops': (scene) => {
      // Ends the touch on the run button that began in the step before. The wait is returned so
      // that the caller can await it.
      scene.lift()
      return scene.battle.wait(3000)
    },
    'beside a coffer, with its key': async (scene) => {
      await scene.battle.wait(2000)
      await give(scene.battle, KEY, METAL)
      await scene.stand(scene.coffer(METAL).pos)
    },
    'away from it': ({ battle }) => battle.place(OPEN_GROUND),
    'near a teammate who is down': (scene) => {
      scene.hit(scene.mates[0], 900)
      // The teammate has to be down before the player comes near, or there would be nobody to
      // rescue. The distance of 150 is kept by approach.
      return approach(scene)
    },
    'away from him': ({ battle }) => battle.place(OPEN_GROUND),
    'a moment later': ({ battle }) => battle.wait(3000),
    'near him again': approach,
  },
  doors: {
    'beside a door': (scene) => scene.stand(levelDoor(scene.battle).shape.middle, 50),
    'he opens it': ({ battle }) => tap(battle, 'OperationBtn'),
    'he closes it': async ({ battle }) => {
      await battle.wait(1500)
      tap(battle, 'OperationBtn')
    },
    'it sticks': async ({ battle }) => {
      await battle.wait(1500)
      // The refusal is set up before the tap, since it has to be there when the request to open
      // the door goes out.
      refuse(battle, BattleServerRoute.openDoor)
      tap(battle, 'OperationBtn')
    },
    'he bars it': async ({ battle }) => {
      // This scene has given him nothing else so far, so the latch is in the first box.
      await give(battle, LATCH)
      tap(battle, 'itemIconBox0')
      await battle.wait(3000)
    },
    'beside the wheel of the lamps': (scene) => scene.stand(scene.element(LAMP_WHEEL).pos),
    'he turns it': ({ battle }) => tap(battle, 'commOperationBtn'),
    'the lamps are out': (scene) => scene.battle.until(() => scene.element(LAMP_WHEEL).status === 0),
    'a teammate turns it, and so would he': async (scene) => {
      const { battle, mates } = scene
      const { uid, pos } = scene.element(LAMP_WHEEL)
      await scene.stand(pos, 70, mates[0])
      // The teammate takes the wheel first. The player's tap 400 ms later therefore meets a wheel
      // that is in use.
      battle.match.perform(mates[0], 'sceneHandle', { uid })
      await battle.wait(400)
      tap(battle, 'commOperationBtn')
    },
    'the teammate leaves it to him': async ({ battle, mates: [mate] }) => {
      // Cancelling the teammate's task frees the wheel, and the same tap as before can now
      // succeed.
      battle.match.tasks.cancel(mate.hero)
      await battle.wait(400)
      tap(battle, 'commOperationBtn')
    },
    'beside a box': (scene) => scene.stand(boxOf(scene).pos, 40),
    'a few steps away from it': (scene) => scene.stand(boxOf(scene).pos, 110),
    'straight on to a coffer': (scene) => scene.stand(scene.coffer(METAL).pos),
    'and back to the box, which he taps': async (scene) => {
      await scene.stand(boxOf(scene).pos, 40)
      await scene.battle.wait(400)
      // He taps the box itself here and not a button, so its place on the screen is needed. It is
      // asked for only after he has been moved and 400 ms have passed. The tap goes 10 above that
      // point.
      const { x, y } = CombatApi.creator.getEntity(boxOf(scene).uid)!.displayComp!.content.localToGlobal()
      scene.battle.client.ports.input.tap(x, y - 10)
    },
    'another box': async (scene) => {
      const { battle } = scene
      // Waits until the first box counts as opened, so that his work on it isn't broken off by
      // moving him.
      await battle.until(() => battle.seat.openings === 1)
      // boxOf takes the first box that holds something, this takes the last. They differ as long
      // as at least two do.
      await scene.stand(battle.match.boxes.all.filter(({ content }) => content).at(-1)!.pos, 40)
      await battle.wait(400)
      tap(battle, 'openBoxBtn')
    },
    'he walks through the grass': async ({ battle }) => {
      await battle.place(GRASS)
      // He keeps walking after this step. The next one moves him out of the grass while he is
      // still being steered, and only 'he stops' lets go.
      battle.steer(0)
    },
    'and out of it': ({ battle }) => battle.place(OPEN_GROUND),
    'he stops': ({ battle }) => battle.release(),
  },
  items: {
    'three items': async ({ battle }) => {
      // They fill the boxes 0, 1 and 2. The KEY that he takes next isn't counted with them: the
      // TEA after it is the fourth item, and only the INCENSE finds the bag full.
      for (const id of [BANDAGE, POTION, CRANE]) await give(battle, id)
    },
    'a key lies here': (scene) => scene.putDown(KEY, METAL),
    'he takes it': ({ battle }) => tap(battle, 'PickItemUI/nameTxt'),
    'a fourth lies here': (scene) => scene.putDown(TEA),
    'he picks it up': ({ battle }) => tap(battle, 'PickItemUI/nameTxt'),
    'a fifth lies here': (scene) => scene.putDown(INCENSE),
    'his bag is full': ({ battle }) => tap(battle, 'PickItemUI/nameTxt'),
    'he exchanges one for it': ({ battle }) => tap(battle, 'item0/btnOperation'),
    'he wants it back': ({ battle }) => tap(battle, 'PickItemUI/nameTxt'),
    'but thinks too long': ({ battle }) => battle.wait(3000),
    'he wants it again, but a teammate is faster': async ({ battle, mates: [{ userID }] }) => {
      const { match, seat } = battle
      // The teammate is brought within 30 of the player, so that he can reach what lies there.
      await battle.place({ x: seat.hero.pos.x + 30, y: seat.hero.pos.y }, userID)
      tap(battle, 'PickItemUI/nameTxt')
      await battle.wait(400)
      // He takes it 400 ms after the player's tap, while the player still has to choose what to
      // give for it. The item is looked up only now, so it is what lies on the ground at this
      // moment.
      match.act(userID, 'pickItem', { itemId: match.bags.onGround[0].item.uid })
    },
    'what he already has lies here': (scene) => scene.putDown(TEA),
    'he gives something for it': async ({ battle }) => {
      // The bag is still full, so the first tap leads to the choice, and the second gives away
      // what is in the first box.
      tap(battle, 'PickItemUI/nameTxt')
      await battle.wait(400)
      tap(battle, 'item0/btnOperation')
    },
    'he drinks the potion': async ({ battle }) => {
      // Right after an exchange, a tap is taken for a late one.
      await battle.wait(400)
      // Both exchanges concerned box 0, so the potion is still where the second of the three items
      // went.
      tap(battle, 'itemIconBox1')
    },
    'he drops one by the right button': ({ battle }) => tap(battle, 'itemIconBox2', RIGHT_BUTTON),
    'the switch for dropping': ({ battle }) => tap(battle, 'btnDrop'),
    'he drops one by it, and switches it off': async ({ battle }) => {
      // With the switch on, a tap on an item drops it. The switch is turned off only 400 ms later,
      // when that tap has done its work.
      tap(battle, 'itemIconBox3')
      await battle.wait(400)
      tap(battle, 'btnDrop')
    },
    'a finger rests on a firework': async (scene) => {
      await give(scene.battle, FIREWORK)
      // Drinking the potion has emptied box 1, so the firework is found there. The finger stays
      // down for the next two steps, which aim and throw.
      scene.touch('itemIconBox1')
      await scene.battle.wait(1000)
    },
    'it aims': (scene) => scene.push(0),
    'and throws': (scene) => scene.lift(),
    'the switch again, and a tap on its tip': async ({ battle }) => {
      tap(battle, 'btnDrop')
      await battle.wait(400)
      // This time the switch is ended by its tip and not by a second tap on the button.
      tap(battle, 'mouseRightDropTip')
    },
    'it goes off by itself': ({ battle }) => battle.wait(3000),
    'more lies here than the list can show': async (scene) => {
      // All five are laid down without a pause, so the list has to show them together.
      for (const id of [BANDAGE, POTION, TEA, FIREWORK, LATCH]) scene.putDown(id)
      await scene.battle.wait(400)
    },
    'he scrolls it': async (scene) => {
      scene.touch('PickItemUI/nameTxt')
      // Math.PI / 2 leads towards greater y, so this drags the list upwards. Because the finger
      // moves before it is lifted, the touch scrolls and doesn't pick up the item under it.
      scene.push(-Math.PI / 2)
      await scene.battle.wait(200)
      scene.lift()
    },
    'elsewhere lies a single one': async (scene) => {
      // He leaves the heap behind first. Otherwise the TEA would only be one more entry in the
      // long list.
      await scene.battle.place(OPEN_GROUND)
      await scene.battle.wait(600)
      scene.putDown(TEA)
    },
    'he throws his last firework': async (scene) => {
      await scene.battle.wait(15_000)
      scene.touch('itemIconBox1')
      await scene.battle.wait(200)
      scene.push(0)
      await scene.battle.wait(200)
      scene.lift()
    },
    'the switch for dropping once more': ({ battle }) => tap(battle, 'btnDrop'),
  },
  skill: {
    'he aims': async (scene) => {
      await scene.battle.place(OPEN_GROUND)
      // Begins a touch that is still held when the step ends. The next step takes it to the cancel
      // wheel, so the skill remains unused and can be tapped after that.
      scene.touch('skillIconBox')
      await scene.battle.wait(200)
      scene.push(0)
    },
    'he changes his mind': async (scene) => {
      scene.slideTo('comWheelCancel')
      await scene.battle.wait(200)
      scene.lift()
    },
    'he uses it': ({ battle }) => tap(battle, 'skillIconBox'),
    'it is ready again': ({ battle }) => battle.until(() => [...battle.hero.skillComp.skillDic.values()].every((skill) => !skill.isCd), 90_000),
    "the ghost's hand holds him": ({ battle }) => {
      // CHILLED is given twice, so the second one meets a hero who already has it.
      for (const status of [ROOTED, CHILLED, CHILLED]) battle.match.statuses.give(battle.seat.hero, status)
    },
    'what is that?': (scene) => scene.touch('BattleStatusComp'),
    'he is free again': async (scene) => {
      // The finger has rested on the status since the step before, and has to be lifted before he
      // can tap anything else.
      scene.lift()
      await scene.battle.wait(2000)
    },
    'he uses it a second time': ({ battle }) => tap(battle, 'skillIconBox'),
    'and is held once more': async ({ battle }) => {
      // The long wait keeps this hold apart from the second use of the skill and from the first
      // hold.
      await battle.wait(18_000)
      battle.match.statuses.give(battle.seat.hero, ROOTED)
    },
    'and what is this?': (scene) => scene.touch('BattleStatusComp'),
  },
  hunted: {
    'the ghost is far away': async ({ battle, ghost }) => {
      await battle.place(OPEN_GROUND)
      // The player stays on OPEN_GROUND, so these offsets are the distances to the ghost: 450
      // here, 150 in the next step.
      await battle.place({ x: OPEN_GROUND.x + 450, y: OPEN_GROUND.y }, ghost.userID)
    },
    'it is near': ({ battle, ghost }) => battle.place({ x: OPEN_GROUND.x + 150, y: OPEN_GROUND.y }, ghost.userID),
    'it hits': (scene) => scene.hit(scene.battle.seat),
    'and again': (scene) => scene.hit(scene.battle.seat),
    'a teammate comes to rescue': async ({ battle, mates: [mate] }) => {
      // The player lies where he fell, on OPEN_GROUND, so the rescuer is put on the same spot
      // before he begins.
      await battle.place(OPEN_GROUND, mate.userID)
      battle.match.act(mate.userID, 'rescue', { targetHeroUid: battle.seat.hero.uid, radian: 0 })
    },
    'and is done': ({ battle }) => battle.until(() => battle.hero.attributeComp.hp > 0),
    'a second fall': (scene) => scene.hit(scene.battle.seat, 900),
    'another one comes to rescue': async ({ battle, mates: [, mate] }) => {
      // The empty place in the pattern skips the first teammate, who did the rescue before.
      await battle.place(OPEN_GROUND, mate.userID)
      battle.match.act(mate.userID, 'rescue', { targetHeroUid: battle.seat.hero.uid, radian: 0 })
    },
    'and is done too': ({ battle }) => battle.until(() => battle.hero.attributeComp.hp > 0),
    'the third fall is the last': (scene) => scene.hit(scene.battle.seat, 900),
    'a moment later': ({ battle }) => battle.wait(4000),
    'he watches another one': ({ battle }) => {
      // Turns a point inside the switch, 200 across and 30 down from its corner, into one on the
      // screen, because the input takes only such points.
      const { x, y } = battle.window!.panel.watchTargetSwitch.localToGlobal(200, 30)
      battle.client.ports.input.tap(x, y)
    },
    'he wants to leave': ({ battle }) => tap(battle, 'btnExit2'),
    'he stays': ({ battle }) => battle.tester.tap('cancelBtn'),
  },
  teammates: {
    'one is hit': (scene) => scene.hit(scene.mates[0]),
    'he is down': (scene) => scene.hit(scene.mates[0]),
    'the player stands beside him': ({ battle, mates: [mate] }) => battle.place({ x: mate.hero.pos.x + 40, y: mate.hero.pos.y }),
    'he goes away': ({ battle }) => battle.walk(0, 1000),
    'and comes back': ({ battle, mates: [mate] }) => battle.place({ x: mate.hero.pos.x + 40, y: mate.hero.pos.y }),
    'the rescue is done': ({ battle, mates: [mate] }) => battle.until(() => mate.hero.attribs.hp > 0),
    'he is down again, beside the hidden player': async (scene) => {
      // He is hidden before the teammate falls, so that he is already unseen when the fall brings
      // up the rescue.
      scene.battle.match.statuses.give(scene.battle.seat.hero, UNSEEN)
      await scene.battle.wait(200)
      scene.hit(scene.mates[0], 900)
    },
    'who asks for the rescue while he still walks': async ({ battle }) => {
      // The order is the point here: he walks for three frames, taps while he is still steered,
      // and is let go only afterwards.
      battle.steer(Math.PI)
      await battle.frames(3)
      tap(battle, 'openBoxBtn')
      battle.release()
    },
    'another one is eliminated': ({ battle, mates, ghost }) => battle.match.life.eliminate(mates[1].hero, ghost),
    'the player is the last one': async ({ battle, mates, ghost }) => {
      await battle.wait(4000)
      // Goes through all teammates, also the one who has been out since the step before, so that
      // only the player is left.
      for (const { hero } of mates) battle.match.life.eliminate(hero, ghost)
    },
    'the escape door opens': ({ battle }) => battle.until(() => !!battle.match.elements.openEscapeDoor),
    'beside it': (scene) => scene.stand(scene.battle.match.elements.openEscapeDoor!.pos),
    'he opens it': ({ battle }) => tap(battle, 'commOperationBtn'),
  },
  talk: {
    'a teammate speaks': ({ battle, mates: [mate] }) =>
      battle.match.act(mate.userID, 'broadcastChannel', { channel: BattleChatChannel.Camp, desc: '这边有灯' }),
    'and marks a place': ({ battle, mates: [mate] }) => battle.match.act(mate.userID, 'broadcastMinimap', { index: 2, type: 1, x: 500, y: 500 }),
    'the chat': ({ battle }) => tap(battle, 'btnChat'),
    'its phrases for all': ({ battle }) => tap(battle, 'tabEntire'),
    'he says one of them': ({ battle }) => tap(battle, 'ChatQuickListItem'),
    'its stickers': async ({ battle }) => {
      // The tabs belong to the chat, so it gets 200 ms to open before one of them is tapped.
      tap(battle, 'btnChat')
      await battle.wait(200)
      tap(battle, 'tabSticker')
    },
    'its record': ({ battle }) => tap(battle, 'tabRecord'),
    'to warn of a danger': ({ battle }) => {
      tap(battle, 'btnChat')
      // This follows the chat button without a pause, unlike the tabs.
      tap(battle, 'btnDanger')
    },
    'he marks it': ({ battle }) => tap(battle, 'MapSelectPosUI/mapComp'),
    'and another one at once': ({ battle }) => tap(battle, 'MapSelectPosUI/mapComp'),
    'and closes the map': ({ battle }) => tap(battle, 'MapSelectPosUI/btnClose'),
    "the menu under a teammate's portrait": (scene) => scene.openMenu(1),
    'a guess of his element': ({ battle }) => battle.tester.tap('maskUI/btn3'),
    'he silences his team': async ({ battle }) => {
      tap(battle, 'btnChat')
      await battle.wait(200)
      tap(battle, 'tabCamp')
      // The same button silences the team and lets it speak again, so the later step repeats these
      // four lines. In between, the steps show both channels and a teammate who goes unheard.
      tap(battle, 'btnBlock')
    },
    'and has nothing to say to it': ({ battle }) => tap(battle, 'ChatQuickListItem'),
    'the others he still hears': ({ battle }) => tap(battle, 'tabEntire'),
    'and speaks to them': ({ battle }) => tap(battle, 'ChatQuickListItem'),
    'a teammate speaks, unheard': ({ battle, mates: [mate] }) =>
      battle.match.act(mate.userID, 'broadcastChannel', { channel: BattleChatChannel.Camp, desc: '听得到吗' }),
    'he wants to hear his team again': async ({ battle }) => {
      tap(battle, 'btnChat')
      await battle.wait(200)
      tap(battle, 'tabCamp')
      tap(battle, 'btnBlock')
    },
    'and does': ({ battle, mates: [mate] }) => battle.match.act(mate.userID, 'broadcastChannel', { channel: BattleChatChannel.Camp, desc: '现在呢' }),
    'a guess about another teammate': async (scene) => {
      // The number chooses the portrait: 1 was the teammate guessed at before, 2 is another one.
      scene.openMenu(2)
      await scene.battle.tester.tap('maskUI/btn1')
    },
    'and a better one about the first': async (scene) => {
      await scene.battle.wait(400)
      // Back to the first portrait, where a guess was already made with btn3. This one replaces
      // it.
      scene.openMenu(1)
      await scene.battle.tester.tap('maskUI/btn2')
    },
    'a note on the map, this time': ({ battle }) => tap(battle, 'btnNote'),
    'he sets it': ({ battle }) => tap(battle, 'MapSelectPosUI/mapComp'),
    'whom he could hear': async ({ battle }) => {
      // The map is still open from the note before, so it is closed before the radio button is
      // tapped.
      tap(battle, 'MapSelectPosUI/btnClose')
      await battle.wait(400)
      tap(battle, 'radioBtn')
    },
    // 'his team again' taps the same path. Which choice it hits therefore depends on what the list
    // shows at that moment.
    nobody: ({ battle }) => tap(battle, 'radioList/MicroRadioOption'),
    'whom he could hear now': ({ battle }) => tap(battle, 'radioBtn'),
    'his team again': ({ battle }) => tap(battle, 'radioList/MicroRadioOption'),
    'a teammate calls who is down': async (scene) => {
      await scene.battle.wait(3000)
      // He falls first, so the call comes from somebody who is down.
      scene.hit(scene.mates[0], 900)
      await scene.battle.wait(400)
      callTogether(scene, scene.mates[0])
      // Until the button isn't under the portraits any more.
      await scene.battle.wait(4000)
    },
    'he answers': ({ battle }) => tap(battle, 'btnReply'),
    'later two others call': async (scene) => {
      await scene.battle.wait(9000)
      // mates[1] and mates[2], without the one who called before. Both call at once, so two calls
      // have to be shown together.
      for (const mate of scene.mates.slice(1, 3)) callTogether(scene, mate)
      await scene.battle.wait(1500)
    },
    'somebody speaks who is out': async ({ battle, mates, ghost }) => {
      const { match } = battle
      // Has to come after the calls above, because mates[1] was one of the callers. He is out
      // before he speaks, and the record is opened last, so that it holds his words.
      match.life.eliminate(mates[1].hero, ghost)
      await battle.wait(400)
      match.act(mates[1].userID, 'broadcastChannel', { channel: BattleChatChannel.Camp, desc: '加油' })
      await battle.wait(400)
      tap(battle, 'btnChat')
      await battle.wait(200)
      tap(battle, 'tabRecord')
    },
  },
  settings: {
    'the settings': ({ battle }) => tap(battle, 'settingBtn'),
    'every switch': async ({ battle }) => {
      // One after the other, not all at once: each tap is awaited before the next switch is
      // touched.
      for (const name of SWITCHES) await battle.tester.tap(name)
    },
    'opened again': async ({ battle }) => {
      // Closes the settings and opens them again, which shows whether the choices were kept.
      battle.client.ports.input.tap(4, 4)
      await battle.wait(600)
      tap(battle, 'settingBtn')
    },
    'and back': async ({ battle }) => {
      // The copy is needed because reverse changes the array it is called on. A choice among
      // several is undone by its usual one, so btnOp1 leads to btnOp2. A plain switch such as
      // btnMute isn't in USUAL and is simply tapped again.
      for (const name of [...SWITCHES].reverse()) await battle.tester.tap(USUAL[name] ?? name)
    },
    closed: ({ battle }) => battle.client.ports.input.tap(4, 4),
    'he wants to give up a minute later': async ({ battle }) => {
      // No minute passes here. unlockExit is called in its place, and before btnExit is tapped.
      unlockExit()
      for (const name of ['settingBtn', 'btnExit']) await battle.tester.tap(name)
    },
    'he plays on': ({ battle }) => battle.tester.tap('cancelBtn'),
    'what he knows after a fall of a teammate': learnByFall(({ mates: [mate] }) => mate),
    'and after his own': learnByFall(({ battle }) => battle.seat),
  },
  reconnect: {
    'a battle in full swing': async (scene) => {
      const { battle, mates, ghost } = scene
      // Gives the battle something of every kind to restore: items, an opened stage, a teammate
      // who is down, one who is out, and a wound of his own. The potion is later tapped in box 0
      // although the key came first, as a key takes up none of these boxes.
      await give(battle, KEY, WOOD)
      await give(battle, POTION)
      await openStage(battle, mates[2], METAL)
      scene.hit(mates[0], 900)
      scene.hit(battle.seat)
      battle.match.life.eliminate(mates[1].hero, ghost)
      // Lets all of that be shown before the connection is lost, so the record has a picture to
      // compare with the one afterwards.
      await battle.wait(8000)
    },
    'after a lost connection': async ({ battle }) => {
      await battle.reconnect()
      await battle.wait(2000)
    },
    'after a new start of the client': ({ battle }) => battle.joinAnew(),
    'he drinks his potion': ({ battle }) => tap(battle, 'itemIconBox0'),
    'and loses the connection once more': async ({ battle }) => {
      // This time it is the client started anew that loses the connection, after the potion has
      // changed his bag.
      await battle.reconnect()
      await battle.wait(2000)
    },
    'at the coffer that was opened without him': (scene) => scene.stand(scene.coffer(METAL).pos),
  },
}

// Every entry is played as a battle of its own and compared with its record. Only 'beginner' gets
// options, the others take the defaults of playScene. Its third argument is true for 'coffers'
// alone, as it is for 'ghost skills' among the scenes of the ghost.
it.each(Object.entries(SCENES))('%s', async (name, steps) => {
  await expect(await playScene(name === 'beginner' ? { isBeginner: true, mode: GameModeID.match5v1 } : {}, steps, name === 'coffers')).toMatchFileSnapshot(
    `records/${name}.txt`,
  )
})
