import { sample } from '../sample'

/** Pictures of three levels in "achIcon"; the highest of the first one is a package of its own there. */
const icons = (sign: string) => [1, 2, 3].map((level) => `${sign}_${level}`)

export default sample('achievementID', [
  { id: 1, index: 1, name: '灯火相传', desc: '救起倒下的队友', limit: [10, 50, 200], exp: [10, 20, 40], icon: icons('relight'), effect: ['', '', 'AchHalo'] },
  { id: 2, index: 2, name: '夜半敲门', desc: '作为审判者获胜', limit: [5, 30, 100], exp: [10, 20, 40], icon: icons('ghost'), effect: ['', '', ''] },
])
