/*
 * Holds the banners of features and decides which one or two of them are seen. ShowBanner copies a
 * feature's templates and HideBanner destroys the copies; both then ask for a new arrangement,
 * which waits until the bank has its cards and no finger is down. Arrange gives each banner its
 * form and raises OnBannerUpdate for those whose form changed.
 */
#include "BankWindowBannerContainer.h"

#include <algorithm>

#include "engine/World.h"
#include "engine/touch/Touches.h"
#include "framework/log/Log.h"

namespace commerce {

using namespace engine;

REGISTER(BankWindowBannerContainer)

static constexpr BankWindowBannerContainer::Template BankWindowBannerContainer::Forms::*allForms[] = {
    &BankWindowBannerContainer::Forms::top, &BankWindowBannerContainer::Forms::full,
    &BankWindowBannerContainer::Forms::bottom};

auto BankWindowBannerContainer::Find(const std::string& id) const -> const Banner* {
  const auto banner = std::ranges::find(_banners, id, &Banner::id);
  return banner == _banners.end() ? nullptr : &*banner;
}
bool BankWindowBannerContainer::HasBanner(const std::string& id) const { return Find(id) != nullptr; }

void BankWindowBannerContainer::ShowBanner(const std::string& id, const Forms& templates, int priority) {
  if (HasBanner(id)) return framework::Log::Error("bankBanner with id " + id + " is already instantiated");
  Banner banner{id, priority};
  for (const auto form : allForms)
    if (templates.*form) {
      // The copy stays hidden until Arrange chooses a form, which may be after the bank opens
      // again.
      banner.forms.*form = &(templates.*form)->Clone(*bannersRoot);
      (banner.forms.*form)->SetActive(false);
    }
  _banners.push_back(std::move(banner));
  UpdateCurrentBanner();
}

void BankWindowBannerContainer::HideBanner(const std::string& id) {
  // The copies are found through the entry, so they go before it is erased. An unknown id has none
  // and raises no event.
  for (const auto& form : GetBanners(id)) form->Destroy();
  if (std::erase_if(_banners, [&](const Banner& banner) { return banner.id == id; }) == 0) return;
  UpdateCurrentBanner();
  GetWorld().Raise(OnBannerUpdate, id);
}

Ref<SceneObject> BankWindowBannerContainer::GetBanner(const std::string& id) const {
  const Banner* banner = Find(id);
  return banner ? banner->forms.*(banner->shown ? banner->shown : &Forms::full) : nullptr;
}
std::vector<Ref<SceneObject>> BankWindowBannerContainer::GetBanners(const std::string& id) const {
  std::vector<Ref<SceneObject>> found;
  if (const Banner* banner = Find(id))
    for (const auto form : allForms)
      if (banner->forms.*form) found.push_back(banner->forms.*form);
  return found;
}

void BankWindowBannerContainer::BankInitedAndBannerEnabledToShow() {
  _bankInited = true;
  UpdateCurrentBanner();
}
bool BankWindowBannerContainer::IsBannerPresent() const {
  return std::ranges::any_of(_banners, [](const Banner& banner) { return banner.shown != nullptr; });
}

// A bank that is closed arranges them when it opens again.
void BankWindowBannerContainer::UpdateCurrentBanner() {
  _arranging.Stop();
  if (_bankInited && IsActiveAndEnabled()) _arranging = Run(Arrange());
}

// A banner that shrinks would leave the finger that rests on it.
Task<> BankWindowBannerContainer::Arrange() {
  co_await Until([] { return Touches::Count() == 0; });
  Banner *top = nullptr, *main = nullptr;
  for (Banner& banner : _banners) {
    // Banners with a top form compete among themselves, and so do the others. The strict
    // comparison keeps the earlier of two equals.
    Banner*& place = banner.forms.top ? top : main;
    if (!place || banner.priority > place->priority) place = &banner;
  }
  // Handlers may show or hide banners and so change _banners; the ids are copied and raised once
  // every form is set.
  std::vector<std::string> changed;
  for (Banner& banner : _banners) {
    Template Forms::*form = nullptr;
    // A main banner with a bottom form and a top banner share the place, as bottom and top. If the
    // main one has just a full form, it takes all the room and the top banner is hidden. Either
    // one alone is full.
    if (&banner == main) form = top && main->forms.bottom ? &Forms::bottom : &Forms::full;
    if (&banner == top) form = !main ? &Forms::full : main->forms.bottom ? &Forms::top : nullptr;
    if (form && !(banner.forms.*form)) form = nullptr;
    if (std::exchange(banner.shown, form) != form) changed.push_back(banner.id);
    for (const auto each : allForms)
      if (banner.forms.*each) (banner.forms.*each)->SetActive(each == form);
  }
  for (const std::string& id : changed) GetWorld().Raise(OnBannerUpdate, id);
}

}  // namespace commerce
