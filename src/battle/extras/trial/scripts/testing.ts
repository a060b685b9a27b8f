import type { ScriptCases } from '#battle/scripts/testing'

const time = 5000
const route = { time, list: [{ x: 0, y: 0, w: 10, h: 10 }], desc: 'num', followGuideUid: 0 }
const opener = { color: 1, openTime: 300 }
const leaves = 'an opening makes the coffer known'

/** Outside a trial everybody has the guide uid 0. */
export const cases: ScriptCases = {
  ATGuide_1001: { param: { time, rectangle: [0, 0, 10, 10] } },
  ATGuide_1002: { param: { guideUid: 0, itemId: 816, effectId: 47 } },
  ATGuide_1003: { param: { time, guideUid: 0 } },
  ATGuide_1004: { param: route },
  ATGuide_1005: { param: { time, guideUid: 0 } },
  ATGuide_1006: {},
  ATGuide_1007: { param: { ...route, skillId: 2013 } },
  ATGuide_1008: { param: { time, guideUid: 0, stopGuideUid: 0 } },
  ATGuide_1009: { param: { ...opener, idleTime: 5000, removeCancel: 1 }, leaves },
  ATGuide_1010: { param: { time, guideUidList: [0], scriptName: 'ATGuide_1009' } },
  ATGuide_1011: { param: { effectId: 47, guideUid: 0 } },
  ATGuide_1012: { param: { ...opener, cnt: 1 }, leaves },
  ATGuide_1013: { param: { endColor: 9, posX: 0, posY: 0 } },
  ATGuide_1014: { param: { time } },
  ATGuide_1015: { param: { time } },
  ATGuide_1016: { param: { time } },
  ATGuide_1017: { param: { time, statusId: 303 } },
  ATGuide_1018: { param: { statusId: 303 } },
  ATGuide_1019: { param: { x: 0, y: 0 } },
  ATGuide_1020: {},
  ATGuide_1021: { param: { itemId: 801 } },
  ATGuide_1022: {},
  ATGuide_1023: { param: { itemId: 801 } },
  ATGuide_1024: { param: { targetGuideUid: 0 } },
  ATGuide_1025: { param: { posX: 160, posY: 960 } },
  ATGuide_1026: { param: { skillId: 2019 } },
  ATGuide_1027: { param: { delaytime: 100 } },
  ATGuide_1028: { param: { delaytime: time } },
  ATGuide_2023: { param: { itemId: 801 } },
}
