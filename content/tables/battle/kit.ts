/**
 * A kit holds the rows of several tables that belong together: all that a role, an item or a thing on the map needs.
 * An owner N has the rows N and 10N + 1 to 10N + 9 in each of them.
 */
import { EffectKind, EffectTargets, StatusProp } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { FxColour } from '#content/skeletons/fx'
import { drawn } from '#content/skeletons/fx'
import type { TableRow } from '#tables/tableColumns'

export type Skill = Partial<TableRow<'skill'>> & { id: number }
export type SkillItemEffect = Partial<TableRow<'skill_item_effect'>>
export type Status = Partial<TableRow<'status'>>
export type Effect = Partial<TableRow<'effect'>>

export interface Kit {
  skill?: Skill[]
  item?: Partial<TableRow<'item'>>[]
  skill_item_effect?: SkillItemEffect[]
  status?: Status[]
  effect?: Effect[]
}

/** Its effects are loaded with that role or item, also those that only a script's parameters name. */
export const ownedBy = (effectOwner: { roleId: number } | { itemId: number }, kit: Kit): Kit => ({
  ...kit,
  effect: kit.effect?.map((row) => ({ ...row, effectOwner })),
})

export const script = (name: string, param?: object) => (param ? { name, param } : { name })

/** Most scripts compare distances squared. */
export const squared = (distance: number) => distance * distance

/** The kinds of progress bars, by their page. */
export const ProgressBar = { superKey: 1, healing: 2, hiding: 3, trap: 4, casting: 5, generator: 6, escape: 8, candle: 12, coffin: 13 }

// --- skills

/** Rows of the table "roleAction" that skills, items and statuses play. */
export const Action = { none: 0, work: 8, cast: 12, gather: 13, struggle: 14, attack: 24, recoil: 25, kill: 26, ghostCast: 27, ghostGather: 28, aim: 10_501 }

export const values = (...bases: number[]) => bases.map((base) => ({ base }))
export const acts = (action_id: number) => script('Skill_Comm_1001', { action_id })
export const shows = (effect_id: number) => script('Skill_Comm_1002', { effect_id })
export const shakes = (range: number) => script('comm_1010', { range, duration: 0.3 })

export const active = (id: number, name: string, icon: string, seconds: number) => ({
  id,
  name,
  icon,
  skillType: TypeDefine.SKILL_TYPE_ACTIVE,
  CD: 1000 * seconds,
})

/** A passive skill. It gives its holder the lasting status with the same id. */
export const passive = (id: number, name: string, icon: string) => ({ id, name, icon, skillType: TypeDefine.SKILL_TYPE_DEACTIVE, CD: 0, effects: [id] })

/** The table's column holds twice the range. */
export const reaching = (range: number) => ({ distance: 2 * range })
export const byArrow = (range: number) => ({ ...reaching(range), misc: { needJoystick: 1, skillArrowName: 'arrow' } })
export const byCircle = (range: number, radius: number) => ({
  ...reaching(range),
  misc: { needJoystick: 1, skillArrowAreaName: 'circle', skillArrowAreaSmallRad: radius },
})

/** Parameters for scripts that aim at the nearest standing enemy. */
export const atEnemies = (distance: number) => ({ selfCamp: 0, distance, hp: 100_000 })

// --- what the server does: each row of "skill_item_effect" says whom it affects and what happens

export const self = { selectScript: EffectTargets.Caster }
export const fan = (radius: number, angle: number, more = {}) => ({ selectScript: EffectTargets.Fan, effectArg: { radius, angle, ...more } })
/** Everybody around, but for those behind walls. */
export const circle = (radius: number, more = {}) => ({ selectScript: EffectTargets.Circle, effectArg: { radius, ...more } })
/** Wherever they are. */
export const nearest = (max: number) => ({ selectScript: EffectTargets.Everywhere, effectArg: { max } })

const action = (applyScript: EffectKind, applyArg: object) => ({ applyScript, applyArg })

export const damage = (amount: number) => action(EffectKind.Damage, { damage: amount })
export const give = (...statuses: number[]) => action(EffectKind.GiveStatuses, { statuses })
export const heal = (amounts: { hp?: number; power?: number }) => action(EffectKind.Heal, amounts)
export const clear = (...statuses: number[]) => action(EffectKind.ClearStatuses, { statuses })
export const place = (thing: { life: number; radius: number; speed?: number; once?: 1; handleTime?: number }) =>
  action(EffectKind.Place, { who: 'enemy', ...thing })
export const blink = (distance: number) => action(EffectKind.Move, { distance })
export const dash = (distance: number) => action(EffectKind.Move, { distance, speed: 1000, statusId: 105_001 })
export const reveal = (time: number) => action(EffectKind.Reveal, { time })
export const seal = (count: number, time: number) => action(EffectKind.Seal, { count, time })
export const lockDoor = (time: number) => action(EffectKind.LockDoor, { time })
export const summon = (time: number) => action(EffectKind.Summon, { time })
export const peek = (radius: number, time: number) => action(EffectKind.Peek, { radius, time })

export const givesSelf = (id: number): SkillItemEffect => ({ id, ...self, ...give(id) })

/** A shot that flies as the effect `id`. Whoever is hit gets the row 10 `id` + 1 and shows the effect 10 `id` + 2. */
export function shot(id: number, range: number, speed: number, onHit: SkillItemEffect): SkillItemEffect[] {
  const flight = place({ life: Math.round((1000 * range) / speed), radius: 36, speed, once: 1 })
  const crash = script('effectItem_1001', { effect_id: 10 * id + 2, remove: 1, isUser: 1 })
  return [
    { id, ...flight, clientEffectId: id, applyEffects: [10 * id + 1], carshScriptList: [crash] },
    { id: 10 * id + 1, ...onHit },
  ]
}

// --- statuses

export const faster = (walk: number, run: number) => [
  [StatusProp.MoveSpeed, walk],
  [StatusProp.RunSpeed, run],
]

/** A status that is shown in the status bar. An `icon` is a meaning of `ui/kit/icons.ts`; "{0}" is replaced by the seconds left. */
export const timed = (id: number, name: string, icon: string, seconds: number, desc: string) => ({
  id,
  name,
  icon,
  desc,
  keepTime: 1000 * seconds,
  showArea: 1,
})

/** The scripts of a status that holds its bearer in place. */
export const struggling = [script('status_1005', { action_id: Action.struggle }), script('status_1003', { action_id: Action.none })]

// --- the position of effects

const UPRIGHT = { follow_angle: 0 }

/** The effect follows its source at that height above the feet, and doesn't turn with it. */
export const following = (offsetY = 0, misc = {}) => ({ posType: 1, param: { offsetY }, misc: { ...UPRIGHT, ...misc } })
export const atFeet = following()
export const onBody = following(50)
/** Above even the highest hats. */
export const overHead = following(154)
/** For effects that a script fades: they don't take over their source's alpha. */
export const fading = following(0, { follow_alpha: 0 })
/** The effect follows its source and points in the direction that it faces. */
export const facing = { posType: 1, param: { offsetY: 30 } }
/** The effect stays where it was made. Only players who can see that place see it. */
export const staying = (offsetY = 0) => ({ viewRadius: 30, param: { offsetY } })

/** Values of `showType`. */
export const SeenBy = { owner: 1, ghost: 2, humans: 3, side: 4 }

export const onEveryMap = { preloadMapList: [0] }

/** The effect of a `shot`. */
export const flying = (id: number, speed: number) => ({
  viewRadius: 30,
  scripts: [script('effect_1002', { speed, obstacle: 1, obstacleEffectId: 10 * id + 3 })],
})

/** An arrow around its owner's feet, which a script turns and fades. */
export const pointer = (colour: FxColour) => ({ ...drawn(`pointer_${colour}`, 'idle'), ...fading, topside: 8, shaderName: 'noAdd', showType: SeenBy.owner })
