/** The empty layers that a battle fills, from the ground up, and the fog above them. */
import { bare, holder, part } from '../kit/index'

const layers = (...names: string[]) => names.map((name) => holder(name, 0, 0))

const BattleScene = bare(
  0,
  0,
  { opaque: false },
  ...layers('sceneBgLayerZero', 'sceneBgLayer', 'skillBgLayer', 'wallLayer', 'itemLayer', 'grassLayer'),
  part('playerLayer', { w: 0, h: 0, opaque: false }, ...layers('playerDieLayer', 'playerFloorLayer', 'playerLiveLayer', 'myselfLayer')),
  ...layers('playerUpLayer', 'skillForntLayer', 'sceneForntLayer', 'roofLayer', 'uiLayer'),
)

const AirLayer = holder('', 0, 0)

export const items = { BattleScene, AirLayer }
