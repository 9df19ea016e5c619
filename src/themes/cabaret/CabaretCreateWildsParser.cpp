/*
 * Turns cells into wilds after kisses have flown to them. TryParse only stores the reels and cells
 * of a reply; OnStartRespin takes them out and appends two actions, first the kisses and then the
 * change of the cells. Both actions work on their own copies of the cells, so a later reply can
 * fill the fields again.
 */
#include "CabaretCreateWildsParser.h"

#include "app/slot/Actions.h"
#include "app/slot/SpinAnimationAtOnce.h"
#include "engine/Finally.h"
#include "engine/motion/Tween.h"
#include "framework/log/Log.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "ui/flights/SplineAnimation.h"

namespace themes::cabaret {

REGISTER(CabaretCreateWildsParser)

namespace Reels = slot_machine::SlotMachineExtension;
using app::ItemLocation;

bool CabaretCreateWildsParser::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  constexpr auto field = "girl_2";
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), field)) return false;
  const auto kiss = info.spin->extra.GetObject(field);
  // Without "animation" the cells stored earlier stay as they are, still waiting for a respin.
  if (!kiss.Contains("animation")) return false;
  _bigPositions.clear();
  // Row 0 stands for the whole reel, as the place where the tall icon is looked up.
  for (const int reel : kiss.GetIntArray("animation")) _bigPositions.emplace_back(reel, 0);
  _wildPositions = app::ExtraSpinActionsParserExtension::GetLocations(kiss.GetArray("wilds"));
  return false;
}

bool CabaretCreateWildsParser::OnStartRespin(const app::SpinInfo& info,
                                             app::IExtraSpinActionsContext& context) {
  if (_bigPositions.empty()) return false;
  // Emptying the fields while reading them makes each kiss play once: the next respin finds no
  // ladies and returns false.
  const auto ladies = std::exchange(_bigPositions, {}), targets = std::exchange(_wildPositions, {});
  const Machine machine = info.machine;
  context.AppendAction(
      std::make_shared<app::CoroutineAction>([=, this] { return Kiss(machine, ladies, targets); }, this));
  // The cells change together in a single action, not one after another.
  const auto all = std::make_shared<app::SpinAnimationAtOnce>();
  for (const auto& cell : targets)
    all->Add(std::make_shared<app::CoroutineAction>([=, this] { return TurnWild(machine, cell); }, this));
  context.AppendAction(all);
  return true;
}

// The cells are dealt out among the ladies.
engine::Task<> CabaretCreateWildsParser::Kiss(Machine machine, Cells ladies, Cells targets) {
  std::vector<std::pair<engine::Vector3, engine::Vector3>> flights;
  for (size_t i = 0; i < ladies.size(); ++i) {
    const auto lady = Reels::GetItem(*machine, ladies[i])->GameObject().Get<CabaretBigIcon2>();
    // A missing lady costs only her kisses. Her cells still become wild, since TurnWild is run for
    // each target.
    if (!lady) {
      framework::Log::Error("CabaretBigIcon2 is not found on {0}", ladies[i].ToString());
      continue;
    }
    lady->PlayMechanicAnimation();
    // With 2 ladies and 5 targets, the first takes 0, 2 and 4, the second 1 and 3. The step is
    // never zero, because OnStartRespin stops when there are no ladies.
    for (size_t target = i; target < targets.size(); target += ladies.size())
      flights.emplace_back(lady->PlaceOfSource(),
                           Reels::GetItem(*machine, targets[target])->GameObject().transform.WorldPosition());
  }
  cabaretFrameController->OnPlayGirlIcon();
  co_await engine::Seconds(lipsSpawnDelay);
  // The lips start one by one but overlap in the air; the action ends when the last of them has
  // landed.
  std::vector<engine::TaskHandle> flying;
  for (const auto& [from, to] : flights) {
    flying.push_back(Run(Fly(from, to)));
    co_await engine::Seconds(delayBetweenLips);
  }
  for (const auto& lips : flying) co_await lips;
}

engine::Task<> CabaretCreateWildsParser::Fly(engine::Vector3 from, engine::Vector3 to) {
  const engine::Ref<engine::SceneObject> lips = &flyingLipsPrefab->Clone(Owner());
  // Removes the clone however the coroutine ends, also when it is dropped in mid-flight; the check
  // covers lips that are gone already.
  const engine::Finally remove([lips] {
    if (lips) lips->Destroy();
  });
  // The depth comes from the target, not from the lady, and the spline gets only x and y.
  lips->transform.SetWorldPosition({from.x, from.y, to.z - 2});
  lips->SetActive(true);
  const bool isLevel = from.y == to.y;
  co_await ui::SplineAnimation::Animate(*lips, {from.x, from.y}, {to.x, to.y}, lipsFlyAnimLength, !isLevel,
                                        isLevel)
      .SetEase(lipsFlyingEase);
}

engine::Task<> CabaretCreateWildsParser::TurnWild(Machine machine, ItemLocation cell) {
  co_await engine::Seconds(wildCreateDelay);
  const auto old = Reels::GetItem(*machine, cell);
  // Kept because the icon shrinks to almost nothing and would otherwise come back at that size.
  const auto scale = old->GameObject().transform.Scale();
  co_await engine::Tween::Scale(old->GameObject(), engine::Vector3{0.01f, 0.01f, 1}, oldIconDisapierDuration);
  old->GameObject().transform.SetScale(scale);  // for its next use
  const auto wild = Reels::ReplaceItem(*machine, cell, wildIconId)->GameObject().Get<CabaretWildIcon>();
  // An icon without this component is still replaced; only its show animation and the wait for it
  // are left out.
  if (!wild) co_return;
  wild->PlayShowAnimation();
  co_await engine::Seconds(wildCreateAnimLength);
}

}  // namespace themes::cabaret
