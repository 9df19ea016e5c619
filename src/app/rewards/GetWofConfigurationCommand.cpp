#include "GetWofConfigurationCommand.h"

#include "app/connection/CommandReply.h"
#include "framework/values/Errors.h"

namespace app {

using framework::JsonObject;

WofConfigurationResult::WofConfigurationResult(const JsonObject& data)
    : Product(data),
      sectors(data.GetIntArray("sectors")),
      coefficients(data.GetFloatArray("coefficients")),
      multiplier(data.GetFloat("multiplier")),
      day(data.GetInt("currentDay")),
      activeDays(data.GetIntArray("activeDays")),
      isAvailable(data.GetBoolean("isAvailable")),
      activeSectors(data.GetIntArray("activeSectors")),
      timeToNextSpin(data.GetInt("timeToNextSpin") + 1.0),  // the server is ready when it says so
      paidSpinsCount(data.GetInt("paidSpins")),
      canAutoShowWindow(data.GetBoolean("showWindow", true)) {}

void GetWofConfigurationCommand::GetWOFConfiguration(engine::Ref<IPurchases> purchasesInterface,
                                                     OnSuccess onSuccess, OnError onError) {
  if (!purchasesInterface) throw framework::ArgumentNullError("purchasesInterface");
  const auto read = [](const JsonObject& data) { return std::make_shared<IWOFConfiguration>(data); };
  const OnSuccess deliver =
      [=, self = engine::Ref<GetWofConfigurationCommand>(this)](std::shared_ptr<IWOFConfiguration> wheel) {
        if (self) self->_tasks.Run(SetPrice(wheel, purchasesInterface));
        engine::Fire(onSuccess, wheel);
      };
  CommandReply::Ask(_serverConnection, "fortuneWheel.configuration", {}, read, deliver, std::move(onError));
}

engine::Task<> GetWofConfigurationCommand::SetPrice(std::shared_ptr<IWOFConfiguration> wheel,
                                                    engine::Ref<IPurchases> purchases) {
  if (wheel->productId.empty()) co_return;
  co_await engine::Until([purchases] { return !purchases || purchases->IsInitialized(); });
  if (purchases) wheel->UpdateLocalizedPrice(purchases->GetProduct(wheel->productId).localizedPrice);
}

}  // namespace app
