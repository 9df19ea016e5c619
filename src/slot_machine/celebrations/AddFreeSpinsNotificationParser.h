#pragma once

#include "AddFreeSpinsEmotion.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"

namespace slot_machine {

// Shows what a free spin has added to its series, and counts the number of those left up. It stands among the
// celebrations of a slot and joins their machine by itself:
//
//   {"type": "freeSpinsOnFreeSpins", "number": 10}   a notification of the reply
class AddFreeSpinsNotificationParser : public app::ExtraSpinActionsParserAbstract {
 public:
  static constexpr auto counterTag = "FreeSpinsCounter";  // of the label on the display

  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  engine::Ref<AddFreeSpinsEmotion> addFreeSpinsEmotion;  // a model
  engine::Ref<engine::SceneObject> countFX;              // shown while the counter runs; none is possible
  float speed = 0.5f;                                    // seconds for which it runs
  void OnStart() override;
  DESCRIBE(AddFreeSpinsNotificationParser, (ExtraSpinActionsParserAbstract), addFreeSpinsEmotion, countFX,
           speed)

 private:
  engine::Task<> IncreaseFreeSpins(int newValue);

  engine::Ref<AddFreeSpinsEmotion> _addFreeSpinsEmotionInstance;
};

}  // namespace slot_machine
