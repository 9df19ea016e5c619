/*
 * Draws a face for the number in the path and answers with it as an uncompressed bitmap. Draw
 * finds out whether the person has long hair, writes the header and then the pixels; PixelAt makes
 * each of them from several calls of ColorAt, which knows the whole picture as a function of a
 * point.
 */
#include <array>
#include <cmath>

#include "../Game.h"
#include "../Paths.h"

namespace backend {

// People of the social networks have a portrait each, /people/11.bmp: the same colours for the same number.

using Color = std::array<int, 3>;

// A bitmap's rows must fill a multiple of 4 bytes; 3 * 100 = 300 does, so Draw adds no padding.
// The shapes in ColorAt have fixed coordinates for this size, too.
static constexpr int side = 100;

// Width and height are whole diameters, hence the 0.5: an eye 5 wide around x = 41 reaches from
// 38.5 to 43.5.
static bool IsInEllipse(double x, double y, double centerX, double centerY, double width, double height) {
  return std::hypot((x - centerX) / width, (y - centerY) / height) < 0.5;
}

// The first shape that holds the point wins, so the order of the tests goes from front to back. y
// grows downwards.
static Color ColorAt(double x, double y, size_t number, bool hasLongHair) {
  static constexpr Color grounds[] = {{120, 200, 240}, {250, 190, 120}, {170, 220, 150}, {230, 160, 200}};
  static constexpr Color hairs[] = {
      {90, 55, 35}, {225, 180, 90}, {40, 35, 45}, {170, 80, 40}, {150, 150, 160}};
  static constexpr Color clothes[] = {{220, 70, 80}, {70, 110, 200}, {80, 160, 100}};
  constexpr Color skin{250, 210, 175}, eye{50, 40, 50}, mouth{190, 80, 80};
  // The lists have 5, 3 and 4 colours, so they repeat together only after 60 numbers. Number 11
  // takes hair 1, clothes 2 and ground 3, counted from 0.
  const Color& hair = hairs[number % std::size(hairs)];
  if (IsInEllipse(x, y, 41, 50, 5, 7) || IsInEllipse(x, y, 59, 50, 5, 7)) return eye;
  // Cutting off the upper part of the ellipse leaves a smile.
  if (IsInEllipse(x, y, 50, 59, 16, 10) && y > 60) return mouth;
  // The cosine makes a wavy hairline between y = 32 and 40; points above it go on to the hair.
  if (IsInEllipse(x, y, 50, 50, 42, 50) && y > 36 + 4 * std::cos(x / 6)) return skin;
  if (IsInEllipse(x, y, 50, 42, 54, 52) && (y < 50 || hasLongHair)) return hair;
  if (hasLongHair && std::abs(x - 50) < 27 && y > 42 && y < 76) return hair;
  if (IsInEllipse(x, y, 50, 105, 86, 56)) return clothes[number % std::size(clothes)];
  return grounds[number % std::size(grounds)];
}

// Each pixel is the mean of some points, so that edges are smooth.
static Color PixelAt(int x, int y, size_t number, bool hasLongHair) {
  constexpr int points = 3;
  Color sum{};
  for (int i = 0; i < points * points; ++i) {
    const Color color =
        ColorAt(x + (i % points + 0.5) / points, y + (i / points + 0.5) / points, number, hasLongHair);
    for (size_t part = 0; part < sum.size(); ++part) sum[part] += color[part];
  }
  for (int& part : sum) part /= points * points;
  return sum;
}

// Writes the lowest byte first, as a bitmap wants it.
static void Append(std::string& bytes, uint32_t number, int size) {
  for (int i = 0; i < size; ++i) bytes += char(number >> (8 * i));
}

// The first person with this id in any network decides; a number that nobody has gets short hair.
static bool IsWoman(const Game& game, std::string_view id) {
  constexpr int woman = 1;
  for (const auto& [network, people] : game.people.Members())
    for (const Json& person : people.Items())
      if (person["id"].Text() == id) return person["sex"] == woman;
  return false;
}

static Page Draw(Visit& visit) {
  constexpr uint32_t headSize = 54, infoSize = 40, depth = 24;
  // The pattern of the path lets through one to four digits, so stoul finds a number, and it stops
  // at the dot.
  const size_t number = std::stoul(visit.path.substr(visit.path.rfind('/') + 1));
  const bool hasLongHair = IsWoman(visit.game, std::to_string(number));
  std::string picture = "BM";
  for (const uint32_t value :
       {headSize + 3 * side * side, 0u, headSize, infoSize, uint32_t(side), uint32_t(side)})
    Append(picture, value, 4);
  Append(picture, 1, 2);
  Append(picture, depth, 2);
  // The rest of the header is zeros, which also stands for no compression.
  picture.resize(headSize);
  for (int y = side; y-- > 0;)  // the lowest row first
    for (int x = 0; x < side; ++x) {
      const Color color = PixelAt(x, y, number, hasLongHair);
      // A bitmap stores blue, green and red in this order.
      for (const int part : {color[2], color[1], color[0]}) picture += char(part);
    }
  return {.body = std::move(picture), .type = "image/bmp"};
}

static const Paths paths{{"GET", "/people/[0-9]{1,4}\\.bmp", Draw}};

}  // namespace backend
