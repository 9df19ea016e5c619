#pragma once

#include <functional>
#include <map>
#include <vector>

#include "IHintView.h"
#include "engine/Event.h"
#include "engine/Ref.h"
#include "engine/World.h"

namespace ui {

// Lets hints wait for each other, so that a player reads one at a time.
class HintsManager {
 public:
  HintsManager();
  static HintsManager& Current();

  // Asked for again, it is still shown once. When its turn comes, it is shown by the action.
  void ShowHint(engine::Ref<IHintView> hint, std::function<void()> showHintAction);
  // What the player has tapped doesn't wait, but takes the place of what shows.
  void ShowAtOnce(engine::Ref<IHintView> hint, std::function<void()> showHintAction);
  // Lets the player read what shows, but none of those that wait.
  void ShowNext(engine::Ref<IHintView> hint, std::function<void()> showHintAction);
  void Forget(const engine::Ref<IHintView>& hint);  // while it waits
  bool Has(const engine::Ref<IHintView>& hint);     // it shows or waits

 private:
  struct HintData {
    engine::Ref<IHintView> hint;
    std::function<void()> showHintAction;
    double asked = engine::World::Current().Now().game;
    bool IsOutdated() const;
  };
  struct HintQueue {
    std::vector<HintData> waiting;  // by their priority
    engine::Ref<IHintView> current;

    bool IsShown(const engine::Ref<IHintView>& hint) const;
    bool Has(const engine::Ref<IHintView>& hint) const;
    void Add(HintData data);
    void ShowAtOnce(const HintData& data);
    void ShowNext(HintData data);
    void Forget(const engine::Ref<IHintView>& hint);
    void Update(bool mayShowNext);
    void Show(const HintData& data);
  };

  std::map<HintGroup, HintQueue> _hintQueues;
  engine::Connections _connections;
};

}  // namespace ui
