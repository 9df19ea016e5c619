/*
 * Goes through the bundles in the content folder and looks at the outermost pixels of each logo
 * and hero found in their atlases. Bundles are known by their bundle.json and mounted under their
 * path, pictures are found by a search in the text of the atlas files, and the sprites then come
 * from the world's assets.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "engine/TestWorld.h"
#include "engine/picture/Paint.h"
#include "engine/picture/Sprite.h"

namespace ui {
namespace {

using engine::Sprite;

// How much the strongest pixel at the edge of a picture covers, up to 255.
int StrengthAtEdge(const Sprite& sprite) {
  const int left = int(sprite.area.min.x), top = int(sprite.area.min.y);
  // The last column and row that still belong to the picture: an area that starts at 10 and is 5
  // wide ends at 14.
  const int right = left + int(sprite.area.Size().x) - 1, bottom = top + int(sprite.area.Size().y) - 1;
  int strongest = 0;
  const auto see = [&](int x, int y) {
    strongest = std::max(strongest, int(engine::Paint::FromPixel(sprite.texture->Pixel(x, y)).a));
  };
  // Corners are seen twice, which makes no difference to a maximum.
  for (int x = left; x <= right; ++x) see(x, top), see(x, bottom);
  for (int y = top; y <= bottom; ++y) see(left, y), see(right, y);
  return strongest;
}

// A slot's sign or an event's hero that reaches over its picture is cut off there.
TEST(PicturesOfTheGameTest, SignsAndHeroesAreWhole) {
  constexpr int hardlySeen = 40;
  engine::TestWorld world;
  world.screen = {16, 9};
  world.assets.Mount("", engine::OpenFolder("content"));
  int count = 0;
  for (const auto& file : std::filesystem::recursive_directory_iterator("content/bundles")) {
    if (file.path().filename() != "bundle.json") continue;
    const std::string folder = file.path().parent_path();
    // What is left is the path below content/bundles, so a bundle in a folder within a folder
    // keeps the slash in its name.
    const std::string bundle = folder.substr(std::string("content/bundles/").size());
    const auto content = engine::OpenFolder(folder);
    world.assets.Mount(bundle, engine::OpenFolder(folder));
    for (const std::string& path : content->Paths())
      for (const std::string name : {"logo", "hero"}) {
        constexpr std::string_view start = "pictures/", end = ".json";
        if (!path.starts_with(start) || !path.ends_with(end)) continue;
        // This compares plain text, so the name, the colon, the one space and the brace must stand
        // in the file just like that.
        if (!content->Read(path)->contains("\"" + name + "\": {")) continue;
        // Both ends are cut off: "pictures/main.json" becomes "main", and its logo is looked for
        // as "main/logo".
        const std::string atlas = path.substr(start.size(), path.size() - start.size() - end.size());
        const auto sprite = world.assets.Find<Sprite>(bundle + ":" + atlas + "/" + name);
        ASSERT_TRUE(sprite) << path;
        EXPECT_LE(StrengthAtEdge(*sprite), hardlySeen) << bundle << ": " << atlas << "/" << name;
        ++count;
      }
  }
  // Without this the test would also pass if the search found no pictures at all.
  EXPECT_GT(count, 30);
}

}  // namespace
}  // namespace ui
