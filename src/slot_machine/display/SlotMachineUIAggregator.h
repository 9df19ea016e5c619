#pragma once

#include <optional>

#include "SlotMachineUI.h"
#include "app/services/ProjectType.h"

namespace slot_machine {

// Brings the display of the slot screen from its bundle: each project has another for slots that are played
// for a quest. Lobbies use it as well.
class SlotMachineUIAggregator : public engine::Component {
 public:
  enum class UIType { Undefined, VelmoraSlots, CobbletonSlots, VelmoraSlotsJourney, DuskwaterSlots };
  // The type in the scene that was opened last; undefined until the scene's quest is known.
  static UIType QueryUiType();

  void SetQuest(std::shared_ptr<app::ISlotXQuest> quest);  // no quest is an answer, too
  engine::Until WaitWhileLoadingCompletes() const {
    return engine::Until([this] { return bool(_prefab); });
  }
  engine::Until WaitForInitialization() const {
    return engine::Until([this] { return IsInitialized(); });
  }
  bool IsInitialized() const { return bool(_instance); }
  // Makes the display at the first call. An error before it is loaded.
  ISlotMachineUI& GetUI();
  engine::Event<AbstractMainUI&> Created;
  const engine::Ref<SlotMachineUIController>& Instance() const { return _instance; }
  void TryStartSpin(bool enableAutoSpin);

  // In bundles, as in "hud:velmora".
  std::string velmoraSlotsUIBundleRef, journeyUIBundleRef, cobbletonSlotsUIBundleRef, duskwaterUIBundleRef;
  void OnStart() override { Run(Load()); }
  DESCRIBE(SlotMachineUIAggregator, (Component), velmoraSlotsUIBundleRef, journeyUIBundleRef,
           cobbletonSlotsUIBundleRef, duskwaterUIBundleRef)

 private:
  engine::Task<> Load();
  template <class T>
  T ChooseUI(T velmora, T journey, T cobbleton, T duskwater) const;

  std::shared_ptr<app::ISlotXQuest> _currentQuest;
  bool _currentQuestSet = false;
  engine::Ref<SlotMachineUIController> _prefab, _instance;
};

// These stand among a slot's plug-ins for the plug-ins that its display brings. Without a display they do
// nothing.
class UIAggregatorSpinParser : public SpinActionsParserAggregator {
 public:
  void Choose(const Info&, Context&, std::shared_ptr<const app::SlotState>) override {}

  engine::Ref<SlotMachineUIAggregator> uIAggregator;
  void OnCreate() override;
  DESCRIBE(UIAggregatorSpinParser, (SpinActionsParserAggregator), uIAggregator)

 protected:
  virtual engine::Ref<SpinActionsParserAggregator> FindParser(const AbstractMainUI& ui) const {
    return ui.spinActionsParser;
  }

 private:
  engine::Connection _created;
};

class UIAggregatorFinalizationSpinParser : public UIAggregatorSpinParser {
 public:
  DESCRIBE(UIAggregatorFinalizationSpinParser, (UIAggregatorSpinParser))

 protected:
  engine::Ref<SpinActionsParserAggregator> FindParser(const AbstractMainUI& ui) const override {
    return ui.finalizationSpinActionsParser;
  }
};

class UIAggregatorSpinNotificationsParser : public NotificationsParserAggregator {
 public:
  engine::Ref<SlotMachineUIAggregator> uIAggregator;
  void OnCreate() override;
  DESCRIBE(UIAggregatorSpinNotificationsParser, (NotificationsParserAggregator), uIAggregator)

 private:
  engine::Connection _created;
};

}  // namespace slot_machine
