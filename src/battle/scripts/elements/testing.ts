import type { ScriptCases } from '#battle/scripts/testing'

export const cases: ScriptCases = {
  sceneElement_1001: { param: {}, on: { element: 31 } },
}
