#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "SlotAvailabilityInfo.h"
#include "app/connection/IServerConnection.h"
#include "app/services/ISlotGameInterface.h"
#include "app/services/ServiceProvider.h"
#include "engine/Ref.h"

namespace app {

// The slot machines that the player may open, ordinary and VIP ones in the order of the lobby.
struct AvailableSlotsData {
  AvailableSlotsData() = default;
  explicit AvailableSlotsData(const framework::JsonObject& data);

  std::vector<SlotAvailabilityInfo> slots;
  std::optional<std::string> nextAvailableSlot;
};
using IAvailableSlotsData = const AvailableSlotsData;

class IGetAvailableSlotsEx {
 public:
  using Data = std::shared_ptr<const AvailableSlotsData>;

  virtual ~IGetAvailableSlotsEx() = default;
  virtual void GetAvailableSlots(std::function<void(Data)> onSuccess,
                                 std::function<void(const std::string& error)> onError) = 0;
  virtual Data CachedAvailableSlotsData() const = 0;  // the last list, or none
  virtual void ClearData() = 0;                       // the next list comes from the server
};

namespace ServiceProvider {
inline constexpr Service<IGetAvailableSlotsEx> availableSlotsInfo{"slotsInitializer"};
}

// Asks the server for the list. After a spin it is asked anew.
class GetAvailableSlotsExCommand : public engine::Object, public IGetAvailableSlotsEx {
 public:
  explicit GetAvailableSlotsExCommand(IServerConnection& serverConnection);

  void GetAvailableSlots(std::function<void(Data)> onSuccess,
                         std::function<void(const std::string& error)> onError) override;
  Data CachedAvailableSlotsData() const override { return _cachedAvailableSlotsData; }
  void ClearData() override;

 private:
  IServerConnection& _serverConnection;
  const std::string _command = SlotCommand("slots");
  Data _cachedAvailableSlotsData;
};

}  // namespace app
