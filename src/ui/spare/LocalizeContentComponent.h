#pragma once

#include <string>
#include <vector>

#include "engine/SceneObject.h"

namespace ui {

// Shows the picture that was made for the player's language, or else the one for all others.
class LocalizeContentComponent : public engine::Component {
 public:
  struct LocaleInfo {
    std::string locale;  // "ru"
    engine::Ref<engine::SceneObject> content;
    DESCRIBE(LocaleInfo, (), locale, content)
  };
  engine::Ref<engine::SceneObject> defaultLocaleGO;
  std::vector<LocaleInfo> localeInfoList;

  void OnEnable() override;
  DESCRIBE(LocalizeContentComponent, (Component), defaultLocaleGO, localeInfoList)
};

}  // namespace ui
