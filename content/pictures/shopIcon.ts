/** Goods: whatever the rows name as their `icon`. */
import { rowsOf } from '#content/tables/rowsOf'
import { sign } from '#content/ui/kit/signs'

/** Goods of this type name a package instead. */
const PACKAGE_ICON = 12

export default Object.fromEntries(rowsOf('shop').flatMap(({ icon, type }) => (icon && type !== PACKAGE_ICON ? [[icon, sign(icon, 100)]] : [])))
