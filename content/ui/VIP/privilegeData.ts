/** What the tables say of privileges. */
import type { Privilege } from '#common/define/Enums'
import { FrameType } from '#common/define/Enums'
import { rowsOf } from '#content/tables/rowsOf'
import { named } from '../kit/index'
import { face } from '../kit/pictures'
import { scroll } from '../kit/scrolls'
import type { Place } from '../kit/types'

/** The number of VIP levels. */
export const LEVELS = rowsOf('nobleLevelUpExp').length - 1
/** The privilege's value for each level. */
export const dataOf = (privilege: Privilege) => rowsOf('noblePrivilege').find(({ id }) => id === privilege)!.data as number[]
export const valuesOf = (privilege: Privilege) => [...new Set(dataOf(privilege))]
/** The colour of a decoration. */
export const hexOf = (frame: number) =>
  `#${rowsOf('frame')
    .find(({ id }) => id === frame)!
    .color.map((part: number) => part.toString(16).padStart(2, '0'))
    .join('')}`

/** '' for a privilege that this table leaves out and others may have. */
export const nameOf = (privilege: Privilege) => rowsOf('noblePrivilege').find(({ id }) => id === privilege)?.name ?? ''

/** The scrolls that come with VIP levels. */
const VIP_SCROLLS = rowsOf('frame').filter(({ type, nobleLv }) => type === FrameType.paint && nobleLv)
/** Pages that show one scroll each, named by its decoration. */
export const SCROLL_PAGES = named('none', ...VIP_SCROLLS.map(({ id }) => String(id)))
export const scrollFaces = (controller: string, size: number, place: Place = {}) =>
  VIP_SCROLLS.map(({ id, icon }) => face(scroll(String(icon), size), { ...place, show: { ...place.show, [controller]: String(id) } }))
