#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/picture/ITextView.h"

namespace ui {

// The word beside a number that another label shows, in the form that goes with it: "1 SPIN", "5 SPINS".
class CountedWord : public engine::Component {
 public:
  std::string key;  // of a text such as "{@value:SPIN,SPINS}"
  engine::Ref<engine::ITextView> number;
  void OnLateUpdate() override;
  DESCRIBE(CountedWord, (Component), key, number)
};

}  // namespace ui
