/*
 * Keeps the player's progress with each crystal kind as the latest spin reports it, and feeds it
 * to the panel and to the reels. Read refills _crystals, called from TryParse or ApplyState. The
 * other handlers and GetIconId don't read the spin's crystals themselves, so Read has to come
 * first.
 */
#include "GnomesFreeSpinsParser.h"

#include "app/slot/Actions.h"
#include "slot_machine/reels/Reel.h"

namespace themes::gnomes {

REGISTER(GnomesFreeSpinsParser)
REGISTER(GnomesFreeSpinGemSubstitution)

constexpr int firstKind = 11, lastKind = 15;

void GnomesFreeSpinsParser::Read(const app::SpinInfo& info) {
  // Kinds missing from this spin must not keep the numbers of an earlier one.
  _crystals.clear();
  for (int kind = firstKind; kind <= lastKind; ++kind) {
    const std::string field = std::to_string(kind);
    if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), field)) continue;
    const auto crystal = info.spin->extra.GetObject(field);
    _crystals[kind] = {crystal.GetInt("l"), crystal.GetInt("v"), crystal.GetInt("n"), crystal.GetInt("n2")};
  }
}

int GnomesFreeSpinsParser::GetIconId(int kind) const {
  const auto crystal = _crystals.find(kind);
  if (crystal == _crystals.end()) return kind;
  const auto& [level, has, need, needNext] = crystal->second;
  // A full count already shows the next icon: kind 12 at level 2 with 4 of 4 gives 32, with 1 of 4
  // gives 22. With needNext 0 it stays at its level.
  const bool isRising = needNext > 0 && has >= need;
  return kind + 10 * (isRising ? level : level - 1);
}

bool GnomesFreeSpinsParser::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  Read(info);
  return false;
}

bool GnomesFreeSpinsParser::OnFreeSpinsStart(const app::SpinInfo&, app::IExtraSpinActionsContext& context) {
  // Queued, so _crystals is read when the action runs and not now.
  context.AppendAction(std::make_shared<app::AnonymousAction>(engine::IfAlive(this, [this] {
    crystalsInfoPanel->Show();
    crystalsInfoPanel->UpdateData(_crystals);
  })));
  return true;
}

bool GnomesFreeSpinsParser::OnFreeSpinsEnd(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  crystalsInfoPanel->Hide();
  return false;
}

bool GnomesFreeSpinsParser::OnBeforePlayLinesAnimation(const app::SpinInfo& info,
                                                       app::IExtraSpinActionsContext& context) {
  if (!info.parameters->IsFreeSpin() || _crystals.empty()) return false;
  context.AppendAction(std::make_shared<app::AnonymousAction>(
      engine::IfAlive(this, [this] { crystalsInfoPanel->UpdateData(_crystals); })));
  // On the last free spin, with no respin to come, the final numbers stay in view for a while.
  if (info.parameters->FreeSpinsLeft() == 0 && !info.parameters->NextReSpin())
    context.AppendAction(std::make_shared<app::EmptyAnimation>(timeBeforeEndFreespins));
  return true;
}

void GnomesFreeSpinsParser::ApplyState(const app::SpinInfo& info) {
  Read(info);
  if (_crystals.empty() || dynamic_cast<const app::SlotState&>(*info.spin).freeSpinsLeft <= 0) return;
  crystalsInfoPanel->Show();
  crystalsInfoPanel->UpdateData(_crystals);
}

std::shared_ptr<const app::IReel> GnomesFreeSpinGemSubstitution::GetThinnedReel(const app::IReel& reel, int) {
  // Works on a copy, so the given reel stays as it is.
  const auto raised = std::make_shared<slot_machine::Reel>(reel);
  for (int kind = firstKind; kind <= lastKind; ++kind)
    raised->ReplaceAll(kind, freeSpinsParser->GetIconId(kind));
  return raised;
}

}  // namespace themes::gnomes
