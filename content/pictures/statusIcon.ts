/** Statuses: whatever the rows name as their `icon`. */
import { rowsOf } from '#content/tables/rowsOf'
import { sign } from '#content/ui/kit/signs'

export default Object.fromEntries(rowsOf('status').flatMap(({ icon }) => (icon ? [[icon, sign(icon, 40)]] : [])))
