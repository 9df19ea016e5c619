#pragma once

#include "engine/Event.h"
#include "engine/SceneObject.h"
#include "engine/picture/ITextView.h"

namespace sibling::canal {

// Opens the collections in the park, and calls when some are complete.
class CollectionsButton : public engine::Component {
 public:
  void Open();

  engine::Ref<engine::SceneObject> countContainer;
  engine::Ref<engine::ITextView> countLabel;
  void OnEnable() override;
  void OnDisable() override { _connections.Clear(); }
  DESCRIBE(CollectionsButton, (Component), countContainer, countLabel, Open)

 private:
  void UpdateCollectionsState();

  engine::Connections _connections;
};

}  // namespace sibling::canal
