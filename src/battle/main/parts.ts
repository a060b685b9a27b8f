/** Widgets and scripts enter themselves when their files load, and nobody imports them by name. */
import.meta.glob(['../{hud,scripts}/**/*.ts', '!**/*.test.ts', '!**/testing.ts'], { eager: true })
