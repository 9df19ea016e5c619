#include "ISlotGameInterface.h"

#include <vector>

#include "ServiceInitializer.h"
#include "SettingsPrefab.h"
#include "app/player/UserInfo.h"

namespace app {

using engine::Ref;

namespace {

struct CommandsOfProject {
  std::type_index type;
  std::optional<ProjectType> project;
  detail::MakeAnyCommands make;
};

}  // namespace

// Filled before main() and only read afterwards.
static std::vector<CommandsOfProject>& AllCommands() {
  static std::vector<CommandsOfProject> commands;
  return commands;
}

void detail::RegisterCommands(std::type_index type, std::optional<ProjectType> project,
                              MakeAnyCommands make) {
  AllCommands().push_back({type, project, std::move(make)});
}

ISlotGameInterface::ISlotGameInterface(ProjectType project, IServerConnection& serverConnection) {
  if (project == ProjectType::Undefined || engine::NameOf(project).empty())
    throw framework::OutOfRangeError("There is no such project", "projectType");
  for (const CommandsOfProject& commands : AllCommands())
    if (!commands.project || commands.project == project)
      _commands.emplace(commands.type, commands.make(serverConnection));
}

static const ServiceInitializer slotGameInterfaceInitializer(
    ServiceProvider::slotGameInterface,
    Needs(ServiceProvider::settings, ServiceProvider::serverConnection, ServiceProvider::projectType,
          ServiceProvider::userInfo),
    [](Ref<SettingsPrefab>, Ref<IServerConnection> connection, ProjectType project, Ref<UserInfo>) {
      return std::make_shared<ISlotGameInterface>(project, *connection);
    });

}  // namespace app
