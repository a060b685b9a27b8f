/** What the training gym says and shows of the battle's skills, statuses, items and effects. */
import { SkillType } from '#common/define/Enums'
import { rowsOfKits } from './battle/kits'

type Named = { id?: number; name?: string }

/** The lines of the commentary. `cell` adds each of them here. */
const lines: { id: number; desc: string }[] = []

/** A cell of the commentary: one of its texts is chosen at random. */
function cell(...texts: string[]): { word: number[] } {
  return { word: texts.map((desc) => lines.push({ id: lines.length + 1, desc })) }
}

export const commonTips = {
  id: 1,
  attack: cell('一袖打中了', '追上并打中了'),
  rescue: cell('正在扶起'),
  rescueFinish: cell('救起了'),
  revive: cell('的灯重新亮了'),
  judge1: cell('拿下头功，五行属%s者出局'),
  judge2: cell('再下一城，五行属%s者出局'),
  judge3: cell('势不可挡，五行属%s者出局'),
  judge4: cell('胜利在望，五行属%s者出局'),
  judge5: cell('大获全胜，五行属%s者出局'),
  openCoffer1: cell('开启了一层玄关'),
  openCoffer2: cell('第二次开启玄关，手很稳'),
  openCoffer3: cell('第三次开启玄关，无人能挡'),
  openCoffer4: cell('第四次开启玄关'),
  openCoffer5: cell('第五次开启玄关'),
}

export const specialStates = [
  { id: 1, effectId: 1051, weight: 2, desc: '护身中' },
  { id: 2, effectId: 1031, weight: 1, desc: '疾行中' },
]

const used = (rows: readonly Named[]) => Object.fromEntries(rows.map(({ id, name }) => [id, { tipsInGymWhenUsed: cell(`使用了${name}`) }]))

/** These lines have no prefix, because their first placeholder is the caster. */
const hit = {
  effectInGymWhenHitTarget: 'Burst',
  tipsInGymWhenHitTarget: { base: cell('%s的%s命中了对手'), targetSpStateIdArr: specialStates.map(({ id }) => id), spTarget: cell('%s的%s命中了%s的对手') },
}
const held = (name: string) => ({ effectInGym: 'Bound', tipsInGymWhenAdd: cell(`施加了${name}`), tipsInGymWhenRemove: cell(`挣脱了${name}`) })

/** The gym's fields, by table and row id. */
const FIELDS: Record<string, Record<number, object>> = {
  skill: used(rowsOfKits('skill').filter(({ skillType }) => String(skillType) === SkillType.DRIVING_SKILL)),
  item: used(rowsOfKits('item')),
  status: { 2011: held('定身'), 2013: held('缠身'), 302201: held('冻结'), 805: held('眩晕'), 1051: { effectInGym: 'Shield' } },
  effect: { 2011: { effectInGym: 'Hand' }, 2013: { effectInGym: 'Web' } },
  skill_item_effect: { 2011: hit, 2013: hit },
}

export const commentaryLines: readonly (typeof lines)[number][] = lines

/** Adds the gym's fields to the rows. */
export function inGym<Row extends Named>(table: keyof typeof FIELDS, rows: readonly Row[]): Row[] {
  return rows.map((row) => ({ ...row, ...FIELDS[table][row.id ?? 0] }))
}
