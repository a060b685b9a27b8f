export type Align = 'left' | 'center' | 'right'
export type VerticalAlign = 'top' | 'middle' | 'bottom'

/** The share of the free room that lies before the aligned object. */
export const ROOM_BEFORE: Record<Align | VerticalAlign, number> = { left: 0, top: 0, center: 0.5, middle: 0.5, right: 1, bottom: 1 }
