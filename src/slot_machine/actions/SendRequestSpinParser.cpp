/*
 * Turns the command names in notifications into actions that call what was registered under those
 * names. TryParse only makes a row with one action for each name, repeated names included. The
 * name is looked up when its action plays, so a callback registered after parsing is still found.
 */
#include "SendRequestSpinParser.h"

#include <map>

#include "app/slot/ExtraSpinAction.h"
#include "app/slot/SpinAnimationInARow.h"
#include "engine/World.h"

namespace slot_machine {

REGISTER(SendRequestSpinParser)

static const engine::PerWorld<std::map<std::string, std::function<void()>>> requests;

namespace {

class SendRequestAction : public app::ExtraSpinAction {
 public:
  SendRequestAction(engine::Ref<engine::Component> owner, std::string command)
      : ExtraSpinAction(std::move(owner)), _command(std::move(command)) {}

 private:
  engine::Task<> Process() override {
    if (const auto found = requests->find(_command); found != requests->end()) found->second();
    // An unknown command takes its frame and completes like the others, so the row goes on to the
    // next one.
    co_await engine::NextFrame();
    CompleteAction();
  }

  std::string _command;
};

}  // namespace

// There is one callback for a command: registering the name again replaces the earlier one.
void SendRequestSpinParser::OnCommand(const std::string& command, std::function<void()> sendRequest) {
  (*requests)[command] = std::move(sendRequest);
}

std::shared_ptr<app::IAction> SendRequestSpinParser::TryParse(
    const app::INotificationsContainer& notifications, engine::Ref<app::ISlotMachine>) {
  std::shared_ptr<app::SpinAnimationInARow> actions;
  ForEachNotifWithType(notifications, "commands", [&](const framework::JsonObject& notification) {
    for (const std::string& command : notification.GetStringArray("commands")) {
      if (!actions) actions = std::make_shared<app::SpinAnimationInARow>();
      actions->AppendAction(std::make_shared<SendRequestAction>(this, command));
    }
  });
  return actions;
}

}  // namespace slot_machine
