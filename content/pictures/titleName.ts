/** The names of titles, and the plates behind them. */
import { titleLooks } from '#content/tables/titleLooks'
import { titleGround, titleWords } from '#content/ui/kit/titleArt'

export default Object.fromEntries(
  titleLooks().flatMap(({ id, name, color }) => [
    [`name_${id}`, titleWords(name)],
    [`plate_${id}`, titleGround(color)],
  ]),
)
