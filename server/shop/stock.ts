/** The refreshing shop's stock: six goods for each player, drawn at set times of the day or for a price. */
import { MultiplePayId } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import type { Answer, Body } from '#server/answers'
import { isOwnedForEver, pay, updateUser } from '#server/belongings'
import { midnightBefore } from '#server/days'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { rowOf, rows } from '#server/tables'

const PLACES = 6
/** Per cent of the full price. */
const RATES = [30, 50, 50, 70, 80, 80]

export const stockSettings = (): Body => rowOf('shopBF', 'config')?.misc

function drawn<T>(choices: readonly T[], count: number): T[] {
  const left = [...choices]
  return Array.from({ length: count }, () => left.splice(Math.floor(Math.random() * left.length), 1)).flat()
}

/** Pieces of a look that the player owns for ever. */
function isSpare({ userInfo }: Player, itemID = 0): boolean {
  const { type, id } = rowOf('item', itemID)?.exData?.refCustomize ?? {}
  return isOwnedForEver(userInfo.haveCustomize[type]?.[id])
}

/** The timed stock begins with something free, and so does one in `daySpcCnt` of the paid ones. */
export function renewStock(player: Player, isPaid: boolean, game: Game): void {
  const freshCnt = (player.userInfo.shopBF?.freshCnt ?? 0) + Number(isPaid)
  const hasGift = !isPaid || freshCnt % stockSettings().daySpcCnt === 0
  const rates = drawn(RATES, PLACES)
  const offers = rows('shopBF').filter(({ shopID, iconId }) => shopID && !isSpare(player, iconId))
  const goods = drawn(offers, PLACES).map(({ shopID }, pos) => ({ shopID, rate: hasGift && pos === 0 ? 0 : rates[pos], num: 1 }))
  updateUser(player, { shopBF: { goods, freshCnt, freshTime: game.seconds } }, game)
}

export function isStockDue({ userInfo: { shopBF } }: Player, game: Game): boolean {
  const midnight = midnightBefore(game.seconds)
  const times: number[] = stockSettings().refreshTime.flatMap((time: string) => {
    const [hours, minutes] = time.split(':').map(Number)
    return [-DAY_SECONDS, 0].map((day) => midnight + day + hours * 3600 + minutes * 60)
  })
  return !shopBF?.goods?.length || times.some((time) => shopBF.freshTime < time && time <= game.seconds)
}

export const refreshForEmoney: Answer = (player, _request, game) => {
  const emoney = rowOf('multiplePay', MultiplePayId.stockRefresh)?.emoney ?? 0
  const refusal = pay(player, { emoney }, game)
  if (refusal) return refusal
  renewStock(player, true, game)
}
