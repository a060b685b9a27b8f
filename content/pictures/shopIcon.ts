/** Goods: whatever the rows name as their `icon`. */
import { rowsOf } from '#content/tables/rowsOf'
import { sign } from '#content/ui/kit/signs'

export default Object.fromEntries(rowsOf('shop').flatMap(({ icon }) => (icon ? [[icon, sign(icon, 100)]] : [])))
