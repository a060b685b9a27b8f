// Draws the lighting map that the other materials read through `light.glsl`.
#include "lamps.glsl"

const int MOST_WALLS = 25;
// When the viewer's lamp reaches this far, the battle is over and everything is lit.
const float FLOODLIGHT = 4500.;
// Of the canvas's height: how far light falls into a wall, so that its top is seen. No wall is thinner.
const float WALL_TOP = 22. / 720.;
// How much softer a shadow's side gets with each pixel behind the wall.
const float PENUMBRA = 0.11;
// The glow around a flashlight: its share of the range, and its brightness.
const float GLOW_REACH = 0.56;
const float GLOW = 0.62;
// Lamps other than the viewer's: they should not outshine it.
const float BYSTANDER = 0.7;

float cross2(vec2 a, vec2 b) {
  return a.x * b.y - a.y * b.x;
}

// 1 left of the ray from the lamp through a wall's end, 0 right of it. The change takes three texels at least, because the map is coarse. The lamp is the origin.
float leftOf(vec2 end, vec2 pixel, float away) {
  float toEnd = max(length(end), 0.001);
  float slope = max(1.5 / shadowMapScale, PENUMBRA * (away - toEnd));
  return smoothstep(-slope, slope, cross2(end, pixel) / toEnd);
}

// Walls that meet share the slope at their common end, so their shadows add up without a seam.
float shadow(int row, vec2 lamp, vec2 place, float wallTop) {
  vec2 pixel = place - lamp;
  float away = length(pixel);
  float sum = 0.;
  for (int i = 0; i < MOST_WALLS && lineNum > 0.5 && sum < 1.; i++) {
    vec4 first = cell(2 * i, row);
    if (first == vec4(0.)) break;
    vec2 a = pointIn(first) - 5000. - lamp;
    vec2 b = pointIn(cell(2 * i + 1, row)) - 5000. - lamp;
    vec2 right = cross2(a, b) < 0. ? b : a;
    vec2 left = a + b - right;
    float towards = cross2(pixel, left - right);
    // Beyond the wall's ends there are only the soft sides of its shadow, so the distance to the ends counts.
    float toWall = towards > 0. ? min(away * cross2(right, left) / towards, max(length(a), length(b))) : away;
    float behind = smoothstep(0.3 * wallTop, wallTop, away - toWall);
    sum += behind * max(0., leftOf(right, pixel, away) - leftOf(left, pixel, away));
  }
  return min(sum, 1.);
}

// A flashlight shows its picture within the cone of sight, and glows a little all around.
float viewersShare(Lamp lamp, vec2 pixel, vec2 canvas) {
#ifdef USE_LIGHT_IMG
  if (lamp.range > FLOODLIGHT || lamp.range == 0.) return reach(lamp, pixel);
  vec2 away = pixel - lamp.place;
  float edge = dot(leftDir, midDir);
  float cone = smoothstep(edge, edge + 0.15, dot(away, midDir) / max(length(away), 1.));
  vec3 shape = readTarget(lightImg, pixel / canvas).rgb;
  float beam = cone * max(shape.r, max(shape.g, shape.b)) * (1. - smoothstep(0.62, 1.06, length(away) / lamp.range));
  float glow = GLOW * (1. - smoothstep(0.5, 1., length(away) / (GLOW_REACH * lamp.range)));
  return beam + glow - beam * glow;
#else
  return reach(lamp, pixel);
#endif
}

float bystandersShare(Lamp lamp, vec2 pixel) {
  return BYSTANDER * (1. - smoothstep(0.15, 1., distance(pixel, lamp.place) / max(lamp.range, 1.)));
}

// Adds a lamp's light; the more light there is already, the less is added, so that two lamps keep their colour.
vec4 together(vec4 light, vec3 color, float share) {
  return light + vec4(color, 1.) * share * (1. - light.a);
}

vec4 shade() {
  vec2 pixel = vCanvas / shadowMapScale;
  vec2 halfCanvas = halfScreenSize / shadowMapScale;
  vec4 light = vec4(0.);
  for (int i = 0; i < MOST_LAMPS && hasLamp(i, STOPPED_BY_WALLS); i++) {
    Lamp lamp = lampIn(i, STOPPED_BY_WALLS, halfCanvas);
    float share = i == 0 ? viewersShare(lamp, pixel, 2. * halfCanvas) : bystandersShare(lamp, pixel);
    int row = i + lamp.skipped;
    if (share > 0. && row < MOST_LAMPS && lamp.range < FLOODLIGHT) share *= 1. - shadow(row, lamp.place, pixel, 2. * halfCanvas.y * WALL_TOP);
    light = together(light, lamp.color, share);
  }
  for (int i = 0; i < MOST_LAMPS && hasLamp(i, THROUGH_WALLS); i++) {
    Lamp lamp = lampIn(i, THROUGH_WALLS, halfCanvas);
    light = together(light, lamp.color, bystandersShare(lamp, pixel));
  }
  // Too much light is scaled down, not cut off, which would change its hue.
  vec3 sum = light.rgb + environmentColor.rgb;
  return vec4(sum / max(1., max(sum.r, max(sum.g, sum.b))), light.a) * texture(picture, vUv) * vColor;
}
