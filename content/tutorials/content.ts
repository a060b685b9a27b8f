/** The tutorials: their steps are rows of the tables, and their battles records in the bundle "guide". */
import { BundleDefine } from '#common/define/Enums'
import type { ContentKind, NewAsset, Unit } from '#content/build/kinds'
import { checkSteps } from './checkSteps'
import { ghostRecord, humanRecord } from './records'
import * as tutorials from './tutorials'

const RECORDS = { guideBattle: humanRecord, guideBattle2: humanRecord, guideGhostBattle: ghostRecord, guideGhostBattle2: ghostRecord }

function units(): Unit[] {
  for (const [table, steps] of Object.entries(tutorials)) checkSteps(table, steps)
  const assets = Object.entries(RECORDS).map(([name, record]): NewAsset => ({ path: `config/${name}`, kind: 'json', bytes: JSON.stringify(record()) }))
  return [{ name: 'tutorials', bundle: BundleDefine.GUIDE, inputs: assets, make: () => ({ assets }) }]
}

export default { units } satisfies ContentKind
