#pragma once

#include "SlotXMap.h"
#include "engine/picture/ITextView.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"

namespace sibling::quest_map {

// A washing line from one pole to the next. Its flags tell how far the player has flown.
class LobbySlotXIslandsPathView : public engine::Component {
 public:
  void Draw(engine::Vector2 from, engine::Vector2 to, bool isGrey);

  engine::Ref<engine::SceneObject> piece;  // to be copied: a bit of line, with "Flag" and "Peg"
  float dotStep = 0.5f;                    // from one flag to the next
  float sag = 0.45f;                       // how far the middle hangs down
  std::vector<engine::Color> colors;       // of the flags, by turns
  DESCRIBE(LobbySlotXIslandsPathView, (Component), piece, dotStep, sag, colors)

 private:
  struct Piece {
    engine::Ref<engine::SpriteRenderer> line, flag, peg;
  };
  std::vector<Piece> _pieces;
};

class LobbySlotXIsland;

// Shows something more on an island. Features put theirs into the place "Island".
class ISloXIslandPlaceholderComponent : public engine::Component {
 public:
  void OnStart() override;
  virtual void SetData(const IslandData& island, int64_t userLevel, bool hasButton) = 0;
  DESCRIBE(ISloXIslandPlaceholderComponent, (Component))
};

// An island of the map: a slot's own one, with who plays there, or a small one. It tells its level, or has
// the button that leads on where the player is. While the map glides, it becomes one island after another.
class LobbySlotXIsland : public engine::Component {
 public:
  // In a window it has no button.
  void SetData(const IslandData& island, int64_t userLevel, bool hasButton = true);
  const IslandData& Data() const { return _data; }
  // The line to the next one, which is so far away.
  void DrawPath(const IslandData& next, engine::Vector2 way, int64_t userLevel);
  // The balloon comes from the island before this one.
  void LetBalloonCome(engine::Vector2 from);

  void ShowQuestWindow();  // its button

  engine::Ref<engine::SceneObject> big, small, foot;
  float bigFoot = -1.62f, smallFoot = -0.76f;  // how low the foot stands
  engine::Vector2 bigBalloon{-2.35f, 1.55f}, smallBalloon{-1.5f, 1.9f};
  engine::Vector2 bigPole{1.6f, 1}, smallPole{0.86f, 1.16f};  // on the right; the left one mirrors it
  engine::Ref<engine::SpriteRenderer> hero;                   // on a slot's island
  engine::Ref<engine::SpriteRenderer> thing;                  // on a small one
  engine::Ref<engine::SceneObject> sails;                     // of the mill
  engine::Ref<engine::SpriteRenderer> guest;            // from the last slot, on the first small one after it
  std::vector<std::string> things;                      // by turns
  engine::Ref<engine::SpriteRenderer> disc, discAhead;  // with the level
  engine::Ref<engine::ITextView> nameLabel, levelLabel, balloonLabel, ribbonLabel;
  engine::Ref<engine::SceneObject> button, ribbon, balloon;
  engine::Ref<LobbySlotXIslandsPathView> path;               // none in a window
  std::vector<engine::Ref<engine::SpriteRenderer>> scenery;  // that lies in the haze until the player comes
  engine::Color haze{1, 1, 1, 1};
  engine::Ref<engine::AudioClip> flightSound;  // of the balloon
  DESCRIBE(LobbySlotXIsland, (Component), big, small, foot, bigFoot, smallFoot, bigBalloon, smallBalloon,
           bigPole, smallPole, hero, thing, sails, guest, things, disc, discAhead, nameLabel, levelLabel,
           balloonLabel, ribbonLabel, button, ribbon, balloon, path, scenery, haze, flightSound,
           ShowQuestWindow)

 private:
  friend class ISloXIslandPlaceholderComponent;
  void ShowSlot();
  void ShowThing();
  void ShowRibbon(bool isAhead);

  IslandData _data;
  int64_t _userLevel = 0;
  bool _hasButton = false;
  std::vector<engine::Ref<ISloXIslandPlaceholderComponent>> _components;
};

}  // namespace sibling::quest_map
