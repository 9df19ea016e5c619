#include "CrossPromoCommands.h"

#include "app/connection/CommandReply.h"
#include "app/services/ISlotGameInterface.h"

namespace social {

using namespace app;
using framework::JsonObject;

static const SharedCommands<ICrossPromoFeature> crossPromoService(MakeCommands<CrossPromoCommands>);

static std::shared_ptr<ICrossPromoConfig> ReadConfig(const JsonObject& data) {
  const JsonObject promo = data.GetObject("promo");
  if (!promo) return nullptr;
  auto config = promo.ToObject<CrossPromoConfig>();
  config.canAutoShowWindow = data.GetBoolean("showWindow", true);
  return std::make_shared<ICrossPromoConfig>(std::move(config));
}

CrossPromoCommands::CrossPromoCommands(IServerConnection& serverConnection)
    : _serverConnection(serverConnection) {
  auto& reply = serverConnection.Cache().GetOrCreateEntryForCommand("crossPromo.configuration");
  reply.clearOnCommands.insert("crossPromo.track");
}

void CrossPromoCommands::GetConfig(std::function<void(std::shared_ptr<ICrossPromoConfig>)> onSuccess,
                                   OnError onError) {
  CommandReply::Ask(_serverConnection, "crossPromo.configuration", {}, ReadConfig, std::move(onSuccess),
                    std::move(onError));
}

void CrossPromoCommands::Track(const std::string& action, std::function<void()> onSuccess, OnError onError) {
  CommandReply::Tell(_serverConnection, Change("crossPromo.track"), {{"action", action}},
                     std::move(onSuccess), std::move(onError));
}

}  // namespace social
