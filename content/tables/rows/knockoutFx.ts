import { earned, entryLinks, plain } from '../customizations'
import { sample } from '../sample'

export default sample('knockoutFx', [plain(1, '灯灭'), earned('knockoutFx')], entryLinks)
