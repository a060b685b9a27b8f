import type { Id } from '#battle/define/snapshot'
import { anyOf } from '#common/ArrayUtil'
import { passedTime } from '#common/BattleTime'
import { StringUtil } from '#common/StringUtil'
import type { Hero } from '#modules/TrainingGym/gameLogic/Hero'
import { TrainingEventType } from '#modules/TrainingGym/gameLogic/TrainingEvent'
import { sendGymNote } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import { listOf } from '#tables/listOf'
import { GymBrocastText } from '#tables/readers/GymBrocastText'
import { GymCommTips } from '#tables/readers/GymCommTips'
import { GymSpState } from '#tables/readers/GymSpState'

/** A commentary cell of the tables: for each kind of line the rows from which one is picked at random. */
type Cell = Partial<Record<TrainingEventType, number[]>>
type Heroes = readonly (Id | undefined)[]

export interface Wording {
  prefix?: string
  args?: readonly string[]
  suffix?: string
}

const PLACEHOLDER = '%s'

/** Humans are called by the number of their seat. */
export function getHeroTitle(hero: Hero | undefined): string {
  return hero?.isHuman ? `${hero.index}号` : (hero?.heroName ?? '')
}

export function getHeroFiveProp(hero: Hero): string {
  return hero.isHuman ? StringUtil.fiveElementToTitle(hero.fiveElements) : ''
}

export function getCofferBoxName(color: number): string {
  return `${StringUtil.fiveElementToTitle(color)}玄关`
}

export function rescueFiveInfo(rescuer: Hero | undefined, rescued: Hero | undefined): string {
  return rescuer && rescued && rescuer !== rescued ? ',无相生相克' : ''
}

export function sendTrainingEvent(evtStr: string, affectHeroIdArr: Heroes = [], type = TrainingEventType.WORD): void {
  sendGymNote('TRAINING_EVENT', { type, evtStr, timeStr: StringUtil.formatTimeStrFromSec(passedTime() / 1000), affectHeroIdArr })
}

/** The opening line is shown in the column of the time. */
export function startTrainingMsg(): void {
  sendGymNote('TRAINING_EVENT', { type: TrainingEventType.WORD, evtStr: '', timeStr: '精彩对抗,即将开始...', affectHeroIdArr: [] })
}

/** Makes one line for each kind that the cell contains. */
export function handleTrainingBrocast(cell: unknown, { prefix = '', args = [], suffix = '' }: Wording, heroes: Heroes): void {
  for (const type of Object.values(TrainingEventType)) {
    const ids = (cell as Cell | null | undefined)?.[type]
    const id = anyOf(ids ?? [])
    const row = id === undefined ? null : GymBrocastText.inst.getTypeData(id, false)
    if (row) sendTrainingEvent(formatTrainingBrocastContent(PLACEHOLDER + row.desc + PLACEHOLDER, [prefix, ...args, suffix]), heroes, type)
  }
}

/** Arguments without a placeholder are dropped, and so are placeholders without an argument. */
export function formatTrainingBrocastContent(template: string, args: readonly string[]): string {
  let next = 0
  return template.replaceAll(PLACEHOLDER, () => args[next++] ?? '')
}

/** A cell of the common table: "attack", "judge3". */
export function commonCell(name: string): unknown {
  return Reflect.get(GymCommTips.inst.getTypeData(1, false) ?? {}, name)
}

/** The description of the hero's state with the greatest weight, among these states. */
export function findSpecialStatus({ statusList }: Hero, stateIds: readonly number[] | undefined): string | undefined {
  const states = listOf(stateIds).flatMap((id) => GymSpState.inst.getTypeData(id, false) ?? [])
  return states.filter(({ effectId }) => statusList.has(String(effectId))).sort((a, b) => b.weight - a.weight)[0]?.desc
}
