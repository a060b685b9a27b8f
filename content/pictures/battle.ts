/** Icons of the battle's prompts: whatever the rows name. */
import { rowsOf } from '#content/tables/rowsOf'
import { sign } from '#content/ui/kit/signs'

export default Object.fromEntries(rowsOf('battlePrompt').flatMap(({ icon }) => (icon ? [[icon, sign(icon.replace('promptIcon/', ''), 24)]] : [])))
