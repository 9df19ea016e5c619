/*
 * Serves a slot machine with answers that are made on the spot. The machine creates its command
 * object on first use and falls back to a null display when the driver has none. The commands draw
 * random strips, wrap them into a configuration with a matching start state, and pack finished
 * spins into a reply.
 */
#include "SlotMachineMinImplementation.h"

#include "engine/World.h"

namespace slot_machine {

engine::Ref<app::ISlotGameCommands> SlotMachineMinImplementation::GetSlotGameInterface() {
  // Kept after the first call, so later calls get the same object. The factory is pure virtual, so
  // this class's constructor couldn't call it.
  if (!_slotMachineGameCommands) _slotMachineGameCommands = CreateSlotGameCommands();
  return _slotMachineGameCommands.get();
}

engine::Ref<ISlotMachineUI> SlotMachineMinImplementation::CreateUI() {
  if (const auto ui = SlotMachineDriver::CreateUI()) return ui;
  return &_nullUI;
}

using Commands = SlotMachineMinImplementation::SlotMachineGameCommands;

std::shared_ptr<app::IReel> Commands::CreateReel() const {
  constexpr size_t length = 100;
  std::vector<int> icons(length);
  for (int& icon : icons) icon = engine::World::Current().random.Range(_range.first, _range.bound);
  return std::make_shared<app::SlotReels::Reel>(std::move(icons));
}

std::shared_ptr<app::SlotConfigurationResult> Commands::CreateConfigurationResult(
    const std::string& token) const {
  std::vector<std::shared_ptr<app::IReel>> reels;
  for (int i = 0; i < _reelsCount; ++i) reels.push_back(CreateReel());

  auto configuration = std::make_shared<app::SlotConfiguration>();
  configuration->slotName = "NullSlot";
  // Normal and free spins share one reels object, so a change to one shows in the other.
  configuration->reels = configuration->reelsFreeSpin = std::make_shared<app::SlotReels>(reels);
  // One line with a zero for each reel: 3 reels give {0, 0, 0}.
  configuration->payLines = configuration->payLinesFreeSpin = {std::vector(size_t(_reelsCount), 0)};
  configuration->serverAvailableBets = configuration->serverBetsWindowBets = {1};
  configuration->lastBet = 1;
  configuration->bonusItemId = 100;
  configuration->scatterItemId = 200;

  auto state = std::make_shared<app::SlotState>();
  state->offsets.assign(size_t(_reelsCount), 0);
  constexpr int rows = 3;
  // Reads the same strips from position 0, which must agree with the zero offsets above.
  for (const auto& reel : reels) state->visibleState.push_back(reel->GetItems(0, rows));

  auto result = std::make_shared<app::SlotConfigurationResult>();
  result->token = token;
  result->configuration = std::move(configuration);
  result->state = std::move(state);
  result->choices = std::make_shared<app::SlotSpinChoice>();
  return result;
}

std::shared_ptr<app::SlotSpinResponse> Commands::CreateSpinResponse(
    std::vector<std::shared_ptr<const app::SlotSpinResult>> spins) {
  auto response = std::make_shared<app::SlotSpinResponse>();
  response->spins = std::move(spins);
  // Set to an empty array explicitly, so the reply carries a list even with nothing to tell.
  response->notifications = framework::JsonArray();
  response->choices = std::make_shared<app::SlotSpinChoice>();
  return response;
}

}  // namespace slot_machine
