#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/picture/ITextView.h"

namespace ui {

// The word beside a number that another label shows, in the form that goes with it: "1 SPIN", "5 SPINS".
class CountedWord : public engine::Component {
 public:
  std::string key;  // of a text such as "{@value:SPIN,SPINS}"
  engine::Ref<engine::ITextView> number;
  void OnStart() override;
  void OnLateUpdate() override;
  DESCRIBE(CountedWord, (Component), key, number)

 private:
  std::string _counted;  // the number whose word shows
  engine::Connection _languageSwitched;
};

}  // namespace ui
