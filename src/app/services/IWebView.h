#pragma once

#include <string>

#include "Replaceable.h"
#include "engine/Event.h"

namespace app {

// The part of the device that shows web pages above the game. Where nothing is overridden, its browser does
// so beside the game, and nobody hears what becomes of the page.
class IWebView : public Replaceable<IWebView> {
 public:
  virtual bool Show(const std::string& address);  // false when it can't
  virtual void Hide() {}

  engine::Event<const std::string& /*address*/> PageStarted;  // each one, also those that a page leads to
  engine::Event<> Closed;                                     // by the player
};

}  // namespace app
