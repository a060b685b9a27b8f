import { theme } from '../ui/kit/theme'
import { rowsOf } from './rowsOf'

/** Each title has the sign of its item, in the colour of the item's quality. */
export function titleLooks() {
  return rowsOf('title').map(({ id, name, itemId }) => {
    const item = rowsOf('item').find((one) => one.id === itemId)!
    return { id, name, item, sign: item.icon.split('_')[0], color: theme.quality[item.quality] }
  })
}
