#include "DwLobbyMap.h"

#include <algorithm>

#include "app/player/User.h"
#include "engine/Finally.h"
#include "engine/World.h"
#include "engine/motion/Tween.h"
#include "lobby/LobbyController.h"
#include "lobby/tutorial/Tutor.h"
#include "sibling/canal/quests/QuestStartWindowLauncher.h"
#include "sibling/canal/tasks/DwTasks.h"
#include "sibling/canal/tasks/DwTasksWindow.h"
#include "ui/screen/ScreenLock.h"
#include "ui/windows/WindowManager.h"

namespace sibling::canal {

using namespace engine;
using lobby::LobbyItem;

REGISTER(DwHillStep)
REGISTER(DwLobbyMap)

static constexpr int stepsAround = 2;  // below the first basin and above the last, as far as one sees there

static float BankOf(int row) { return row % 2 == 0 ? -1.f : 1.f; }

void DwHillStep::Place(float bank, const DwBankLayout& layout) {
  lock->transform.SetPosition(Vector2{bank * (layout.side - layout.lock.x), layout.lock.y});
  lock->transform.SetScale(Vector3(layout.lockScale, 1));
}

static int64_t CountKeys() {
  const app::SlotUserProfile* const user = app::User::UserData();
  return user ? user->keysSilver + user->keysGold : 0;
}

void DwLobbyMap::Init() {
  FollowDownloads();
  _keysAtFirst = CountKeys();
  const auto fill = [this](const auto&...) {
    if (IsActiveAndEnabled()) Fill();
  };
  _connections += DwSlots::Current().OnStateChanged.Connect(fill);
  _connections += DwTasks::Current().OnStateChanged.Connect(fill);
  _connections +=
      DwSlots::Current().OnSlotOpened.Connect([this](const DwSlot& slot) { Run(ShowOpening(slot.name)); });
  _connections += app::ServiceProvider::userServices->OnUserDataChanged.Connect(fill);
  _connections += scroll->Scrolled.Connect([this](float) { _isScrolling = true; });
  _openToAll = app::FindPresenter<lobby::IOpenToAllLobby>();
  if (_openToAll) _connections += _openToAll->OnOpenedSlotChanged.Connect(fill);
  Build(0);  // the hill alone, until the server tells which slots there are
  Arrange();
}

// The list is the same as that of the canal's own service, but that one knows the quests, too.
void DwLobbyMap::ShowItems(std::vector<app::SlotAvailabilityInfo>) {
  if (DwSlots::Current().Running()) Fill();
  DwSlots::Current().RequestConfig();
}

void DwLobbyMap::Fill() {
  const auto& slots = DwSlots::Current().All();
  if (slots.empty()) return;
  const size_t count = slots.size() + !comingSoon.empty();
  const bool isNew = _zones.size() != count;
  if (isNew) Build(count);
  for (size_t i = 0; i < slots.size(); ++i) Bind(*_zones[i], slots[i]);
  if (!comingSoon.empty()) {
    LobbyItem::Binding coming;
    coming.progressManager = _progressManager;
    coming.info.name = comingSoon;
    coming.comingSoonInfo.emplace();
    _zones.back()->SetupNewInfo(std::move(coming), true);
  }
  // Whoever comes from a slot may have played another one than the list knew at first.
  if (isNew || LastPlayed() != _current)
    Arrange();
  else
    ShowWater();
  if (!_opening.IsRunning() && !DwSlots::Current().IsOpening()) _opening = Run(OpenWanted());
}

void DwLobbyMap::Build(size_t count) {
  for (const auto& zone : _zones) zone->Owner().Destroy();
  for (const auto& step : _steps) step->Owner().Destroy();
  _zones.clear();
  _steps.clear();
  for (size_t i = 0; i < count; ++i) {
    LobbyItem& zone = SceneObject::Clone(*zonePrefab, *scroll->content);
    zone.Owner().name = std::to_string(i + 1);
    zone.Owner().SetActive(true);
    zone.SetController(Owner().Scene()->Find<lobby::LobbyController>());
    _zones.push_back(&zone);
  }
  for (size_t i = 0; i < count + 2 * stepsAround; ++i)
    _steps.push_back(&SceneObject::Clone(*stepPrefabs[i % stepPrefabs.size()], *scroll->content));
}

void DwLobbyMap::Bind(LobbyItem& zone, const DwSlot& slot) {
  zone.Owner().tag = "zone." + slot.name;
  std::function<void()> open;  // where an event alone lets the player in, there is no quest
  if (slot.isAvailable)
    open = [loader = zone.sceneLoader, id = slot.id] {
      QuestStartWindowLauncher::ShowQuestStartWithSceneLoad(id, *loader);
    };
  zone.SetupNewInfo({.info = {.name = slot.name,
                              .level = slot.level,
                              .isAvailable = slot.isAvailable,
                              .position = slot.level,
                              .displayName = slot.displayName,
                              .lastSpinUnixTimeStamp = slot.lastSpinAt,
                              .vipSlot = slot.isVip},
                     .progressManager = _progressManager,
                     .hideHints = [this] { HideHints(); },
                     .comingSoonInfo = std::nullopt,
                     .openToAll = _openToAll && _openToAll->IsOpened(slot.name),
                     .open = open},
                    true);
}

// The content begins with the last basin, for it runs down from there.
Vector2 DwLobbyMap::PlaceOf(int row) const {
  return {BankOf(row) * Layout().side, float(row + 1 - int(_zones.size())) * Layout().apart};
}

Vector2 DwLobbyMap::BoatPlaceAt(int row) const {
  return PlaceOf(row) + Vector2{-BankOf(row) * Layout().boat.x, Layout().boat.y};
}

// The keeper stands at the end that no house hides.
static void TurnBoat(SceneObject& boat, int row) { boat.transform.SetScale({-BankOf(row), 1, 1}); }

static int CountOpen() {
  return int(std::ranges::count(DwSlots::Current().All(), true, &DwSlot::isAvailable));
}

void DwLobbyMap::Arrange() {
  _current = LastPlayed();
  constexpr float rowDepth = 0.1f;  // what is lower on the hill stands before what is higher
  for (int row = 0; row < int(_zones.size()); ++row) {
    SceneObject& zone = _zones[size_t(row)]->Owner();
    zone.transform.SetPosition(Vector3(PlaceOf(row), float(row) * rowDepth));
    zone.Get<DwLobbyZone>()->Place(BankOf(row), Layout());
  }
  for (int i = 0; i < int(_steps.size()); ++i) {
    const int row = i - stepsAround;
    DwHillStep& step = *_steps[size_t(i)];
    step.Owner().transform.SetPosition(Vector3(0, PlaceOf(row).y, float(i) * rowDepth));
    step.Place(BankOf(row), Layout());
    const bool isBetweenBasins = row >= 0 && row + 1 < int(_zones.size());
    step.lock->SetActive(Layout().isOneFlight || isBetweenBasins);
  }
  ShowWater();
  boat->SetActive(!_zones.empty());
  if (_zones.empty()) return;
  // An event lets players into houses that the water hasn't reached: the boat stays below them.
  const int berth = std::min(int(_current), std::max(1, CountOpen()) - 1);
  boat->transform.SetPosition(BoatPlaceAt(berth));
  TurnBoat(*boat, berth);
  scroll->visibleLength = 1;
  scroll->contentLength = 1 + float(_zones.size() - 1) * Layout().apart;
  scroll->ScrollTo(_zones[_current]->Owner());
}

// It has risen as far as the last open basin. Locks between basins lead to the next one.
void DwLobbyMap::ShowWater() {
  const size_t wet = size_t(CountOpen()) + stepsAround - !Layout().isOneFlight;
  for (size_t i = 0; i < _steps.size(); ++i) _steps[i]->water->SetActive(i < wet);
}

// Who turns the screen goes on looking at the same houses.
void DwLobbyMap::OnUpdate() {
  _isScrolling = false;
  const Vector2 screen = GetWorld().screen;
  if (std::exchange(_isUpright, screen.y > screen.x) == _isUpright || _steps.empty()) return;
  const float seen = scroll->Value();
  Arrange();
  scroll->SetValue(seen);
}

size_t DwLobbyMap::LastPlayed() const {
  const auto& slots = DwSlots::Current().All();
  return size_t(std::ranges::max_element(slots, {}, &DwSlot::lastSpinAt) - slots.begin());
}

void DwLobbyMap::EnterSlot(const std::string& slotName) {
  const auto zone = std::ranges::find(_zones, slotName, &LobbyItem::GetSlotName);
  if (zone != _zones.end()) _entering = Run(Enter(size_t(zone - _zones.begin())));
}

Task<> DwLobbyMap::Enter(size_t zone) {
  scroll->ScrollTo(_zones[zone]->Owner(), scrollTime);
  co_await Seconds(scrollTime);
  co_await Until([this] { return !_isScrolling; });
  _zones[zone]->buttons->Press();
}

// What has opened while the player was in a slot shows it by itself.
bool DwLobbyMap::IsBusy() const {
  return _isShowingOpening || _entering.IsRunning() ||
         std::ranges::any_of(_zones, [](const auto& zone) { return zone->buttons->IsUnlocking(); });
}

void DwLobbyMap::PlayGlow() {
  _glow.Stop();
  _glow = Run(Glow());
}

Task<> DwLobbyMap::Glow() {
  for (size_t i = 0; i < _zones.size(); ++i) {
    if (_zones[i]->buttons->State() == lobby::LobbyItemButtons::States::Lock) continue;
    _zones[i]->Owner().Get<DwLobbyZone>()->PlayGlow();
    co_await Seconds(mapGlowTimeBetweenZones);
  }
}

// Whoever comes to the park with its keys finds it opening. Who gets them here hears first who asks for it.
const DwSlot* DwLobbyMap::FindWanted() const {
  const DwSlot* const slot = DwSlots::Current().Find(DwTasks::Current().WantedSlot());
  const bool isHeard = std::ranges::none_of(DwTasks::Current().All(), [](const DwTask& task) {
    return task.taskType == DwTaskType::OpenSlot && task.WantsToSpeak();
  });
  return slot && slot->CanOpen() && (isHeard || CountKeys() <= _keysAtFirst) ? slot : nullptr;
}

static bool IsWindowOpen() { return ui::WindowManager::Current().IsAnyWindowOpened(); }

// Nothing can be tapped meanwhile, or a window would cover it. Its task is done by that: who asked for it
// comes next, once the player has seen who lives there.
Task<> DwLobbyMap::ShowOpening(std::string slotName) {
  constexpr double timeToLook = 0.8;
  _isShowingOpening = true;
  const Finally end([this] { _isShowingOpening = false; });
  co_await Until(&lobby::Tutor::IsQuiet);
  const auto zone = std::ranges::find(_zones, slotName, &LobbyItem::GetSlotName);  // a new list has others
  if (zone == _zones.end()) co_return;
  {
    ui::ScreenLock::Lock();
    const Finally unlock(&ui::ScreenLock::Unlock);
    scroll->ScrollTo((*zone)->Owner(), scrollTime);
    PlayUnlockAnimation();
    const double length = (*zone)->buttons->unlockAnimationLength;
    TurnBoat(*boat, int(zone - _zones.begin()));
    Tween::Move(*boat, BoatPlaceAt(int(zone - _zones.begin())), length);
    co_await Seconds(length + timeToLook);
  }
  if (!IsWindowOpen()) co_await DwTasksWindow::OpenToEnd();
}

Task<> DwLobbyMap::OpenWanted() {
  constexpr double patience = 5;
  const auto controller = Owner().Scene()->Find<lobby::LobbyController>();
  while (const DwSlot* const wanted = FindWanted()) {
    if (controller && !controller->IsShowed()) co_return;
    if (co_await DwSlots::Current().OpenSlot(wanted->id)) co_return;
    // Its task is seen meanwhile, and may open it at once. A new try would take it from under the player's
    // eyes.
    co_await Seconds(patience);
    co_await Until([] { return !DwSlots::Current().IsOpening() && !IsWindowOpen(); });
  }
}

}  // namespace sibling::canal
