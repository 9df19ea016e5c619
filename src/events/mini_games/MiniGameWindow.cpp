/*
 * Finds a game on the server, shows the window that fits it, and carries each command of the
 * player there and back. Play and Try fetch the config and open the window; Fill then has the game
 * read it and begin. From there on the player's moves run one at a time through Do, and Ask sends
 * each to the server and settles what came of it, even when the answer got lost. Coins that the
 * server has paid wait in _arrive until they have flown or the window closes.
 */
#include "MiniGameWindow.h"

#include "MiniGameConfigs.h"
#include "app/connection/AskServer.h"
#include "app/connection/CommandReply.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "engine/During.h"
#include "engine/Finally.h"
#include "engine/Scalar.h"
#include "events/inventory/InventoryPresenter.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/frame/CoroutineHelper.h"
#include "ui/flights/ResourcesAnimationManager.h"
#include "ui/rewards/CollectReward.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/windows/WindowService.h"

namespace events::mini_games {

using namespace engine;
using app::ServiceProvider::userServices;
using framework::JsonObject;
using inventory::InventoryPresenter;

// --- Opening

static bool HasBundle(const std::string& name) {
  using namespace framework;
  return bool(AssetBundleManagerExtension::GetBundle(AssetBundleSceneManager::AssetBundleManager(), name));
}

// By the games' numbers. The server may name others, which a bundle brings.
static const std::map<int, std::string> ownLooks{{WOF_MINI_GAME_ID, "TreasureHuntWOF"},
                                                 {MYSTERY_PICKS_MINI_GAME_ID, "TreasureHuntMysteryPicks"},
                                                 {REACH_THE_TOP_MINI_GAME_ID, "TreasureHuntReachTheTop"}};

static std::string FindLooks(int game, std::string name) {
  const auto bundleOf = [](const std::string& looks) { return "mini_games/" + LowerCase(looks); };
  if (name.empty() || !HasBundle(bundleOf(name))) {
    framework::Log::Error("Bundle for minigame {0}:{1} is not found. Loading default", game, name);
    // Only numbers in ownLooks get past Find, so at() has an entry for each game that comes here.
    name = ownLooks.at(game);
  }
  return bundleOf(name) + ":" + name + "Window";
}

static const PerWorld<std::string> path;
std::string MiniGameWindow::Path() { return *path; }

static Task<JsonObject> Send(const std::string& command, int game, const std::string& eventName,
                             JsonObject arguments = {}) {
  arguments.SetInt64("id", game);
  arguments.SetString("name", eventName);
  const auto read = [](const JsonObject& reply) {
    const JsonObject config = reply.GetObject("config");
    if (!config) throw framework::ArgumentError("The game isn't there");
    return config;
  };
  return app::AskServer<JsonObject>({"miniGames." + command, command != "miniGameConfig"}, arguments, read);
}

// None where the game can't be had.
static Task<JsonObject> Find(int game, std::string eventName) {
  if (!ownLooks.contains(game)) co_return nullptr;
  try {
    co_return co_await Send("miniGameConfig", game, eventName);
  } catch (const std::exception& error) {
    framework::Log::Error("The game {0} can't be had: {1}", game, error.what());
  }
  co_return nullptr;
}

// The path is set before the window is shown, so that Path() already names the template of this
// game.
Task<> MiniGameWindow::Open(MiniGame game) {
  *path = FindLooks(game.id, game.config.GetString("name"));
  InventoryPresenter::Current().RequestConfig();  // it pays for second tries
  co_await ShowAsync(std::move(game));
}

Task<bool> MiniGameWindow::Play(int game, std::string eventName) {
  const JsonObject config = co_await Find(game, eventName);
  if (config) co_await Open({game, eventName, config});
  co_return bool(config);
}

static const PerWorld<std::map<int, JsonObject>> tried;

// Where the server fails, the game is what it was at the last trial.
Task<> MiniGameWindow::TryAlone(int game) {
  if (const JsonObject config = co_await Find(game, "TreasureHunt")) (*tried)[game] = config;
  if (tried->contains(game)) co_await Open({game, "TreasureHunt", tried->at(game)});
}
void MiniGameWindow::Try(int game) { framework::CoroutineHelper::Start(TryAlone(game)); }

// Read comes before Begin, which shows what Read has kept. An error in Read leaves Begin undone.
void MiniGameWindow::Fill(const MiniGame& game) {
  _config = game.config;
  loading->SetActive(false);
  closeButton->SetActive(false);
  Read(_config);
  Begin();
  PlaySound(openSound);
}

// --- Playing

void MiniGameWindow::Do(Task<> task) {
  // A touch during another task is dropped, not kept for later.
  if (!_isBusy) Run(DoAlone(std::move(task)));
}

// After an error what is shown may not be what the server knows, so the game closes, and is found again.
Task<> MiniGameWindow::DoAlone(Task<> task) {
  const During busy(_isBusy);
  const TaskHandle running = Run(std::move(task));
  co_await running;
  if (running.WasCutShort()) Close();
}

// Whoever waits for the server isn't asked.
void MiniGameWindow::Leave() {
  // The task that waits keeps _isBusy set, so Do would drop AskToLeave here; the window closes
  // directly.
  if (loading->IsActive())
    Close();
  else
    Do(AskToLeave());
}

Task<> MiniGameWindow::AskToLeave() {
  Close();
  co_return;
}

// For a game that the player is in: it outlasts a short hole in the network.
static Task<JsonObject> FindAgain(MiniGame game) {
  constexpr int attempts = 4;
  for (int i = 0; i < attempts; ++i) {
    // The waits are 0, 1, 2 and 3 seconds, six in all besides the questions themselves.
    if (i > 0) co_await RealSeconds(i);
    if (const JsonObject config = co_await Find(game.id, game.eventName)) co_return config;
  }
  co_return nullptr;
}

// Goes on for whoever leaves meanwhile: they find in the balance what it has brought, and in their items what
// it has cost.
static Task<> SendToEnd(std::string command, MiniGame game, JsonObject arguments,
                        std::function<void(JsonObject)> onSuccess, std::function<void(std::string)> onError,
                        std::shared_ptr<const bool> isWaiting) {
  try {
    onSuccess(co_await Send(command, game.id, game.eventName, arguments));
  } catch (const std::exception& problem) {
    onError(problem.what());
  }
  if (*isWaiting) co_return;
  ui::RefreshBalance();
  InventoryPresenter::Current().RequestConfig();
}

// The state tells whether something was done whose answer got lost. Without it nobody knows how to go on.
Task<bool> MiniGameWindow::Ask(std::string command, JsonObject arguments) {
  // Shared, because SendToEnd may run on after the window and this coroutine are gone.
  const auto isWaiting = std::make_shared<bool>(true);
  const TaskHandle ring = Run(ShowLoading());
  // Runs however Ask ends, also when closing cuts it short; the window may be gone by then, hence
  // the Ref.
  const Finally end([=, window = Ref<MiniGameWindow>(this)] {
    *isWaiting = false;
    // Stopped first, or ShowLoading could bring the way out back after it was hidden.
    ring.Stop();
    if (window) window->HideLoading();
  });
  const MiniGame game = Opened();
  const Answer<JsonObject> answer;
  framework::CoroutineHelper::Start(
      SendToEnd(command, game, arguments, answer.Success(), answer.Failure(), isWaiting));
  JsonObject now = (co_await answer).value_or(nullptr);
  const std::string& error = answer.Error();
  const bool isAnswered = bool(now);
  // ExpectCoins goes by this later, so it has to be set for each command, also the good ones.
  _wasAnswerLost = !isAnswered;
  if (!isAnswered) now = co_await FindAgain(game);
  // Read already replaces what the game holds, while _config still has the state before the
  // command for the comparison below.
  const bool isKnown = now && app::CommandReply::Succeeds([&] { Read(now); }, nullptr);
  // An answer is proof enough. After a lost one the state must differ from the last known: if 3
  // steps were left and now 2 are, the command was carried out; if there are still 3 and all else
  // is equal, it counts as not done and the player may try again.
  if (isKnown && (isAnswered || now != _config)) {
    _config = now;
    co_return true;
  }
  app::IRewardsUI::ExplainFailure(error);
  closeButton->SetActive(true);
  if (!isKnown) Close();
  co_return false;
}

Task<> MiniGameWindow::ShowLoading() {
  constexpr double untilOneWantsToLeave = 1;
  loading->SetActive(true);
  // An answer within this second stops the coroutine here, so the way out never shows.
  co_await Seconds(untilOneWantsToLeave);
  ShowWayOut(true);
}
void MiniGameWindow::HideLoading() {
  loading->SetActive(false);
  ShowWayOut(false);
}

// --- Items

bool MiniGameWindow::CanPay(const Price& price, const std::string& source) const {
  if (InventoryPresenter::Current().AmountOf(price.currency) >= price.value) return true;
  ui::WindowService::ShowBank(source);
  return false;
}
void MiniGameWindow::Pay(const Price& price) const {
  InventoryPresenter::Current().Spend(price.currency, price.value);
}

Task<bool> MiniGameWindow::OfferSecondTry(Ref<MiniGamePanel> panel, Price price, std::string source) {
  panel->ShowPrice(price.currency, price.value);
  panel->Open();
  bool hasBegun = false;
  // Accepting without enough items leads to the bank, and a failed command to its explanation;
  // both times the board stays and waits for another answer. Only a refusal or a begun try ends
  // the loop.
  while (!hasBegun && co_await panel->Answer())
    if (CanPay(price, source)) hasBegun = co_await Ask("playAgain");
  if (hasBegun) Pay(price);
  co_await panel->Close();
  co_return hasBegun;
}

// --- Coins

// After a lost answer, a profile that came meanwhile may have them already.
void MiniGameWindow::ExpectCoins(int64_t coins) {
  _arrive = _wasAnswerLost ? std::function<void()>(ui::RefreshBalance) : userServices->ExpectMoney(coins);
}

Task<> MiniGameWindow::FlyCoins(Ref<SceneObject> from) {
  const Answer<> landed;
  ui::ResourcesAnimationManager::PlayAnimation(ui::ESlotResources::Money, *from, landed.Success());
  co_await landed;
  // Emptied as it is fired, so that OnClosed doesn't let the same coins arrive twice.
  Fire(std::exchange(_arrive, nullptr));
}

Task<> MiniGameWindow::HandOver(Ref<MiniGamePanel> panel, int64_t coins) {
  panel->ShowCoins(coins);
  panel->Open();
  co_await panel->Answer();
  const TaskHandle closing = panel->Run(panel->Close());
  co_await FlyCoins(panel->acceptButton);
  co_await closing;
}

void MiniGameWindow::ForgetCoins() {
  // Dropped without firing, or coins that are no longer the player's would still arrive.
  _arrive = nullptr;
  userServices->RequestUserData();  // which may have come with them
}

void MiniGameWindow::OnClosed() {
  WindowOf::OnClosed();
  // Whoever closes before the coins have landed gets them here.
  Fire(std::exchange(_arrive, nullptr));
}

void MiniGameWindow::PlaySound(const Ref<AudioClip>& sound) {
  if (sound) ui::AudioPlayer::PlayOneShot(sound, ui::Channels::Fx);
}

}  // namespace events::mini_games
