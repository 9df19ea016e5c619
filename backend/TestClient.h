#pragma once

#include <httplib.h>

#include <string>
#include <utility>

#include "Server.h"
#include "records/Json.h"
#include "records/Md5.h"

namespace backend {

// Speaks to a server as the game does, and keeps its session.
class TestClient {
 public:
  explicit TestClient(const std::string& url, std::string device = "device")
      : http(url), _device(std::move(device)) {
    http.set_read_timeout(5);  // newer versions of the library wait for minutes
  }

  // The whole reply; null when none came.
  Json Send(const std::string& command, const Json& arguments = Json::Object()) {
    httplib::Headers headers;
    if (!session.empty()) headers.emplace("Cookie", "sid=" + session);
    const Json pack = Json::Object{
        {"time", time},
        {"commands", Json::Array{Json::Object{
                         {"cmd", command}, {"id", ++_lastId}, {"time", time}, {"data", arguments}}}}};
    const auto reply = http.Post("/", headers, pack.Write(), "application/json");
    return reply ? Json::Parse(reply->body) : Json();
  }
  // The command's data; null when it failed.
  Json Ask(const std::string& command, const Json& arguments = Json::Object()) {
    const Json reply = Send(command, arguments);
    return reply["commands"].Items().empty() ? Json() : reply["commands"].Items()[0]["data"];
  }
  // The code with which a command or the whole request is refused; 0 when it isn't.
  int64_t CodeOf(const std::string& command, const Json& arguments = Json::Object()) {
    const Json reply = Send(command, arguments);
    const Json& fatal = reply["fatalError"]["code"];
    return fatal.IsNull() ? reply["commands"].Items().at(0)["code"].Integer() : fatal.Integer();
  }

  void CreateUser() {
    user = Ask("user.create",
               Json::Object{{"device_id", _device}, {"sign", Md5(Options().clientKey + _device + time)}});
  }
  void StartSession() {
    const std::string secret = user["token"].Text() + user["uid"].Text();
    session = "";
    session =
        Ask("session.start",
            Json::Object{{"uid", user["uid"]}, {"device_id", _device}, {"sign", Md5(secret + time)}})["sid"]
            .Text();
  }
  void Enter(const std::string& slot = "Starter") {
    CreateUser();
    StartSession();
    slotToken = Ask("slot.configuration", Json::Object{{"slot", slot}})["token"].Text();
  }
  Json SpinOf(int bet, const std::string& slot = "Starter") const {
    return Json::Object{{"slot", slot}, {"bet", bet}, {"token", slotToken}};
  }
  Json Spin(int bet = 1) { return Ask("slot.spin", SpinOf(bet)); }
  Json Pick(int row) {
    return Ask("slot.choose",
               Json::Object{{"slot", "Starter"}, {"key", "bonusGame"}, {"value", row}, {"token", slotToken}});
  }

  // Pays in the phone's store, and tells the game's server twice, as if its first answer had been lost.
  void Buy(const std::string& product) {
    const Json order = Json::Object{{"productId", product}, {"account", "1"}};
    const Json receipt = Json::Parse(http.Post("/phone/buy", order.Write(), "application/json")->body);
    const Json purchase =
        Json::Object{{"purchaseData", receipt["json"]}, {"signature", receipt["signature"]}};
    for (int i = 0; i < 2; ++i) Ask("purchase.confirm", purchase);
  }

  httplib::Client http;
  std::string time = "2026-05-01T12:00:00.0000000+02:00";
  Json user;
  std::string session;
  std::string slotToken;

 private:
  std::string _device;
  int64_t _lastId = 0;
};

}  // namespace backend
