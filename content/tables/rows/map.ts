import { SoundEnum } from '#common/define/SoundEnum'
import { sample } from '../sample'

export default sample(
  'map',
  [
    {
      mapId: 1,
      dir: 'town',
      mapIcon: 'townIcon',
      packName: 'townIcon',
      dropGroupId: 1,
      powerRule: { startPower: 100 },
      proTimes: [60, 180, 600],
      sound_scene: [
        { id: SoundEnum.Scene_Wind, weight: 3 },
        { id: SoundEnum.Scene_Ghost, weight: 1 },
      ],
      soundRandomTime: [20, 40],
    },
  ],
  { battleItemDropGroup: (row) => [row.dropGroupId], music: (row) => row.sound_scene.map(({ id }: { id: number }) => id) },
)
