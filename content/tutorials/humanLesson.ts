/** Walking, running, a key, a coffer, a rescue and an item: one at a time, each a chapter at which a new login can go on. */

import { EntityType } from '#battle/define/EntityType'
import type { Vec2 } from '#platform/util/geometry'
import { humanLesson as cast, Skill, Status, tile } from './cast'
import type { Say, Steps } from './steps'
import {
  at,
  autoDo,
  checkpoint,
  comingTo,
  handOn,
  holding,
  letGo,
  page,
  pause,
  pointingAt,
  put,
  STICK_HAND,
  script,
  showing,
  step,
  waitFor,
  walkTo,
} from './steps'

const { me, mate, ghost, keyBox, coffer, itemBox, key, torch } = cast
type Box = typeof keyBox

const BOXES: [Box, EntityType][] = [
  [keyBox, EntityType.KeyBox],
  [coffer, EntityType.CofferBox],
  [itemBox, EntityType.ItemBox],
]
const MARKS = { walk: tile(19, 24), run: tile(30, 24) }
const AMBUSH = { mate: tile(46, 34), lair: tile(48, 42), strike: tile(46.5, 35.5) }
const AFTER_RESCUE = 390
const COFFER_IS_FULL = { boxList: [{ boxId: coffer.boxId, openedCount: 3 }] }
/** Squared distance, greater than that from which a box can be opened. */
const IN_SIGHT = 200 ** 2

/** `pos`: where the player stands if he comes back at this chapter. `box`: the only box that can be used, so that nothing is opened out of turn. */
function chapter(pos: Vec2, box?: Box, progress?: object): Steps {
  const only = ([one, type]: [Box, EntityType]) => step('GUIDE_DO_COLLISION', { type, guideId: one.guideUid, ...(one !== box && { disenable: 1 }) })
  return [checkpoint({ heroList: [{ uid: me.heroUid, pos }], ...progress }), waitFor('BATTLE_ALL_START'), BOXES.map(only)]
}

function opening({ boxId, pos }: Box): Steps {
  const approach = comingTo(pos, IN_SIGHT, { x: pos.x, y: pos.y - 40 })
  return pointingAt(boxId, showing(handOn('HumanControlUI-openBoxBtn', { posX: 78, posY: 30 }), approach, autoDo('openBox'), waitFor('GUIDE_STEP_FINISH')))
}

function picking({ uid }: typeof key): Steps {
  const hand = { name: 'HandCom', parent: 'PickItemUI', posX: 212, posY: 32 }
  return pointingAt(uid, showing(hand, autoDo('pickItem', { uid }), waitFor('GUIDE_STEP_FINISH')))
}

const ambush: Steps = [
  put(mate, AMBUSH.mate),
  put(ghost, AMBUSH.lair),
  step('GUIDE_MOVE_TO_POINT', { guideUid: ghost.guideUid, ...at(AMBUSH.strike) }),
  waitFor('GUIDE_ROLE_MOVE_POINT', { guideUid: ghost.guideUid }),
  step('GUIDE_ROLE_ATTACK', { guideUid: ghost.guideUid, skillId: Skill.attack }),
  pause(1500),
  step('GUIDE_MOVE_TO_POINT', { guideUid: ghost.guideUid, ...at(AMBUSH.lair), guideHide: 1 }),
  pause(1500),
]

/** `sayBelow` keeps clear of what happens above the player. `pages`: the screens that sum up coffers and rescues. */
export function humanLesson({ say, sayBelow }: { say: Say; sayBelow: Say }, pages: { coffers: string; rescues: string }): Record<number, Steps> {
  return {
    100: [chapter(cast.start), say(['拖动左下角的摇杆，走到光圈里', '拖动摇杆或按 W A S D，走到光圈里'], showing(STICK_HAND, walkTo(MARKS.walk)))],
    150: [
      chapter(MARKS.walk),
      say(['一边走一边按住奔跑键，跑到下一个光圈', '一边走一边按住空格键，跑到下一个光圈'], showing(handOn('HumanControlUI-runBtn'), walkTo(MARKS.run))),
    ],
    200: [
      chapter(MARKS.run, keyBox),
      sayBelow('跟着箭头走到钥匙箱旁，停下来点「搜索」', opening(keyBox)),
      sayBelow('找到了一把木钥匙，点一下把它捡起来', picking(key)),
    ],
    260: [
      chapter(tile(36, 25), coffer, { userList: [{ guideUid: me.guideUid, keyList: [key, null] }] }),
      showing({ name: 'getItem', centerX: 1, posY: 460, delayTime: 2000 }, say('木钥匙能开木玄关。走过去，停下来点「开启」', opening(coffer))),
      say('开满了！', pause(3000)),
      holding(page(pages.coffers)),
    ],
    320: [
      chapter(tile(42, 33.5), undefined, COFFER_IS_FULL),
      sayBelow('嘘，审判者来了……', holding(ambush)),
      script(me, 'role_2010', { tragetUid: mate.guideUid, time: 300, statusId: Status.held }),
      autoDo('moveToPoint', { guideUid: me.guideUid, ...at(tile(45, 33)) }),
      sayBelow('队友倒地了！走到她身边停下，就能救她', pointingAt(mate, waitFor('GUIDE_STATRT_RESCUR', { id: AFTER_RESCUE }))),
      sayBelow('正在救人，守在她身边不要动', waitFor('GUIDE_RESCURE_SUCCESS')),
    ],
    [AFTER_RESCUE]: [letGo, sayBelow('救起来了，谢谢你！', pause(2000)), holding(page(pages.rescues))],
    400: [
      chapter(tile(45, 33), itemBox, COFFER_IS_FULL),
      // A tutorial that plays itself can't use an item, so it ends the game here.
      autoDo('gameOver'),
      sayBelow('道具箱里有防身的东西，去搜索一下', opening(itemBox)),
      sayBelow('是一盏聚光灯，点一下把它捡起来', picking(torch)),
      put(ghost, tile(49, 30.5)),
      sayBelow(
        '审判者来了！按下聚光灯，马上拖动瞄准，再松手',
        pointingAt(ghost, showing(handOn('HumanControlUI-item0'), waitFor('GUIDE_HIT_BY_ATTACK', { guideId: ghost.guideUid }))),
      ),
      sayBelow('他什么也看不见了，这就是脱身的机会', pause(3000)),
    ],
    600: [chapter(tile(46, 28), undefined, COFFER_IS_FULL)],
  }
}
