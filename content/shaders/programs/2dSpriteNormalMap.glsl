// Like the ground, with slopes: brighter where they face the lamps. `normalMap` has the layout of the picture's page, green is up.
#include "light.glsl"
#include "lamps.glsl"

// Towards the lamps of these rows, each as long as it counts.
vec3 towardsLamps(int rows) {
  vec3 sum = vec3(0.);
  for (int i = 0; i < MOST_LAMPS && hasLamp(i, rows); i++) {
    Lamp lamp = lampIn(i, rows, halfScreenSize);
    float height = 0.4 * halfScreenSize.y;
    sum += normalize(vec3(lamp.place - vCanvas, height)) * reach(lamp, vCanvas);
  }
  return sum;
}

vec4 shade() {
  vec3 normal = texture(normalMap, vUv).xyz * 2. - 1.;
  // White is no direction: the map has not arrived.
  if (length(normal) > 1.5) normal = vec3(0., 0., 1.);
  // The rotation is clockwise.
  float turn = radians(rotation);
  normal.xy = mat2(cos(turn), -sin(turn), sin(turn), cos(turn)) * normal.xy;

  vec3 lamps = normalize(towardsLamps(STOPPED_BY_WALLS) + towardsLamps(THROUGH_WALLS) + vec3(0., 0., 0.001));
  float relief = clamp(1. + dot(normal, lamps) - lamps.z, 0.2, 1.6);
  vec4 light = lightAt(vCanvas);
  return bathedIn(texture(picture, vUv) * vColor, light.rgb * mix(1., relief, light.a));
}
