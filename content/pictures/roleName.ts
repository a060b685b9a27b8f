/** Names as pictures: of roles, plain and with "_r" and "_b", and of the skins that do not come with their role. */
import { rowsOf } from '#content/tables/rowsOf'
import type { Picture } from '#content/ui/kit/Book'
import { lettering } from '#content/ui/kit/lettering'
import { sheet } from '#content/ui/kit/signs'
import { theme } from '#content/ui/kit/theme'

/** Names before pictures have an outline; those on panels, which are the plain ids, have none. */
function written(name: string, size: number, outline = 3): Picture {
  const width = size * name.length + 12
  return sheet(width, size + 16, lettering(name, size, width / 2, size * 0.88 + 8, theme.words.main, outline))
}

const all: Record<string, Picture> = {}
for (const { id, name } of rowsOf('skin')) {
  all[id] = written(name, 32, 0)
  all[`${id}_skin`] = written(name, 32)
}
for (const { nameRes, name } of rowsOf('role').filter((row) => row.nameRes)) {
  all[nameRes] = written(name, 32, 0)
  all[`${nameRes}_r`] = written(name, 26)
  all[`${nameRes}_b`] = written(name, 44)
}

all.role_name_default = written('经典', 32)

/** A screen shows the names in one size. */
export const pageOf = (path: string) => /_[rb]$/.exec(path)?.[0] ?? ''

export default all
