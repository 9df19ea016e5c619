#pragma once

#include "GetAvailableSlotsExCommand.h"

namespace app {

// The list of slot machines as a service. Many ask for it; the server connection remembers the answer for as
// long as it is true.
class AvailableSlotsInfo : public engine::Object, public IGetAvailableSlotsEx {
 public:
  explicit AvailableSlotsInfo(engine::Ref<IGetAvailableSlotsEx> availableSlotsEx)
      : _availableSlotsEx(std::move(availableSlotsEx)) {}

  void GetAvailableSlots(std::function<void(Data)> onSuccess,
                         std::function<void(const std::string& error)> onError) override {
    _availableSlotsEx->GetAvailableSlots(std::move(onSuccess), std::move(onError));
  }
  Data CachedAvailableSlotsData() const override { return _availableSlotsEx->CachedAvailableSlotsData(); }
  void ClearData() override { _availableSlotsEx->ClearData(); }

 private:
  engine::Ref<IGetAvailableSlotsEx> _availableSlotsEx;
};

}  // namespace app
