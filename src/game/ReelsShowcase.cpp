/*
 * Spins a slot machine's reels to random local results in place of a server's answers. OnStart
 * builds strips from those that the reels carry and sets a first map. Spin draws another map,
 * wraps it in a ShownSpin and starts the animation with it. Both maps come from ChooseMap, so they
 * fit the same strips.
 */
#include "ReelsShowcase.h"

#include "engine/World.h"
#include "slot_machine/actions/SlotMachineSpinParametersAbstract.h"

namespace game {

REGISTER(ReelsShowcase)

namespace {

// A spin of which nothing but its result is known.
class ShownSpin : public slot_machine::SlotMachineSpinParametersAbstract {
 public:
  // Only the SlotMap part of the result is assigned; the rest keeps its defaults.
  explicit ShownSpin(app::SlotMap map) { static_cast<app::SlotMap&>(*_result) = std::move(map); }

  // Neither callback is called here or in MakeChoice, so nothing may wait for an answer from this
  // spin.
  void MakeRequest(const framework::JsonObject&, OnSpin, OnError) override {}
  void MakeChoice(const std::string&, int, OnChoice, OnError) override {}
  int FreeSpinsLeft() const override { return 0; }
  Link Previous() const override { return nullptr; }
  Link NextReSpin() const override { return nullptr; }
  std::shared_ptr<const app::SlotUserProfile> GetUserProfile() const override { return nullptr; }
  framework::JsonArray Notifications() const override { return {}; }
  int GetIntrigue(int) const override { return 0; }
  std::vector<app::ItemLocation> GetIntrigueIconsForReel(int) const override { return {}; }
  engine::Ref<app::ISlotGameCommands> GetSpinDataProvider() const override { return nullptr; }

 protected:
  std::shared_ptr<const app::SlotSpinResult> GetSpinResult() const override { return _result; }
  std::shared_ptr<const app::SlotSpinChoice> GetSpinChoice() const override { return nullptr; }

 private:
  std::shared_ptr<app::SlotSpinResult> _result = std::make_shared<app::SlotSpinResult>();
};

}  // namespace

void ReelsShowcase::OnStart() {
  std::vector<std::shared_ptr<app::IReel>> strips;
  for (const auto& reel : Reels().reels)
    strips.push_back(std::make_shared<slot_machine::Reel>(reel->GetReel()));
  // Built once and kept, as each spin passes the same strips to the animation.
  _strips = std::make_shared<app::SlotReels>(std::move(strips));
  Reels().SetupState(ChooseMap());
}

app::SlotMap ReelsShowcase::ChooseMap() const {
  app::SlotMap map;
  for (const auto& reel : Reels().reels) {
    const app::IReel& strip = reel->GetReel();
    // Each reel adds one offset and the items visible from it, so both lists have the same length
    // and order as the reels.
    map.offsets.push_back(GetWorld().random.Range(0, strip.Count()));
    map.visibleState.push_back(strip.GetItems(map.offsets.back(), reel->WindowSize()));
  }
  return map;
}

void ReelsShowcase::Spin() {
  // A call during a spin only stops it and draws no new map.
  if (Reels().InProgress()) return Reels().Stop();
  Reels().payLines->Activate(false);
  Reels().StartAnimation(
      std::make_shared<ShownSpin>(ChooseMap()), *_strips, [] {}, false);
}

void ReelsShowcase::ShowNextLine() {
  Reels().payLines->Activate(false);
  const auto lines = Reels().payLines->GetLines();
  // Without lines, at() throws before the modulo below could divide by zero. With 3 lines, _line
  // runs 0, 1, 2 and then 0 again.
  lines.at(_line)->Activate(true, true);
  _line = (_line + 1) % lines.size();
}

}  // namespace game
