#pragma once

#include "ISlotGameContext.h"

namespace slot_machine {

// The jackpot of a slot. Each question looks the record up anew, since news may have replaced it.
class JackpotDataWrapper : public app::IJackpotData {
 public:
  JackpotDataWrapper(std::shared_ptr<const ISlotGameContext> context, std::string slotName)
      : _context(std::move(context)), _slotName(std::move(slotName)) {}

  std::string SlotId() const override { return _slotName; }
  int64_t Amount() const override;
  int64_t ServerAmount() const override;
  framework::JsonObject Winner() const override;
  bool WasShown() const override { return _wasShown; }
  void Show() override { _wasShown = true; }
  void UpdateData(const IJackpotData& newData) override;

 private:
  std::shared_ptr<const ISlotGameContext> _context;
  std::string _slotName;
  bool _wasShown = false;
};

}  // namespace slot_machine
