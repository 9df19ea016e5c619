#pragma once

#include "events/kit/TimedEvent.h"
#include "lobby/IOpenToAllLobby.h"

namespace events::open_to_all {

struct OpenToAllConfig : EventState {
  std::string slotId;
  bool wasSpin = false;  // the player has been there
  DESCRIBE(OpenToAllConfig, (EventState), slotId, wasSpin)
};

// Opens one slot to players of every level, for as long as it runs.
class OpenToAllEvent : public EventOf<OpenToAllConfig>, public lobby::IOpenToAllLobby {
 public:
  using EventOf::EventOf;
  bool IsOpened(const std::string& slotId) const override;
  bool HasHint() const override;  // only in the slot itself

 protected:
  void OnStateReceived(const State& state) override;
};

inline OpenToAllEvent& TheEvent() { return app::PresenterOf<OpenToAllEvent>(); }

}  // namespace events::open_to_all
