/** What skills and statuses look like on the gym's map. */
import { bare, glow, icon, loop, part, pulse, ring, steps, theme, uiPackage } from './kit/index'

const SIZE = 64
/**
 * Named "sign" because both animations find their target by that name; the middle pivot makes it
 * scale in place. A size of 34 starts at 32 - 17 = 15.
 */
const sign = (name: string, color: string, size = 34) => part('sign', { at: 'center', w: size, h: size, pivot: [0.5, 0.5] }, icon(name, size, color))
const lasting = (...boxes: Parameters<typeof bare>[3][]) => bare(SIZE, SIZE, { transitions: { t0: loop(pulse('sign')) }, auto: ['t0'] }, ...boxes)

/**
 * At size 48 the sign grows from 24 to about 77 units, past the 64-unit box, while it fades out.
 */
const burst = steps({
  sign: [
    [0, { scale: 0.5, alpha: 1 }],
    [0.4, { scale: 1.6, alpha: 0 }],
  ],
})

// Burst alone has no `auto`, so its `t0` must be started from outside.
uiPackage('gymEffect', {
  Bound: lasting(sign('root', theme.camp.ghost, 40)),
  Shield: lasting(part('sign', { w: SIZE, h: SIZE, pivot: [0.5, 0.5] }, ring(SIZE))),
  Web: lasting(sign('web', theme.camp.ghost, 30)),
  Hand: lasting(glow(SIZE, {}, theme.camp.ghost), sign('grasp', theme.camp.ghost, 26)),
  Burst: bare(SIZE, SIZE, { transitions: { t0: burst } }, sign('flash', theme.words.danger, 48)),
})
