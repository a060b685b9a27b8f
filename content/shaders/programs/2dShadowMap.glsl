// Draws the lighting map that the other materials read through `light.glsl`.
#include "lamps.glsl"

const int MOST_WALLS = 25;
// A viewer's lamp that reaches this far lights the end of a battle, all around.
const float FLOODLIGHT = 4500.;

// 1 left of the line and 0 right of it, with a slope of two texels between: the map is coarse.
float leftOf(vec2 from, vec2 to, vec2 point) {
  vec2 along = (to - from) / max(distance(from, to), 0.001);
  vec2 across = point - from;
  return clamp(0.5 + 0.5 * shadowMapScale * (along.x * across.y - along.y * across.x), 0., 1.);
}

// The walls of a lamp stand in the row that has the number of its column. Shadows of walls that meet add up without a seam.
float shadow(int row, vec2 lamp, vec2 pixel) {
  float sum = 0.;
  for (int i = 0; i < MOST_WALLS && lineNum > 0.5; i++) {
    vec4 first = cell(2 * i, row);
    if (first == vec4(0.)) break;
    vec2 a = pointIn(first) - 5000.;
    vec2 b = pointIn(cell(2 * i + 1, row)) - 5000.;
    bool isClockwise = leftOf(a, b, lamp) < 0.5;
    vec2 right = isClockwise ? b : a;
    vec2 left = isClockwise ? a : b;
    sum += leftOf(left, right, pixel) * max(0., leftOf(lamp, right, pixel) - leftOf(lamp, left, pixel));
  }
  return min(sum, 1.);
}

// A flashlight shows its picture within the cone of sight, and a little of the ground around the feet.
float beam(Lamp lamp, vec2 pixel, vec2 canvas) {
#ifdef USE_LIGHT_IMG
  if (lamp.range > FLOODLIGHT) return 1.;
  vec2 away = pixel - lamp.place;
  float edge = dot(leftDir, midDir);
  float cone = smoothstep(edge, edge + 0.15, dot(away, midDir) / max(length(away), 1.));
  float feet = 1. - smoothstep(0.04, 0.13, length(away) / canvas.y);
  vec3 shape = readTarget(lightImg, pixel / canvas).rgb;
  return max(cone * max(shape.r, max(shape.g, shape.b)), 0.8 * feet);
#else
  return 1.;
#endif
}

vec4 shade() {
  vec2 pixel = vCanvas / shadowMapScale;
  vec2 halfCanvas = halfScreenSize / shadowMapScale;
  vec4 light = vec4(environmentColor.rgb, 0.);
  for (int i = 0; i < MOST_LAMPS && hasLamp(i, STOPPED_BY_WALLS); i++) {
    Lamp lamp = lampIn(i, STOPPED_BY_WALLS, halfCanvas);
    float share = reach(lamp, pixel);
    if (i == 0) share *= beam(lamp, pixel, 2. * halfCanvas);
    if (share > 0.) light += vec4(lamp.color, 1.) * share * (1. - shadow(i, lamp.place, pixel));
  }
  for (int i = 0; i < MOST_LAMPS && hasLamp(i, THROUGH_WALLS); i++) {
    Lamp lamp = lampIn(i, THROUGH_WALLS, halfCanvas);
    light += vec4(lamp.color, 1.) * reach(lamp, pixel);
  }
  return min(light, 1.) * texture(picture, vUv) * vColor;
}
