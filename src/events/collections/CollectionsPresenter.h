#pragma once

#include "CollectionCommands.h"
#include "app/features/FeatureManagersContainer.h"
#include "engine/SceneObject.h"
#include "engine/picture/ITextView.h"
#include "ui/flights/ResourcesAnimationManager.h"

namespace events::collections {

// Settings: the collections that the game has pictures of, in the order of the album's pages.
struct CollectionsDefines : engine::Object {
  std::vector<std::string> codes;
  DESCRIBE(CollectionsDefines, (), codes)
};

// A card that has just come out of a pack. The coins for one that the player has already aren't in the
// balance as long as they are held.
struct UnpackedCard {
  CollectionUnpackEntry entry;
  std::shared_ptr<void> coins;
};

// Knows which cards the player has, and how many packs are unopened.
class CollectionsPresenter : public app::EventPresenter<CollectionConfiguration> {
 public:
  static CollectionsPresenter& Current() { return app::PresenterOf<CollectionsPresenter>(); }

  static std::vector<std::string> Codes();
  bool AreShown() const;  // in the lobby, to players of a certain level
  int PacksToUnlock() const { return AreShown() ? Now().packsToUnlock : 0; }
  // Some may be open by now: only the next state tells which are left.
  bool IsUnpacking() const { return StateNumber() < _firstAfterUnpacking; }

  // Opens one pack, or all. There are no cards when it failed, and the player knows why. By the end the state
  // is new.
  using Cards = std::vector<UnpackedCard>;
  void Unpack(bool all, std::function<void(const Cards& cards)> onEnd);
  bool CanClaim(const CollectionData& collection) const {
    return collection.isCollected && !collection.isClaimed && !IsOld() && !IsTaken(collection.code);
  }
  // Takes what a collection brings, which flies from there.
  void Claim(const std::string& code, const ui::ResourcesAnimationManager::Start& from,
             std::function<void(bool isClaimed)> onEnd);
  void OnPlayerChanged() override;

 protected:
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;

 private:
  void Refresh(std::function<void()> onEnd);

  uint64_t _firstAfterUnpacking = 0;  // the number of that state
};

// The lobby's way to the album. A mark tells how many packs wait there.
class CollectionsWindowOpen : public engine::Component {
 public:
  void OpenCollectionsWindow();

  engine::Ref<engine::ITextView> packetsCount;
  engine::Ref<engine::SceneObject> balloon;
  void OnStart() override;
  DESCRIBE(CollectionsWindowOpen, (Component), packetsCount, balloon, OpenCollectionsWindow)

 private:
  void Update();

  engine::Connection _change;
};

}  // namespace events::collections
