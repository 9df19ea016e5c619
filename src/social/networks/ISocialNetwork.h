#pragma once

#include <optional>

#include "SocialRecords.h"
#include "app/services/SlotGlobalEvents.h"
#include "engine/Task.h"

namespace social {

class SNBaseFriendsController;

// A network in which the player has an account, whichever it is. Each task ends, also when the network fails.
class ISocialNetwork : public engine::Object, public app::ISocialNetworkLight {
 public:
  virtual std::string Name() const = 0;  // "fb"
  virtual bool IsInitialized() const = 0;
  virtual bool IsSessionValid() const = 0;                     // the player is logged in
  virtual std::optional<std::string> AccessToken() const = 0;  // proves it; never to be logged or stored
  virtual bool IsLoadingInProgress() const = 0;
  bool IsRealNetwork() const override { return true; }

  virtual engine::Task<bool> Init() = 0;
  // Gives the token; nothing when the player or the network didn't go along.
  virtual engine::Task<std::optional<std::string>> Login() = 0;
  virtual engine::Task<bool> Logout() = 0;  // whether it worked
  virtual engine::Task<std::optional<SNUserData>> LoadUserData() = 0;
  virtual engine::Task<bool> MakePost(SNPostData post) = 0;
  virtual void SendReminder(RemainderData reminder) = 0;
  virtual void DeleteSocialRequests() = 0;                   // that friends have sent to the player
  virtual SNBaseFriendsController* FriendsController() = 0;  // none for a network without friends
  // Drops what is under way and the friends that were loaded. The player stays logged in.
  virtual void Reset() = 0;
};

}  // namespace social
