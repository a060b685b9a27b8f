// The lighting map at a pixel of the canvas. rgb: all light that arrives; a: how far a lamp shines there.
vec4 lightAt(vec2 pixel) {
  // The map fills only the lower left corner of its texture.
  vec2 last = denom * uResolution - 0.5 / vec2(textureSize(shadowMap, 0));
  return readTarget(shadowMap, min(pixel * denom, last));
}

vec4 litBy(vec4 color, vec3 light) {
  return vec4(color.rgb * light, color.a);
}

// For the ground: coloured light also hangs in the air above it. Without that, warm stone would turn grey under a blue lamp.
vec4 bathedIn(vec4 color, vec3 light) {
  float colourfulness = max(light.r, max(light.g, light.b)) - min(light.r, min(light.g, light.b));
  return vec4((color.rgb + 0.55 * colourfulness * color.a) * light, color.a);
}
