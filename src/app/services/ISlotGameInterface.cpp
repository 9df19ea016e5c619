/*
 * Collects makers of server commands while static objects are set up, then builds one object from
 * each when the service is made. The objects are stored by interface type, which is how Get and
 * Find look them up. It also puts the project's prefix before the names of slot commands.
 */
#include "ISlotGameInterface.h"

#include <vector>

#include "Projects.h"
#include "ServiceInitializer.h"
#include "SettingsPrefab.h"
#include "app/player/UserInfo.h"

namespace app {

using engine::Ref;

namespace {

struct KnownCommands {
  std::type_index type;
  detail::MakeAnyCommands make;
};

}  // namespace

// Filled before main() and only read afterwards.
static std::vector<KnownCommands>& AllCommands() {
  // A local static exists from its first use, so registrations from other .cpp files work in
  // whatever order those are set up.
  static std::vector<KnownCommands> commands;
  return commands;
}

void detail::RegisterCommands(std::type_index type, MakeAnyCommands make) {
  AllCommands().push_back({type, std::move(make)});
}

std::string SlotCommand(std::string_view deed) {
  const ProjectType project = CurrentProject();
  // A project that is neither of the two named here, Undefined included, gets "slot.".
  const char* const group = project == ProjectType::CobbletonSlots   ? "x_slots."
                            : project == ProjectType::DuskwaterSlots ? "y_slots."
                                                                     : "slot.";
  return group + std::string(deed);
}

ISlotGameInterface::ISlotGameInterface(ProjectType project, IServerConnection& serverConnection) {
  if (project == ProjectType::Undefined || engine::NameOf(project).empty())
    throw framework::OutOfRangeError("There is no such project", "projectType");
  // The first object registered for a type stays, as emplace doesn't replace an entry.
  for (const KnownCommands& commands : AllCommands())
    _commands.emplace(commands.type, commands.make(serverConnection));
}

// Settings and user info aren't used by the function; naming them makes this service wait for
// them.
static const ServiceInitializer slotGameInterfaceInitializer(
    ServiceProvider::slotGameInterface,
    Needs(ServiceProvider::settings, ServiceProvider::serverConnection, ServiceProvider::projectType,
          ServiceProvider::userInfo),
    [](Ref<SettingsPrefab>, Ref<IServerConnection> connection, ProjectType project, Ref<UserInfo>) {
      return std::make_shared<ISlotGameInterface>(project, *connection);
    });

}  // namespace app
