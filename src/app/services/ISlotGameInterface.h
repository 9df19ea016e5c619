#pragma once

#include <functional>
#include <map>
#include <memory>
#include <typeindex>

#include "ServiceProvider.h"
#include "app/connection/IServerConnection.h"

namespace app {

// The server commands that several features share, one object of each kind for the whole run:
//
//   ServiceProvider::slotGameInterface->Get<IGetSlotNews>().GetNews(onSuccess, onError);
class ISlotGameInterface : public engine::Object {
 public:
  ISlotGameInterface(ProjectType project, IServerConnection& serverConnection);

  // An error when this game hasn't got them.
  template <class T>
  T& Get() const {
    if (T* commands = Find<T>()) return *commands;
    throw framework::NotSupportedError("Wrong project");
  }
  template <class T>
  T* Find() const {
    const auto found = _commands.find(typeid(T));
    return found == _commands.end() ? nullptr : static_cast<T*>(found->second.get());
  }

 private:
  std::map<std::type_index, std::shared_ptr<void>> _commands;
};

namespace ServiceProvider {
inline constexpr Service<ISlotGameInterface> slotGameInterface{"slotGameInterface"};
}

// Adds such an object to the game, by the interface T under which others know it. The line stands in the .cpp
// of the commands' class:
//
//   static const SharedCommands<IGetSlotNews> getSlotNews(MakeCommands<GetNewsCommand>);
template <class T>
class SharedCommands {
 public:
  using Make = std::function<std::shared_ptr<T>(IServerConnection& serverConnection)>;
  explicit SharedCommands(Make make);
};

template <class Commands>
std::shared_ptr<Commands> MakeCommands(IServerConnection& serverConnection) {
  return std::make_shared<Commands>(serverConnection);
}

namespace detail {
using MakeAnyCommands = std::function<std::shared_ptr<void>(IServerConnection& serverConnection)>;
void RegisterCommands(std::type_index type, MakeAnyCommands make);
}  // namespace detail

template <class T>
SharedCommands<T>::SharedCommands(Make make) {
  detail::RegisterCommands(typeid(T), std::move(make));
}

// What the slots of this project ask the server: "slot.spin", "x_slots.spin" or "y_slots.spin".
std::string SlotCommand(std::string_view deed);

}  // namespace app
