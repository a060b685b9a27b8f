/** The scenery behind skins that are shown at large. */
import { scenery, screen, uiPackage } from './kit/index'

uiPackage('BgTown', { BgTown: screen({ opaque: false }, scenery(3)) }, { bundle: 'skinBackground', folder: 'BgTown' })
