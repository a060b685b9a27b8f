/** The gifts as the lobby shows them. */
import { BundleDefine } from '#common/define/Enums'
import { rowsOf } from '#content/tables/rowsOf'
import { bare, glow, icon, theme, uiPackage } from './kit/index'

/**
 * Both sides of the square and the width of the glow, so the glow reaches from edge to edge behind
 * the 112 wide picture.
 */
const SIDE = 168

const gift = (sign: string) =>
  bare(SIDE, SIDE, { opaque: false }, glow(SIDE, { alpha: 0.45 }, theme.lamp[2]), icon(sign, 112, `#FFFDF4 > ${theme.lamp[1]}`, { at: 'center' }))

// Entries are keyed by gift ID, so two gifts that share an fxRes still get an icon each; a
// repeated ID would keep the later row.
uiPackage('GiftIcon', Object.fromEntries(rowsOf('gift').map(({ giftID, fxRes = '' }) => [`Icon_${giftID}`, gift(fxRes)])), {
  bundle: BundleDefine.GIFT_COMM_UI,
})
