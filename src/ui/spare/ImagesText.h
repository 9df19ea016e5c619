#pragma once

#include <string>
#include <vector>

#include "engine/touch/Grid.h"

namespace ui {

// Shows a text with a picture for each character, in the cells of a grid. Characters without one are left
// out.
class ImagesText : public engine::Component {
 public:
  struct CharImageInfo {
    std::string character;
    engine::Ref<engine::SceneObject> imagePrefab;
    DESCRIBE(CharImageInfo, (), character, imagePrefab)
  };

  void ShowText(const std::string& text);

  std::vector<CharImageInfo> charsInfo;
  engine::Ref<engine::Grid> grid;
  DESCRIBE(ImagesText, (Component), charsInfo, grid, ShowText)
};

}  // namespace ui
