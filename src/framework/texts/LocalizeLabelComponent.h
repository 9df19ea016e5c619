#pragma once

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/picture/ITextView.h"

namespace framework {

// Keeps a label in step with a text's key and the player's language.
class LocalizeLabelComponent : public engine::Component {
 public:
  enum class ESizeChange { None, ToUpper, ToLower };

  void SetKey(const std::string& key);
  void UpdateText();
  void ShowText(const std::string& text);  // in the letters that it is set to
  void SetText(const std::string& text);   // as it is

  std::string key;  // "0" is none
  ESizeChange sizeChangeMode = ESizeChange::None;
  void OnStart() override;
  DESCRIBE(LocalizeLabelComponent, (Component), key, sizeChangeMode, SetKey)

 protected:
  virtual engine::Ref<engine::ITextView> GetTextView() = 0;

 private:
  engine::Connection _languageSwitched;
};
DESCRIBE_ENUM(LocalizeLabelComponent::ESizeChange, None, ToUpper, ToLower)

}  // namespace framework
