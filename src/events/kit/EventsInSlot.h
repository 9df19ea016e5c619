#pragma once

#include "EventsInPlace.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "app/slot/NotificationsActionsAbstractParser.h"
#include "commerce/ads/UIVideoAdButton.h"

namespace events {

// Keeps the pages of the running events in the panel of a slot. The panel opens once when the player comes,
// and for urgent news.
class EventPagesInSlot : public EventsInPlace {
 public:
  engine::Ref<FeaturesInfoHintController> panel;
  engine::Ref<engine::SceneObject> clock;  // what the tab shows of an event whose page has nothing for it
  void OnStart() override;
  void OnUpdate() override { _wasOpened |= panel->InProgress(); }
  DESCRIBE(EventPagesInSlot, (EventsInPlace), panel, clock)

 protected:
  std::string LookOf(const TimedEvent& event) const override;
  void Hang(TimedEvent& event, engine::SceneObject& look) override;
  void TakeDown(const TimedEvent& event) override;

 private:
  bool _wasOpened = false;
  engine::Connections _urgent;
};

// Hands the events what spins tell of them, once all has been seen that the spin has won: a bonus game may
// follow the reels. A task that comes a fifth further opens the panel; once all are done, so does the event's
// window, and the next spin waits for the player to close it.
class EventNewsParser : public app::NotificationsActionsAbstractParser {
 public:
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine> slotMachine) override;

  engine::Ref<FeaturesInfoHintController> panel;
  float windowOpenDelay = 1.8f;  // seconds after the panel has opened
  void OnCreate() override;
  DESCRIBE(EventNewsParser, (NotificationsActionsAbstractParser), panel, windowOpenDelay)

 private:
  std::shared_ptr<app::IAction> ShowProgress(TimedEvent& event, std::vector<int> before,
                                             std::vector<int> now);
  engine::Task<> ShowTasksDone(engine::Ref<TimedEvent> event);
};

// Tells the events of each spin that begins: what is asked from then on is newer than its news. How far their
// tasks have come is compared with what the player knew by then.
class EventSpinWatcher : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  bool OnSpinStart(const app::SpinInfo&, app::IExtraSpinActionsContext&) override;
  void OnCreate() override;
  DESCRIBE(EventSpinWatcher, (ExtraSpinActionsParserAbstract))
};

// Above MAX BET a player who runs out of coins is offered a video, and nothing else: the buttons that take
// turns there shrink away meanwhile.
class GivesWayToVideo : public engine::Component {
 public:
  void OnUpdate() override;
  DESCRIBE(GivesWayToVideo, (Component))

 private:
  engine::Ref<commerce::UIVideoAdButton> _video;
  bool _isAway = false;
};

}  // namespace events
