import type { ScriptCases } from '#battle/scripts/testing'

export const cases: ScriptCases = {
  comm_1001: { leaves: 'until comm_1002' },
  comm_1006: { leaves: 'until comm_1005' },
  comm_1012: { leaves: 'until comm_1011' },
}
