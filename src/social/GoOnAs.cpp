/*
 * Turns the two callbacks of UpdateUserIdAndTokenAsync into one step to await, which ends on
 * success and throws with the answer's error text on failure.
 */
#include "GoOnAs.h"

#include "app/player/UserServices.h"
#include "engine/Answer.h"
#include "framework/values/Errors.h"

namespace social {

engine::Task<> GoOnAs(std::string userId, std::string token) {
  const engine::Answer<app::UserServices::Profile> answer;
  app::ServiceProvider::userServices->UpdateUserIdAndTokenAsync(userId, token, answer.Success(),
                                                                answer.Failure());
  if (!co_await answer) throw framework::Error("The player can't be changed: " + answer.Error());
}

}  // namespace social
