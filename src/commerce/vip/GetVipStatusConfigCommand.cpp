#include "GetVipStatusConfigCommand.h"

#include <algorithm>
#include <map>

#include "app/connection/CommandReply.h"
#include "framework/values/Errors.h"

namespace commerce {

using namespace app;
using framework::JsonObject;

void VipStatusConfigResult::OnRead(const JsonObject& reply) {
  const std::map<std::string, std::string*> payments{{"timerPayment", &timerPayment},
                                                     {"regularPayment", &regularPayment},
                                                     {"prolongPayment", &renewalPayment}};
  const framework::JsonArray list = reply.GetArray("payments");
  if (!list) throw framework::KeyNotFoundError("payments");
  for (const JsonObject& payment : list.AsObjects())
    if (const auto known = payments.find(payment.GetString("type")); known != payments.end())
      *known->second = payment.GetString("productId");
}

IServerConnection::OnRequest GetVipStatusConfigCommand::Read(OnSuccess onSuccess, OnError onError) {
  const auto read = [self = engine::Ref<GetVipStatusConfigCommand>(this)](const JsonObject& data) {
    auto config = CommandReply::Read<VipStatusConfigResult>(data);
    if (self) self->_initSaleTime = std::max(self->_initSaleTime, config->PromoTimeLeft());
    return config;
  };
  return CommandReply::Success(read, std::move(onSuccess), std::move(onError));
}

void GetVipStatusConfigCommand::GetVipStatusConfig(OnSuccess onSuccess, OnError onError) {
  GetConstantData(Read(std::move(onSuccess), onError), CommandReply::Failure(onError));
}

void GetVipStatusConfigCommand::TakeVipBonus(OnSuccess onSuccess, OnError onError) {
  CommandReply::Send(_serverConnection, Change("vip.bonusClaim"), {}, Read(std::move(onSuccess), onError),
                     CommandReply::Failure(onError));
}

}  // namespace commerce
