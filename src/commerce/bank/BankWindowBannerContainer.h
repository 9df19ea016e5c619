#pragma once

#include <string>
#include <vector>

#include "engine/Event.h"
#include "engine/SceneObject.h"

namespace commerce {

// The place beside the cards of the bank, where features advertise themselves. There is room for one banner,
// or for a small one above another small one.
class BankWindowBannerContainer : public engine::Component {
 public:
  using Template = engine::Ref<engine::SceneObject>;
  // A feature gives the forms that its banner has. With a top form it lets another banner stand below it.
  struct Forms {
    Template full = {}, top = {}, bottom = {};
  };
  // Of several, that of the highest priority is shown, and of equal ones the first.
  void ShowBanner(const std::string& id, const Forms& templates, int priority);
  void HideBanner(const std::string& id);
  bool HasBanner(const std::string& id) const;

  // The banner in the form that is shown now, or its full one; none for an unknown id.
  engine::Ref<engine::SceneObject> GetBanner(const std::string& id) const;
  std::vector<engine::Ref<engine::SceneObject>> GetBanners(const std::string& id) const;  // in all its forms
  engine::Event<const std::string& /*id*/> OnBannerUpdate;  // it has another form now, or is gone

  // No banner is seen before the cards lie there.
  void BankInitedAndBannerEnabledToShow();
  bool IsBannerPresent() const;

  engine::Ref<engine::SceneObject> bannersRoot;
  DESCRIBE(BankWindowBannerContainer, (Component), bannersRoot)

 private:
  struct Banner {
    std::string id;
    int priority = 0;
    Forms forms = {};  // copies of the templates
    Template Forms::*shown = nullptr;
  };
  void UpdateCurrentBanner();
  engine::Task<> Arrange();
  const Banner* Find(const std::string& id) const;

  std::vector<Banner> _banners;
  bool _bankInited = false;
  engine::TaskHandle _arranging;
};

}  // namespace commerce
