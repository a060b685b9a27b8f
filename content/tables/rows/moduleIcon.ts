import { IconAreaType } from '#common/define/Enums'
import { sample } from '../sample'

/** The right block has a row for each `subIndex`. */
const right = (subIndex: number) => ({ area: IconAreaType.RIGHT, index: subIndex, subIndex })

export default sample('moduleIcon', [
  { moduleName: 'ActivityCenter', iconUrlData: { url: 'activity' }, iconPosData: { area: IconAreaType.LEFT, index: 1 } },
  { moduleName: 'HudIcon', iconUrlData: { pkgName: 'HudIcon', resName: 'ModeOrMapIcon' }, iconPosData: right(2) },
])
