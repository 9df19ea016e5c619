/*
 * Measures sprites and loads them by name, first as a picture of their own, then from the atlas
 * named by all before the last slash.
 */
#include "Sprite.h"

#include "Atlas.h"
#include "engine/World.h"

namespace engine {

Sprite::Sprite(std::shared_ptr<Texture> texture, float pixelsPerUnit)
    : Sprite(texture, {{}, {float(texture->Width()), float(texture->Height())}}, pixelsPerUnit) {}

Sprite::Sprite(std::shared_ptr<Texture> texture, const Rect& area, float pixelsPerUnit)
    : texture(std::move(texture)), area(area), pixelsPerUnit(pixelsPerUnit) {}

Rect Sprite::Bounds() const {
  const Vector2 lower = pivot * Size() * -1;
  return {lower, lower + Size()};
}

static std::shared_ptr<Object> LoadSprite(World& world, const std::string& name) {
  // Without a colon, npos + 1 wraps to 0 and the prefix is empty. "a:b/c" is read from
  // "a:pictures/b/c.png", else as "c" in the atlas "a:b".
  const size_t path = name.find(':') + 1, slash = name.rfind('/');
  if (const auto picture = world.assets.Read(name.substr(0, path) + "pictures/" + name.substr(path) + ".png"))
    return std::make_shared<Sprite>(Texture::Read(*picture));
  if (slash == std::string::npos) return nullptr;
  const auto atlas = world.assets.Find<Atlas>(name.substr(0, slash));
  const auto sprite = atlas ? atlas->Find(name.substr(slash + 1)) : nullptr;
  return {std::shared_ptr<void>(), sprite.Get()};  // the atlas keeps it
}
REGISTER_ASSET(Sprite, LoadSprite)

}  // namespace engine
