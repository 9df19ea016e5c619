/*
 * Lets the tester choose which quest a slot is played with. The server's list of quests becomes
 * menu categories, and a choice is first set on the server and then played. _isSlotWaiting joins
 * the two ways in: a slot that asks for its quest sets it, and Play clears it by handing the quest
 * over. With no slot waiting, the scene is loaded again with the quest.
 */
#include <algorithm>
#include <map>

#include "app/connection/CommandReply.h"
#include "app/services/Game.h"
#include "app/services/Projects.h"
#include "app/services/ServiceProvider.h"
#include "app/slot_list/SlotGameSlotsInfo.h"
#include "debug/TestersMenu.h"
#include "events/quests/SlotXQuest.h"
#include "framework/debug_menu/DebugMenuWindow.h"
#include "framework/log/Log.h"

namespace debug {

using namespace engine;
using namespace framework;
namespace Log = framework::Log;
using app::Game;
using events::quests::SlotXQuest;

static const app::OnlyIn projects{app::ProjectType::CobbletonSlots, app::ProjectType::DuskwaterSlots};

namespace {

// Any quest of the slot that is open. Where a slot has been opened without one, it waits until the tester has
// chosen here.
class SelectQuest : public TestMenuItemWithSlotMachine {
 public:
  static constexpr auto MENU_NAME = "Choose Quest";

  SelectQuest() : TestMenuItemWithSlotMachine(MENU_NAME) {}
  void OnCreate() override {
    // Connected on creation, before OnStart, so a slot can ask while the services are still being
    // initialized.
    _questNeeded = Game::OnQuestNeeded().Connect([this] {
      _isSlotWaiting = true;
      UpdateQuests();
    });
  }
  void OnStart() override { Run(ListQuests()); }
  DebugMenuItems GetChilds() override { return _childs; }

 private:
  Task<> ListQuests() {
    co_await app::ServiceProvider::WaitForInitialization();
    // A slot that asked during the wait has already had the list requested, so it isn't requested
    // twice.
    if (!_isSlotWaiting) UpdateQuests();
  }

  // A slot whose quests can't be had is played without one.
  void UpdateQuests() {
    const auto machine = SlotMachine();
    const auto fail = [this](const BackEndResult& result) {
      Log::Error(result.ToString());
      if (_isSlotWaiting) Play(nullptr);
    };
    // Without a machine or its name there is nothing to ask the server for. A waiting slot still
    // has to be released, or it would wait on.
    if (!machine || machine->slotName.empty()) {
      if (_isSlotWaiting) Play(nullptr);
      return;
    }
    app::CommandReply::Send(*app::ServiceProvider::serverConnection, "x_slots.debug.quests",
                            {{"slot", machine->slotName}}, IfAlive(this, &SelectQuest::OnQuestList),
                            IfAlive(this, fail));
  }

  // By level, and again by kind.
  void OnQuestList(const JsonObject& reply) {
    std::map<std::string, DebugMenuItems> categories;  // in the order of their names
    for (const JsonObject& info : reply.GetArray("quests", {}).AsObjects()) {
      const auto quest = std::make_shared<SlotXQuest>(info.GetObject("quest"));
      const auto item = Action(quest->Description(), Choose(quest));
      // Whole division rounds down to a multiple of five: level 13 gives 10 and the category
      // "Levels [010..014]". The zeros in front keep the order of names the same as that of
      // numbers up to 999.
      const int first = info.GetInt("level") / 5 * 5;
      categories[fmt::format("Levels [{:03}..{:03}]", first, first + 4)].push_back(item);
      categories["Type: " + std::string(NameOf(quest->Type()))].push_back(item);
    }
    categories["NoQuest"].push_back(Action("NoQuest", Choose(nullptr)));
    _childs.clear();
    for (auto& [name, items] : categories) _childs.push_back(Category(name, std::move(items)));
    // The menu opens by itself only for a slot that waits; otherwise the new list is there when
    // the tester looks.
    if (_isSlotWaiting) DebugMenuWindow::TryOpenMenu(MENU_NAME);
  }

  std::function<void()> Choose(std::shared_ptr<SlotXQuest> quest) {
    return IfAlive(this, [this, quest] {
      DebugMenuWindow::CloseMenu();
      if (!quest) return Play(nullptr);
      // The quest is played only after the server has accepted it. The cache is cleared before
      // that, so that the old list isn't read from it again.
      app::CommandReply::Send(
          *app::ServiceProvider::serverConnection, "x_slots.debug.set",
          {{"quest_id", quest->Id()}, {"replace", true}},
          IfAlive(this,
                  [this, quest](const JsonObject&) {
                    app::ServiceProvider::serverConnection->Cache().ClearAll();  // the map's list of quests
                    Play(quest);
                  }),
          [](const BackEndResult& result) { Log::Error(result.ToString()); });
    });
  }

  // A slot that is played already opens anew.
  void Play(const std::shared_ptr<SlotXQuest>& quest) {
    // Reads and clears the flag in one step, so a request is answered once and the next choice
    // loads the scene again.
    if (std::exchange(_isSlotWaiting, false)) return Game::SetupQuest(quest);
    const auto machine = SlotMachine();
    const auto* slot = machine ? app::SlotGameSlotsInfo::Current().GetInfo(machine->slotName) : nullptr;
    // Without a machine, or info about its slot, nothing is loaded.
    if (slot) Game::LoadSlotScene(slot->sceneName, slot->bundleName, quest);
  }

  DebugMenuItems _childs;
  bool _isSlotWaiting = false;  // for its quest
  Connection _questNeeded;
};
const TestersEntry<SelectQuest> entry(IsSlot);

}  // namespace

}  // namespace debug
