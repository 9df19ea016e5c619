/*
 * Runs the window in which packs are opened. ShowWindow starts Play, a loop that shows a pack,
 * waits for a button, has CollectionsPresenter open it, shows the cards and sends their coins
 * flying. The buttons reach the loop through Choose, which leaves a choice for Chosen to pick up.
 * Between opening and taking, _unpacked owns the cards and with them the hold on their coins, so
 * whatever empties it also lets go of that money.
 */
#include "CollectionUnpackView.h"

#include "engine/Answer.h"
#include "engine/During.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"
#include "ui/widgets/Rows.h"

namespace events::collections {

REGISTER(CollectionUnpackCardView)
REGISTER(CollectionUnpackView)

using namespace engine;

void CollectionUnpackCardView::Show(const CollectionUnpackEntry& entry) {
  image->ShowNamed("collections:cards/" + entry.card);
  moneyLabel->SetText(ui::Number(entry.compensation));
  animator->Rebind();
  animator->SetTrigger(entry.isAlreadyCollected ? "Known" : "New");
}

void CollectionUnpackView::ShowWindow(std::function<void()> onClose) {
  _onClose = std::move(onClose);
  Owner().SetActive(true);
  hint->SetActive(true);  // below the first pack alone
  Run(Play());
}

// What was shown is taken.
void CollectionUnpackView::Close() {
  // This has to come before the window is hidden, because OnDisable empties _unpacked and there
  // would be no coins left to send flying.
  TakeCards();
  Owner().SetActive(false);
  // The callback is moved out before it runs, so it may call ShowWindow again without its new
  // callback being wiped afterwards.
  Fire(std::exchange(_onClose, nullptr));
}

// Dropping the cards releases their coins, so money that wasn't taken reaches the balance without
// a flight when the window is hidden in some other way than by Close.
void CollectionUnpackView::OnDisable() { _unpacked.clear(); }

void CollectionUnpackView::Choose(Choice choice) {
  // Taps made while nothing is awaited, as during an animation, are dropped and not kept for the
  // next question.
  if (_isWaiting) _choice = choice;
}

Task<CollectionUnpackView::Choice> CollectionUnpackView::Chosen() {
  _choice = Choice::None;
  const During waiting(_isWaiting);
  co_await Until([this] { return _choice != Choice::None; });
  co_return _choice;
}

// A pack that couldn't be opened is there again.
Task<> CollectionUnpackView::Play() {
  constexpr double opening = 0.55, taking = 0.6;
  CollectionsPresenter& collections = CollectionsPresenter::Current();
  while (collections.PacksToUnlock() > 0) {
    ShowPack();
    if (collections.IsUnpacking()) {  // the player has left meanwhile, or nobody has heard yet which are left
      ShowOpening();
      co_await Until([&collections] { return !collections.IsUnpacking(); });
      // Starts over instead of going on, since the number of packs may have changed, even to zero.
      continue;
    }
    // Anything but All opens a single pack here, Take included.
    const bool all = co_await Chosen() == Choice::All;
    ShowOpening();
    const Answer<CollectionsPresenter::Cards> answer;
    collections.Unpack(all, answer.Success());
    // A failure arrives as an empty list, and the loop then begins again with the pack count of
    // the moment.
    _unpacked = (co_await answer).value_or(CollectionsPresenter::Cards());
    loading->SetActive(false);
    if (_unpacked.empty()) continue;
    ui::AudioPlayer::PlayOneShot(packOpenSound);
    animator->SetTrigger("Open");
    co_await Seconds(opening);
    packRoot->SetActive(false);
    if (all)
      ShowStacks();
    else
      ShowCards();
    animator->SetTrigger("Show");
    // Only Take ends this wait; One and All are ignored while cards are on show.
    while (co_await Chosen() != Choice::Take) {
    }
    TakeCards();
    animator->SetTrigger("Take");
    co_await Seconds(taking);
  }
  Close();
}

void CollectionUnpackView::ShowPack() {
  const int packs = CollectionsPresenter::Current().PacksToUnlock();
  packRoot->SetActive(true);
  cardsRoot->SetActive(false);
  stacksRoot->SetActive(false);
  loading->SetActive(false);
  packsCountLabel->SetText("×" + std::to_string(packs));
  unpackAllButton->SetActive(packs > 1);
  animator->SetTrigger("Appear");
  ui::AudioPlayer::PlayOneShot(packAppearSound);
}

// What is being opened isn't offered.
void CollectionUnpackView::ShowOpening() {
  loading->SetActive(true);
  hint->SetActive(false);
  unpackAllButton->SetActive(false);
}

void CollectionUnpackView::ShowCards() {
  cardsRoot->SetActive(true);
  // The rows follow the order of _unpacked, on which TakeCards relies when it pairs views with
  // cards by index.
  ui::ShowRows(*cards, *cardView, _unpacked,
               [](CollectionUnpackCardView& view, const UnpackedCard& card) { view.Show(card.entry); });
}

void CollectionUnpackView::ShowStacks() {
  stacksRoot->SetActive(true);
  int64_t duplicates = 0, coins = 0;
  for (const UnpackedCard& card : _unpacked) {
    // The flag counts as 0 or 1. Five cards, two of them known and worth 100 and 50, give 2
    // duplicates, 3 new cards and 150 coins.
    duplicates += card.entry.isAlreadyCollected;
    coins += card.entry.compensation;
  }
  const int64_t newCards = int64_t(_unpacked.size()) - duplicates;
  newStack->SetActive(newCards > 0);
  newCountLabel->SetText("×" + std::to_string(newCards));
  duplicatesStack->SetActive(duplicates > 0);
  duplicatesCountLabel->SetText("×" + std::to_string(duplicates));
  moneyLabel->SetText(ui::Number(coins));
  // The row is aligned last, once it is settled which stacks are visible.
  if (const auto row = stacksRoot->Find<ui::AlignObjects>()) row->ForceAlign();
}

// The coins are held by their flight, and are the player's when they land.
void CollectionUnpackView::TakeCards() {
  using namespace ui;
  using Coins = std::vector<std::shared_ptr<void>>;
  const auto fly = [this](const SceneObject& from, Coins coins) {
    if (coins.empty()) return;
    AudioPlayer::PlayOneShot(cardsToMoneySound);
    // The callback does nothing but own the coins; letting go of it is what pays them out.
    ResourcesAnimationManager::PlayAnimation(ESlotResources::Money, from, [coins = std::move(coins)] {});
  };
  const auto isNew = [](const UnpackedCard& card) { return !card.entry.isAlreadyCollected; };
  if (std::ranges::any_of(_unpacked, isNew)) AudioPlayer::PlayOneShot(cardsToAlbumSound);
  // ShowPack hides both roots, so if the window is closed before the cards appear, this is false
  // and all coins leave together from the duplicates' stack.
  const bool areApart = cardsRoot->IsActive();
  const auto views = cards->FindAll<CollectionUnpackCardView>();
  Coins ofStack;
  for (size_t i = 0; i < _unpacked.size(); ++i) {
    if (_unpacked[i].entry.compensation < 1) continue;
    if (areApart)
      fly(views.at(i)->Owner(), {_unpacked[i].coins});
    else
      ofStack.push_back(_unpacked[i].coins);
  }
  fly(*duplicatesStack, std::move(ofStack));
  // From here on the flights alone hold the coins. It also makes a second call harmless, such as
  // the one from Close at the end of Play: with no cards there is neither sound nor flight.
  _unpacked.clear();
}

}  // namespace events::collections
