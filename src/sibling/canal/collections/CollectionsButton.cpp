/*
 * Counts the complete collections of both levels and shows the number on the park's button, or
 * hides it at zero. The count is made anew whenever the offer or the player's holdings change.
 */
#include "CollectionsButton.h"

#include <algorithm>

#include "DwCollectionsWindow.h"
#include "DwUserCollections.h"
#include "ui/FeaturePlace.h"

namespace sibling::canal {

REGISTER(CollectionsButton)

static const ui::PartOfPlace inPark("Park", "collections/button");

// Whoever comes from a slot may have found something there.
void CollectionsButton::OnEnable() {
  // Connected before the request, so that no change it brings is missed. The direct update below
  // shows what is known meanwhile.
  _connections += DwUserCollections::Current().OnChange.Connect([this] { UpdateCollectionsState(); });
  _connections += DwCollections::Current().OnChange.Connect([this] { UpdateCollectionsState(); });
  DwUserCollections::Current().RequestConfig();
  UpdateCollectionsState();
}

void CollectionsButton::UpdateCollectionsState() {
  int64_t complete = 0;
  for (const DwCollectionType type : {DwCollectionType::FirstLevel, DwCollectionType::SecondLevel})
    complete += std::ranges::count_if(CollectionPack::All(type), &CollectionPack::CanCollect);
  countContainer->SetActive(complete > 0);
  countLabel->SetText(std::to_string(complete));
}

void CollectionsButton::Open() { DwCollectionsWindow::Open(); }

}  // namespace sibling::canal
