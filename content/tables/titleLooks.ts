import { theme } from '../ui/kit/theme'
import { rowsOf } from './rowsOf'

/** Each title has the sign of its item, in the colour of the item's quality. */
export function titleLooks() {
  return rowsOf('title').map(({ id, name, itemId }) => {
    const { icon, quality } = rowsOf('item').find((item) => item.id === itemId)!
    return { id, name, sign: icon.split('_')[0], color: theme.quality[quality] }
  })
}
