/*
 * Keeps the album's state in step with the server and carries out what the player does with it.
 * Unpack and Claim send a command and then Refresh the state, whether the command succeeded or
 * not, before they report the end. State numbers tell whether the known pack count dates from
 * before an unpacking. The lobby button listens to OnStateChanged and redraws itself from the
 * presenter.
 */
#include "CollectionsPresenter.h"

#include <algorithm>
#include <limits>

#include "CollectionsWindow.h"
#include "app/player/User.h"
#include "app/rewards/IRewardsUI.h"
#include "app/services/Projects.h"
#include "engine/World.h"
#include "engine/content/Settings.h"
#include "lobby/loading/StartBundles.h"
#include "ui/FeaturePlace.h"
#include "ui/rewards/CollectReward.h"

namespace events::collections {

REGISTER_SETTINGS(CollectionsDefines)
REGISTER(CollectionsWindowOpen)

using app::ServiceProvider::serverConnection;

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots, app::ProjectType::CobbletonSlots};

static const app::PresenterInitializer presenter(app::PresenterInitializer::behindAll,
                                                 [] { return std::make_shared<CollectionsPresenter>(); });
static const ui::PartOfPlace inLobby("LobbyFeatures", "lobby/album");
static const lobby::EventBundles bundles([]() static->engine::Task<lobby::StartBundles::Names> {
  lobby::StartBundles::Names names;
  if (CollectionsPresenter::Current().AreShown()) names.push_back("collections");
  co_return names;
});

std::vector<std::string> CollectionsPresenter::Codes() {
  return engine::World::Current().assets.Find<CollectionsDefines>("CollectionsDefines")->codes;
}

bool CollectionsPresenter::AreShown() const {
  const auto* user = app::User::UserData();
  // The order matters: Now() is consulted only after GetState() has shown that there is a state.
  return GetState() && user && user->level >= Now().levelDisplayCollection && !Now().collections.empty();
}

// Packs also come with rewards of which the connection's cache doesn't know.
void CollectionsPresenter::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  const auto inOrder = [onSuccess = std::move(onSuccess), codes = Codes()](const State& reply) {
    CollectionConfiguration state = *reply;
    // Sorts by position in the codes of the settings. With codes a, b, c, collection c ranks 1
    // past b at 2, and one that isn't listed gets 3 and goes last; being stable, the sort leaves
    // several such in the server's order. The reply is shared and const, hence the copy.
    std::ranges::stable_sort(state.collections, {}, [&](const CollectionData& collection) {
      return std::ranges::find(codes, collection.code) - codes.begin();
    });
    onSuccess(std::make_shared<const CollectionConfiguration>(std::move(state)));
  };
  const GetCollectionConfigurationCommand command(*serverConnection);
  serverConnection->Cache().Forget("collection.configuration");
  command.GetConfiguration(inOrder, std::move(onError), Codes());
}

// Only the server knows whether something was done whose answer got lost.
void CollectionsPresenter::Refresh(std::function<void()> onEnd) {
  // Failure ends it as well, so that whoever waits for the end isn't left hanging when the state
  // can't be fetched.
  RequestConfig([=](const State&) { onEnd(); }, [=](const std::string&) { onEnd(); });
}

static UnpackedCard TakeOut(const CollectionUnpackEntry& entry) {
  if (entry.compensation < 1) return {entry, nullptr};
  const auto arrive = app::ServiceProvider::userServices->ExpectMoney(entry.compensation);
  // A shared_ptr runs its deleter even when it holds null, so arrive is called once, when the last
  // copy goes. The pointer itself tests as false, so it can't be used to ask whether coins are
  // held.
  return {entry, std::shared_ptr<void>(nullptr, [arrive](void*) { arrive(); })};
}

void CollectionsPresenter::Unpack(bool all, std::function<void(const Cards& cards)> onEnd) {
  // No state number reaches this maximum, so IsUnpacking stays true for as long as the command is
  // under way.
  _firstAfterUnpacking = std::numeric_limits<uint64_t>::max();
  const auto end = [=, this](const Cards& cards) {
    // The number is taken before the refresh is requested, so that a state from before the
    // unpacking doesn't count as new. If it is 7, state 6 still means unpacking, and 7 or higher
    // ends it.
    _firstAfterUnpacking = TakeNumber();
    Refresh([=] { onEnd(cards); });
  };
  const auto onCards = [=](const std::shared_ptr<const CollectionUnpackResult>& result) {
    Cards cards;
    // The coins are held back at once, before the refresh, and stay so for as long as the receiver
    // keeps a copy of the cards.
    for (const CollectionUnpackEntry& entry : result->entries) cards.push_back(TakeOut(entry));
    end(cards);
  };
  const auto onError = [=](const std::string& error) {
    app::IRewardsUI::ExplainFailure(error);
    end({});
  };
  if (all)
    CollectionUnpackAllCommand(*serverConnection).UnpackAll(onCards, onError, Codes());
  else
    CollectionUnpackCommand(*serverConnection).Unpack(onCards, onError, Codes());
}

void CollectionsPresenter::OnPlayerChanged() {
  // No unsigned number is below 0, so IsUnpacking turns false and the former player's unpacking
  // doesn't block the next one.
  _firstAfterUnpacking = 0;
  EventPresenter::OnPlayerChanged();
}

void CollectionsPresenter::Claim(const std::string& code, const ui::ResourcesAnimationManager::Start& from,
                                 std::function<void(bool isClaimed)> onEnd) {
  const auto claim = [=, this](const auto& onSuccess, const auto& onError) {
    const auto onClaimed = [=, this](const std::shared_ptr<const CollectionClaimResult>& reward) {
      onSuccess({{app::ResourceType::Coins, reward->coins}, {app::ResourceType::X2Exp, reward->x2Exp}});
      // Marked before the refresh, so that CanClaim refuses this collection even while the old
      // state still calls it unclaimed.
      MarkAsTaken(code);
      Refresh([=] { onEnd(true); });
    };
    const auto onFailed = [=, this](const std::string& error) {
      onError(error);
      // The claim may have gone through with its answer lost, so CanClaim refuses every collection
      // until the state is no longer old.
      MarkAsOld();
      Refresh([=] { onEnd(false); });
    };
    CollectionClaimCommand(*serverConnection).Claim(onClaimed, onFailed, code);
  };
  ui::CollectReward(from, claim);
}

void CollectionsWindowOpen::OnStart() {
  _change = CollectionsPresenter::Current().OnStateChanged.Connect([this](const auto&) { Update(); });
  // The signal tells only of later changes, so the first look is drawn by hand.
  Update();
}

void CollectionsWindowOpen::Update() {
  const CollectionsPresenter& collections = CollectionsPresenter::Current();
  // The button hides itself here and comes back through the same signal, so the connection has to
  // last while it is hidden.
  Owner().SetActive(collections.AreShown());
  packetsCount->SetText(std::to_string(collections.PacksToUnlock()));
  balloon->SetActive(collections.PacksToUnlock() > 0);
}

void CollectionsWindowOpen::OpenCollectionsWindow() { CollectionsWindow::Show(); }

}  // namespace events::collections
