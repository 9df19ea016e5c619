#pragma once

#include <string>

#include "engine/Event.h"
#include "engine/SceneObject.h"
#include "engine/picture/TextMesh.h"

namespace ui {

// Tells players whom the server keeps waiting why. It is on only while they wait. Where a window is open, the
// game waits for them, unless something is asked just then.
class TroubleNotice : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> place;  // shows when there is something to tell
  engine::Ref<engine::TextMesh> text;
  float patience = 8;  // seconds of waiting before the player is told

  void OnStart() override;
  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override { place->SetActive(false); }
  DESCRIBE(TroubleNotice, (Component), place, text, patience)

 private:
  engine::Task<> HearOfFailures();
  std::string Explain() const;

  double _waited = 0;
  bool _hasFailed = false;  // a command, in this wait; else the server is only slow
  engine::Connections _connections;
};

}  // namespace ui
