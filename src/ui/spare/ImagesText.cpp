/*
 * Rebuilds the children of the grid from a text, taking the first entry that the rest of the text
 * begins with. An entry that is the beginning of another must therefore come after it in
 * charsInfo.
 */
#include "ImagesText.h"

#include <algorithm>

#include "framework/scene/GameObjectUtils.h"

namespace ui {

REGISTER(ImagesText)

void ImagesText::ShowText(const std::string& text) {
  engine::SceneObject& place = grid->Owner();
  framework::GameObjectUtils::ClearChildren(place);
  for (std::string_view rest = text; !rest.empty();) {
    const auto isNext = [&](const CharImageInfo& info) {
      // An empty entry would match everywhere and remove nothing, and the loop would never end.
      return !info.character.empty() && rest.starts_with(info.character);
    };
    const auto info = std::ranges::find_if(charsInfo, isNext);
    // Unknown text is skipped byte by byte, so an unknown character of two bytes takes two rounds.
    rest.remove_prefix(info == charsInfo.end() ? 1 : info->character.size());
    if (info != charsInfo.end())
      framework::GameObjectUtils::AddChild(place, *info->imagePrefab, true, false).SetActive(true);
  }
  grid->Reposition();
}

}  // namespace ui
