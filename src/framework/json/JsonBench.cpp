/*
 * Times Json::Parse against rapidjson on one large reply of the kind a game server sends.
 * SpinReply builds the text from pieces, with nested objects and arrays, fractions, escapes and
 * many small records. The measurement makes that text once and gives the same string to both
 * readers, so neither run includes the cost of building it.
 */
#include <rapidjson/document.h>

#include "Json.h"
#include "engine/Bench.h"

namespace framework {
namespace {

// What the server answers to a spin with two respins, at the player's level 40.
std::string SpinReply() {
  // This record goes three times into the spin below, and the spin three times into the reply, so
  // a reader meets nine of them with the same keys.
  const std::string line = R"({"ltr":true,"line":[1,0,1,2,1],"reward":1250,"matches":4,"lineId":7})";
  const std::string spin =
      R"({"offsets":[12,7,33,2,19],"map":[[3,1,7],[1,1,4],[9,2,1],[5,1,8],[6,6,2]],"reward":3750,)"
      R"("intrigueReels":[3,4],"intrigueIcons":[[0,1],[1,1],[2,2]],"extra":{"sticky":[[1,0],[2,2]],)"
      R"("multiplier":2.5,"meter":{"value":17,"max":50}},"sequences":[)" +
      line + "," + line + "," + line + "]}";
  const std::string user =
      R"({"id":90210777,"uid":"5f0c9a7e-3b1d-4c55-9a53-6f1f4f0f2a11","exp":1532900,"level":40,)"
      R"("money":18250400,"keysSilver":3,"keysGold":1,"nextLevelExp":1600000,"currentLevelExp":1500000,)"
      R"("donate":4.99,"nextLevelReward":250000,"nextLevelMaxBet":5000,"nextLevelCollectionPacks":2,)"
      R"("nextLevelRewardFW":1,"lastActivityAt":"2026-01-31T12:30:45.1234567+00:00","lastSlot":"pirates",)"
      R"("isTester":false,"socials":[{"network":"facebook","isLoggedIn":true},{"network":"vk",)"
      R"("isLoggedIn":false}],"token":"b7c1d2e3f4a5968778695a4b3c2d1e0f","flagsForABTesting":["bank_v2",)"
      R"("fast_wheel"],"xExp":[{"type":"x2","remaining":3600}],"recommendedNetwork":"facebook"})";
  const std::string notifications =
      R"([{"type":"levelUp","level":40,"reward":250000,"availableBets":[1,5,10,25,50,100,250,500,1000,2500],)"
      R"("newAvailableSlots":["dragons","aztec"]},{"type":"jackpot","jackpots":[{"code":"mini","value":12500},)"
      R"({"code":"major","value":9876543}]},{"type":"quest","title":"\u041f\u0438\u0440\u0430\u0442\u044b",)"
      R"("text":"Win 5 times in a row\nand open the chest","progress":0.6}])";
  return R"({"commands":[{"id":1042,"status":true,"code":0,"message":"","data":{"isFreeSpinResult":false,)"
         R"("freeSpinsLeft":0,"spins":[)" +
         spin + "," + spin + "," + spin + R"(],"user":)" + user + R"(,"notifications":)" + notifications +
         R"(},"warnings":[]}],"timeExecTotal":0.0312})";
}

MEASURE(ReadingASpinReply, 2) {
  const std::string text = SpinReply();
  return engine::Compare([&] { engine::Use(Json::Parse(text)); },
                         [&] {
                           // The document is made inside the lambda, so the cost of its memory is
                           // part of what is timed.
                           rapidjson::Document document;
                           document.Parse(text.data(), text.size());
                           engine::Use(document);
                         });
}

}  // namespace
}  // namespace framework
