#pragma once

#include <optional>

#include "events/quests/SlotXQuest.h"
#include "lobby/hud/BaseUIComponent.h"
#include "ui/hints/HintView.h"

namespace sibling::quest_map {

// Tells once for each quest of a bet that would suit it better than the player's. A light on the button that
// leads there goes with the hint.
class BaseRecommendedBetTutor : public lobby::BaseUIComponent {
 public:
  void Init(Presenter presenter) override;

  engine::Ref<ui::HintView> hint;
  engine::Ref<engine::SceneObject> btnFX;
  int secondAtSpin = 0;  // of the quest: who still hasn't changed their bet is told again; 0 is never
  DESCRIBE(BaseRecommendedBetTutor, (BaseUIComponent), hint, btnFX, secondAtSpin)

 protected:
  virtual bool WouldHelp(const app::ISlotMachine& machine, const events::quests::SlotXQuest& quest) const = 0;

 private:
  void OnQuest();
  void OnSpin();
  void Begin(int lesson);
  bool WouldHelpNow() const;
  engine::Task<> Teach(int lesson);

  std::optional<int> _quest;  // its number
  int _spinCount = 0;
};

// Where spins, icons or chains are counted, a higher bet only costs more.
class SlotXDecreaseBetTutor : public BaseRecommendedBetTutor {
 public:
  DESCRIBE(SlotXDecreaseBetTutor, (BaseRecommendedBetTutor))

 protected:
  bool WouldHelp(const app::ISlotMachine& machine, const events::quests::SlotXQuest& quest) const override;
};

// Where coins are counted, a low bet takes long.
class SlotXIncreaseBetTutor : public BaseRecommendedBetTutor {
 public:
  DESCRIBE(SlotXIncreaseBetTutor, (BaseRecommendedBetTutor))

 protected:
  bool WouldHelp(const app::ISlotMachine& machine, const events::quests::SlotXQuest& quest) const override;
};

}  // namespace sibling::quest_map
