/*
 * Shows the steps of the tutorial as coroutines over a dark cover with holes in it. Whatever is to
 * be explained goes through Play, which notes the step's key in the server's storage, builds the
 * picture and then waits for _isWaiting to fall. A tap does that through MakeInput, a dug cell
 * through OnOpenCell if the step asks for one, and OnDisable when the object is switched off.
 */
#include "TreasureHuntTutorial.h"

#include "app/player/ServerKeyValuePreferences.h"
#include "engine/motion/Tween.h"
#include "events/inventory/InventoryPresenter.h"
#include "framework/texts/Locale.h"

namespace events::treasure_hunt {

using namespace engine;
using app::ServiceProvider::serverKeyValueStorage;

REGISTER(TreasureHuntWindowTutorialManager)

bool TreasureHuntWindowTutorialManager::WasSeen(const Step& step) {
  const auto& values = serverKeyValueStorage->AllValues();
  const auto value = values.find(step.key);
  return value != values.end() && value->second == "true";
}

// The second step belongs to the first: who has closed the window in between knows enough.
Task<> TreasureHuntWindowTutorialManager::Begin() {
  if (WasSeen(start)) co_return;
  co_await Play(start);
  co_await Play(mainCurrencyStep, true);
}

// Only who can pay for the chest hears of it.
Task<> TreasureHuntWindowTutorialManager::OnLevelComplete(int level,
                                                          std::optional<TreasureHuntChest> offered) {
  const auto& inventory = inventory::InventoryPresenter::Current();
  // The order of the tests matters: offered is read only after it is known to hold a chest.
  if (level != 1 || !offered || inventory.AmountOf(offered->price.currency) < offered->price.value) co_return;
  co_await Play(chest);
}

void TreasureHuntWindowTutorialManager::OnOpenCell() {
  if (_isCellAsked) MakeInput();
}

void TreasureHuntWindowTutorialManager::OnDisable() {
  overlay->SetActive(false);
  _isWaiting = _isCellAsked = false;
}

// What is shown counts as seen, however it ends.
Task<> TreasureHuntWindowTutorialManager::Play(Step step, bool isCellAsked) {
  if (WasSeen(step)) co_return;
  serverKeyValueStorage->SetValue(step.key, "true");
  text->SetText(framework::Locale::GetText(step.text));
  overlay->SetActive(true);
  for (const auto& object : {tapArea, next}) object->SetActive(!isCellAsked);
  arrow->SetActive(isCellAsked);
  const auto holeOf = [this](const Step& shown) {
    const Vector3 place = shown.target->transform.WorldPosition();
    return DarkCover::Hole{cover->Owner().transform.ToLocal(place).Flat(), shown.radius, 0.4f};
  };
  cover->holes = {holeOf(step)};
  // The step's own target stays the first hole, which decides where the bubble goes. The second
  // one, with the arrow, is the target of the start step.
  if (isCellAsked) {
    cover->holes.push_back(holeOf(start));
    arrow->transform.SetPosition(cover->holes.back().center);
  }
  const Vector2 target = cover->holes[0].center;
  constexpr float distance = 2.6f;  // to the side where the target isn't
  // A target at y = 1 puts the bubble at -2.6, one at y = -1 or exactly 0 puts it at 2.6.
  bubble->transform.SetPosition(Vector2{0, target.y > 0 ? -distance : distance});
  bubble->transform.SetScale(0);
  cover->color.a = 0;
  Tween::Fade(*cover, 0.66f, 0.25);
  co_await Tween::Scale(*bubble, 1, 0.3).SetEase(Ease::OutBack);
  // Set only when the bubble has grown to its size: a tap or a dug cell during those 0.3 seconds
  // doesn't end the step.
  _isWaiting = true;
  _isCellAsked = isCellAsked;
  co_await Until([this] { return !_isWaiting; });
  _isCellAsked = false;
  Tween::Fade(*cover, 0, 0.15);
  co_await Tween::Scale(*bubble, 0, 0.15);
  overlay->SetActive(false);
}

}  // namespace events::treasure_hunt
