/*
 * Lists, by script name, the parameters and extra data with which role scripts are tried out. An
 * empty case means that the script gets no parameters from here.
 */
import { CombatApi } from '#battle/context/CombatApi'
import type { ScriptCases } from '#battle/scripts/testing'

const jump = { param: { step: 10 } }
const held = { time: 500, statusId: 303 }

export const cases: ScriptCases = {
  role_2001: {
    param: { openTime: 300, idleTime: 5000 },
    // A function, so the coffer ids are read when it is called and not while this module loads.
    exData: ({ userID }) => ({ userID, boxId: CombatApi.battleProxy.getCofferboxIdList()[0] }),
    leaves: 'an opening makes the coffer known',
  },
  role_2002: {},
  role_2003: jump,
  role_2004: { param: { id: 802 } },
  role_2005: { param: { time: 500 } },
  role_2006: { param: { skillId: 1011 } },
  role_2007: {},
  role_2008: { param: {} },
  role_2009: { param: { step: 10, posX: 0, posY: 0 } },
  role_2010: { param: { ...held, tragetUid: 2 } },
  role_2011: { param: { color: 1, num: 1 } },
  role_2012: jump,
  role_2013: { param: held },
  role_2014: {},
  role_2015: {},
  role_2016: { param: { moveDistance: 1, attackDistance: 1 } },
  role_2017: { param: { killDistance: 1 } },
  role_2018: { param: { moveDistance: 1 } },
}
