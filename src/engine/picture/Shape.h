#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Texture.h"
#include "engine/Geometry.h"

namespace engine {

class World;

// A part of a picture that is described instead of painted. Lengths are in world units.
struct Shape {
  enum class Form { Box, Ellipse, Star, Path, Text };
  enum class Fading { Down, Across, Outward };

  Form form = Form::Box;
  Vector2 size{1, 1};
  Vector2 center;  // from the picture's
  float angle = 0;
  float corner = 0;  // the radius of a box's or star's corners
  int points = 5;    // of a star
  float depth = 0;   // of the notches between them, up to 1; without any it is a polygon
  std::string path;  // as SVG writes one, in a field of 100 by 100 that is stretched to the size
  std::string text;  // as high as the size; emoji bring their own colours

  std::vector<Color> colors{{}};  // one fades into the next
  Fading fading = Fading::Down;
  float alpha = 1;
  float softness = 0;     // of its edge: a glow is all edge
  float hollow = 0;       // the width of its rim if that is all there is
  float relief = 0;       // the width of a slope along its edge, with light from above
  bool isInside = false;  // seen only where the last shape that isn't so is

  float outline = 0;
  Color outlineColor{0, 0, 0, 1};
  Vector2 shadow;  // its way
  float shadowSoftness = 0.05f;
  Color shadowColor{0, 0, 0, 0};

  DESCRIBE(Shape, (), form, size, center, angle, corner, points, depth, path, text, colors, fading, alpha,
           softness, hollow, relief, isInside, outline, outlineColor, shadow, shadowSoftness, shadowColor)
};
DESCRIBE_ENUM(Shape::Form, Box, Ellipse, Star, Path, Text)
DESCRIBE_ENUM(Shape::Fading, Down, Across, Outward)

// Draws shapes one over the other, into a picture of this size. What is returned does the work; it may run
// on any thread.
std::function<Texture::Pixels()> DrawShapes(World& world, const std::vector<Shape>& shapes, Vector2 size,
                                            float pixelsPerUnit);

}  // namespace engine
