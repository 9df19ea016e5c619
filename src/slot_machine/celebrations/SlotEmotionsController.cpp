/*
 * Picks the celebration for each result and returns it as an action, or null when there is none to
 * show. OnCreate copies the jackpot's, and Initialize finds the scene's cards and waits a while
 * for the loaded ones. A celebration that is missing leaves its field null, which the methods
 * check before use. Those that pass through Add also get their sounds and are asked by IsBlocking;
 * the two cards don't, and so hold nothing up.
 */
#include "SlotEmotionsController.h"

#include <algorithm>

#include "app/slot/NotificationsActionsAbstractParser.h"
#include "engine/UntilOrAfter.h"
#include "framework/scene/GameObjectUtils.h"

namespace slot_machine {

REGISTER(SlotEmotionsController)

using framework::GameObjectUtils::AddChild;

template <class T>
void SlotEmotionsController::Add(engine::Ref<T>& place, engine::Ref<T> emotion) {
  // The factory hands over null for what it could not load; that must reach neither Init nor the
  // list.
  if (!emotion) return;
  place = std::move(emotion);
  place->Init(audioController);
  _emotions.push_back(place);
}

void SlotEmotionsController::OnCreate() {
  if (jackpotEmotionPrefab)
    Add(_jackpot, engine::Ref<JackpotEmotion>(&AddChild(Owner(), *jackpotEmotionPrefab, true, false)));
}

engine::Task<> SlotEmotionsController::TakeLoaded() {
  co_await emotionsFactory->WaitInit();
  Add(_spinWin, emotionsFactory->GetSpinWinEmotion());
  Add(_freeSpins, emotionsFactory->GetFreeSpinsEmotion());
  Add(_bonusGame, emotionsFactory->GetBonusGameEmotion());
  Add(_win, emotionsFactory->GetWinEmotion());
}

// Until a slow or broken download has brought them, the slot is played without.
engine::Task<> SlotEmotionsController::Initialize() {
  constexpr double patience = 5;
  _allOfOneKind = Owner().Scene()->Find<AllOfOneKindEmotion>();
  _bigWin = Owner().Scene()->Find<BigWinEmotion>();
  // Runs on its own, so the end of the patience doesn't stop it. If the last answer comes after
  // eight seconds, the wait below ends after five, and the celebrations are still added at eight.
  const engine::TaskHandle loading = Run(TakeLoaded());
  co_await engine::UntilOrAfter(patience, [loading] { return !loading.IsRunning(); });
  if (uIAggregator) co_await uIAggregator->WaitForInitialization();
  _isInited = true;
}

using Action = SlotEmotionsController::Action;

Action SlotEmotionsController::OnShowSpinResult(int64_t reward, int64_t bet, Parameters parameters) {
  const auto jackpots = app::NotificationsContainerExtensions::BuildSequentialHandler(
      parameters.get(), "jackpotHit",
      [this](const framework::JsonObject& hit) { return ShowJackpotEmotion(hit.GetInt64("reward")); });
  // Without a jackpot this is null and the win gets its turn; if there is no _spinWin either, the
  // same null goes back.
  if (jackpots || !_spinWin) return jackpots;
  return _spinWin->TryShowEmotion(reward, bet, ISpinWinOffers::Reason::BigWin, parameters);
}

Action SlotEmotionsController::OnFreeSpinsStart() {
  return _freeSpins ? _freeSpins->TryShowEmotion() : nullptr;
}
Action SlotEmotionsController::OnFreeSpinBigWin(int64_t reward, int64_t bet) {
  return _bigWin ? _bigWin->TryShowEmotion(reward, bet) : nullptr;
}
Action SlotEmotionsController::OnAllOfOneKind(const std::vector<app::SlotWinningPayLine>& lines,
                                              int reelsCount) {
  return _allOfOneKind ? _allOfOneKind->TryShowEmotion(lines, reelsCount) : nullptr;
}
Action SlotEmotionsController::ShowBonusGameEmotion() {
  return _bonusGame ? _bonusGame->TryShowEmotion() : nullptr;
}
Action SlotEmotionsController::ShowWinEmotion(int64_t reward) {
  // A reward of 0 gets no celebration.
  return _win && reward > 0 ? _win->TryShowEmotion(reward) : nullptr;
}
Action SlotEmotionsController::ShowJackpotEmotion(int64_t reward) {
  return _jackpot ? _jackpot->TryShowEmotion(reward) : nullptr;
}

namespace {

// What a bonus game has won is known only once it has been played.
class BonusWinEmotionAction : public app::IAction {
 public:
  explicit BonusWinEmotionAction(std::function<Action()> choose) : _choose(std::move(choose)) {}
  void Play() override {
    // Chosen here and not in the constructor, because the reward is final only when this action's
    // turn comes. The choice may be null, and then nothing is played.
    _action = _choose();
    if (_action) _action->Play();
  }
  bool InProgress() override { return app::StillPlays(_action); }

 private:
  std::function<Action()> _choose;
  Action _action;
};

}  // namespace

Action SlotEmotionsController::ShowWinEmotion(std::shared_ptr<IBonusGameDataProvider> reward,
                                              Parameters spinParameters) {
  // The lambda runs later, so it holds its own copies of both pointers, and a Ref to the
  // controller that it checks before use. A win of 0 gives nothing. A large one goes to _spinWin,
  // while a smaller one, or any win when _spinWin is missing, gets the ordinary win celebration.
  return std::make_shared<BonusWinEmotionAction>(
      [=, own = engine::Ref<SlotEmotionsController>(this)]() -> Action {
        const int64_t won = reward->Reward();
        if (!own || won <= 0) return nullptr;
        const bool isLarge = SpinWinEmotion::TierOf(won, reward->Bet()) != SpinWinEmotion::None;
        if (!isLarge || !own->_spinWin) return own->ShowWinEmotion(won);
        return own->_spinWin->TryShowEmotion(won, reward->Bet(), ISpinWinOffers::Reason::BonusGame,
                                             spinParameters);
      });
}

Action SlotEmotionsController::GetEmotion(const std::string& name, Parameters parameters) {
  return chain ? chain->GetEmotion(name, std::move(parameters)) : nullptr;
}

bool SlotEmotionsController::TryClose() {
  // Stops at the first celebration that lets itself be skipped, so one call closes one at most.
  // The jackpot isn't asked.
  return (_spinWin && _spinWin->TrySkip()) || (_freeSpins && _freeSpins->TrySkip()) ||
         (_win && _win->TrySkip()) || (_bonusGame && _bonusGame->TrySkip());
}

bool SlotEmotionsController::IsBlocking() const {
  return std::ranges::any_of(_emotions, [](const auto& emotion) { return emotion && emotion->InProgress(); });
}

}  // namespace slot_machine
