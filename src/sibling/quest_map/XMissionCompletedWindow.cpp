/*
 * Ends a quest: shows its reward and the balloon's flight to the next island, then offers the
 * quests that lead on. ShowCompleted is hooked into the steps after a quest and waits for the
 * window. The window runs two tasks side by side, one for the flying rewards and one that
 * refreshes the player and the map before it fills the cards. The chosen quest travels back
 * through a callback and starts only after the window has closed.
 */
#include "XMissionCompletedWindow.h"

#include "app/player/User.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "engine/UntilOrAfter.h"
#include "engine/World.h"
#include "events/quests/AfterQuest.h"
#include "ui/PieceOfBundle.h"
#include "ui/sound/AudioPlayer.h"

namespace sibling::quest_map {

using namespace engine;
using events::quests::AfterQuest;
using events::quests::SlotXQuest;
using framework::JsonObject;

REGISTER(XMissionCompletedWindowCompleteView)
REGISTER(XMissionCompletedWindowAbstractComponent)
REGISTER_WINDOW(XMissionCompletedWindow, XMissionCompletedWindow::Show({{.money = 5000, .upgrades = 1}}))

// --- The way on

void XMissionCompletedWindowCompleteView::ShowDataAndPlayAnim(int64_t userLevel) {
  _showing = Run(Show(userLevel));
}

Task<> XMissionCompletedWindowCompleteView::Show(int64_t userLevel) {
  const SlotXMapInfo map = SlotXMap::Current().Now();
  // Loaded islands are kept, so a later run only gives them new data. If one can't be loaded, the
  // view ends here.
  while (_islands.size() < 3) {
    const auto piece = co_await ui::LoadPiece(&Owner(), "islands:island");
    if (!piece) co_return;
    _islands.push_back(piece->Get<LobbySlotXIsland>());
  }
  for (int i = 0; i < 3; ++i) {
    // At level 7 the islands are 6, 7 and 8, at x -3.3, 0 and 3.3 with the default distance. The
    // middle one, the player's, also differs in depth.
    const int level = int(userLevel) - 1 + i;
    LobbySlotXIsland& island = *_islands[size_t(i)];
    island.Owner().transform.SetPosition(Vector3{float(i - 1) * apart, 0, i == 1 ? -8.f : 0.f});
    island.SetData(map.IslandAt(level), userLevel, false);
    // A path leads from each island to its right neighbour, so the last has none.
    island.path->Owner().SetActive(i < 2);
    if (i < 2) island.DrawPath(map.IslandAt(level + 1), {apart, 0}, userLevel);
  }
  LobbySlotXIsland* const here = _islands[1].Get();
  // The balloon is hidden during the delay, or it would stand at its goal before flying in from
  // the left island.
  here->balloon->SetActive(false);
  co_await Seconds(flightDelay);
  here->balloon->SetActive(true);
  here->LetBalloonCome({-apart, 0});
}

// --- The window

void XMissionCompletedWindow::Fill(const XMissionCompleted& completed) {
  // Coins are listed even at 0, upgrades only above 0.
  ui::Rewards shown{{app::ResourceType::Coins, completed.reward.money}};
  if (completed.reward.upgrades > 0) shown.push_back({app::ResourceType::WOFUp, completed.reward.upgrades});
  rewards->Show(shown);
  _flight = Run(FlyRewards());
  _question = Run(GetNewQuests());
}

// The server has paid with the spin, and the balance is right by now: these only show what for.
Task<> XMissionCompletedWindow::FlyRewards() {
  using namespace ui::ResourcesAnimationManager;
  co_await Seconds(0.6);
  if (Opened().reward.money > 0) PlayAnimation(ui::ESlotResources::Money, rewards->Owner());
  if (Opened().reward.upgrades > 0) PlayAnimation(ui::ESlotResources::WofUp, rewards->Owner());
}

// Asks until the server tells of the next quests. The way to the map is open meanwhile.
Task<> XMissionCompletedWindow::GetNewQuests() {
  loading->SetActive(true);
  nextMissions->Owner().SetActive(false);
  // The order matters: the level must be fresh before the view reads it below, and the map before
  // OpenQuests is asked.
  co_await app::ServiceProvider::userServices->RefreshUserData();  // picks in bonus games tell no level
  app::ServiceProvider::userServices->UpdateUserSlots();
  co_await SlotXMap::Current().Refresh();
  // Features finish their work before the cards are filled, so what the cards show can rest on it.
  co_await WaitForComponents();
  loading->SetActive(false);
  nextMissions->Owner().SetActive(true);
  nextMissions->Show(SlotXMap::Current().OpenQuests(), [this](const SlotXMapInfo::Quest& quest) {
    // The choice is passed on before closing, because ShowCompleted reads it as soon as the window
    // is gone.
    Fire(Opened().openQuest, quest);
    Close();
  });
  completeView->ShowDataAndPlayAnim(app::User::UserData()->level);
}

// One after another. None keeps the player from going on.
Task<> XMissionCompletedWindow::WaitForComponents() {
  constexpr double patience = 5;
  for (const auto& component : Owner().FindAll<XMissionCompletedWindowAbstractComponent>()) {
    const TaskHandle work = component->Run(component->OnReceiveNewQuests());
    // Each component has up to five seconds of its own, so three that hang delay the cards by
    // fifteen.
    co_await UntilOrAfter(patience, [&work] { return !work.IsRunning(); });
  }
}

// --- What follows a quest

namespace {

struct LevelUpNotification : app::INotificationsContainer {
  framework::JsonArray Notifications() const override {
    return framework::JsonArray{JsonObject{{"type", "levelUp"}, {"level", app::User::UserData()->level}}};
  }
};

}  // namespace

static Task<bool> ShowCompleted(AfterQuest::Machine machine) {
  const auto quest = std::dynamic_pointer_cast<const SlotXQuest>(machine->CurrentQuest());
  // Quests of another kind are left to the other steps.
  if (!quest) co_return false;
  if (quest->Now().reward.upgrades > 0) app::IRewardsUI::Current().Refresh(app::ResourceType::WOFUp);
  ui::AudioPlayer::FadeOutAndStop(ui::Channels::Music);
  // Shared with the callback, and still empty if the player closes the window without choosing.
  const auto next = std::make_shared<SlotXMapInfo::Quest>();
  const auto choose = [next](const SlotXMapInfo::Quest& chosen) { *next = chosen; };
  co_await XMissionCompletedWindow::ShowAsync({quest->Now().reward, choose});
  // The level is read here, after the window, so it includes what the window's refresh has brought
  // by then.
  machine->ParseNotifications(LevelUpNotification());
  if (!*next) co_return false;
  // Reached only with a chosen quest. True tells the caller that the next one has been started.
  machine->ResetWin();
  SlotXMap::Current().StartQuest(**next);
  co_return true;
}
static const AfterQuest completed(AfterQuest::last, ShowCompleted);

}  // namespace sibling::quest_map
