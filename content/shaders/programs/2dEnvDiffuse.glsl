// What lies above all lamps.
vec4 shade() {
  return texture(picture, vUv) * vColor * vec4(environmentColor.rgb, 1.);
}
