/** The signs of what scores in a battle, under the names that the table gives them. */
import { rowsOf } from '#content/tables/rowsOf'
import { drawIcon } from '#content/ui/kit/iconArt'
import { sheet } from '#content/ui/kit/signs'
import { theme } from '#content/ui/kit/theme'

export default Object.fromEntries(rowsOf('evaluate').map(({ url }) => [url, sheet(52, 52, drawIcon(url, 2, 2, 48, theme.seal[1]))]))
