#pragma once

#include "OneVSOneWindows.h"
#include "lobby/tiles/LobbyItemElements.h"

namespace events::duel {

// How long new duels can begin, on the banner of the lobby.
class OneVsOneLobbyBanner : public EventViewOf<OneVsOnePresenter> {
 public:
  void OpenTutorial() { OneVsOneTutorialWindow::Show(); }
  DESCRIBE(OneVsOneLobbyBanner, (EventViewOf), OpenTutorial)

 protected:
  void Update(const OneVSOneConfig& now) override;
};

// Settles in the lobby what has ended while the player was elsewhere, each duel once at each visit.
class OneVSOneLobbyController : public engine::Component {
 public:
  void OnStart() override;
  void OnUpdate() override;
  DESCRIBE(OneVSOneLobbyController, (Component))

 private:
  std::set<int> _shown;
};

// Marks the tile of a slot where a duel goes on, with the time that is left.
class OneVsOneLobbyItemController : public lobby::LobbyItemElement {
 public:
  void Setup(const app::SlotAvailabilityInfo& info, bool isComingSoon, bool noInteractionState) override;

  std::string piece;  // a clock, in the event's bundle
  void OnStart() override;
  DESCRIBE(OneVsOneLobbyItemController, (LobbyItemElement), piece)

 private:
  void Update();
  engine::Task<> Load();

  std::string _slotId;
  engine::Ref<ui::BaseTimer> _timer;
  engine::TaskHandle _loading;
  engine::Connection _change;
};

}  // namespace events::duel
