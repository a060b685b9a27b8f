// The ground with a relief: slopes that face the lamps are brighter. `normalMap` has the layout of the picture's page, green is up.
#include "light.glsl"
#include "lamps.glsl"

// Sum of the directions to the lamps in these rows, each weighted by the lamp's strength here.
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
  // White isn't a direction: the normal map hasn't been loaded yet.
  if (length(normal) > 1.5) normal = vec3(0., 0., 1.);
  // `rotation` turns clockwise.
  float turn = radians(rotation);
  normal.xy = mat2(cos(turn), -sin(turn), sin(turn), cos(turn)) * normal.xy;

  vec3 lamps = normalize(towardsLamps(STOPPED_BY_WALLS) + towardsLamps(THROUGH_WALLS) + vec3(0., 0., 0.001));
  float relief = clamp(1. + dot(normal, lamps) - lamps.z, 0.2, 1.6);
  vec4 light = lightAt(vCanvas);
  return bathedIn(texture(picture, vUv) * vColor, light.rgb * mix(1., relief, light.a));
}
