/** The bamboo blind that comes down while the refreshing shop changes its stock. */
import { box } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'
import { going, held, once } from './keys'
import { assemble, within } from './rig'

const [W, H, SLAT] = [32, 720, 24]
/** Drawn narrow and pulled across the widest page. */
const STRETCH = 60

const slats = Array.from({ length: H / SLAT }, (_, i) => box(-W / 2, i * SLAT, W, SLAT, 0, `${theme.night[4]} > ${theme.night[2]}`)).join('')
const blind = within(W / 2, 0, H, slats + box(-W / 2, H - 20, W, 20, 0, `${theme.brass[0]} > ${theme.brass[2]}`))
const moving = (frames: number, from: number, to: number) => once(frames, { blind: { y: going(frames, from, to, 'quadInOut'), sx: held(STRETCH) } })

const rig = assemble('db/bg', [{ name: 'blind', look: blind }], { 关: moving(10, -H, 0), 开: moving(14, 0, -H) })

export default ['StoreBinfenPanel', 'Store'].map((bundle) => ({ ...rig, bundle }))
