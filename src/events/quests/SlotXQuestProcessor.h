#pragma once

#include "UIXSlotQuestComponent.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "app/slot/NotificationsActionsAbstractParser.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace events::quests {

// Lets the player see after each stop of the reels how far the quest is. Once it is done and the slot has
// come to rest, it is celebrated, and what follows (AfterQuest) leads the player on, or back to the lobby. So
// do rules that know of it no more.
class SlotXQuestProcessor : public app::ExtraSpinActionsParserAbstract,
                            public app::IExtraActionApplyConfigWithContext {
 public:
  bool ApplyConfig(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  bool OnEndRespin(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override {
    return ShowProgress(info, context);
  }
  bool OnSpinEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override {
    return ShowProgress(info, context);
  }

  // All that spins have brought was seen, and nothing waits for the player.
  static bool IsSlotAtRest(const slot_machine::SlotMachineDriver& machine);

  // Once the quest's event is over, the quest counts no more, and the player reads this; none while it goes
  // on.
  struct Farewell {
    std::string title, text;
  };
  void SetFarewell(std::optional<Farewell> farewell) { _farewell = std::move(farewell); }

  engine::Ref<UIXSlotQuestComponent> panel;
  void OnCreate() override;
  void OnUpdate() override;
  DESCRIBE(SlotXQuestProcessor, (ExtraSpinActionsParserAbstract), panel)

 private:
  bool ShowProgress(const app::SpinInfo& info, app::IExtraSpinActionsContext& context);
  engine::Task<> EndQuest();
  engine::Task<> LeaveLostQuest();

  engine::Ref<slot_machine::SlotMachineDriver> _machine;
  std::shared_ptr<app::ISlotXQuest> _quest;  // that is played, or has ended last
  std::optional<Farewell> _farewell;         // of its event
  bool _isOver = false;                      // it is done or lost
  bool _isEnding = false;                    // the player sees that
};

// Tells that a quest is lost. It begins anew, as the notification says.
class SlotXQuestFailNotification : public app::NotificationsActionsAbstractParser {
 public:
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine> slotMachine) override;

  void OnCreate() override;
  DESCRIBE(SlotXQuestFailNotification, (NotificationsActionsAbstractParser))

 protected:
  UIXSlotQuestComponent& Panel() const { return *Owner().Scene()->Find<UIXSlotQuestComponent>(); }
  virtual std::string NotifId() const { return "questFailed"; }
  virtual engine::Task<> ProcessNotif(framework::JsonObject notification,
                                      std::shared_ptr<app::ISlotXQuest> quest);
};

}  // namespace events::quests
