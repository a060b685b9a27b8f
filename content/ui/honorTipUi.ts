/** The banners behind the announcement of a player's deed: a package for each `resId` of the table "honorTip". It takes the announcement's size. */
import { bare, drawing, face, theme, uiPackage } from './kit/index'
import { box } from './kit/svg'

const TINTS = { 1: theme.lamp[2], 2: theme.seal[0], 3: theme.element.earth[1], 4: theme.element.water[1] }

for (const [resId, tint] of Object.entries(TINTS)) {
  const name = `HonorTip${resId}`
  const band = drawing(40, 40, box(0, 0, 40, 40, 12, tint, { line: tint, width: 2, alpha: 0.2, lineAlpha: 0.9 }), { slice: [14, 14, 14, 14] })
  uiPackage(name, { [name]: bare(420, 64, { opaque: false }, face(band, { at: 'fill' })) }, { bundle: 'honorTipUi', folder: name })
}
