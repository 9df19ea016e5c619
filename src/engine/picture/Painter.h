#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "Canvas.h"
#include "engine/Ref.h"

struct SDL_Renderer;
struct SDL_Surface;
struct SDL_Texture;
struct SDL_Window;

namespace engine {

class Texture;
class World;

// Brings canvases to a window or into pictures, through SDL. It keeps the textures on the graphics card for
// as long as they live.
class Painter {
 public:
  // The painter of a world. Without a window it paints pictures only.
  static Painter& Of(World& world);
  static void Use(World& world, SDL_Window* window);
  // Whether somebody may be watching, for whom no frame should wait.
  static bool HasWindow(World& world);

  explicit Painter(SDL_Window* window);
  ~Painter();
  Painter(const Painter&) = delete;
  Painter& operator=(const Painter&) = delete;

  void SetVerticalSync(bool on);
  // The processor draws in steps; only a picture made larger and then shrunk has smooth edges.
  int SamplesPerPixel() const { return _nowhere ? 2 : 1; }
  // While textures are still being made the window keeps its last picture, and the game goes on.
  void PaintWindow(Canvas& canvas);
  std::shared_ptr<Texture> PaintPicture(Canvas& canvas, int width, int height);
  // What the card has of a texture.
  std::vector<uint32_t> Read(const Texture& texture) const;

 private:
  void Paint(Canvas& canvas);
  std::vector<uint32_t> DrawAside(int width, int height, const std::function<void()>& draw) const;
  bool BringTextures(const Canvas& canvas);
  SDL_Texture* Find(const Texture& texture);
  void Update(const Texture& texture, SDL_Texture* kept);
  void ForgetDead();

  SDL_Surface* _nowhere = nullptr;  // what a renderer without a window draws on
  SDL_Renderer* _renderer;
  bool _isProcessor;  // the processor draws, for want of a graphics card
  struct Kept {
    Ref<const Texture> texture;
    SDL_Texture* onCard;
  };
  std::vector<Kept> _textures;
  std::vector<int> _corners;          // of the triangles that make up quads
  std::vector<Canvas::Quad> _pieces;  // of a batch; kept, since each frame needs them
};

}  // namespace engine
