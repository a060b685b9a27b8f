/** Arrows and circles that show where a skill or an item is aimed. The items come from the files of the folder. */
import type { Items } from './kit/gather'
import { gather } from './kit/gather'
import { uiPackage } from './kit/index'

uiPackage('arrowFui', gather(import.meta.glob<{ items?: Items }>(['./arrowFui/*.ts', '!./arrowFui/*.test.ts'], { eager: true })))
