/*
 * Holds the pixels of a picture, reads them from image files, writes PNG and makes cut, resized
 * and grey copies. Pixels are given at once or made by a function when first needed, perhaps on
 * another thread that IsReady starts. GetPixels is the one way to them: it takes them from memory,
 * from the painter that has the only copy, from that thread or from the function. Put changes them
 * in place and drops what was derived from the old ones, and the rows it touched are noted.
 */
#include "Texture.h"

#include <SDL_image.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <stdexcept>

#include "Painter.h"

namespace engine {

static constexpr int largestSide = 4096;  // that any graphics card takes

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// Where nothing is seen the colour still counts: a smoothly scaled edge mixes it in.
static void SpreadColors(Texture::Pixels& pixels, int width) {
  constexpr uint32_t alpha = 0xFF000000;
  const auto count = ptrdiff_t(pixels.size());
  for (ptrdiff_t i = 0; i < count; ++i)
    if ((pixels[size_t(i)] & alpha) == 0)
      for (const ptrdiff_t next : {i - 1, i + 1, i - width, i + width})
        if (next >= 0 && next < count && pixels[size_t(next)] & alpha) {
          // The pixel takes the colour but stays clear, so it is no source for the next one:
          // colours spread by one pixel, not across the picture.
          pixels[size_t(i)] = pixels[size_t(next)] & ~alpha;
          break;
        }
}

namespace {

// How much each pixel of a row counts for one of a longer or shorter row.
struct Share {
  // Can be -1 when a row is enlarged, and the last weight can lie beyond the end; who uses a share
  // clamps the index.
  int first;
  std::vector<float> weights;
};

// A shorter row averages what each new pixel covers: from 3 to 2 the first takes pixel 0 by 2/3
// and pixel 1 by 1/3. A longer one blends the two nearest: from 2 to 4 the first has its center at
// -0.25 and takes pixel -1 by 0.25 and pixel 0 by 0.75. At equal length each takes its own pixel
// by 1.
std::vector<Share> ShareOut(int from, int to) {
  const float scale = float(from) / float(to);
  std::vector<Share> shares;
  for (int i = 0; i < to; ++i) {
    const float begin = float(i) * scale, end = begin + scale, center = begin + scale / 2 - 0.5f;
    Share share{int(scale > 1 ? begin : std::floor(center)), {}};
    for (int at = share.first; float(at) < (scale > 1 ? end : center + 1); ++at)
      share.weights.push_back(scale > 1 ? (std::min(end, float(at + 1)) - std::max(begin, float(at))) / scale
                                        : 1 - std::abs(float(at) - center));
    shares.push_back(std::move(share));
  }
  return shares;
}

// Each pixel's colour multiplied with its alpha, so that what isn't seen doesn't count.
using Light = std::array<float, 4>;

Light ToLight(uint32_t pixel) {
  const float alpha = float(pixel >> 24);
  return {float(pixel & 0xFF) * alpha, float(pixel >> 8 & 0xFF) * alpha, float(pixel >> 16 & 0xFF) * alpha,
          alpha};
}

uint32_t ToPixel(const Light& light) {
  // The lower limit avoids a division by zero where all is clear. Half an opaque red and half a
  // clear pixel sum up to red 32512.5 and alpha 127.5, which gives back red 255 with alpha 128
  // instead of a darkened red.
  const float alpha = std::max(light[3], 1e-3f);
  const auto part = [&](float value) { return uint32_t(std::min(value / alpha + 0.5f, 255.f)); };
  return part(light[0]) | part(light[1]) << 8 | part(light[2]) << 16 | uint32_t(light[3] + 0.5f) << 24;
}

void ResizeRow(const uint32_t* pixels, int width, const std::vector<Share>& shares, std::vector<Light>& row) {
  row.assign(shares.size(), {});
  for (size_t x = 0; x < shares.size(); ++x) {
    int at = shares[x].first;
    for (const float weight : shares[x].weights) {
      // Beyond the ends the outermost pixel is repeated.
      const Light light = ToLight(pixels[std::clamp(at++, 0, width - 1)]);
      for (size_t part = 0; part < 4; ++part) row[x][part] += light[part] * weight;
    }
  }
}

}  // namespace

Texture::Texture(int width, int height, Pixels pixels)
    : _width(width), _height(height), _pixels(std::move(pixels)), _changedTo(height) {
  if (width <= 0 || height <= 0) throw std::invalid_argument("A texture needs a size");
  // Pixels that weren't given are clear; Cut starts from such an empty picture.
  _pixels.resize(size_t(width) * size_t(height));
}

Texture::Texture(int width, int height, std::function<Pixels()> make)
    : _width(width), _height(height), _isMissing(true), _changedTo(height) {
  // Takes the width and not this texture along, because IsReady may run it on another thread.
  _make = [width, make = std::move(make)] {
    Pixels pixels = make();
    SpreadColors(pixels, width);
    return pixels;
  };
}

static constexpr std::string_view png = "\x89PNG", jpeg = "\xFF\xD8", bmp = "BM", webp = "RIFF";

// A negative side turned into an unsigned number is huge, so it counts as too large as well.
static bool IsOver(uint32_t side) { return side > uint32_t(largestSide); }

static bool IsWebpTooLarge(std::string_view bytes) {
  // Puts the lowest byte first, as this format does, while the helper in IsTooLarge puts the
  // highest first.
  const auto number = [&](size_t place, size_t length) {  // 0 beyond the end
    uint32_t value = 0;
    for (size_t i = 0; i < length && place + i < bytes.size(); ++i)
      value |= uint32_t(uint8_t(bytes[place + i])) << 8 * i;
    return value;
  };
  constexpr uint32_t side = 0x3FFF;
  const std::string_view kind = bytes.substr(std::min<size_t>(8, bytes.size()), 8);
  if (kind == "WEBPVP8 ") return IsOver(number(26, 2) & side) || IsOver(number(28, 2) & side);
  // Both sides are packed in 14 bits each from byte 21 on, so the second begins 6 bits into byte
  // 22.
  if (kind == "WEBPVP8L") return IsOver(number(21, 2) & side) || IsOver(number(22, 3) >> 6 & side);
  // A kind that is none of the three is refused as too large.
  return kind != "WEBPVP8X" || IsOver(number(24, 3)) || IsOver(number(27, 3));
}

// By what the head of the file tells: a small one may unpack to more than the memory holds.
static bool IsTooLarge(std::string_view bytes) {
  const auto number = [&](size_t place, size_t length) {
    uint32_t value = 0;
    for (const char byte : bytes.substr(std::min(place, bytes.size()), length))
      value = value << 8 | uint8_t(byte);
    return value;
  };
  if (bytes.starts_with(png)) return IsOver(number(16, 4)) || IsOver(number(20, 4));
  if (bytes.starts_with(bmp)) {
    int32_t sides[2]{};  // one that is upside down has a height below zero
    if (bytes.size() > 26) std::memcpy(sides, &bytes[18], sizeof sides);
    // Widened before abs, since the lowest 32-bit number has no positive counterpart.
    return IsOver(uint32_t(sides[0])) || IsOver(uint32_t(std::abs(int64_t(sides[1]))));
  }
  if (bytes.starts_with(webp)) return IsWebpTooLarge(bytes);
  // What has none of the known heads goes to the SVG reader in Decode, which draws it at a fixed
  // size.
  if (!bytes.starts_with(jpeg)) return false;
  // Goes from segment to segment after the two bytes of the head until one tells the size. The
  // limit of 9 keeps the reads of both sides within the file.
  for (size_t part = 2; part + 9 < bytes.size() && number(part, 1) == 0xFF;) {
    const uint32_t kind = number(part + 1, 1);
    const bool hasSize = kind >= 0xC0 && kind <= 0xCF && kind != 0xC4 && kind != 0xC8 && kind != 0xCC;
    if (hasSize) return IsOver(number(part + 5, 2)) || IsOver(number(part + 7, 2));
    const bool isAlone = kind == 0x01 || (kind >= 0xD0 && kind <= 0xD7);
    // A fill byte is skipped alone and a marker without content takes 2 bytes. For others the
    // length counts itself but not the marker: 16 means going on by 18.
    part += kind == 0xFF ? 1 : isAlone ? 2 : 2 + number(part + 2, 2);
  }
  return true;  // nobody knows its size
}

// Whatever size an SVG claims, it is drawn as large as anybody needs it. GIF is left out: this library's
// reader of it crashes on broken ones.
static SDL_Surface* Decode(std::string_view bytes) {
  constexpr int drawnSide = 1024;
  SDL_RWops* const file = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
  // The readers below leave the file open, so this closes it on each way out.
  const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> close(file, SDL_RWclose);
  if (bytes.starts_with(png)) return IMG_LoadPNG_RW(file);
  if (bytes.starts_with(jpeg)) return IMG_LoadJPG_RW(file);
  if (bytes.starts_with(bmp)) return IMG_LoadBMP_RW(file);
  if (bytes.starts_with(webp)) return IMG_LoadWEBP_RW(file);
  return IMG_LoadSizedSVG_RW(file, drawnSide, drawnSide);
}

std::shared_ptr<Texture> Texture::Read(std::string_view bytes) {
  if (bytes.empty()) throw std::invalid_argument("An empty file is no picture");
  // Has to stand before Decode, which would already claim the memory for the whole picture.
  if (IsTooLarge(bytes)) throw std::invalid_argument("The picture is too large");
  const Surface read(Decode(bytes), SDL_FreeSurface);
  if (!read) throw std::invalid_argument(std::string("No picture that can be read: ") + IMG_GetError());
  // Gives every kind of picture the same four bytes per pixel, in the order that ToLight and
  // SpreadColors count on.
  const Surface plain(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
  if (!plain) throw std::runtime_error(SDL_GetError());
  Pixels pixels(size_t(plain->w) * size_t(plain->h));
  // Row by row, because a surface may pad its rows: the pitch can be more than the width times 4.
  for (int y = 0; y < plain->h; ++y)
    std::copy_n(reinterpret_cast<const uint32_t*>(static_cast<const char*>(plain->pixels) + y * plain->pitch),
                plain->w, &pixels[size_t(y) * size_t(plain->w)]);
  // The constructor that takes pixels doesn't do this, unlike the one that takes a function.
  SpreadColors(pixels, plain->w);
  return std::make_shared<Texture>(plain->w, plain->h, std::move(pixels));
}

std::string Texture::ToPng() const {
  // The surface borrows the pixels and is only read from, so the const_cast changes nothing.
  // GetPixels also fills _pixels, whose size is needed below.
  const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(GetPixels().data()), _width,
                                                           _height, 32, _width * 4, SDL_PIXELFORMAT_RGBA32),
                        SDL_FreeSurface);
  std::string png(_pixels.size() * 5 + 4096, '\0');  // more than pixels that can't be packed would take
  SDL_RWops* const file = SDL_RWFromMem(png.data(), int(png.size()));
  const bool written = surface && IMG_SavePNG_RW(surface.get(), file, 0) == 0;
  // The place in the file is the number of bytes written, so it has to be asked before the file is
  // closed.
  png.resize(size_t(SDL_RWtell(file)));
  SDL_RWclose(file);
  if (!written) throw std::runtime_error(std::string("The picture can't be written: ") + IMG_GetError());
  return png;
}

std::shared_ptr<Texture> Texture::Cut(int x, int y, int width, int height) const {
  auto part = std::make_shared<Texture>(width, height);
  // What lies outside of this picture stays clear in the part. For x -2 and width 5 columns 0 to 2
  // are copied, and they land at 2 to 4.
  const int left = std::max(x, 0), right = std::min(x + width, _width);
  if (left < right)
    for (int row = std::max(y, 0); row < std::min(y + height, _height); ++row)
      part->Put(left - x, row - y, right - left, 1,
                &GetPixels()[size_t(row) * size_t(_width) + size_t(left)]);
  return part;
}

// Row by row: a whole picture of such light would take four times the memory of its pixels.
std::shared_ptr<Texture> Texture::Resize(int width, int height) const {
  const Pixels& from = GetPixels();
  // Columns are resized first, one source row at a time, and the rows are then blended by their
  // own shares.
  const auto columns = ShareOut(_width, width), rows = ShareOut(_height, height);
  struct Row {
    int y = -1;
    std::vector<Light> light;
  } last[2];  // the next row of the result begins with them
  std::vector<Light> sum(columns.size());
  Pixels pixels;
  pixels.reserve(columns.size() * rows.size());
  for (const Share& share : rows) {
    std::ranges::fill(sum, Light());
    int at = share.first;
    for (const float weight : share.weights) {
      const int y = std::clamp(at++, 0, _height - 1);
      // Two neighbouring rows have different parity, so they don't push each other out.
      Row& row = last[y % 2];
      // A row still there from the result row before isn't resized again. The -1 at the start
      // matches no real row.
      if (std::exchange(row.y, y) != y)
        ResizeRow(&from[size_t(y) * size_t(_width)], _width, columns, row.light);
      for (size_t x = 0; x < sum.size(); ++x)
        for (size_t part = 0; part < 4; ++part) sum[x][part] += row.light[x][part] * weight;
    }
    std::ranges::transform(sum, std::back_inserter(pixels), ToPixel);
  }
  return std::make_shared<Texture>(width, height, std::move(pixels));
}

const Texture& Texture::Grey() const {
  if (_grey) return *_grey;
  // The grey picture keeps a plain pointer to this one and reads it when its pixels are needed, so
  // it must not be used once this one is gone. Put drops it, which also ends references that were
  // handed out.
  _grey = std::make_shared<Texture>(_width, _height, [this] {
    Pixels pixels = GetPixels();
    for (uint32_t& pixel : pixels) {
      // The weights sum up to 256, so white stays 255; a pure red becomes 255 * 77 >> 8 = 76.
      const uint32_t light =
          ((pixel & 0xFF) * 77 + (pixel >> 8 & 0xFF) * 150 + (pixel >> 16 & 0xFF) * 29) >> 8;
      pixel = (pixel & 0xFF000000) | light * 0x010101;
    }
    return pixels;
  });
  _grey->_colored = this;
  return *_grey;
}

bool Texture::IsReady() const {
  if (!_isMissing || _painter) return true;
  // Asks the coloured one instead of starting a thread, which would call GetPixels of that texture
  // while others may use it.
  if (_colored) return _colored->IsReady();  // the rest is quick
  // The first call starts the work and later ones just look after it; GetPixels fetches the
  // result, waiting if it must.
  if (!_making.valid()) _making = std::async(std::launch::async, _make);
  return _making.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

const Texture::Pixels& Texture::GetPixels() const {
  if (!_isMissing) return _pixels;  // with nothing written, for several threads may read at once
  // Cleared before the attempt, so a failure is thrown once: later calls get the clear picture and
  // don't try again.
  _isMissing = false;
  try {
    _pixels = _painter ? _painter->Read(*this) : _making.valid() ? _making.get() : _make();
  } catch (...) {
    _pixels.resize(size_t(_width) * size_t(_height));  // clear
    throw;
  }
  return _pixels;
}

// From now on the card has the only copy.
void Texture::LeaveTo(const Painter& painter) const {
  // Without a function the pixels stay here too. That holds for pictures from files and for those
  // that Put has written to.
  if (!_make) return;
  _painter = &painter;
  // Assigning an empty one gives the memory back, which clear() wouldn't.
  _pixels = Pixels();
  _isMissing = true;
}

void Texture::Put(int x, int y, int width, int height, const uint32_t* pixels) {
  // Brings in missing pixels first, or they would later be loaded over what is written here. The
  // rectangle has to lie within the texture, as it isn't clipped; Cut sees to that itself.
  GetPixels();
  _make = nullptr;  // which knows nothing of this
  _grey = nullptr;
  for (int row = 0; row < height; ++row)
    std::copy_n(pixels + row * width, width, &_pixels[size_t(y + row) * size_t(_width) + size_t(x)]);
  // An empty range starts anew at y. Widening one of 0 to 0 for rows 10 to 12 would take in the
  // ten rows above as well.
  if (_changedFrom >= _changedTo) _changedFrom = y, _changedTo = y;
  _changedFrom = std::min(_changedFrom, y);
  _changedTo = std::max(_changedTo, y + height);
}

}  // namespace engine
