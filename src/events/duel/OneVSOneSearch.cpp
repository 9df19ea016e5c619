/*
 * Looks for an opponent and shows the search as two reels, of faces and of names, that come to
 * rest on whoever was found. Search runs the board and repeats FindAndStart until a duel has
 * begun, the player cancels or the event is no longer offered. FindAndStart asks the server, times
 * the reels and starts the duel. Its waits check _isCancelled, so a cancelled search ends without
 * waiting for the reply.
 */
#include "OneVSOneSearch.h"

#include <sstream>

#include "engine/World.h"
#include "engine/motion/Tween.h"
#include "engine/touch/Touches.h"
#include "ui/texts/Number.h"
#include "ui/windows/WindowManager.h"

namespace events::duel {

using namespace engine;

REGISTER(OneVSOneSearchItem)
REGISTER(OneVSOneSearchReel)
REGISTER(OneVSOneChooseMatchingWindow)

// --- The reels

static constexpr const char* randomNames =
    "Анна Мария Ольга Елена Ирина Наталья Светлана Татьяна Юлия Дарья Ксения Алиса Полина Вера "
    "Надежда Любовь Галина Нина Зоя Иван Пётр Павел Сергей Андрей Алексей Дмитрий Михаил Николай "
    "Олег Игорь Виктор Борис Денис Максим Роман Степан Фёдор Юрий Adam Albert Alice Alan Amy Andrea "
    "Anna Arthur Ashley Barbara Ben Beth Betty Bill Bob Brian Bruce Carl Carol Charles Chloe Chris "
    "Clara Craig Cynthia Daisy Dan David Dean Debbie Diana Donald Doris Dylan Edgar Edith Edward "
    "Elaine Eleanor Ella Ellen Emily Eric Ethan Eva Evelyn Felix Fiona Florence Frank Fred George "
    "Gloria Gordon Grace Hannah Harold Harry Helen Henry Howard Ian Irene Isaac Ivy Jack Jacob James "
    "Jane Jason Jean Jennifer Jerry Jim Joan Joe John Judy Julia Keith Kelly Ken Kevin Laura Leo "
    "Linda Louis Lucy Mark Martha Mary Max Megan Michael Nancy Neil Nora Oliver Olivia Oscar";

static const std::string& AnyName(Random& random) {
  static const std::vector<std::string> all = [] {
    std::istringstream words(randomNames);
    // The text is split at white space, so each name has to be a single word. The list is built
    // once, at the first call.
    return std::vector<std::string>(std::istream_iterator<std::string>(words), {});
  }();
  return all[size_t(random.Range(0, int(all.size())))];
}

void OneVSOneSearchItem::ShowAnybody() {
  Random& random = GetWorld().random;
  // An item may have only a face or only a name; the parts that it lacks are skipped.
  if (avatar) avatar->Owner().SetActive(false);
  if (fake) {
    fake->Owner().SetActive(true);
    fake->sprite = faces[size_t(random.Range(0, int(faces.size())))];
  }
  if (nameLabel) nameLabel->SetText(AnyName(random));
}

void OneVSOneSearchItem::ShowOpponent(const OneVSOnePlayer& opponent) {
  if (fake) fake->Owner().SetActive(false);
  if (avatar) {
    avatar->Owner().SetActive(true);
    avatar->SetAddress(opponent.avatar);
  }
  if (nameLabel) nameLabel->SetText(opponent.name);
}

void OneVSOneSearchReel::Spin() { _isSpinning = true; }

void OneVSOneSearchReel::OnUpdate() {
  if (_isSpinning) TurnTo(_position + speed * float(GetWorld().Now().delta));
}

void OneVSOneSearchReel::TurnTo(float position) {
  _position = position;
  // Items are filled before they come into view: at position 3.4, all numbers up to 5 have
  // somebody. Counting on from _highest fills each number once, so nobody changes while being
  // seen.
  for (; _highest < int(position) + 2; ++_highest) ItemAt(_highest + 1).ShowAnybody();
  // Only the item at the position and its two neighbours are placed. At 3.4, number 3 lies 0.4 of
  // a height below the middle and number 4 lies 0.6 above it.
  for (int number = int(position) - 1; number <= int(position) + 1; ++number)
    if (number >= 0) {
      SceneObject& item = ItemAt(number).Owner();
      const Vector3 place = item.transform.Position();
      item.transform.SetPosition({place.x, (float(number) - position) * itemHeight, place.z});
    }
}

Tween OneVSOneSearchReel::Stop(const OneVSOnePlayer* opponent) {
  _isSpinning = false;
  // Raising _highest reserves this number for the opponent: TurnTo goes on filling with the
  // numbers after it and doesn't overwrite the face or name on which the reel stops.
  const int last = ++_highest;
  if (opponent)
    ItemAt(last).ShowOpponent(*opponent);
  else
    ItemAt(last).ShowAnybody();
  const float from = _position, way = float(last) - from;
  const auto turn = [this, from, way](float part) { TurnTo(from + way * part); };
  // The stop gets twice the time that the way would take at full speed, as it slows down towards
  // the end: 3 items at a speed of 6 take 1 second instead of half a second.
  return Tween::Run(*this, double(way / speed) * 2, turn).SetEase(Ease::OutCubic);
}

// --- The search

// A question over the board is answered first.
void OneVSOneBoard::OnEnable() {
  _backKey = Touches::OnBack([this] {
    if (ui::WindowManager::Current().IsAnyWindowOpened()) return false;
    Cancel();
    return true;
  });
}

void OneVSOneChooseMatchingWindow::Show(Stage stage) {
  searching->SetActive(stage == Stage::Searching);
  found->SetActive(stage == Stage::Found || stage == Stage::Starting);
  failed->SetActive(stage == Stage::Failed);
  loading->SetActive(stage == Stage::Starting);
  closeButton->SetActive(stage != Stage::Starting);  // the fee is on its way
}

Task<> OneVSOneChooseMatchingWindow::Search(std::string slotName) {
  _isCancelled = false;
  userView->Owner().SetActive(false);
  rewardLabel->SetText(ui::Number(TheEvent().WillWinCoins()));
  Owner().SetActive(true);
  for (;;) {
    // The wish that began this try must not count for the next failure, or the wait below would be
    // skipped.
    _wantsToTryAgain = false;
    Show(Stage::Searching);
    // A cancelled try returns false as well, so the flag is needed to tell it from a failure.
    if (co_await FindAndStart(slotName) || _isCancelled) break;
    Show(Stage::Failed);
    // It may have begun after all: only the answer got lost.
    const auto isSettled = [&] { return TheEvent().ActiveIn(slotName) || !TheEvent().IsOffered(); };
    co_await Until([&] { return _wantsToTryAgain || _isCancelled || isSettled(); });
    if (_isCancelled || isSettled()) break;
  }
  Owner().SetActive(false);
}

// The search lasts as long as it is exciting, and longer only if the server does. Until that has told what
// has come of the last one, there is nobody to look for.
Task<bool> OneVSOneChooseMatchingWindow::FindAndStart(std::string slotName) {
  // The end is fixed before anything is asked, so the server's time is part of the search: if 5
  // seconds are drawn and the answer takes 2, the reels turn for 3 more.
  const double end = GetWorld().Now().game + double(GetWorld().random.Range(minSearchTime, maxSearchTime));
  faces->Spin();
  names->Spin();
  co_await Until([&] { return _isCancelled || !TheEvent().IsBusy(); });
  // The wait may have brought a duel in this slot already. That counts as success, and no second
  // one is requested.
  if (_isCancelled || TheEvent().ActiveIn(slotName)) co_return !_isCancelled;
  // Shared with the callback, because the reply may come after a cancelled search has returned and
  // its locals are gone.
  const auto isAnswered = std::make_shared<std::optional<bool>>();
  TheEvent().Do("match", {{"slot", slotName}},
                [isAnswered](const framework::JsonObject& reply) { *isAnswered = bool(reply); });
  co_await Until([&] { return _isCancelled || isAnswered->has_value(); });
  const auto offer = [&] {
    return TheEvent().Running() && isAnswered->value_or(false) ? TheEvent().Now().GetTourney(slotName)
                                                               : nullptr;
  };
  if (const OneVSOneTourney* const duel = offer()) {
    userView->Owner().SetActive(true);
    userView->Show(duel->user, false);
    // The address is set while the reels still turn, so that the picture can load before a reel
    // stops on it.
    chacheOpponentAvatar->SetAddress(duel->opponent.avatar);
  }
  co_await Until([&] { return _isCancelled || GetWorld().Now().game >= end; });
  if (_isCancelled) co_return false;

  std::optional<OneVSOneTourney> duel;
  // A copy, since the waits below last for many frames in which the presenter's state may be
  // replaced. opponent points into this copy.
  if (const OneVSOneTourney* const offered = offer()) duel = *offered;
  const OneVSOnePlayer* const opponent = duel ? &duel->opponent : nullptr;
  for (const auto& reel : {faces, names}) {
    const Tween stop = reel->Stop(opponent);
    co_await Until([&] { return _isCancelled || !stop.IsPlaying(); });
    // After a cancel the tween may still be turning the reel, so it is ended here.
    stop.Kill();
  }
  if (_isCancelled || !duel) co_return false;
  Show(Stage::Found);
  const double start = GetWorld().Now().game + double(waitAfterOponentFound);
  co_await Until([&] { return _isCancelled || GetWorld().Now().game >= start; });
  if (_isCancelled) co_return false;
  // From here on _isCancelled no longer stops this try; the answer of StartTourney decides.
  Show(Stage::Starting);
  co_return co_await TheEvent().StartTourney(duel->id);
}

}  // namespace events::duel
