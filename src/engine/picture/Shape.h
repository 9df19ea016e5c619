#pragma once

#include <string>
#include <vector>

#include "engine/Geometry.h"

namespace engine {

// A part of a picture that is described instead of painted. Lengths are in world units.
struct Shape {
  enum class Form { Box, Ellipse, Star, Path, Text };
  enum class Fading { Down, Across, Outward };

  Form form = Form::Box;
  Vector2 size{1, 1};
  Vector2 center;  // from the picture's
  float angle = 0;
  bool flip = false;  // left and right change places; letters stay readable
  float corner = 0;   // the radius of a box's or star's corners
  int points = 5;     // of a star
  float depth = 0;    // of the notches between them, up to 1; without any it is a polygon
  std::string path;   // as SVG writes one, without arcs, in a field of 100 by 100 that fills the size
  float line = 0;     // the width of a line along the path; without one the path is filled
  std::string text;   // as high as the size; emoji bring their own colours
  std::string font;   // a family that the system knows, else the game's own
  float arch = 0;     // how much higher the middle of a text stands than its ends; letters stay upright

  std::string part;         // shapes that the atlas has under this name take the place of this one...
  float scale = 1;          // ...and are as large as this
  int count = 1;            // how often the shape is seen, each time...
  Vector2 step;             // ...so much farther on...
  float turn = 0;           // ...and turned about the picture's middle (in a part: the part's)
  bool isUpright = false;   // only the places are turned, not what stands there, as with rivets
  bool isMirrored = false;  // seen once more on the other side of that middle

  std::vector<Color> colors{{}};  // one fades into the next
  Fading fading = Fading::Down;
  float alpha = 1;
  float softness = 0;               // of its edge: a glow is all edge
  float hollow = 0;                 // the width of its rim if that is all there is
  float relief = 0;                 // the width of a slope along its edge, with light from above
  float grain = 0;                  // how rough its colours are, up to 1
  Vector2 grainSize{0.05f, 0.05f};  // long grains look like wood, round ones like stone
  bool isInside = false;            // seen only where the last shape that isn't so is

  float outline = 0;
  Color outlineColor{0, 0, 0, 1};
  Vector2 shadow;  // where it falls
  float shadowSoftness = 0.05f;
  Color shadowColor{0, 0, 0, 0};

  DESCRIBE(Shape, (), form, size, center, angle, flip, corner, points, depth, path, line, text, font, arch,
           part, scale, count, step, turn, isUpright, isMirrored, colors, fading, alpha, softness, hollow,
           relief, grain, grainSize, isInside, outline, outlineColor, shadow, shadowSoftness, shadowColor)
};
DESCRIBE_ENUM(Shape::Form, Box, Ellipse, Star, Path, Text)
DESCRIBE_ENUM(Shape::Fading, Down, Across, Outward)

}  // namespace engine
