import { sample } from '../sample'

const APPLIES_STATUSES = 3002

const giving = (id: number, clientEffectId: number) => ({ id, clientEffectId, applyScript: APPLIES_STATUSES, selectScript: 1, applyArg: { statuses: [id] } })

/** Each has the id of its skill. */
export default sample(
  'skill_item_effect',
  [giving(1011, 1011), { id: 1021, clientEffectId: 1021 }, giving(1031, 0), giving(1041, 1041), giving(1051, 0), giving(2011, 2011)],
  { skill: (row) => [row.id], effect: (row) => [row.clientEffectId], status: (row) => row.applyArg?.statuses ?? [] },
)
