/** Table rows that only a test has. */
import type { BaseConfig } from '#tables/BaseConfig'
import type { EffectTypeData } from '#tables/readers/EffectConfig'
import { EffectConfig } from '#tables/readers/EffectConfig'
import type { StatusTypeData } from '#tables/readers/StatusConfig'
import { StatusConfig } from '#tables/readers/StatusConfig'

const GLOW = 111
const ROOTED = 2011

let lastId = 800_000

/** A row like a sample one, under a new id. */
export function rowLike<Row extends object>(config: BaseConfig<Row>, modelId: number, changes: object): number {
  const model = config.getTypeData(modelId)!
  const id = ++lastId
  Object.assign(config.dic, { [id]: Object.assign(Object.create(model), { id, ...changes }) })
  return id
}

export const effectRow = (changes: object) => rowLike<EffectTypeData>(EffectConfig.inst, GLOW, { synId: 0, nextId: 0, scripts: null, misc: null, ...changes })
export const statusRow = (changes: object) => rowLike<StatusTypeData>(StatusConfig.inst, ROOTED, { startEffect: 0, clientScriptList: null, ...changes })
