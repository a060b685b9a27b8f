/** The tags of the minimap; rows of the table "smallMapTag" name them. */
import type { Box, Part, Place } from './kit/index'
import { bare, drawing, face, icon, stone, theme, uiPackage } from './kit/index'
import { disc } from './kit/svg'

const SIZE = 20
const back = face(drawing(SIZE, SIZE, disc(SIZE / 2, SIZE / 2, SIZE / 2, theme.night[0], { alpha: 0.75 })))
const sign = (id: string, color: string, place: Place = {}) => icon(id, 16, color, { at: 'center', ...place })
const tag = (details: Part, ...signs: Box[]) => bare(SIZE, SIZE, details, back, ...signs)

/** The tag's first controller shows the state of the scene element. */
const switched = (id: string) => tag({ controllers: { status: ['off', 'on'] } }, sign(id, 'off', { looks: { status: { on: { color: theme.lamp[1] } } } }))

/** A mark that a player has placed: the viewer's own has the colour of the ghost's camp. */
const placed = (id: string) =>
  tag(
    { controllers: { iconType: ['own', 'ownLarge', 'other', 'otherLarge'] } },
    sign(id, theme.camp.ghost, { show: { iconType: ['own', 'ownLarge'] } }),
    sign(id, 'danger', { show: { iconType: ['other', 'otherLarge'] } }),
  )

const tags = {
  escapeDoor: tag({}, sign('gate', 'good')),
  generator: switched('thunder'),
  // Only a spot of light, or lamps would be taken for keys.
  lamp: bare(
    SIZE,
    SIZE,
    { opaque: false, controllers: { status: ['off', 'on'] } },
    stone(8, theme.night[5], { at: 'center', looks: { status: { on: { color: theme.brass[2] } } } }),
  ),
  altar: tag({}, sign('altar', theme.brass[0])),
  web: placed('web'),
  eye: placed('sense'),
}

uiPackage('smallMapPoint', tags, { folder: '' })
