/** Medals of achievements: bronze, silver and gold by level. */
import { rowsOf } from '#content/tables/rowsOf'
import { iconWithShade } from '#content/ui/kit/iconArt'
import { lettering } from '#content/ui/kit/lettering'
import { sheet } from '#content/ui/kit/signs'
import { disc } from '#content/ui/kit/svg'

const METALS = ['#E3B28A > #8E5F33', '#F4F7FF > #8FA2D6', '#FFE6A8 > #F2953B']

function medal(name: string) {
  const [meaning, level] = name.split('_')
  const metal = METALS[Number(level) - 1]
  return sheet(104, 104, disc(52, 52, 52, '#2C396E > #10172F', { line: metal, width: 7 }) + iconWithShade(meaning, 22, 21, 60, metal))
}

/** For the card in the chat, in the light colour of the level's metal. */
const plate = (name = '', level: number) => sheet(240, 36, lettering(name, 26, 13 * name.length, 28, METALS[level].split(' > ')[0]))

export default Object.fromEntries(
  rowsOf('achievementID').flatMap(({ id, name, icon }) =>
    (icon as string[]).flatMap((sign, level) => [
      [`icon/${sign}`, medal(sign)],
      [`achName/ach_${id}_${level + 1}`, plate(name, level)],
    ]),
  ),
)
