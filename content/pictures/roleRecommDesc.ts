/** Words as pictures, for screens that present a role: "bg_" and a camp is the camp's name, a role's id and "_n" the role's name, "_d" its motto. */

import { RoleType } from '#common/define/Enums'
import { introductions } from '#content/tables/roleIntroductions'
import { rowsOf } from '#content/tables/rowsOf'
import type { Picture } from '#content/ui/kit/Book'
import { lettering } from '#content/ui/kit/lettering'
import { sheet } from '#content/ui/kit/signs'
import { box } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'

const campTag = (name: string, color: string) => sheet(96, 36, box(0, 0, 96, 36, theme.radius.tag, color) + lettering(name, 22, 48, 26, theme.ink[0]))

const all: Record<string, Picture> = {
  [`bg_${RoleType.HUMAN}`]: campTag('五行者', theme.camp.human),
  [`bg_${RoleType.GHOST}`]: campTag('审判者', theme.camp.ghost),
}
for (const { id, name } of rowsOf('role')) {
  const width = 26 * name.length + 4
  all[`${id}_n`] = sheet(width, 36, lettering(name, 26, width / 2, 27, theme.brass[0]))
}

for (const [id, [motto]] of Object.entries(introductions)) all[`${id}_d`] = sheet(88, 36, lettering(motto, 20, 44, 26, theme.words.dim))

// The shop asks for the same pictures without the prefix or the ending.
for (const camp of [RoleType.HUMAN, RoleType.GHOST]) all[camp] = all[`bg_${camp}`]
for (const id of Object.keys(introductions)) all[id] = all[`${id}_d`]

export default all
