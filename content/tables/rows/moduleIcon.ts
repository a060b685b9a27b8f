/*
 * Pairs modules with their icons, given either as a picture's url or as a resource in a package.
 */
import { iconOf } from '../iconPlaces'
import { sample } from '../sample'

const icon = (...[moduleName, look]: Parameters<typeof iconOf>) => ({ moduleName, ...iconOf(moduleName, look) })

/**
 * The NewYear row looks its icon up under NewYear and then overwrites moduleName, which must
 * therefore come after the spread. ActivityCenter so has two rows, and iconName tells them apart.
 */
export default sample('moduleIcon', [
  icon('ActivityCenter', { url: 'activity' }),
  icon('ActivityCenter2', { url: 'discount' }),
  { ...icon('NewYear', { url: 'newYear' }), moduleName: 'ActivityCenter', iconName: 'NewYear' },
  icon('RmbTicket', { url: 'voucher' }),
  icon('UiPassCheck', { pkgName: 'PassCheckIcon', resName: 'IconCom' }),
  icon('FirstWin', { url: 'firstWin' }),
  icon('AdvancedTest', { url: 'trials' }),
  icon('RewardGuide', { url: 'rewardGuide' }),
  icon('SevenDaysLogin', { pkgName: 'SevenDaysLoginIcon', resName: 'IconCom' }),
  icon('Friend', { url: 'friend' }),
  icon('TvModule', { pkgName: 'TvIcon', resName: 'TvIcon' }),
  icon('HudIcon', { pkgName: 'HudIcon', resName: 'ModeOrMapIcon' }),
])
