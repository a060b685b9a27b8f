/** A picture that is loaded at run time; the code puts it on the node of "box". */
import { bare, holder, icon } from '../kit/index'

const controllers = { loadStatus: ['loading', 'shown', 'failed'] }

export const loaders = {
  ImageLoaderCom: bare(
    100,
    100,
    { opaque: false, controllers },
    icon('ready', 28, 'off', { at: 'center', show: { loadStatus: 'loading' } }),
    icon('help', 28, 'off', { at: 'center', show: { loadStatus: 'failed' } }),
    holder('box', 100, 100, { at: 'fill' }),
  ),
  ImageLoaderComLite: bare(100, 100, { opaque: false, controllers }, holder('box', 100, 100, { at: 'fill' })),
}
