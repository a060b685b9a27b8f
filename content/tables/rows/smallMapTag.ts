import { sample } from '../sample'

/** A `res` is an item of the package "smallMapPoint". */
export default sample('smallMapTag', [
  { id: 1, res: 'escapeDoor' },
  { id: 2, res: 'generator' },
  { id: 3, res: 'lamp' },
  { id: 4, res: 'altar' },
  { id: 5, res: 'web' },
  { id: 6, res: 'eye', misc: { denseFog: 1 } },
])
