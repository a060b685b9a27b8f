/** The small emblems of titles, and their names for lines of the chat. */
import { titleLooks } from '#content/tables/titleLooks'
import { sheet } from '#content/ui/kit/signs'
import { emblem, TITLE_EMBLEM as SIZE, titleWords } from '#content/ui/kit/titleArt'

export default Object.fromEntries(
  titleLooks().flatMap(({ id, name, sign, color }) => [
    [`title_${id}`, sheet(SIZE, SIZE, emblem(sign, color, SIZE))],
    [`title_name_${id}`, titleWords(name)],
  ]),
)
