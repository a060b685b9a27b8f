/*
 * Builds the battle maps from one shared set of town settings. Each row spreads the town first and
 * its own fields after it, so the dropGroupId of maps 4 and 5 replaces the shared 1. The rows then
 * pass through measured, which adds the size of their layout, and the link functions read the
 * finished rows.
 */
import { BattlePlugPkgName } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { TILE } from '#content/maps/layout'
import { layoutOf } from '#content/maps/layouts'
import type { TableRow } from '#tables/tableColumns'
import { DISGUISES } from '../battle/humans'
import { sample } from '../sample'

/** All battles are played in the town, and share its pictures. */
const town = {
  dir: 'town',
  mapIcon: 'townIcon',
  packName: 'townIcon',
  mapInGym: 'townPlan',
  dropGroupId: 1,
  powerRule: { startPower: 50 },
  proTimes: [10, 60],
  sound_scene: [
    { id: SoundEnum.Scene_Wind, weight: 3 },
    { id: SoundEnum.Scene_Ghost, weight: 1 },
  ],
  soundRandomTime: [6, 16],
}

function measured(map: Partial<TableRow<'map'>>) {
  // A layout's size is a pair of tile counts, width first, so 30 by 20 tiles become 30 * TILE and
  // 20 * TILE. Deriving it here keeps the table in step with the layout.
  const [width, height] = layoutOf(map).size.map((tiles) => tiles * TILE)
  return { ...map, mapSizeData: { base: { width, height } } }
}

export default sample(
  'map',
  [
    { ...town, mapId: 1, battlePlug: [BattlePlugPkgName.guanCaiUI], misc: { oxygenProgress: 1, itemUse1: [801], itemUse2: [802] } },
    { ...town, mapId: 2, misc: { tmxName: 'guide' } },
    { ...town, mapId: 3, misc: { tmxName: 'guidemapGhost' } },
    { ...town, mapId: 4, dropGroupId: 3, misc: { oxygenProgress: 1, prepareTime: 5000, moyuSkinList: DISGUISES } },
    { ...town, mapId: 5, dropGroupId: 2, misc: { oxygenProgress: 1, maxRound: 5 } },
    { ...town, mapId: 8, battlePlug: [BattlePlugPkgName.guanCaiUI], misc: { oxygenProgress: 1, itemUse1: [801], itemUse2: [802] } },
  ].map(measured),
  {
    battleItemDropGroup: (row) => [row.dropGroupId],
    music: (row) => row.sound_scene.map(({ id }: { id: number }) => id),
    // Map 4 alone lists disguise skins, so the other maps link to none.
    skin: (row) => row.misc.moyuSkinList ?? [],
  },
)
