#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace app {
struct BankCard;
}

namespace ui {

struct BankWindowInfo {
  std::string source;  // what led the player there, for the statistics
};
// What the player is thanked for, and the coins that come with it.
struct ThanksWindowInfo {
  enum class Reason { ConnectedNetwork, JoinedCommunity, RatedUs, Bought } reason = Reason::ConnectedNetwork;
  int64_t coins = 0;
  int64_t collectionPacks = 0;
  std::shared_ptr<const app::BankCard> card = {};  // what was bought; features may give more with it
  std::function<void()> onArrival = {};  // of the coins, where somebody else has announced them
};
struct ResetGameWindowInfo {
  std::string messageKey;  // of a text
  std::string debugInfo;   // shown to testers instead
  std::function<void()> onReset;
};

// Those windows that every feature may need. WindowManager::Current() has all else.
namespace WindowService {

void ShowBank(const std::string& source, std::function<void()> onClose = nullptr);
// The player can only begin anew.
void ShowResetWindow(const std::string& message, const std::string& debugInfo,
                     std::function<void()> onReset = nullptr);

}  // namespace WindowService

}  // namespace ui
