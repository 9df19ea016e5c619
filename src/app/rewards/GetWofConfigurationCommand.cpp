/*
 * Fetches the wheel's configuration and hands it over without waiting for the shop. Meanwhile a
 * task of the command waits until the shop is initialized and writes the localized price into the
 * same shared object.
 */
#include "GetWofConfigurationCommand.h"

#include "app/connection/CommandReply.h"
#include "framework/values/Errors.h"

namespace app {

using framework::JsonObject;

// The countdown is corrected after it has been read: 59 seconds from the server become 60.
void WofConfigurationResult::OnRead(const JsonObject& reply) {
  Product::OnRead(reply);
  timeToNextSpin = timeToNextSpin.Left() + 1;  // the server is ready when it says so
}

void GetWofConfigurationCommand::GetWOFConfiguration(engine::Ref<IPurchases> purchasesInterface,
                                                     OnSuccess onSuccess, OnError onError) {
  if (!purchasesInterface) throw framework::ArgumentNullError("purchasesInterface");
  const auto read = [](const JsonObject& data) {
    return std::make_shared<IWOFConfiguration>(data.ToObject<WofConfigurationResult>());
  };
  const OnSuccess deliver =
      [=, self = engine::Ref<GetWofConfigurationCommand>(this)](std::shared_ptr<IWOFConfiguration> wheel) {
        // The command may be gone when the answer comes. The wheel is delivered even then, but
        // nothing fills in its price.
        if (self) self->_tasks.Run(SetPrice(wheel, purchasesInterface));
        engine::Fire(onSuccess, wheel);
      };
  CommandReply::Ask(_serverConnection, "fortuneWheel.configuration", {}, read, deliver, std::move(onError));
}

engine::Task<> GetWofConfigurationCommand::SetPrice(std::shared_ptr<IWOFConfiguration> wheel,
                                                    engine::Ref<IPurchases> purchases) {
  if (wheel->productId.empty()) co_return;
  // The wait also ends when the shop is gone, hence the second check after it.
  co_await engine::Until([purchases] { return !purchases || purchases->IsInitialized(); });
  if (purchases) wheel->UpdateLocalizedPrice(purchases->GetProduct(wheel->productId).localizedPrice);
}

}  // namespace app
