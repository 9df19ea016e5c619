#pragma once

#include "CQProgressBoosterEventIcon.h"
#include "events/kit/EventWindow.h"
#include "sibling/quest_map/LobbySlotXIslandsController.h"

namespace sibling::quest_map {

struct CQProgressBoosterToStart {
  CQProgressBoosterInfo booster;
  engine::Ref<LobbySlotXIslandsController> map =
      nullptr;  // to whose quests the way leads on; none is possible
};

// Hands over a booster that the player has been given. However they leave, it is theirs.
class CQProgressBoosterEventStartWindow
    : public ui::WindowOf<ui::WindowType::CQProgressBoosterEventStartWindow, CQProgressBoosterToStart,
                          events::BaseEventWindow> {
 public:
  // For who asks about boosters on the map: one that is new, the one on sale, or the quests.
  static void OpenWhatIsNext(std::function<void()> onClose);

  void Take();
  void Leave() { TryClose(); }
  bool TryClose() override;

  engine::Ref<CQProgressBoosterEventIcon> icon;
  engine::Ref<engine::ITextView> titleLabel, descriptionLabel, timeLabel, buttonLabel;
  engine::Ref<engine::SceneObject> collectButton;
  engine::Ref<engine::SceneObject> coinsRoot;
  engine::Ref<engine::ITextView> coinsLabel;
  DESCRIBE(CQProgressBoosterEventStartWindow, (WindowOf), icon, titleLabel, descriptionLabel, timeLabel,
           buttonLabel, collectButton, coinsRoot, coinsLabel, Take, Leave)

 protected:
  void Fill(const CQProgressBoosterToStart& opened) override;
  void OnState() override {}

 private:
  bool IsForMap() const;  // which goes on to the quests, however the player leaves
  void Begin(bool leadsToQuests);
  engine::Task<> Collect(bool leadsToQuests);

  engine::TaskHandle _collecting;
};

// Presents the booster that comes with each pack of the bank for a while.
class CQProgressBoosterX3StartWindow
    : public ui::WindowOf<ui::WindowType::CQProgressBoosterX3startWindow, CQProgressBoosterInfo> {
 public:
  void OpenBank();

  engine::Ref<CQProgressBoosterEventIcon> icon;
  engine::Ref<ui::BaseTimer> timer;
  engine::Ref<engine::ITextView> rocketLabel;  // how long the booster runs
  engine::Ref<engine::ITextView> descriptionLabel;
  DESCRIBE(CQProgressBoosterX3StartWindow, (WindowOf), icon, timer, rocketLabel, descriptionLabel, OpenBank)

 protected:
  void Fill(const CQProgressBoosterInfo& offer) override;
};

// Opens both windows by themselves, on the map.
class CQProgressBoosterEventLobbyController : public engine::Component {
 public:
  void OnStart() override;
  DESCRIBE(CQProgressBoosterEventLobbyController, (Component))

 private:
  engine::Task<> OpenWindows();

  bool _isFirst = true;
  engine::TaskHandle _opening;
  engine::Connection _change;
};

}  // namespace sibling::quest_map
