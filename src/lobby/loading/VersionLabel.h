#pragma once

#include "engine/picture/TextMesh.h"

namespace lobby {

// Which version of the game this is, and who plays it: what the support asks first.
class VersionLabel : public engine::Component {
 public:
  engine::Ref<engine::TextMesh> label;
  bool showOnlyInDebugBuild = false;
  void OnCreate() override;
  void OnStart() override { Run(Write()); }
  DESCRIBE(VersionLabel, (Component), label, showOnlyInDebugBuild)

 private:
  engine::Task<> Write();
};

}  // namespace lobby
