#include "JackpotEvent.h"
#include "engine/SceneObject.h"
#include "events/jackpots/JackpotPopup.h"

namespace events::jackpot_event {

// The same card in the look of the jackpot's tier.
class JackpotEventPopup : public jackpots::JackpotPopup {
 public:
  void SetData(const app::IJackpotData& jackpot) override {
    JackpotPopup::SetData(jackpot);
    const auto& data = dynamic_cast<const JackpotEventData&>(jackpot);
    for (size_t i = 0; i < controllers.size(); ++i) controllers[i]->SetActive(i == size_t(data.type));
  }

  std::vector<engine::Ref<engine::SceneObject>> controllers;  // by tier
  DESCRIBE(JackpotEventPopup, (JackpotPopup), controllers)
};
REGISTER(JackpotEventPopup)

// Tells in a slot of the event's jackpots that others have won.
class JackpotEventPopupManager : public jackpots::JackpotPopupManager {
 public:
  void OnStart() override {
    _event = TheEvent().OnChange.Connect([this] { ShowHints(); });
    ShowHints();
  }
  DESCRIBE(JackpotEventPopupManager, (JackpotPopupManager))

 private:
  void ShowHints() {
    for (const auto& jackpot : TheEvent().PopJackpotsToShow()) ShowJackpot(jackpot);
  }

  engine::Connection _event;
};
REGISTER(JackpotEventPopupManager)

}  // namespace events::jackpot_event
