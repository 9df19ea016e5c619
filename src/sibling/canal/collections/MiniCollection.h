#pragma once

#include "DwCollectionsWindow.h"

namespace sibling::canal {

// A small drawer that slides in below the coins: a quest has brought what somebody asked for. It goes by
// itself, or at a tap.
class MiniCollection : public engine::Component {
 public:
  // For the park, before anything else opens there by itself. Ends when the drawer has gone, or at once when
  // nothing is new.
  static engine::Task<> ShowNewFind();
  static engine::Task<> ShowPack(CollectionPack pack, int newItem);

  void Skip() { _isSkipped = true; }

  engine::Ref<engine::ITextView> collectionName;
  engine::Ref<engine::SceneObject> content;  // which stands left of the corner
  engine::Ref<engine::SpriteRenderer> back;  // as wide as there are items
  float backMargins = 0.5f, itemWidth = 1.1f;
  engine::Ref<engine::SceneObject> items;
  engine::Ref<CollectionWindowItem> itemModel;
  engine::Ref<engine::Animator> panelAnimator;
  engine::Ref<engine::AudioClip> itemReceivedSound;
  DESCRIBE(MiniCollection, (Component), collectionName, content, back, backMargins, itemWidth, items,
           itemModel, panelAnimator, itemReceivedSound, Skip)

 private:
  void Setup(const CollectionPack& pack, int newItem);
  engine::Task<> AttractAttention();

  bool _isSkipped = false;
};

}  // namespace sibling::canal
