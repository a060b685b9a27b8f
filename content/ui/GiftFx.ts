/** The effect of a gift that a player gets during a battle. It stands above his hero and ends soon, so that it can't hide a danger for long. */
import { BundleDefine } from '#common/define/Enums'
import { rowsOf } from '#content/tables/rowsOf'
import { bare, glow, icon, part, steps, theme, uiPackage } from './kit/index'

const arrive = steps({
  gift: [
    [0, { scale: 0.2, alpha: 0 }],
    [0.35, { scale: 1, alpha: 1, ease: 'backOut' }],
    [2.6, { scale: 1.06, alpha: 1 }],
    [3.2, { scale: 1.2, alpha: 0 }],
  ],
})

const effect = (sign: string) =>
  bare(
    160,
    440,
    { opaque: false, transitions: { arrive }, auto: ['arrive'] },
    part('gift', { w: 160, h: 160, pivot: [0.5, 0.5] }, glow(300, { at: 'center', alpha: 0.7 }, theme.lamp[2]), icon(sign, 128, undefined, { at: 'center' })),
  )

uiPackage('GiftFx', Object.fromEntries(rowsOf('gift').map(({ fxRes = '' }) => [fxRes, effect(fxRes)])), { bundle: BundleDefine.GIFT_FX })
