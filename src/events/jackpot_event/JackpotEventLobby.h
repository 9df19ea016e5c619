#pragma once

#include "JackpotEventView.h"
#include "lobby/tiles/LobbyItemElements.h"

namespace events::jackpot_event {

// The jackpots of a slot on its tile: one rests there, several take turns.
class JackpotEventAnimatedView : public engine::Component {
 public:
  void ShowJackpots(const std::vector<const JackpotEventData*>& jackpots);  // at least one

  engine::Ref<engine::ITextView> slotName;  // its title gives way to the jackpots
  engine::Ref<JackpotEventView> shown, next;
  std::vector<engine::Ref<engine::SceneObject>> singleJackpotTitles;  // by tier
  engine::Ref<engine::SceneObject> multipleJackpotTitle;
  float jackpotWaitTime = 3, jackpotAnimateTime = 0.4f;  // seconds
  engine::Vector2 closedPosition;                        // where the next one waits outside
  void OnEnable() override { Run(TakeTurns()); }
  DESCRIBE(JackpotEventAnimatedView, (Component), slotName, shown, next, singleJackpotTitles,
           multipleJackpotTitle, jackpotWaitTime, jackpotAnimateTime, closedPosition)

 private:
  engine::Task<> TakeTurns();
  const JackpotEventData& Jackpot(size_t turn) const { return _jackpots[turn % _jackpots.size()]; }

  std::vector<JackpotEventData> _jackpots;
  size_t _turn = 0;
};

// Gives each tile whose slot takes part such a view, in the place of the slot's title.
class JackpotEventLobbyItemController : public lobby::LobbyItemElement, public lobby::ILobbyItemJackpots {
 public:
  void Setup(const app::SlotAvailabilityInfo& info, bool isComingSoon, bool noInteractionState) override;
  bool HasActiveJackpots() const override { return _isShown; }

  std::string piece;  // of the event's bundle
  void OnStart() override;
  DESCRIBE(JackpotEventLobbyItemController, (LobbyItemElement), piece)

 private:
  void Update();
  void Show(bool isShown);
  engine::Task<> Load();

  std::string _slotId;
  engine::Ref<JackpotEventAnimatedView> _view;
  engine::TaskHandle _loading;
  engine::Connections _event;
  bool _isShown = false;
};

}  // namespace events::jackpot_event
