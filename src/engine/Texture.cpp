/*
 * Keeps pictures as rows of 32-bit pixels, reads them from and writes them to picture files in
 * memory, and copies parts between them. The pixels may be given at once or made by a function
 * when first needed, so the code here reaches them through GetPixels. Put also notes which rows
 * have changed.
 */
#include "Texture.h"

#include <SDL_image.h>

#include <algorithm>
#include <stdexcept>

namespace engine {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// Where nothing is seen the colour still counts: a smoothly scaled edge mixes it in.
static void SpreadColors(Texture::Pixels& pixels, int width) {
  constexpr uint32_t alpha = 0xFF000000;
  const auto count = ptrdiff_t(pixels.size());
  for (ptrdiff_t i = 0; i < count; ++i)
    if ((pixels[size_t(i)] & alpha) == 0)
      for (const ptrdiff_t next : {i - 1, i + 1, i - width, i + width})
        if (next >= 0 && next < count && pixels[size_t(next)] & alpha) {
          // Takes the colour of the first visible neighbour, but stays transparent. So it is no
          // source for later pixels, and colours spread by just one pixel.
          pixels[size_t(i)] = pixels[size_t(next)] & ~alpha;
          break;
        }
}

Texture::Texture(int width, int height, Pixels pixels)
    : _width(width), _height(height), _pixels(std::move(pixels)), _changedTo(height) {
  if (width <= 0 || height <= 0) throw std::invalid_argument("A texture needs a size");
  // Missing pixels are filled with 0, which is transparent; surplus ones are cut off.
  _pixels.resize(size_t(width) * size_t(height));
}

Texture::Texture(int width, int height, std::function<Pixels()> make)
    : _width(width), _height(height), _make(std::move(make)), _changedTo(height) {}

std::shared_ptr<Texture> Texture::Read(std::string_view bytes) {
  // The 1 lets SDL_image close the stream, also when reading fails.
  const Surface read(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1), SDL_FreeSurface);
  if (!read) throw std::invalid_argument(std::string("No picture that can be read: ") + IMG_GetError());
  const Surface plain(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
  if (!plain) throw std::runtime_error(SDL_GetError());
  Pixels pixels(size_t(plain->w) * size_t(plain->h));
  // Copied row by row, since a surface's rows may be padded: pitch can exceed four bytes times the
  // width.
  for (int y = 0; y < plain->h; ++y)
    std::copy_n(reinterpret_cast<const uint32_t*>(static_cast<const char*>(plain->pixels) + y * plain->pitch),
                plain->w, &pixels[size_t(y) * size_t(plain->w)]);
  SpreadColors(pixels, plain->w);
  return std::make_shared<Texture>(plain->w, plain->h, std::move(pixels));
}

std::string Texture::ToPng() const {
  // The surface only borrows the pixels, and the cast is there because SDL takes a pointer that
  // isn't const. GetPixels also makes pending pixels, which the size below relies on.
  const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(GetPixels().data()), _width,
                                                           _height, 32, _width * 4, SDL_PIXELFORMAT_RGBA32),
                        SDL_FreeSurface);
  std::string png(_pixels.size() * 5 + 4096, '\0');  // more than pixels that can't be packed would take
  SDL_RWops* const file = SDL_RWFromMem(png.data(), int(png.size()));
  // The 0 keeps the stream open, as its position afterwards tells how long the PNG is.
  const bool written = surface && IMG_SavePNG_RW(surface.get(), file, 0) == 0;
  png.resize(size_t(SDL_RWtell(file)));
  SDL_RWclose(file);
  if (!written) throw std::runtime_error(std::string("The picture can't be written: ") + IMG_GetError());
  return png;
}

std::shared_ptr<Texture> Texture::Cut(int x, int y, int width, int height) const {
  auto part = std::make_shared<Texture>(width, height);
  // Clips to this texture; what lies outside stays clear in the part. Cutting 5 columns from x =
  // -2 gives left 0 and right 3, so 3 pixels land at column 2.
  const int left = std::max(x, 0), right = std::min(x + width, _width);
  if (left < right)
    for (int row = std::max(y, 0); row < std::min(y + height, _height); ++row)
      part->Put(left - x, row - y, right - left, 1,
                &GetPixels()[size_t(row) * size_t(_width) + size_t(left)]);
  return part;
}

const Texture::Pixels& Texture::GetPixels() const {
  // The function is taken out before it is called, so it runs once and later calls return the kept
  // pixels.
  if (const auto make = std::exchange(_make, nullptr)) _pixels = make();
  return _pixels;
}

void Texture::Put(int x, int y, int width, int height, const uint32_t* pixels) {
  // Pending pixels must be made first, or making them later would replace what is drawn here.
  GetPixels();
  for (int row = 0; row < height; ++row)
    std::copy_n(pixels + row * width, width, &_pixels[size_t(y + row) * size_t(_width) + size_t(x)]);
  // An empty range starts anew at y. Otherwise a range of 0 to 0 would grow to 0 to 8 when only
  // rows 5 to 7 are drawn.
  if (_changedFrom >= _changedTo) _changedFrom = y, _changedTo = y;
  _changedFrom = std::min(_changedFrom, y);
  _changedTo = std::max(_changedTo, y + height);
}

}  // namespace engine
