#pragma once

#include "TreasureHuntEventConfig.h"
#include "engine/picture/DarkCover.h"
#include "engine/picture/ITextView.h"

namespace events::treasure_hunt {

// Explains the hunt in a few steps, each once in a player's life. The mole talks; all but what he talks about
// is dark, and a tap goes on.
class TreasureHuntWindowTutorialManager : public engine::Component {
 public:
  engine::Task<> Begin();
  engine::Task<> OnItemCollect() { return Play(figures); }
  engine::Task<> OnMiniGameItemCollect() { return Play(games); }
  engine::Task<> OnLevelComplete(int level, std::optional<TreasureHuntChest> price);
  void OnOpenCell();  // ends the step that asks for it
  void MakeInput() { _isWaiting = false; }

  struct TreasureHuntWindowTutorialStep {
    std::string key;   // under which the server remembers that the player has seen it
    std::string text;  // the key of what the mole says
    engine::Ref<engine::SceneObject> target;
    float radius = 2;
    DESCRIBE(TreasureHuntWindowTutorialStep, (), key, text, target, radius)
  };
  TreasureHuntWindowTutorialStep start, mainCurrencyStep, figures, chest, games;
  engine::Ref<engine::SceneObject> overlay;  // all of it
  engine::Ref<engine::SceneObject> tapArea;  // off while the player may dig
  engine::Ref<engine::DarkCover> cover;
  engine::Ref<engine::SceneObject> bubble;
  engine::Ref<engine::ITextView> text;
  engine::Ref<engine::SceneObject> next, arrow;  // a tap anywhere goes on, or one where this points to
  void OnDisable() override;
  DESCRIBE(TreasureHuntWindowTutorialManager, (Component), start, mainCurrencyStep, figures, chest, games,
           overlay, tapArea, cover, bubble, text, next, arrow, MakeInput)

 private:
  using Step = TreasureHuntWindowTutorialStep;
  static bool WasSeen(const Step& step);
  engine::Task<> Play(Step step, bool isCellAsked = false);

  bool _isWaiting = false, _isCellAsked = false;
};

}  // namespace events::treasure_hunt
