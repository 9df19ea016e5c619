/*
 * Answers the open slot event with one fixed event, or with an empty object while there is no user
 * data or the user has no experience yet. The pointer is tested first, since the experience is
 * read through it.
 */
#include "app/player/User.h"
#include "app/services/Projects.h"
#include "debug/OfflineServer.h"

namespace debug {

using framework::JsonObject;

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots, app::ProjectType::DuskwaterSlots};

namespace {

// New players have none.
JsonObject Configure(const JsonObject&) {
  const auto* const user = app::User::UserData();
  if (!user || user->exp == 0) return {};
  return {
      {"config", JsonObject{{"slotId", "Jungle"}, {"endIn", 2820}, {"showWindow", true}, {"wasSpin", true}}}};
}

const OfflineFeature feature("open_to_all", {{"eventOpenSlot.configuration", Configure}});

}  // namespace

}  // namespace debug
