/*
 * Counts the chain layers on cells of the reels and draws them through covers. ApplyState takes
 * the counts from the current quest and shows them at once, while TryParse lowers them by the
 * winning lines and queues an action to show the result. Both hand the counts to the items, which
 * compare each with their previous one to see what breaks.
 */
#include "SlotXChainsProcessor.h"

#include <algorithm>

#include "app/slot/Actions.h"
#include "engine/motion/Tween.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/sound/AudioPlayer.h"

namespace events::quests {

using namespace engine;

REGISTER(SlotXChainsItem)
REGISTER(SlotXChainsProcessor)

static void SpringOff(SceneObject& layer) {
  constexpr double seconds = 0.3;
  const Vector3 size = layer.transform.Scale();
  // Hiding waits for the end of the tween; the old size is put back so that the layer isn't too
  // large when it is shown again.
  Tween::Scale(layer, size * 1.5f, seconds).OnEnd(IfAlive(&layer, [layer = &layer, size] {
    layer->SetActive(false);
    layer->transform.SetScale(size);
  }));
}

void SlotXChainsItem::Show(int count) {
  // The first call has no earlier count, so nothing breaks. With three layers, 3 to 2 springs off
  // layers[2], while 5 to 4 moves none but still plays pieces and sound.
  const int before = _count.value_or(count);
  _count = count;
  for (int i = 0; i < int(layers.size()); ++i) {
    SceneObject& layer = *layers[size_t(i)];
    if (i < count)
      layer.SetActive(true);
    else if (i < before)
      SpringOff(layer);
    else if (!Tween::IsAnyOn(layer))
      layer.SetActive(false);
  }
  countView->SetActive(count > int(layers.size()));
  countLabel->SetText(std::to_string(count));
  if (count >= before) return;
  pieces->Burst(8);
  ui::AudioPlayer::PlayOneShot(breakSound);
}

static std::shared_ptr<SlotXQuest> ChainsQuestOf(const app::ISlotMachine& machine) {
  using enum app::SlotXQuestTypes;
  const auto quest = std::dynamic_pointer_cast<SlotXQuest>(machine.CurrentQuest());
  const bool isMeant =
      quest && (quest->Type() == break_n_chains || quest->Type() == break_n_chains_for_m_bets);
  return isMeant ? quest : nullptr;
}

void SlotXChainsProcessor::OnCreate() {
  _covers.emplace(&item->Owner());
  slot_machine::SlotMachineDriver::Join(*this);
}

void SlotXChainsProcessor::ApplyState(const app::SpinInfo& info) {
  const auto quest = ChainsQuestOf(*info.machine);
  _chains = quest ? quest->Now().state.chains : std::vector<SlotXChain>();
  _covers->Clear();
  Show(_chains, *info.machine);
}

bool SlotXChainsProcessor::OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  _covers->Follow(*info.machine);
  return false;
}

bool SlotXChainsProcessor::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  const auto quest = ChainsQuestOf(*info.machine);
  if (!quest || _chains.empty()) return false;
  const auto cells = MatchedCells(info.parameters->GetWinningPayLines());
  for (SlotXChain& chain : _chains)
    if (chain.count > 0 && std::ranges::count(cells, chain.position)) --chain.count;
  const auto& told = quest->Now().state.chains;
  // The quest's own list replaces the local counts only when no respin follows. An empty one is
  // passed over: Show would have no cells to visit, and a last chain just lowered to 0 would keep
  // its layer on screen.
  if (!info.parameters->NextReSpin() && !told.empty()) _chains = told;
  const auto show = [this, machine = info.machine, chains = _chains] { Show(chains, *machine); };
  context.AppendAction(std::make_shared<app::AnonymousAction>(IfAlive(this, show)));
  return true;
}

void SlotXChainsProcessor::Show(const std::vector<SlotXChain>& chains, const app::ISlotMachine& machine) {
  for (const SlotXChain& chain : chains)
    if (SceneObject* const cover = _covers->At(chain.position, machine))
      cover->Get<SlotXChainsItem>()->Show(chain.count);
}

}  // namespace events::quests
