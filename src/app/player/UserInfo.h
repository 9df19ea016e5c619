#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Event.h"
#include "engine/Task.h"

namespace app {

// Who the player is to the server, and the secret that proves it. All share one object: a change of account
// rewrites it.
class UserInfo : public engine::Object {
 public:
  UserInfo(std::string_view uid, std::string_view token);

  const std::string& UserId() const { return _userId; }
  const std::string& Token() const { return _token; }
  void SetupNewCredentials(std::string_view newUid, std::string_view newToken);
  // The server has let another player in. Whoever keeps something of the last one loads it anew, and adds
  // that task: the change ends after them all.
  engine::Event<std::vector<engine::TaskHandle>&> OnAccountChanged;

 private:
  std::string _userId;
  std::string _token;
};

}  // namespace app
