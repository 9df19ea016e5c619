/*
 * Runs the treasure hunt's screen as one chain of coroutines at a time. A tap on a cell or on the
 * chest passes its tests, keeps the state from before, makes the step through the presenter and
 * then shows the difference between the two states piece by piece. Every chain goes through GoOn,
 * which plays the games that are full and hands over the rewards of finished levels. While a chain
 * runs, _isPlaying turns away further digging and redraws by Update; OnPlayed clears it and
 * catches up. So the state runs ahead of the picture.
 */
#include "TreasureHuntWindow.h"

#include "IHuntGames.h"
#include "TreasureHuntPromo.h"
#include "app/rewards/IRewardsUI.h"
#include "engine/Finally.h"
#include "engine/motion/Tween.h"
#include "events/inventory/InventoryPresenter.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/windows/WindowService.h"

namespace events::treasure_hunt {

using namespace engine;
using inventory::InventoryPresenter;

REGISTER_EVENT_WINDOW(TreasureHuntWindow, "treasureHunt", TreasureHuntWindow::Open())
static const AddEvent<TreasureHuntPresenter> hunt(25,
                                                  {.configuration = "eventTreasureHunt.config",
                                                   .saysWhoAsks = false,
                                                   .bundle = "treasure_hunt/",
                                                   .window = "Window",
                                                   .lowerBanner = "treasure_hunt/*lobby:*LobbyBanner",
                                                   .hint = "HintContentView",
                                                   .bankBanner = "treasure_hunt/*bank:*BankBanner",
                                                   .smallBankBanner = "treasure_hunt/*bank:*BotBankBanner",
                                                   .changesBank = true,
                                                   .openWindow = TreasureHuntWindow::Open,
                                                   .news = "eventTreasureHunt"});

static void PlaySound(const Ref<AudioClip>& sound) {
  if (sound) ui::AudioPlayer::PlayOneShot(sound, ui::Channels::Fx);
}

// The slot behind is silent meanwhile.
void TreasureHuntWindow::OnEnable() { ui::AudioPlayer::MuteChanel(ui::Channels::IconFX); }
void TreasureHuntWindow::OnDisable() {
  EventWindow::OnDisable();
  ui::AudioPlayer::UnmuteChanel(ui::Channels::IconFX);
}

// Clears what an earlier opening may have left. With _isNew set the first Update plays Begin, and
// with _level at 0 the first level shown counts as new, so the field grows.
void TreasureHuntWindow::OnOpen() {
  _isPlaying = false;
  _isNew = true;
  _level = 0;
  _absentGames.clear();
  for (SceneObject* view : {&levelCompleteView->Owner(), &notEnoughStepsWindow->Owner(), &infoWindow->Owner(),
                            &figureRewardView->Owner(), &fastFortune->Owner()})
    view->SetActive(false);
}

void TreasureHuntWindow::Update(const TreasureHuntEventConfig& now) {
  timer->StartTimer(now.endIn);
  if (mainCurrencyView->itemId != now.mainCurrencyId) mainCurrencyView->AssignItem(now.mainCurrencyId);
  if (extraCurrencyView->itemId != now.extraCurrencyId) extraCurrencyView->AssignItem(now.extraCurrencyId);
  // A redraw now would show cells whose turn hasn't come. OnPlayed makes up for it.
  if (_isPlaying) return;
  ShowLevel();
  Play(std::exchange(_isNew, false) ? Begin() : GoOn());
}

// What is shown just then speaks of a hunt that is no more.
void TreasureHuntWindow::OnEventOver() {
  _playing.Stop();
  EventWindow::OnEventOver();
}

// The player has coins that they haven't seen arrive, and a booster where the hunt has ended on a level that
// was won.
void TreasureHuntWindow::OnClosed() {
  EventWindow::OnClosed();
  TheEvent().UpdateUser();
  if (!TheEvent().Running()) app::IRewardsUI::Current().Refresh(app::ResourceType::X2Exp);
}

void TreasureHuntWindow::ShowLevel() {
  const TreasureHuntEventConfig& now = Now();
  levelRoot->SetActive(now.level.has_value());
  noLevelWindow->SetActive(!now.level);
  if (!now.level) return;
  levelRewardView->ShowData(*now.level);
  field->Show(*now.level, IfAlive(this, [this](Cell cell) { OpenTile(cell); }));
  // Only another level grows: with _level at 3, a redraw of level 3 leaves the field as it is, and
  // level 4 makes it grow.
  if (std::exchange(_level, now.level->levelNumber) != now.level->levelNumber) field->Grow();
  itemsPanel->Show(now);
  chest->ShowData(now.chest, IfAlive(this, [this] { TryOpenChest(); }));
  fastFortune->TryShow(now);
}

// One thing at a time. Whatever it ends with, the player sees how things stand, and can go on.
void TreasureHuntWindow::Play(Task<> task) {
  // The window and the task are parameters, not captures, since a coroutine's frame keeps its
  // parameters, while captures would be gone with the lambda when Play returns.
  const auto play = [](Ref<TreasureHuntWindow> self, Task<> task) static->Task<> {
    // Runs however the task ends, by a failure too; else _isPlaying would stay set and no cell
    // could be opened.
    const Finally end([self] {
      if (self) self->OnPlayed();
    });
    self->_isPlaying = true;
    co_await task;
  };
  _playing = Run(play(this, std::move(task)));
}

void TreasureHuntWindow::OnPlayed() {
  _isPlaying = false;
  if (!IsActiveAndEnabled() || !TheEvent().Running()) return;
  // The field is drawn anew only if it differs from the state, as after an update that came during
  // the play.
  if (Now().level && !field->Shows(*Now().level)) ShowLevel();
}

// Nothing can be done meanwhile, so there is a ring when it takes long.
template <class Waiting>
Task<> TreasureHuntWindow::Await(Waiting waiting) {
  Shield(true);
  co_await waiting;
  ShieldAnew();
}

// --- What the player does

void TreasureHuntWindow::OpenTile(Cell cell) {
  // A tap during a play is dropped, not kept for later. An open cell is turned away before the
  // currency is counted, so it doesn't bring up the window about missing steps.
  if (_isPlaying || Now().level->levelFinished || Now().level->At(cell) != CLOSED_ID) return;
  if (InventoryPresenter::Current().AmountOf(Now().mainCurrencyId) < 1) return ShowNotEnoughSteps();
  // The state is taken here, before ShowStep opens the cell, for ShowFound needs to know what was
  // closed and which figures were incomplete.
  Play(ShowStep(TheEvent().GetState(), cell));
}

Task<> TreasureHuntWindow::ShowStep(State before, Cell cell) {
  _absentGames.clear();
  tutorial->OnOpenCell();
  TheEvent().OpenTile(cell);
  co_await ShowFound(before, {cell}, false);
  co_await GoOn();
}

void TreasureHuntWindow::TryOpenChest() {
  if (_isPlaying || !Now().chest || !Now().level || Now().level->levelFinished) return;
  // The chest names its own currency, which needn't be the one that cells cost.
  const auto price = Now().chest->price;
  if (InventoryPresenter::Current().AmountOf(price.currency) < price.value)
    return ui::WindowService::ShowBank("chest.TreasureHunt");
  Play(OpenChest());
}

Task<> TreasureHuntWindow::OpenChest() {
  co_await Await(TheEvent().UntilSent());
  // Taken after the wait, so that what changed during it isn't shown as found by the chest. Which
  // cells open is known only after the call, from randomCells.
  const State before = TheEvent().GetState();
  if (co_await TheEvent().OpenChest()) {
    const Cells cells = Now().level->randomCells;
    std::vector<Vector3> places;
    for (const Cell cell : cells) places.push_back(field->PlaceOf(cell));
    co_await chest->Launch(places);
    co_await ShowFound(before, cells, true);
  } else {
    ShowLevel();
  }
  co_await GoOn();
}

void TreasureHuntWindow::OpenBank() { ui::WindowService::ShowBank("TreasureHuntWindow.CurrencyPanel"); }

static bool HasBundle(const std::string& name) {
  using namespace framework;
  if (AssetBundleManagerExtension::GetBundle(AssetBundleSceneManager::AssetBundleManager(), name))
    return true;
  framework::Log::Error("Cannot find bundle for promo " + name);
  return false;
}

void TreasureHuntWindow::ShowNotEnoughSteps() {
  PlaySound(sounds.openNotEnoughStepsWindowSound);
  const auto& promo = app::PresenterOf<TreasureHuntPromo>();
  // The bundle is looked for only while the promo runs, so there is no error in the log without
  // one.
  const bool hasPromo = promo.Running() && HasBundle(promo.BundleName());
  // Cancelling closes the whole hunt, not only this notice.
  notEnoughStepsWindow->Show(
      hasPromo, [] { TreasureHuntPromoWindow::Open(true); }, IfAlive(this, [this] { Close(); }));
}

// --- What follows

// The player may dig while the mole explains how.
Task<> TreasureHuntWindow::Begin() {
  co_await GoOn();
  // Not awaited: the chain ends here, and _isPlaying with it, while the tutorial goes on.
  if (Now().level) tutorial->Run(tutorial->Begin());
}

Task<> TreasureHuntWindow::GoOn() {
  co_await PlayGames();
  fastFortune->TryShow(Now());
  // A loop, since the level that follows may be finished too. The number is kept first, because
  // after the reward Now() can hold the next level or none.
  while (Now().level && Now().level->levelFinished) {
    const int level = Now().level->levelNumber;
    co_await CollectLevelReward();
    ShowLevel();
    if (Now().level) co_await tutorial->OnLevelComplete(level, Now().chest);
    co_await PlayGames();
  }
}

// A game that couldn't be played, or is still full after it, is offered again with the next cell.
Task<> TreasureHuntWindow::PlayGames() {
  for (;;) {
    const auto isFull = [this](const auto& game) {
      return game.count >= game.target && !_absentGames.contains(game.id);
    };
    // Searched anew each round, and only the id is kept: the awaits below can change the state,
    // and the iterator with it.
    const auto full = std::ranges::find_if(Now().minigames, isFull);
    if (!Now().level || full == Now().minigames.end()) co_return;
    const int id = full->id;
    // Noted before it is played, so a game that stays full, say 5 of 5, is passed over in the next
    // round and the loop comes to an end. ShowStep clears the set.
    _absentGames.insert(id);
    co_await field->BlinkAll(id);
    co_await Await(TheEvent().UntilSent());
    if (!co_await IHuntGames::Current().Play(id, Now().name)) continue;
    // The new count must be there before it is compared below. At 1 of 5 the id is taken out
    // again, so the game can be played once more when it fills up.
    co_await Await(TheEvent().RefreshSoon());
    if (Now().level) itemsPanel->Show(Now());
    const auto played = std::ranges::find(Now().minigames, id, &TreasureHuntMinigamesProgress::id);
    if (played != Now().minigames.end() && played->count < played->target) _absentGames.erase(id);
  }
}

// Only the server knows whether the player was in time. After a failure the reward waits for another tap,
// unless the server has given it all the same.
Task<> TreasureHuntWindow::CollectLevelReward() {
  co_await Await(TheEvent().UntilSent());
  co_await fastFortune->HideOnWin();
  PlaySound(sounds.levelFinishSound);
  mole->SetTrigger("Won");
  const int level = Now().level->levelNumber;
  // The number is compared as well: once the reward is given, the state may hold another level,
  // which may be finished itself.
  const auto isWaiting = [this, level] {
    return Now().level && Now().level->levelNumber == level && Now().level->levelFinished;
  };
  while (isWaiting()) {
    levelCompleteView->Open(*Now().level);
    // Also ends without a tap when the state has moved on; then nothing is requested and the loop
    // is left.
    co_await Until([&] { return levelCompleteView->IsCollected() || !isWaiting(); });
    if (isWaiting()) co_await TheEvent().CollectLevelReward(levelCompleteView->collectButton);
  }
  levelCompleteView->Owner().SetActive(false);
}

// --- What was found

static bool IsAmong(const std::vector<Cell>& cells, Cell cell) { return std::ranges::count(cells, cell) > 0; }

// First all that the player has opened, then what a whistle among it has called out of the ground.
Task<> TreasureHuntWindow::ShowFound(State before, Cells cells, bool isFromChest) {
  // A copy, since the state may change during the awaits, and the bonuses and the whistle are
  // looked up by what was found.
  const TreasureHuntEventLevel level = *Now().level;
  co_await Lift(cells, isFromChest);
  for (const Cell cell : cells)
    if (level.At(cell) == BONUS_ID) co_await CollectBonus(cell);
  co_await CollectFigures(before, cells, cells);
  co_await CollectIcons(cells);

  const auto whistle = std::ranges::find(cells, COLLECT_ALL_ID, [&](Cell cell) { return level.At(cell); });
  if (whistle == cells.end()) co_return;
  // Revealed is what was closed before, is open now and wasn't opened by the player. If the player
  // opens a whistle at (2,1) and (0,0) and (4,3) come up with it, revealed holds those two and
  // shown all three.
  Cells revealed, shown = cells;
  for (int y = 0; y < int(level.map.size()); ++y)
    for (int x = 0; x < int(level.map[0].size()); ++x)
      if (const Cell cell{x, y};
          before->level->At(cell) == CLOSED_ID && level.At(cell) != CLOSED_ID && !IsAmong(cells, cell))
        revealed.push_back(cell);
  shown.insert(shown.end(), revealed.begin(), revealed.end());
  PlaySound(sounds.collectBonusIconSound);
  co_await field->Blink(*whistle);
  co_await Lift(revealed, false);
  co_await CollectFigures(before, revealed, shown);
}

// Where nothing lies, the player digs on at once.
Task<> TreasureHuntWindow::Lift(Cells cells, bool isFromChest) {
  constexpr double untilItIsSeen = 0.2;
  PlaySound(sounds.openCellSound);
  field->Open(*Now().level, cells, isFromChest);
  const auto isEmpty = [this](Cell cell) { return Now().level->At(cell) == EMPTY_ID; };
  // True for an empty list too, so a whistle that reveals nothing causes no pause.
  if (!std::ranges::all_of(cells, isEmpty)) co_await Seconds(untilItIsSeen);
}

Task<> TreasureHuntWindow::CollectBonus(Cell cell) {
  PlaySound(sounds.collectBonusIconSound);
  co_await field->Blink(cell);
  const auto coins = itemsFactory->Make(BONUS_ID, Owner());
  if (!coins) co_return;
  constexpr float nearerThanAll = -5;
  const Vector3 from = field->PlaceOf(cell),
                to = levelRewardView->coinsLabel->Owner().transform.WorldPosition();
  coins->Owner().transform.SetWorldPosition(
      {from.x, from.y, Owner().transform.WorldPosition().z + nearerThanAll});
  co_await Tween::Move(coins->Owner(), to.Flat(), itemFlyDuration, Tween::Space::World)
      .SetEase(Ease::InOutQuad);
  coins->Owner().Destroy();
  // Added on arrival, so the label doesn't run ahead of the flight.
  levelRewardView->AddCoins(Now().level->levelReward.CoinsOf(Now().level->BonusAt(cell)));
}

// Lights what these cells have brought of each figure. Those that are whole by all that is shown pay.
Task<> TreasureHuntWindow::CollectFigures(State before, Cells cells, Cells shown) {
  // The old progress is walked through, so IsOpen tells what was open before this step. A figure
  // that gets no new cell is skipped, and so one that was already whole isn't paid again.
  for (const TreasureHuntTaskProgress& was : before->level->tasks) {
    Cells found;
    for (const Cell cell : was.cells)
      if (IsAmong(cells, was.PlaceOf(cell)) && !was.IsOpen(cell)) found.push_back(cell);
    if (found.empty()) continue;
    co_await itemsPanel->ActivateItemInTask(was, found);
    // Asks what is shown, not Now(), which already has the whistle's cells. Take a figure of three
    // with one cell open: the tap brings the second, which lights up but doesn't pay; the whistle
    // brings the third, and the second call, with all of them in shown, pays.
    const auto isShown = [&](Cell cell) { return was.IsOpen(cell) || IsAmong(shown, was.PlaceOf(cell)); };
    if (!std::ranges::all_of(was.cells, isShown)) continue;
    PlaySound(sounds.itemShineSound);
    mole->SetTrigger("Found");
    co_await Await(TheEvent().UntilSent());
    // Started without waiting, so that the popup, the money and the blinking run side by side; it
    // is awaited only after the blink.
    const auto popup = Run(figureRewardView->Show(was.reward, field->MiddleOf(was.start)));
    ui::ResourcesAnimationManager::PlayMoneyAnimation(figureRewardView->Owner(), was.reward);
    Run(itemsPanel->FinishTask(was));
    co_await field->Blink(was.start);
    co_await popup;
    co_await tutorial->OnItemCollect();
  }
}

Task<> TreasureHuntWindow::CollectIcons(Cells cells) {
  for (const Cell cell : cells) {
    const int id = Now().level->At(cell);
    // Cells that hold no game's icon are skipped. The others fly one after another.
    if (std::ranges::count(Now().minigames, id, &TreasureHuntMinigamesProgress::id) == 0) continue;
    PlaySound(sounds.collectMiniGameIconSound);
    co_await itemsPanel->CollectIcon(id, field->PlaceOf(cell));
    co_await tutorial->OnMiniGameItemCollect();
    itemsPanel->ReturnSoon();
  }
}

}  // namespace events::treasure_hunt
