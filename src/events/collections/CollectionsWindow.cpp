/*
 * Shows the album one collection at a time and keeps it in step with the presenter's state. Fill
 * connects to state changes, opens the unpack view if packs are waiting, and picks a page; from
 * then on ShowPage redraws everything from the current state. Update holds redrawing back while a
 * claim runs or the unpack view is open, and both of these bring the page up to date when they are
 * done. Which cards the player has seen is kept in the preferences, and drawing a page is what
 * marks them.
 */
#include "CollectionsWindow.h"

#include <algorithm>

#include "app/rewards/IRewardsUI.h"
#include "engine/Answer.h"
#include "engine/platform/Preferences.h"
#include "events/kit/EventWindow.h"
#include "framework/analytics/GameAnalytics.h"
#include "framework/analytics/TrackGameEvent.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/widgets/Rows.h"
#include "ui/windows/TutorialWindow.h"

namespace events::collections {

REGISTER(CollectionCardView)
REGISTER(CollectionCardInfoView)
REGISTER_EVENT_WINDOW(CollectionsWindow, "", CollectionsWindow::Show())

using namespace engine;

// --- Cards

static std::string PictureOf(const CollectionCard& card) { return "collections:cards/" + card.code; }

// "The|Raft" are two lines.
static std::pair<std::string, std::string> LinesOf(const std::string& name) {
  // Without a bar, find gives npos, which min cuts to the length, so the second line is empty.
  // "The|Raft" has its end at 3 and gives "The" and "Raft". The second min keeps substr from
  // starting past the end, where it would throw.
  const size_t end = std::min(name.find('|'), name.size());
  return {name.substr(0, end), name.substr(std::min(end + 1, name.size()))};
}

// A card that isn't collected keeps its picture unloaded here, since the photo that would show it
// is off.
void CollectionCardView::ShowData(const CollectionCard& card, bool isNew) {
  closedRoot->SetActive(!card.isCollected);
  photo->SetActive(card.isCollected);
  if (card.isCollected) cardIcon->ShowNamed(PictureOf(card));
  const auto [first, second] = LinesOf(card.name);
  nameLabel->SetText(second.empty() ? first : first + " " + second);
  newMarker->SetActive(isNew);
  if (isNew) arrival->Play();
}

void CollectionCardInfoView::ShowInfo(const CollectionCard& card) {
  framework::WindowActionAnalytics::TrackWindowAction("open_collection_card_info", card.code);
  Owner().SetActive(true);
  const auto [first, second] = LinesOf(card.name);
  nameLabel->SetText(first);
  name2Label->SetText(second);
  std::string story = card.description;
  // A story may have many lines, so here each bar becomes a line break, while a name is split at
  // its first bar alone.
  std::ranges::replace(story, '|', '\n');
  descriptionLabel->SetText(story);
  yearLabel->SetText(std::to_string(card.year));
  icon->ShowNamed(PictureOf(card));
  // Unlike its place on the page, this view shows the picture of a missing card too, in grey.
  icon->grey = card.isCollected ? 0 : 1;
}

// --- The album

void CollectionsWindow::Fill(const ui::Nothing&) {
  framework::TrackGameEvent::LogShowScreen("collection_entry");
  CollectionsPresenter& collections = CollectionsPresenter::Current();
  // Has to come before anything that calls Now(), which dereferences the state without a check.
  if (!collections.GetState()) return Close();
  _isClaiming = false;
  cardInfo->Close();
  unpackView->Owner().SetActive(false);
  _change = collections.OnStateChanged.Connect([this](const auto&) { Update(); });
  // Comes before the page is drawn: while the unpack view is active, ShowPage marks no card as
  // seen, so new cards keep their marker for later.
  if (collections.PacksToUnlock() > 0) OpenUnpack();
  TurnToMostInteresting();
  ui::TutorialWindow::TryShowOneTime(type);
}

// Cards that the player had already may have brought coins.
void CollectionsWindow::OnClosed() {
  // Dropping the connection first means that a later change of state no longer redraws a closed
  // window.
  _change = {};
  unpackView->Owner().SetActive(false);
  app::IRewardsUI::Current().Refresh(app::ResourceType::Coins);
}

// The back key leads out of what lies on top first.
bool CollectionsWindow::TryClose() {
  if (unpackView->Owner().IsActive())
    unpackView->Close();
  else if (cardInfo->Owner().IsActive())
    cardInfo->Close();
  else
    Close();
  return true;
}

// New cards come into the album once the player has seen them, and a prize goes when it has arrived.
void CollectionsWindow::Update() {
  // A change skipped here isn't lost. Claim ends with ShowPage, and the callback given to the
  // unpack view turns to a page and draws it.
  if (!_isClaiming && !unpackView->Owner().IsActive()) ShowPage();
}

void CollectionsWindow::OpenUnpack() {
  cardInfo->Close();
  unpackView->ShowWindow([this] { TurnToMostInteresting(); });
}

// --- Its pages

// A card is new as long as the player hasn't seen it on its page.
static std::string KeyOf(const CollectionData& collection, size_t card) {
  // The number is the card's place in its collection, not its code: card 3 of a collection "sea"
  // has the key "collection_cards_sea3". Marks keep their meaning as long as that order stays the
  // same.
  static constexpr auto PREFS_KEY = "collection_cards_";
  return PREFS_KEY + collection.code + std::to_string(card);
}
// A stored 0 counts as not seen yet; ShowPage writes 1 when it shows the card.
static bool HasNewCard(const CollectionData& collection) {
  for (size_t i = 0; i < collection.cards.size(); ++i)
    if (collection.cards[i].isCollected && Preferences::GetInteger(KeyOf(collection, i)) == 0) return true;
  return false;
}

// Where there is a prize to take, or else a new card to see.
void CollectionsWindow::TurnToMostInteresting() {
  const auto& collections = Now().collections;
  const auto hasPrize = [](const CollectionData& collection) {
    return collection.isCollected && !collection.isClaimed;
  };
  // The first match in album order wins. If neither search finds anything, the page stays where it
  // was and is just drawn again.
  auto page = std::ranges::find_if(collections, hasPrize);
  if (page == collections.end()) page = std::ranges::find_if(collections, HasNewCard);
  if (page != collections.end()) _page = int(page - collections.begin());
  ShowPage();
}

void CollectionsWindow::TurnTo(int page) {
  // The arrows pass the neighbouring page unchecked, so the ends are caught here. With 4
  // collections, a move right from page 3 asks for 4 and does nothing, without a sound.
  if (page < 0 || page >= int(Now().collections.size())) return;
  _page = page;
  ui::AudioPlayer::PlayOneShot(swipeSound);
  ShowPage();
}

void CollectionsWindow::ShowPage() {
  const auto& collections = Now().collections;
  // The state may have fewer collections than when the page was chosen: with 3 of them, page 5
  // becomes 2.
  _page = std::clamp(_page, 0, int(collections.size()) - 1);
  const CollectionData& collection = collections.at(size_t(_page));
  moveLeftBtn->SetActive(_page > 0);
  moveRightBtn->SetActive(_page + 1 < int(collections.size()));
  dots->SetData(_page, int(collections.size()));

  titleLabel->SetText(collection.name);
  descriptionLabel->SetText(collection.description);
  titleIcon->ShowNamed("collections:cards/" + collection.code);
  // Cards under the unpack view don't count as seen, or the album would give them away and lose
  // their marker.
  const bool isSeen = !unpackView->Owner().IsActive();
  const auto owned = std::ranges::count(collection.cards, true, &CollectionCard::isCollected);
  progressLabel->SetText(std::to_string(owned) + " / " + std::to_string(collection.cards.size()));
  ui::ShowRows(*cards, *cardView, collection.cards,
               [&](CollectionCardView& view, const CollectionCard& card) {
                 // The place comes from the card's address, so this needs the collection's own
                 // elements and not copies of them.
                 const std::string key = KeyOf(collection, size_t(&card - collection.cards.data()));
                 const bool isNew = isSeen && card.isCollected && Preferences::GetInteger(key) == 0;
                 // Written at once, so the card is new for this one drawing. The next one shows it
                 // without marker or arrival clip.
                 if (isNew) Preferences::SetInteger(key, 1);
                 view.ShowData(card, isNew);
                 // The card is captured by value, because the state it came from may be replaced
                 // while the row is still there.
                 view.onShowInfo = [this, card] { cardInfo->ShowInfo(card); };
               });

  app::ResourcesBonus prize;
  prize.money = collection.rewardInCoins;
  prize.x2ExpTime = collection.x2ExpTime;
  rewardView->Show(app::ResourcesBonusReward::GetRewards(prize));
  claimView->SetActive(CollectionsPresenter::Current().CanClaim(collection));
  claimedView->SetActive(collection.isClaimed);
  packsButton->SetActive(Now().packsToUnlock > 0);
  packsLabel->SetText(std::to_string(Now().packsToUnlock));
  buttons->ForceAlign();
}

Task<> CollectionsWindow::Claim() {
  // A second press while the first claim is still waiting ends here, so one request is sent.
  if (std::exchange(_isClaiming, true)) co_return;
  claimView->SetActive(false);
  const Answer<bool> answer;
  CollectionsPresenter::Current().Claim(Now().collections.at(size_t(_page)).code, *claimView,
                                        answer.Success());
  // The answer's value isn't read. ShowPage asks CanClaim again, which brings the button back if
  // the prize can still be taken. The flag has to be cleared first, so that later changes reach
  // the page again.
  co_await answer;
  _isClaiming = false;
  ShowPage();
}

}  // namespace events::collections
