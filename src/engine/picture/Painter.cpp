/*
 * Draws the batches of a canvas through an SDL renderer, either to a window or into a target
 * texture whose pixels are read back. Paint is the common way for both: it forgets textures that
 * have died, uploads changed rows, then sends each batch as indexed triangles. Where the processor
 * draws, textured quads are first trimmed or cut into _pieces. A texture itself carries its slot
 * in _textures and its range of changed rows, which Find and Update read and reset.
 */
#include "Painter.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <span>
#include <stdexcept>

#include "Canvas.h"
#include "FrameMemory.h"
#include "Texture.h"
#include "engine/Finally.h"
#include "engine/World.h"

namespace engine {

// Paint hands its corners to SDL by a cast, without copying them. If either layout changed, the
// build stops here instead of the picture being garbled.
static_assert(sizeof(Canvas::Corner) == sizeof(SDL_Vertex));
static_assert(offsetof(Canvas::Corner, paint) == offsetof(SDL_Vertex, color));
static_assert(offsetof(Canvas::Corner, texel) == offsetof(SDL_Vertex, tex_coord));

static void Check(bool done) {
  if (!done) throw std::runtime_error(std::string("The picture can't be drawn: ") + SDL_GetError());
}

static const PerWorld<std::unique_ptr<Painter>> painters;

Painter& Painter::Of(World& world) {
  auto& painter = painters.In(world);
  if (!painter) painter = std::make_unique<Painter>(nullptr);
  return *painter;
}

void Painter::Use(World& world, SDL_Window* window) {
  // Without a window the painter is dropped, and the next call of Of makes one that paints
  // pictures only.
  painters.In(world) = window ? std::make_unique<Painter>(window) : nullptr;
}

bool Painter::HasWindow(World& world) {
  const auto& painter = painters.In(world);
  return painter && !painter->_nowhere;
}

Painter::Painter(SDL_Window* window) {
  SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
  if (window) {
    _renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_PRESENTVSYNC | SDL_RENDERER_TARGETTEXTURE);
  } else {
    // One pixel is enough, since pictures are drawn into target textures of their own size.
    _nowhere = SDL_CreateRGBSurfaceWithFormat(0, 1, 1, 32, SDL_PIXELFORMAT_RGBA32);
    _renderer = SDL_CreateSoftwareRenderer(_nowhere);
  }
  SDL_RendererInfo info;
  Check(_renderer && SDL_GetRendererInfo(_renderer, &info) == 0);
  _isProcessor = info.flags & SDL_RENDERER_SOFTWARE;
  SDL_SetRenderDrawBlendMode(_renderer, SDL_BLENDMODE_BLEND);  // of what has no texture
  if (_isProcessor && window) KeepMemoryOfFrames();
}

Painter::~Painter() {
  // Textures may outlive their painter, so their way back to it is cut first. Destroying the
  // renderer also frees its SDL textures; the surface goes last, since the renderer draws on it.
  for (const Kept& kept : _textures)
    if (kept.texture) kept.texture->_painter = nullptr;
  SDL_DestroyRenderer(_renderer);
  SDL_FreeSurface(_nowhere);
}

void Painter::SetVerticalSync(bool on) { SDL_RenderSetVSync(_renderer, on); }

void Painter::PaintWindow(Canvas& canvas) {
  if (!BringTextures(canvas)) return;
  Paint(canvas);
  SDL_RenderPresent(_renderer);
}

// To the card, as far as they are made by now.
bool Painter::BringTextures(const Canvas& canvas) {
  bool areAllMade = true;
  // Doesn't stop at the first texture that isn't ready, so that the others are already uploaded
  // when the last one is made.
  for (const auto& batch : canvas.Batches())
    if (batch.texture && !batch.texture->IsReady())
      areAllMade = false;
    else if (batch.texture)
      Find(*batch.texture);
  return areAllMade;
}

std::shared_ptr<Texture> Painter::PaintPicture(Canvas& canvas, int width, int height) {
  return std::make_shared<Texture>(width, height, DrawAside(width, height, [&] { Paint(canvas); }));
}

std::vector<uint32_t> Painter::Read(const Texture& texture) const {
  // Its place may have changed since it was last drawn.
  const auto found =
      std::ranges::find(_textures, &texture, [](const Kept& one) { return one.texture.Get(); });
  if (found == _textures.end()) throw std::logic_error("The picture isn't on the card");
  SDL_Texture* const kept = found->onCard;
  // Blending would mix translucent texels with what the target holds; a plain copy brings their
  // alpha through unchanged.
  SDL_SetTextureBlendMode(kept, SDL_BLENDMODE_NONE);
  const Finally end([kept] { SDL_SetTextureBlendMode(kept, SDL_BLENDMODE_BLEND); });
  return DrawAside(texture.Width(), texture.Height(),
                   [&] { Check(SDL_RenderCopy(_renderer, kept, nullptr, nullptr) == 0); });
}

std::vector<uint32_t> Painter::DrawAside(int width, int height, const std::function<void()>& draw) const {
  const std::unique_ptr<SDL_Texture, decltype(&SDL_DestroyTexture)> picture(
      SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, width, height),
      SDL_DestroyTexture);
  // Goes back to the target that was set before, so one drawing may happen within another.
  // Declared after picture, it is destroyed first, and the texture is no longer the target when it
  // goes.
  const Finally end(
      [this, before = SDL_GetRenderTarget(_renderer)] { SDL_SetRenderTarget(_renderer, before); });
  Check(picture && SDL_SetRenderTarget(_renderer, picture.get()) == 0);
  draw();
  std::vector<uint32_t> pixels(size_t(width) * size_t(height));
  Check(SDL_RenderReadPixels(_renderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.data(), width * 4) == 0);
  return pixels;
}

// Whether the processor copies the picture as it is, only larger or smaller. All others it draws as
// triangles.
static bool IsCopied(const Canvas::Quad& quad) {
  // Corners go round from the top left: top right, bottom right, bottom left.
  const auto& [first, second, third, fourth] = quad;
  const bool isRectangle = first.point.y == second.point.y && first.point.x == fourth.point.x &&
                           third.point.x == second.point.x && third.point.y == fourth.point.y;
  const bool isMirrored = second.point.x < first.point.x || fourth.point.y < first.point.y;
  return isRectangle && !isMirrored && first.paint == third.paint;
}

// From where to where a picture reaches, across or down.
struct Reach {
  float &begin, &end, &firstTexel, &lastTexel;

  // The processor scales all of a picture that isn't wholly on the screen: a cover many times as large would
  // take longer than the rest of the frame. By whole texels, so that what is left stays where it was.
  void Trim(float screen, int texels) const {
    const float first = std::trunc(firstTexel * float(texels)), last = std::trunc(lastTexel * float(texels));
    const bool isSeen = begin < screen && end > 0;
    // Where the range holds no whole texel, the division below would give infinity or a negative
    // size.
    if (!isSeen || end - begin <= screen || last <= first) return;
    const float pixels = (end - begin) / (last - first);
    // On a screen 100 wide, 64 texels that reach from -500 to 780 take 20 pixels each. 25 go
    // before and 34 behind, which leaves texels 25 to 30 between 0 and 100.
    const float before = std::max(std::floor(-begin / pixels), 0.f),
                behind = std::max(std::floor((end - screen) / pixels), 0.f);
    // Only whole texels count, and a half more keeps a rounding error from taking one off.
    const auto toTexel = [&](float texel) { return (texel + 0.5f) / float(texels); };
    if (before > 0) begin = std::round(begin + before * pixels), firstTexel = toTexel(first + before);
    if (behind > 0) end = std::round(end - behind * pixels), lastTexel = toTexel(last - behind);
  }
};

static Canvas::Quad Trim(const Canvas::Quad& quad, Vector2 screen, const Texture& texture) {
  // Copies two opposite corners, which Reach changes through its references. The other two follow
  // from them, so this holds only for quads that IsCopied accepts.
  auto [point, paint, texel] = quad[0];
  auto [farPoint, farPaint, farTexel] = quad[2];
  Reach{point.x, farPoint.x, texel.x, farTexel.x}.Trim(screen.x, texture.Width());
  Reach{point.y, farPoint.y, texel.y, farTexel.y}.Trim(screen.y, texture.Height());
  return {{{point, paint, texel},
           {{farPoint.x, point.y}, paint, {farTexel.x, texel.y}},
           {farPoint, paint, farTexel},
           {{point.x, farPoint.y}, paint, {texel.x, farTexel.y}}}};
}

// The processor multiplies pixels with texels in 32 bits. A large turned quad would exceed them and read far
// outside its texture, so it has to be cut into so many rows and columns.
static int CountCuts(const Canvas::Quad& quad, const Texture& texture) {
  Rect around;
  for (const auto& corner : quad) around.Add(corner.point);
  constexpr float most = 1 << 27;
  // A quad of 2048 by 2048 pixels with a texture as large gives 2^33, 64 times the limit, so 8
  // cuts each way; a piece of 256 by 256 then just meets it. Without any area the result is 0,
  // which Paint raises to 1.
  const Vector2 size = around.Size();
  return int(
      std::ceil(std::sqrt(size.x * size.y * float(std::max(texture.Width(), texture.Height())) / most)));
}

// The processor takes a mirrored picture that lies on its side for an upright one, unless it begins with its
// second corner.
static void KeepOnItsSide(Canvas::Quad& quad) {
  // Corners (0, 0), (0, 10), (10, 10), (10, 0) are such a case and will begin with (0, 10). Turned
  // without mirroring, the diagonal would be (-10, 10) and nothing changes. Rotating keeps the
  // order round the quad, and each corner keeps its texel.
  const Vector2 side = quad[1].point - quad[0].point, diagonal = quad[2].point - quad[0].point;
  if (side.x == 0 && diagonal.x * diagonal.y > 0) std::ranges::rotate(quad, quad.begin() + 1);
}

static void Cut(const Canvas::Quad& quad, int cuts, std::vector<Canvas::Quad>& pieces) {
  const auto mix = [](const Canvas::Corner& from, const Canvas::Corner& to, float part) -> Canvas::Corner {
    return {Mix(from.point, to.point, part), Mix(from.paint.ToColor(), to.paint.ToColor(), part),
            Mix(from.texel, to.texel, part)};
  };
  const auto cornerAt = [&](int column, int row) {
    const float across = float(column) / float(cuts), down = float(row) / float(cuts);
    Canvas::Corner corner = mix(mix(quad[0], quad[1], across), mix(quad[3], quad[2], across), down);
    // Neighbouring pieces compute a shared corner from the same column and row, so both round it
    // alike and no gap opens between them.
    corner.point = {std::round(corner.point.x), std::round(corner.point.y)};
    return corner;
  };
  for (int row = 0; row < cuts; ++row)
    for (int column = 0; column < cuts; ++column) {
      pieces.push_back({cornerAt(column, row), cornerAt(column + 1, row), cornerAt(column + 1, row + 1),
                        cornerAt(column, row + 1)});
      KeepOnItsSide(pieces.back());
    }
}

void Painter::Paint(Canvas& canvas) {
  ForgetDead();
  if (_isProcessor) canvas.GoToWholePixels();
  SDL_SetRenderDrawColor(_renderer, 0, 0, 0, 255);
  SDL_RenderClear(_renderer);
  for (const auto& batch : canvas.Batches())
    if (batch.texture) Find(*batch.texture);  // now, for it may draw aside
  int width = 0, height = 0;
  // While a target texture is set SDL gives the size of that, so pictures are trimmed to their own
  // bounds.
  SDL_GetRendererOutputSize(_renderer, &width, &height);
  const Vector2 screen{float(width), float(height)};
  for (const auto& [texture, clip, first, quadCount] : canvas.Batches()) {
    std::span quads(&canvas.Quads()[first], quadCount);
    if (_isProcessor && texture) {
      _pieces.clear();
      for (const auto& quad : quads)
        if (IsCopied(quad))
          _pieces.push_back(Trim(quad, screen, *texture));
        else
          Cut(quad, std::max(CountCuts(quad, *texture), 1), _pieces);
      // Set only now, since _pieces may move in memory while it grows.
      quads = _pieces;
    }
    const size_t count = quads.size();
    // Quad 1 has the corners 4, 5, 6 and 4, 6, 7 in any batch, so the list is shared and grows
    // only when a batch is larger than those before.
    for (size_t quad = _corners.size() / 6; quad < count; ++quad)
      for (const int corner : {0, 1, 2, 0, 2, 3}) _corners.push_back(int(quad) * 4 + corner);
    // Edges are rounded, not the size: from 0.4 to 10.6 the area is 11 wide, while the rounded
    // width would be 10 and miss the last column.
    const int left = int(std::lround(clip.min.x)), top = int(std::lround(clip.min.y));
    const SDL_Rect area{left, top, int(std::lround(clip.max.x)) - left, int(std::lround(clip.max.y)) - top};
    SDL_RenderSetClipRect(_renderer, &area);
    SDL_RenderGeometry(_renderer, texture ? Find(*texture) : nullptr,
                       reinterpret_cast<const SDL_Vertex*>(quads.data()), int(count) * 4, _corners.data(),
                       int(count) * 6);
  }
  SDL_RenderSetClipRect(_renderer, nullptr);
}

SDL_Texture* Painter::Find(const Texture& texture) {
  // The slot is only a hint from the last time. ForgetDead moves entries forward, so it counts
  // only if the entry there is still this texture; otherwise the list is searched.
  if (texture._slot >= _textures.size() || _textures[texture._slot].texture != &texture) {
    const auto known =
        std::ranges::find(_textures, &texture, [](const Kept& kept) { return kept.texture.Get(); });
    // For a new texture this is the size of the list, just the place where push_back puts it.
    texture._slot = size_t(known - _textures.begin());
    if (known == _textures.end()) {
      SDL_Texture* const added = SDL_CreateTexture(
          _renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, texture.Width(), texture.Height());
      Check(added);
      SDL_SetTextureBlendMode(added, SDL_BLENDMODE_BLEND);
      _textures.push_back({&texture, added});
      // Marks all rows as changed, so that the new, still empty texture is filled below.
      texture._changedFrom = 0;
      texture._changedTo = texture.Height();
    }
  }
  SDL_Texture* const found = _textures[texture._slot].onCard;
  if (texture._changedFrom < texture._changedTo) Update(texture, found);
  if (!texture._isMissing) texture.LeaveTo(*this);
  return found;
}

void Painter::Update(const Texture& texture, SDL_Texture* kept) {
  const int from = texture._changedFrom, rows = texture._changedTo - from;
  const SDL_Rect area{0, from, texture.Width(), rows};
  const auto& pixels = texture.GetPixels();
  SDL_UpdateTexture(kept, &area, &pixels[size_t(from) * size_t(texture.Width())], texture.Width() * 4);
  // An empty range keeps Find from uploading again until rows change.
  texture._changedFrom = texture._changedTo = 0;
}

void Painter::ForgetDead() {
  std::erase_if(_textures, [](const Kept& kept) {
    if (!kept.texture) SDL_DestroyTexture(kept.onCard);
    return !kept.texture;
  });
}

}  // namespace engine
