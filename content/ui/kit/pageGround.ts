import { picture } from './pictures'
import { wellFace } from './surfaces'
import type { Box } from './types'

/** The picture behind a page, which the code makes as large as the screen. Our pages lie on the ground of their center, so it stays hidden. */
export const pageGround = (name = 'bgImg'): Box => picture(name, wellFace, { hidden: true, touch: false, w: 1280, h: 720 })
