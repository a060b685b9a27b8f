/** Loads all widgets and scripts, which register themselves; nothing imports them by name. */
import.meta.glob(['../{hud,scripts}/**/*.ts', '!../**/*.test.ts', '!../**/testing.ts'], { eager: true })
