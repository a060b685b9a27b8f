/** Walking, a hunt, the order of the elements, two skills, and a second hunt that puts them together. */
import type { Vec2 } from '#platform/util/geometry'
import type { Actor } from './cast'
import { ghostLesson as cast, Skill, tile } from './cast'
import type { Say, Steps } from './steps'
import { at, autoDo, checkpoint, handOn, holding, page, pause, pointingAt, put, STICK_HAND, script, send, showing, step, waitFor, walkTo } from './steps'

const { me, metal, wood, coffer } = cast
const SKILLS: number[] = [Skill.stealth, Skill.dash, Skill.blink]
const MARK = tile(33, 24)
const FIRST_KILL = tile(44, 24)
const AT_COFFER = tile(42, 34)
/** Squared. */
const [FRIGHT, REACH] = [220 ** 2, 110 ** 2]

/** `pos`: where the ghost stands if the player comes back at this chapter. `out`: who is eliminated by then. `known`: skills that he was shown. */
function chapter(pos: Vec2, out: Actor[] = [], known: number[] = []): Steps {
  const heroList = [{ uid: me.heroUid, pos }, ...out.map(({ heroUid }) => ({ uid: heroUid, isOver: 1, attribs: { hp: 0 } }))]
  return [
    checkpoint({ heroList, userList: out.map(({ guideUid }) => ({ guideUid, isOver: 1 })) }),
    waitFor('BATTLE_ALL_START'),
    send('GUIDE_SET_SKILL_FORBID', { guideId: me.guideUid, list: SKILLS, add: 1 }),
    send('GUIDE_SET_SKILL_FORBID', { guideId: me.guideUid, list: known, add: 0 }),
  ]
}

/** `prey` is hit. The hand is shown while he is within reach. */
function striking(prey: Actor, spot: Vec2, flees = false): Steps {
  const hand = handOn('ghostControlUI-attackComp')
  const fleeing = flees && { moveDistance: FRIGHT, pointArg: { guideUid: prey.guideUid, ...at(spot), floor: 1 } }
  return [
    script(prey, 'role_2016', { attackDistance: REACH, hand_ui: hand, moveDistance: 0, ...fleeing }),
    autoDo('moveToPoint', { guideUid: me.guideUid, posX: spot.x - 60, posY: spot.y }),
    [5000, 7500, 10_000].map((time) => autoDo('cast', { skillId: Skill.attack, radian: 0, time })),
    pointingAt(prey, waitFor('GUIDE_PLAYER_INFLOOR')),
    step('REMOVE_GUI', { name: hand.name }),
    // Waits for the end of the script, which removes its hand, and would remove the next one too.
    pause(1200),
  ]
}

function judging(prey: Actor): Steps {
  const kill = { skillId: Skill.kill, clientData: { targetHeroUid: prey.heroUid } }
  const waiting = [script(prey, 'role_2017', { killDistance: REACH }), autoDo('cast', kill), waitFor('GUIDE_PLAYER_OVER')]
  return pointingAt(prey, showing(handOn('ghostControlUI-killBtn', { posX: 64, posY: 24 }), waiting))
}

function casting(skillId: number): Steps {
  const hand = handOn(`ghostControlUI-skillItem${SKILLS.indexOf(skillId)}`)
  return showing(hand, autoDo('cast', { skillId, radian: Math.PI }), waitFor('GUIDE_ATTACK_COMPLETE', { skillId }))
}

const openingCoffer = send('GUIDE_FLASH_COFFER', {
  guideId: wood.guideUid,
  coffer: [{ color: coffer.color, hxpos: AT_COFFER.x, hypos: AT_COFFER.y, gxpos: AT_COFFER.x, gypos: AT_COFFER.y }],
  script: { name: 'role_2001', param: { openTime: 8000, idleTime: 1000 } },
})

/** `pages`: the screens about the order of the elements and about stalking, and one about coffers if the tutorial has it. */
export function ghostLesson(
  { say, sayAbove }: Record<'say' | 'sayAbove', Say>,
  pages: { order: string; stalking: string; coffers?: string },
): Record<number, Steps> {
  return {
    100: [chapter(cast.start), say(['拖动左下角的摇杆，飘到光圈里', '拖动摇杆或按 W A S D，飘到光圈里'], showing(STICK_HAND, walkTo(MARK)))],
    150: [
      chapter(MARK),
      put(metal, tile(40, 24)),
      say('追上前面的五行者，面朝她攻击，两下就能击倒', striking(metal, FIRST_KILL, true)),
      holding(page(pages.order)),
      say('她是「金」，排在第一个。靠近她，点「处决」', judging(metal)),
      say('淘汰了一个，下一个轮到「木」', pause(2500)),
    ],
    250: [
      chapter(FIRST_KILL, [metal], [Skill.dash]),
      say('追不上的时候，点「冲撞」向前猛冲', casting(Skill.dash)),
      say('按住技能拖动，还能选择方向', pause(2500)),
    ],
    300: [
      chapter(FIRST_KILL, [metal], [Skill.dash, Skill.stealth]),
      holding(page(pages.stalking), pages.coffers ? page(pages.coffers) : []),
      say('有人在开玄关。先点「潜行」，隐去身形', casting(Skill.stealth)),
      openingCoffer,
      sayAbove('跟着箭头悄悄靠近，面朝她攻击', striking(wood, AT_COFFER)),
      say('她是「木」，轮到她了。点「处决」', judging(wood)),
      say('玄关守住了！', pause(2500)),
    ],
    500: [chapter(AT_COFFER, [metal, wood]), step('REMOVE_GUI', { name: 'ghostSkinComp' })],
  }
}
