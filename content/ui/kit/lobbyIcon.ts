import { dotPlace } from './cells'
import { iconWithShade } from './iconArt'
import type { PictureAsset } from './pictures'
import { drawing } from './pictures'
import { disc } from './svg'
import { theme } from './theme'

/** They stand 85 apart: the disc is small enough for air between a name and the icon below it. */
export const LOBBY_ICON = { w: 80, h: 84 }

/** For its red dot. */
export const lobbyDot = () => dotPlace(48, -6)

/** The look of an icon button as one picture, its name included. */
export function lobbyIcon(sign: string, name: string): PictureAsset {
  const { night, brass, words, line } = theme
  const face = disc(40, 26, 26, `${night[4]} > #161E40`, { line: `${brass[0]} > ${brass[3]}`, width: line.control })
  const label = (edge: string, width: number) =>
    `<text font-family="Noto Sans SC" font-size="18" x="40" y="70" text-anchor="middle" fill="${words.main}" stroke="${edge}" stroke-width="${width}" stroke-linejoin="round">${name}</text>`
  return drawing(LOBBY_ICON.w, LOBBY_ICON.h, face + iconWithShade(sign, 24, 10, 32) + label(night[0], 5) + label(words.main, 0.6), { name: `lobby.${sign}` })
}
