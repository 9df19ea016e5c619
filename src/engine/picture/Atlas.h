#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "ShapeParts.h"
#include "Sprite.h"

namespace engine {

class World;

// Sprites that share one texture, so that they are drawn together. The file "pictures/coins.json" describes
// each: as a part of the picture "coins.png" beside it, or by shapes, which are drawn as fine as the screen
// shows them when the first of them is seen.
class Atlas : public Object {
 public:
  Ref<Sprite> Find(const std::string& name) const;

  struct Entry {
    std::vector<Shape> shapes;
    std::string like;        // another sprite, whose shapes this one has...
    float smear = 0;         // ...smeared so far up and down, as if it rushed by
    Vector2 size{1, 1};      // of what the shapes are drawn into, in world units
    float detail = 1;        // less will do for a picture without sharp edges, which is drawn sooner then
    Vector2 corner, extent;  // the part of the picture, in pixels from its upper left corner
    Vector2 pivot{0.5f, 0.5f};
    Sprite::Borders borders;  // measured like the sprite itself
    DESCRIBE(Entry, (), shapes, like, smear, size, detail, corner, extent, pivot, borders)
  };
  std::map<std::string, Entry> sprites;
  ShapeParts parts;
  std::string partsOf;        // another atlas, whose parts this one shows, too
  float fastCopies = 0;       // each sprite "NAME" also comes as "NAME-fast", smeared so far
  float pixelsPerUnit = 100;  // of the picture
  DESCRIBE(Atlas, (), sprites, parts, partsOf, fastCopies, pixelsPerUnit)

  void AddFastCopies();
  // All at once, after the file was read.
  void MakeSprites(World& world, const std::shared_ptr<Texture>& picture);

 private:
  void Add(const std::string& name, const std::shared_ptr<Texture>& texture, const Rect& area, float density,
           float borderScale);

  std::map<std::string, std::unique_ptr<Sprite>> _made;
};

}  // namespace engine
