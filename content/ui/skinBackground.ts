/** The scenery behind skins that are shown at large. */
import { scenery, screen, theme, uiPackage, veil } from './kit/index'

uiPackage('BgTown', { BgTown: screen({ opaque: false }, scenery(3, { moonless: true })) }, { bundle: 'skinBackground', folder: 'BgTown' })

/** The scenery behind the tabs of the season pass. */
for (const [i, name] of ['PassReward', '10402bg', 'PassExch'].entries()) {
  uiPackage(
    name,
    { [name]: screen({ opaque: false }, scenery(11 + i, { moonless: true }), veil(theme.night[1], i === 1 ? 0.5 : 0.72)) },
    { bundle: 'skinBackground', folder: name },
  )
}
