import { mapUnlockItems } from './kit/activityFamilies'
import { uiPackage } from './kit/index'

uiPackage(
  'Activity11',
  mapUnlockItems('工厂', 15, { x: -38, y: -37, scale: 0.7, hasStep: true }, { accent: 'ember', emblem: 'repair', sentence: '齿轮转起来，灯也别灭', seed: 11 }),
)
