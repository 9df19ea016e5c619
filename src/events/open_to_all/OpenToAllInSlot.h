#pragma once

#include "OpenToAllEvent.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"

namespace events::open_to_all {

// Watches over the event in its slot. Once the time is over, and what was won there has been played, the
// player is told, and goes back to the lobby unless their own level has opened the slot.
class OpenToAllInSlot : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void OnCreate() override;
  void OnStart() override;
  DESCRIBE(OpenToAllInSlot, (ExtraSpinActionsParserAbstract))

 private:
  void OnChange();
  engine::Task<> LeaveIfClosed(std::string slotName);
  engine::Task<> TellEnd();
  engine::Task<> SayGoodbye();

  bool _isOpen = false;          // by the event
  bool _isEndAnnounced = false;  // the panel has come for the last seconds
  engine::TaskHandle _end;
  engine::Connection _change, _closed;
};

}  // namespace events::open_to_all
