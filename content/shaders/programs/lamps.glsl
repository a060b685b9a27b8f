// The battle writes lamps and walls into `imgData`, in cells of 5 x 5 texels. Lengths are pixels of the canvas.
const int MOST_LAMPS = 12;
// Three rows each: colours, places, strengths. The first lamp that walls stop is the viewer's own.
const int STOPPED_BY_WALLS = 12;
const int THROUGH_WALLS = 15;

struct Lamp {
  vec3 color;
  vec2 place;
  float range;
  // The lamp's walls are in the row with the number of the lamp's column plus this.
  int skipped;
};

vec4 cell(int column, int row) {
  return floor(texelFetch(imgData, ivec2(column, row) * 5 + 2, 0) * 255. + 0.5);
}

vec2 pointIn(vec4 bytes) {
  return bytes.xz * 100. + bytes.yw;
}

bool hasLamp(int column, int rows) {
  return textureSize(imgData, 0).x > 1 && cell(column, rows).a > 0.;
}

Lamp lampIn(int column, int rows, vec2 halfCanvas) {
  vec4 strength = cell(column, rows + 2);
  // The texture holds whole numbers, so a weak lamp has the intensity 0.
  vec3 color = cell(column, rows).rgb / 255. * max(strength.x, 0.6);
  return Lamp(color, pointIn(cell(column, rows + 1)) - halfCanvas, strength.y * 5000. / 255., int(strength.z));
}

float reach(Lamp lamp, vec2 pixel) {
  return lamp.range > 0. ? 1. - smoothstep(0.45, 1., distance(pixel, lamp.place) / lamp.range) : 0.;
}
