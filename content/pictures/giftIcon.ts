/** Gifts that players send each other. */
import { rowsOf } from '#content/tables/rowsOf'
import { sign } from '#content/ui/kit/signs'

export default Object.fromEntries(
  rowsOf('gift').flatMap(({ giftID, fxRes }) => [
    [`smallIcon${giftID}`, sign(`${fxRes}_5`, 48)],
    [giftID, sign(`${fxRes}_5`, 168)],
  ]),
)
