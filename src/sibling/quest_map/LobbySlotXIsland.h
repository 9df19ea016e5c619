#pragma once

#include "SlotXMap.h"
#include "engine/picture/ITextView.h"
#include "engine/picture/SpriteRenderer.h"

namespace sibling::quest_map {

// An island of the map: a slot's own one, with who plays there, or a small one. It tells its level, or has
// the button that leads on where the player is.
class LobbySlotXIsland : public engine::Component {
 public:
  enum class State { Done, Playable, Unavailable };
  // In a window it has no button.
  void SetData(const IslandData& island, int64_t userLevel, bool hasButton = true);
  const IslandData& Data() const { return _data; }

  void ShowQuestWindow();  // its button

  engine::Ref<engine::SceneObject> big, small;
  engine::Ref<engine::SpriteRenderer> hero;   // on a slot's island
  engine::Ref<engine::SpriteRenderer> thing;  // on a small one
  engine::Ref<engine::ITextView> nameLabel, levelLabel;
  engine::Ref<engine::SceneObject> level;  // with its label
  engine::Ref<engine::SceneObject> button;
  engine::Ref<engine::SceneObject> newQuestRibbon;
  DESCRIBE(LobbySlotXIsland, (Component), big, small, hero, thing, nameLabel, levelLabel, level, button,
           newQuestRibbon, ShowQuestWindow)

 private:
  IslandData _data;
};

}  // namespace sibling::quest_map
