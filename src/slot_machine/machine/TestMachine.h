#pragma once

#include "GameStateSwitcher.h"
#include "SlotMachineMinImplementation.h"
#include "engine/content/SceneFiles.h"

namespace slot_machine {

// Answers a machine with what a test has written.
class WrittenSpins : public SlotMachineMinImplementation::SlotMachineGameCommands {
 public:
  using SlotMachineGameCommands::SlotMachineGameCommands;

  std::vector<std::shared_ptr<app::SlotSpinResponse>> replies;  // without one a spin fails
  bool isSilent = false;                                        // leaves the machine waiting

  // Adds a reply: a spin for the first reward and a respin for each other one.
  app::SlotSpinResponse& Write(const std::vector<int64_t>& rewards = {0}, int freeSpinsLeft = 0,
                               bool isFree = false) {
    std::vector<std::shared_ptr<const app::SlotSpinResult>> spins;
    for (const int64_t reward : rewards) spins.push_back(MakeSpin({1, 2, 3}, reward));
    replies.push_back(CreateSpinResponse(std::move(spins)));
    replies.back()->freeSpinsLeft = freeSpinsLeft;
    replies.back()->isFreeSpinResult = isFree;
    return *replies.back();
  }
  // A spin that shows the same icons on all reels.
  std::shared_ptr<app::SlotSpinResult> MakeSpin(const std::vector<int>& icons, int64_t reward = 0) const {
    auto spin = std::make_shared<app::SlotSpinResult>();
    spin->offsets.assign(size_t(_reelsCount), 0);
    spin->visibleState.assign(size_t(_reelsCount), icons);
    spin->reward = reward;
    return spin;
  }

  void ParseAndApplyQuestProgressIfNeeded(const framework::JsonObject&) override {}
  void GetSlotConfiguration(const std::string&, std::shared_ptr<app::ISlotXQuest>, bool initialRequest,
                            OnConfiguration onSuccess, OnError) override {
    onSuccess(initialRequest, CreateConfigurationResult("token"));
  }
  void SlotMakeSpin(const Spin&, OnSpin onSuccess, OnError onError) override {
    if (isSilent) return;
    if (replies.empty()) return onError("No spin is written");
    const auto reply = replies.front();
    replies.erase(replies.begin());
    onSuccess(reply);
  }
  void SlotChoose(const Choice&, OnChoice, OnError) override {}
};

// The machine as the game runs it, on the reels of the first slot and with spins that the test writes. It
// needs no services.
class TestMachine : public SlotMachineMinImplementation {
 public:
  // Adds one to the scene. It opens with the next frames.
  static TestMachine& Make(engine::World& world, const std::function<void(TestMachine&)>& setUp = nullptr) {
    return Make<TestMachine>(world, setUp);
  }
  static engine::Ref<SlotMachineReels> AddReels(engine::World& world, const std::string& name,
                                                std::string_view reelsTemplate = "slot/reels") {
    if (!world.assets.Mounted("")) world.assets.Mount("", engine::OpenFolder("content"));
    auto& reels = world.assets.Find<engine::SceneObject>(reelsTemplate)->Clone(world.scenes.Active());
    reels.name = name;
    return reels.Get<SlotMachineReels>();
  }

  WrittenSpins& Server() { return dynamic_cast<WrittenSpins&>(*GetSlotGameInterface()); }
  app::SlotSpinResponse& Write(const std::vector<int64_t>& rewards = {0}, int freeSpinsLeft = 0,
                               bool isFree = false) {
    return Server().Write(rewards, freeSpinsLeft, isFree);
  }

  engine::Task<> Init() override { co_return; }
  DESCRIBE(TestMachine, (SlotMachineMinImplementation))

 protected:
  template <class Machine>
  static Machine& Make(engine::World& world, const std::function<void(Machine&)>& setUp,
                       std::string_view reelsTemplate = "slot/reels") {
    const auto reels = AddReels(world, "reels", reelsTemplate);
    auto& screen = world.scenes.Active().AddChild("screen").Add<GameStateSwitcher>();
    return world.scenes.Active().AddChild("machine").Add<Machine>([&](Machine& added) {
      added.slotName = "Starter";
      added.reelsCount = reels->ReelsCount();
      added.minIconValue = 1;
      added.maxIconValue = 10;
      added.reelsConfiguration = {reels};
      added.stateSwitcher = &screen;
      added.additionalLoadingShowTime = 0;
      if (setUp) setUp(added);
    });
  }
  std::unique_ptr<SlotMachineGameCommands> CreateSlotGameCommands() override {
    return std::make_unique<WrittenSpins>(reelsCount,
                                          SlotMachineGameCommands::Range{minIconValue, maxIconValue});
  }
};

}  // namespace slot_machine
