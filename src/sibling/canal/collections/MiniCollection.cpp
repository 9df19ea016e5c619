/*
 * Shows a small drawer for a find that a quest has just brought. ShowNewFind looks for the first
 * pack with the new item, and ShowPack clones the model, fills it through Setup, waits for
 * AttractAttention and removes the clone.
 */
#include "MiniCollection.h"

#include <algorithm>

#include "DwUserCollections.h"
#include "engine/UntilOrAfter.h"
#include "engine/World.h"
#include "framework/analytics/GameAnalytics.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/widgets/Rows.h"

namespace sibling::canal {

REGISTER(MiniCollection)

using namespace engine;

Task<> MiniCollection::ShowNewFind() {
  const int item = co_await DwUserCollections::Current().TakeNewFind();
  for (const CollectionPack& pack : CollectionPack::All(DwCollectionType::FirstLevel))
    if (std::ranges::count(pack.items, item, &CollectionItem::id) > 0)
      co_return co_await ShowPack(pack, item);
}

Task<> MiniCollection::ShowPack(CollectionPack pack, int newItem) {
  World& world = World::Current();
  const auto model = world.assets.Find<SceneObject>("collections/mini");
  if (!model) co_return;
  const Ref<SceneObject> shown(&model->Clone(world.scenes.Active()));
  const auto panel = shown->Find<MiniCollection>();
  panel->Setup(pack, newItem);
  co_await panel->Run(panel->AttractAttention());
  // The clone may have gone with its scene during the wait.
  if (shown) shown->Destroy();
}

void MiniCollection::Setup(const CollectionPack& pack, int newItem) {
  collectionName->SetText(pack.name);
  // Five items at the default sizes make 0.5 + 1.1 * 5 = 6, which puts the content at -3.
  back->size.x = backMargins + itemWidth * float(pack.items.size());
  content->transform.SetPosition(Vector2{-back->size.x / 2, 0});
  ui::ShowRows(*items, *itemModel, pack.items, [&](CollectionWindowItem& view, const CollectionItem& item) {
    view.Set(item);
    view.SetShining(item.id == newItem);
  });
}

Task<> MiniCollection::AttractAttention() {
  constexpr auto name = "DWMiniCollectionHint";
  constexpr double secondsToCome = 0.5, secondsToSee = 2.5, secondsToGo = 0.4;
  framework::WindowActionAnalytics::TrackWindowAction(name, "open");
  co_await Seconds(secondsToCome);
  ui::AudioPlayer::PlayOneShot(itemReceivedSound);
  // A tap during the slide-in isn't lost: the flag is already set here, so the wait ends at once.
  co_await UntilOrAfter(secondsToSee, [this] { return _isSkipped; });
  panelAnimator->SetTrigger("Hide");
  // Leaves time for the way out, as ShowPack destroys the drawer right after.
  co_await Seconds(secondsToGo);
  framework::WindowActionAnalytics::TrackWindowAction(name, "close");
}

}  // namespace sibling::canal
