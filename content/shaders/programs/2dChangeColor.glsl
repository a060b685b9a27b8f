// Gives the picture the hue of `mainColor`, mixed by that colour's alpha. Light and dark parts stay light and dark.
vec4 shade() {
  vec4 color = texture(picture, vUv) * vColor;
  float brightness = max(color.r, max(color.g, color.b));
  return vec4(mix(color.rgb, brightness * mainColor.rgb, mainColor.a), color.a);
}
