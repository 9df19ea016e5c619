#pragma once

#include "engine/Event.h"

// The app goes to the background and comes back.
namespace framework::ApplicationGlobalEvents {

void Init();  // from here on they are raised
engine::Event<>& OnPause();
engine::Event<>& OnResume();

}  // namespace framework::ApplicationGlobalEvents
