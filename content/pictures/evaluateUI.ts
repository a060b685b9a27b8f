/** The signs of what scores in a battle, under the names that the table gives them. */
import { rowsOf } from '#content/tables/rowsOf'
import { drawIcon } from '#content/ui/kit/iconArt'
import { sheet } from '#content/ui/kit/signs'
import { theme } from '#content/ui/kit/theme'

const sign = (url: string) => sheet(52, 52, drawIcon(url.replace('BattleIcon/', ''), 2, 2, 48, theme.seal[1]))

export default Object.fromEntries(rowsOf('evaluate').map(({ url }) => [url, sign(url)]))
