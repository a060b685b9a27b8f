import { sample } from '../sample'

const LAMP = 305

export default sample('sceneElement', [{ id: 1, mapId: 1, type: LAMP, pos: [640, 480], effectId: 2, triggerDistance: 80 }], {
  map: (row) => [row.mapId],
  effect: (row) => [row.effectId],
})
