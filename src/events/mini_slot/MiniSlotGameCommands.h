#pragma once

#include "app/connection/CommandReply.h"
#include "app/slot/ISlotGameCommands.h"

namespace events::mini_slot {

// What a reel of the mini slot can stop on. The numbers are those of its icons.
enum class ERewardTypes { coins = 0, exp = 1, cards = 2 };
DESCRIBE_ENUM(ERewardTypes, coins, exp, cards)

// A spin whose icons carry amounts.
class IMiniSlotSpinResult {
 public:
  virtual ~IMiniSlotSpinResult() = default;
  virtual std::vector<int64_t> GetReelWindowValues(int reel) const = 0;
};

struct MiniSlotSpin : app::SlotSpinResult, IMiniSlotSpinResult {
  struct Reward {
    int icon = 0;
    int64_t amount = 0;
  };
  // One reward for each reel, or none at all: then the reels show nothing.
  MiniSlotSpin(int reelsCount, std::vector<Reward> rewards);

  std::vector<int64_t> GetReelWindowValues(int reel) const override;

 private:
  std::vector<Reward> _rewards;
};

// Lets a small slot machine in a window run like the large ones: its rules are made here, and its only spin
// claims the reward for the missions of the day.
class MiniSlotGameCommands : public engine::Object, public app::ISlotGameCommands {
 public:
  using GetUser = std::function<std::shared_ptr<app::SlotUserProfile>()>;

  // The strips have these icons; a spin may bring others.
  MiniSlotGameCommands(app::IServerConnection& serverConnection, GetUser getUser, int reelsCount,
                       std::vector<int> icons = {int(ERewardTypes::coins), int(ERewardTypes::cards)})
      : _serverConnection(serverConnection),
        _getUser(std::move(getUser)),
        _reelsCount(reelsCount),
        _icons(std::move(icons)) {}

  std::shared_ptr<app::ISlotXQuest> Quest() const override { return nullptr; }
  void ParseAndApplyQuestProgressIfNeeded(const framework::JsonObject&) override {}

  // Calls back before it returns.
  void GetSlotConfiguration(const std::string& slot, std::shared_ptr<app::ISlotXQuest> quest,
                            bool initialRequest, OnConfiguration onSuccess, OnError onError) override;
  void SlotMakeSpin(const Spin& spin, OnSpin onSuccess, OnError onError) override;
  void SlotChoose(const Choice& choice, OnChoice onSuccess, OnError onError) override;

 protected:
  static std::shared_ptr<app::ISlotSpinResponse> CreateResponse(std::shared_ptr<const MiniSlotSpin> spin,
                                                                std::shared_ptr<app::SlotUserProfile> user);

 private:
  app::IServerConnection& _serverConnection;
  const GetUser _getUser;
  const int _reelsCount;
  const std::vector<int> _icons;
};

}  // namespace events::mini_slot
