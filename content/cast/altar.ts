/** Two whom an offering at the altar can call up. */
import type { Look } from '#content/ui/kit/figures'
import { MOONLIGHT } from './ghosts'

export const altarFigures: Record<'wangPo' | 'ghostBoy', Look> = {
  wangPo: { camp: 'hero', paper: ['#EFE6DA', '#B9AFA8', '#4E4650'], cloth: ['#D8CFC8', '#8E8490', '#5A5560'] },
  ghostBoy: { camp: 'ghost', paper: MOONLIGHT, cloth: ['#D5DFF8', '#5FA88A', '#3F7A6A'] },
}
