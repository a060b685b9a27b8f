/** How an item is used: a package for each `battleItemUsePkgName` of the item table. */
import { bare, icon, part, uiPackage } from './kit/index'
import type { Lesson } from './kit/lessonCard'
import { lessonCard } from './kit/lessonCard'
import { passing } from './kit/notices'

const LESSONS: Record<string, Lesson> = {
  BandageUse: ['bandage', '捡到了纱布', '受伤后点右下角的纱布，站定两秒就能恢复生命。'],
  PotionUse: ['potion', '捡到了疾行药水', '被追赶时点右下角的药水，五秒内跑得更快。'],
}

// The key serves as package name and as folder, while the bundle is common to all. Another entry
// in the table is enough for another package.
for (const [name, lesson] of Object.entries(LESSONS)) {
  // The button spans x 344 to 400 and y 110 to 166, so it sits on the card's top right corner and
  // rises 6 above it.
  const skin = bare(
    400,
    220,
    { opaque: false, transitions: { t0: passing(6) } },
    lessonCard(lesson, { x: 34, y: 116, w: 366, h: 100 }),
    part('btn', { x: 344, y: 110, w: 56, h: 56 }, icon('cancel', 22, 'dim', { at: 'center' })),
  )
  uiPackage(name, { skin }, { bundle: 'battleItemUse', folder: name })
}
