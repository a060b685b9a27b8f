/** What lies in item cells: each row's picture under its `icon` and under its id; equipment also with "_e", props with "_b". */
import { ItemSubType, ItemType } from '#common/define/Enums'
import { rowsOf } from '#content/tables/rowsOf'
import { titleLooks } from '#content/tables/titleLooks'
import type { Picture } from '#content/ui/kit/Book'
import { cellFloor, cellFrame } from '#content/ui/kit/cells'
import { equipmentShapes } from '#content/ui/kit/equipment'
import { drawIcon } from '#content/ui/kit/iconArt'
import { sheet, sign } from '#content/ui/kit/signs'
import { disc } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'
import { emblem } from '#content/ui/kit/titleArt'

const ICON = 68
const IN_SHAPE = 52
const MEDAL = 98
const CELL = 110

const badge = (icon: string, fill: string, color = '#FFF4E4') =>
  sheet(34, 34, disc(17, 17, 17, fill, { line: theme.night[0], width: 2 }) + drawIcon(icon, 6, 6, 22, color))
const human = badge('human', theme.camp.human, theme.ink[0])
const ghost = badge('ghost', theme.camp.ghost, theme.night[2])

const all: Record<string, Picture> = {
  ...equipmentShapes(CELL),
  2101: sign('test', ICON), // loaded by `TestModule`
  type_gift: badge('gift', theme.seal[0]),
  type_expire: badge('time', theme.state.out),
  [`type_${ItemSubType.Dao}`]: human,
  [`type_${ItemSubType.DaoJu}`]: human,
  [`type_${ItemSubType.Gui}`]: ghost,
  [`type_${ItemSubType.GuiJu}`]: ghost,
}
for (const level of theme.quality.keys()) {
  all[`quality_${level}`] = cellFloor(level, CELL)
  all[`frame_${level}`] = cellFrame(level, CELL)
}
/** What players carry in a battle, which shows nothing else of this. */
const props = new Set<string>()
for (const { id, icon, type } of rowsOf('item').filter((row) => row.icon)) {
  if (type === ItemType.BATTLE) for (const path of [icon, String(id), `${icon}_b`]) props.add(path)
  all[icon] = sign(icon, type === ItemType.EQUIP ? IN_SHAPE : ICON)
  all[id] = all[icon]
  if (type !== ItemType.USUAL) all[`${icon}_${type === ItemType.EQUIP ? 'e' : 'b'}`] = all[icon]
}
for (const { item, sign: mark, color } of titleLooks()) all[item.icon] = all[item.id] = sheet(MEDAL, MEDAL, emblem(mark, color, MEDAL))

/** The grounds of cells, which any screen with a few items needs. */
const isCell = (path: string) => /^(quality|frame)_/.test(path)

export const pageOf = (path: string) => (props.has(path) || isCell(path) ? 'props' : '')

export default all
