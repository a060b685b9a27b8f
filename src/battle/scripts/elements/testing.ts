import type { ScriptCases } from '#battle/scripts/testing'

export const cases: ScriptCases = {
  sceneElement_1001: { param: {}, on: { element: 31 } },
  sceneElement_3003: { param: { flyDistance: 400, flyTime: 1.2, soundDistance: 600 }, on: { element: 31 } },
}
