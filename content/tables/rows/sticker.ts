/*
 * Builds the sample stickers by laying the shared display settings over rows from the
 * customization helpers, and links each to its effect.
 */
import { RoleType } from '#common/define/Enums'
import { earned, entryLinks, given, plain } from '../customizations'
import { sample } from '../sample'

/** Stickers appear both on the portrait and above the hero. */
const forAll = { customize: 1, displayType: 3, roleType: RoleType.ALL, width: 96, height: 96 }

/**
 * The order of the spreads matters: `forAll` replaces equal columns of the helper's row, and what
 * is written after it has the last word.
 */
export default sample(
  'sticker',
  [
    { ...plain(1, '点赞'), ...forAll, resId: 'like', effectId: 61 },
    { ...plain(2, '比心'), ...forAll, resId: 'charm', effectId: 62 },
    { ...plain(3, '过来'), ...forAll, resId: 'invite', effectId: 63 },
    { ...earned('sticker'), ...forAll, resId: 'tea', effectId: 7050 },
    { ...given('sticker', '放烟花', 'firework'), ...forAll, effectId: 7250 },
  ],
  { ...entryLinks, effect: (row) => [row.effectId] },
)
