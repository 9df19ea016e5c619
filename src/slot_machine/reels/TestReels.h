#pragma once

#include "slot_machine/actions/SlotMachineSpinParameters.h"
#include "slot_machine/machine/TestMachine.h"

namespace slot_machine {

// A machine whose reels the test turns itself.
class ReelsMachine : public TestMachine {
 public:
  engine::Ref<SlotMachineReels> reels;
  std::shared_ptr<app::SlotReels> strips;
  int spins = 0;  // that have come to their end

  static ReelsMachine& Make(engine::World& world, std::string_view reelsTemplate = "slot/reels") {
    auto& machine = TestMachine::Make<ReelsMachine>(world, {}, reelsTemplate);
    machine.reels = machine.CurrentReels();
    return machine;
  }
  void OnStart() override {}  // the machine stays closed

  // Long strips with all icons of the template that take one cell.
  void SetupStrips(const std::vector<int>& ids, int length) {
    std::vector<std::shared_ptr<app::IReel>> made;
    for (int reel = 0; reel < ReelsCount(); ++reel) {
      auto items = std::make_shared<std::vector<int>>();
      for (int i = 0; i < length; ++i) items->push_back(ids[size_t(i * (reel + 1) + i / 7) % ids.size()]);
      made.push_back(std::make_shared<Reel>(items));
    }
    strips = std::make_shared<app::SlotReels>(std::move(made));
    reels->SetupReels(*strips);
  }

  // The server's map may differ from the strips.
  app::SlotMap ChooseMap(const std::vector<int>& ids) {
    auto& random = GetWorld().random;
    app::SlotMap map;
    for (int reel = 0; reel < ReelsCount(); ++reel) {
      map.offsets.push_back(random.Range(0, strips->GetReel(reel)->Count()));
      auto& rows = map.visibleState.emplace_back();
      for (int row = 0; row < reels->GetReel(reel).WindowSize(); ++row)
        rows.push_back(ids[size_t(random.Range(0, int(ids.size())))]);
    }
    return map;
  }

  // What the reels show, as their icons tell.
  std::vector<std::vector<int>> Shown() const {
    std::vector<std::vector<int>> shown;
    for (int reel = 0; reel < ReelsCount(); ++reel) {
      auto& rows = shown.emplace_back();
      for (int row = 0; row < reels->GetReel(reel).WindowSize(); ++row)
        rows.push_back(GetItem({reel, row})->ItemId());
    }
    return shown;
  }

  void Turn(Parameters parameters, bool autospin = false) {
    reels->StartAnimation(
        std::move(parameters), *strips, [this] { ++spins; }, autospin);
  }
  std::shared_ptr<SlotMachineSpinParameters> MakeResult(const app::SlotMap& map, bool isReSpin = false) {
    auto result = std::make_shared<app::SlotSpinResult>();
    static_cast<app::SlotMap&>(*result) = map;
    return std::make_shared<SlotMachineSpinParameters>(this, std::move(result), false, isReSpin);
  }

  DESCRIBE(ReelsMachine, (TestMachine))
};

}  // namespace slot_machine
