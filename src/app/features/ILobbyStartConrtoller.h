#pragma once

namespace app {

// What has something to tell when the lobby opens. The lobby lets no window open before all of them know.
class ILobbyStartConrtoller {
 public:
  virtual ~ILobbyStartConrtoller() = default;
  virtual bool InProgress() const = 0;
};

}  // namespace app
