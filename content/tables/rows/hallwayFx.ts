import { earned, entryLinks, plain } from '../customizations'
import { sample } from '../sample'

export default sample('hallwayFx', [plain(1, '灯火'), earned('hallwayFx')], entryLinks)
