/*
 * Describes a part of a texture as a sprite and loads sprites by name from the world's assets. A
 * loaded one shows its whole picture.
 */
#include "Sprite.h"

#include "World.h"

namespace engine {

Sprite::Sprite(std::shared_ptr<Texture> texture, float pixelsPerUnit)
    : Sprite(texture, {{}, {float(texture->Width()), float(texture->Height())}}, pixelsPerUnit) {}

Sprite::Sprite(std::shared_ptr<Texture> texture, const Rect& area, float pixelsPerUnit)
    : texture(std::move(texture)), area(area), pixelsPerUnit(pixelsPerUnit) {}

Rect Sprite::Bounds() const {
  // Places the pivot at the origin.
  const Vector2 lower = pivot * Size() * -1;
  return {lower, lower + Size()};
}

static std::shared_ptr<Object> LoadSprite(World& world, const std::string& name) {
  // Without a colon, npos + 1 wraps to 0 and the whole name is the path. "a:b" becomes
  // "a:pictures/b.png".
  const size_t path = name.find(':') + 1;
  const std::string file = name.substr(0, path) + "pictures/" + name.substr(path);
  const auto picture = world.assets.Read(file + ".png");
  if (!picture) return nullptr;
  return std::make_shared<Sprite>(Texture::Read(*picture));
}
REGISTER_ASSET(Sprite, LoadSprite)

}  // namespace engine
