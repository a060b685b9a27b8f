import { mapUnlockItems } from './kit/activityFamilies'
import { uiPackage } from './kit/index'

uiPackage(
  'Activity35',
  mapUnlockItems('地宫', 12, { x: -3, y: 0, scale: 0.45, hasStep: false }, { accent: 'moon', emblem: 'gate', sentence: '石阶之下，另有一座城', seed: 35 }),
)
