import { theme } from '../ui/kit/theme'
import { rowsOf } from './rowsOf'

/** Each title looks like the item that stands for it: the same sign, in the colour of its quality. */
export function titleLooks() {
  return rowsOf('title').map(({ id, name, itemId }) => {
    const { icon, quality } = rowsOf('item').find((item) => item.id === itemId)!
    return { id, name, sign: icon.split('_')[0], color: theme.quality[quality] }
  })
}
