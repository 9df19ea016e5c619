#pragma once

#include <gtest/gtest.h>

#include <optional>

#include "app/player/UserServices.h"
#include "app/services/TestGame.h"
#include "app/slot/SlotSpinServices.h"
#include "app/slot_list/SlotGameSlotsInfo.h"
#include "engine/content/SceneFiles.h"
#include "lobby/hud/MainUI.h"
#include "lobby/hud/SpinButton.h"
#include "lobby/hud/TestDisplay.h"
#include "lobby/hud/UIMoneyComponent.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/texts/Number.h"

namespace themes {

// Counts the spins of a visit, and the picks that told their news: for quests, tasks and duels.
struct SpinCounter : app::ISlotSpinHandler {
  void ProcessSpin(const app::INotificationsContainer& spin, app::ISlotMachine&) override {
    const auto* parameters = dynamic_cast<const app::ISlotMachineSpinParameters*>(&spin);
    picks += !parameters;
    if (!parameters) return;
    paid += !parameters->IsFreeSpin() && !parameters->IsReSpin();
    free += parameters->IsFreeSpin();
    freeWin += parameters->IsFreeSpin() ? parameters->Reward() : 0;
    respins += parameters->IsReSpin();
  }
  int paid = 0, free = 0, respins = 0, picks = 0;
  int64_t freeWin = 0;
};

// What a player does with the slot's display, and reads there.
class DisplayInUse {
 public:
  explicit DisplayInUse(engine::World& world) : _root(world.Root()) {}

  void Spin() { Press("SpinButton"); }  // or stops
  void ToggleAutoSpin() {
    const auto button = _root.Find<lobby::SpinButton>();
    if (button->slotMachine->IsAutoSpin())
      button->CallStop();
    else
      button->StartAutoSpin();
  }
  void CallStop() { _root.Find<lobby::SpinButton>()->CallStop(); }
  void IncreaseBet() {
    _root.GetWorld().Step(0.01);  // the button sees a ready machine a frame later
    Press("BetMore");
  }
  bool CanIncreaseBet() const { return _root.FindNamed("BetMore")->Get<engine::TouchItem>()->IsEnabled(); }
  int64_t Money() const { return _root.Find<lobby::MainUI>()->Money(); }
  int64_t Win() const { return _root.Find<lobby::MainUI>()->Win(); }
  const std::string& Balance() const {
    return _root.Find<lobby::UIMoneyComponent>()->Owner().Get<engine::TextMesh>()->Text();
  }

 private:
  void Press(const char* button) {
    if (const auto* found = _root.FindNamed(button)) found->Get<engine::TouchItem>()->Click();
  }
  engine::SceneObject& _root;
};

// A player at a slot: its scene as the game shows it, with quick reels, on the local backend. The tests of
// every theme begin with one.
struct SlotVisit {
  app::TestGame game;
  std::shared_ptr<SpinCounter> spins = std::make_shared<SpinCounter>();
  engine::Ref<slot_machine::SlotMachineDriver> machine;
  const std::unique_ptr<DisplayInUse> display = std::make_unique<DisplayInUse>(game.world);
  std::function<void()> play = [] {};  // what the player does in a bonus game, a step at a time

  SlotVisit(backend::Server& server, std::string sceneName, const std::string& project = "velmora")
      : game(lobby::OfferDisplay(server), project), _sceneName(std::move(sceneName)) {
    engine::UseSceneFiles(game.world);
    app::ServiceProvider::slotSpinHandler->RegisterHandler(spins);
    Open();
  }

  void Open() {
    const std::string& bundle = app::SlotGameSlotsInfo::Current().GetInfoByScene(_sceneName)->bundleName;
    game.world.assets.Mount(bundle, engine::OpenFolder("content/bundles/" + bundle));
    // Celebrations come in a bundle, which a test's server hasn't got.
    game.world.assets.Find<engine::SceneObject>(bundle + ":wins/emotions")->SetActive(false);
    game.world.scenes.Load(_sceneName);
    game.world.Step(0.1);
    const auto& scene = game.world.Root();
    machine = scene.Find<slot_machine::SlotMachineDriver>();
    for (const auto& reels : machine->reelsConfiguration) {
      reels->spinDuration = reels->reSpinDuration = 0.2f;
      reels->reelsStopDelay = 0;
      reels->intrugueTime = 0.5f;
    }
  }

  bool IsReady() const { return machine->IsReady() && machine->GameState() == app::StateSwitcherState::Slot; }
  void Step() {
    play();
    game.world.Step(0.1);
  }
  bool WaitUntilReady(double seconds = 120) {
    for (const double end = game.world.Now().game + seconds; !IsReady(); Step())
      if (game.world.Now().game > end) return false;
    return true;
  }

  int64_t BackendsMoney() {
    int64_t money = -1;
    app::ServiceProvider::serverConnection->CallWithSession(
        "user.profile", {}, [&](const framework::JsonObject& user) { money = user.GetInt64("money"); },
        nullptr);
    while (money < 0) game.world.Step(0.01);
    return money;
  }
  static std::string Formatted(int64_t coins) { return ui::Number(coins); }
  // The player sees the coins that the server knows of.
  void ExpectBalance() {
    const int64_t money = BackendsMoney();
    EXPECT_EQ(display->Money(), money);
    game.world.Pass(1.2);
    EXPECT_EQ(display->Balance(), Formatted(money));
  }

 private:
  const std::string _sceneName;
};

// The fixture of a theme's tests: a player at its slot, on a level that opens it.
struct SlotTest : testing::Test {
  explicit SlotTest(std::string name, unsigned seed = 5) : server({.seed = seed}), _name(std::move(name)) {
    server.Switch("set exp 100000000");
    visit.emplace(server, _name);
    EXPECT_TRUE(visit->WaitUntilReady());
  }
  template <class T>
  T& Find() {  // in the scene, also when it is hidden
    return *visit->game.world.Root().Find<T>(engine::SceneObject::Among::All);
  }
  std::vector<int> Icons() {  // in sight, reel by reel
    std::vector<int> ids;
    for (int cell = 0; cell < 15; ++cell)
      ids.push_back(visit->machine->GetItem({cell / 3, cell % 3})->ItemId());
    return ids;
  }
  // Starts a spin with this result, written as for the switch "next".
  void Spin(const std::string& wish) {
    server.Switch("next " + _name + " " + wish);
    visit->display->Spin();
    visit->game.world.Step(0.1);
  }
  void SpinToEnd(const std::string& wish) {
    Spin(wish);
    EXPECT_TRUE(visit->WaitUntilReady());
  }
  // Also through free spins that a bonus game brings: between the two the machine may be ready for a moment.
  void PlayToEnd(const std::string& wish) {
    Spin(wish);
    for (int i = 0; i < 2; ++i) {
      for (int frame = 0; frame < 20; ++frame) visit->Step();
      EXPECT_TRUE(visit->WaitUntilReady(400));
    }
  }

  backend::Server server;
  std::optional<SlotVisit> visit;

 private:
  const std::string _name;
};

}  // namespace themes
