#pragma once

#include <string>
#include <string_view>

#include "engine/Event.h"
#include "engine/SceneObject.h"

namespace engine {

// One line of text that the player types. A click on the touch item of its object gives it the keys; Return,
// the back key and a press elsewhere take them away.
class TextInput : public Component {
 public:
  const std::string& Text() const { return _text; }
  void SetText(std::string text);
  void SetPlaceholder(std::string text);
  Event<const std::string&> Changed;
  Event<const std::string&> Submitted;  // with Return

  void Focus();
  void Unfocus();
  bool IsFocused() const { return Focused() == this; }
  static Ref<TextInput> Focused();  // the input that gets the keys

  int Cursor() const;  // the number of characters before the cursor
  void SetCursor(int characters);

  Ref<SceneObject> label;   // shows the text
  std::string placeholder;  // shown while there is no text
  int maxLength = 0;        // in characters; 0 is no limit

  void OnCreate() override;
  void OnDisable() override { Unfocus(); }
  DESCRIBE(TextInput, (Component), _text, label, placeholder, maxLength, SetText, Focus)

 private:
  void Type(const std::string& text);
  void PressKey(const std::string& key);
  void Replace(size_t from, size_t to, std::string_view with);
  void Show();

  std::string _text;
  size_t _cursor = 0;  // in bytes
  Connection _click;
  Connections _keys;  // while it has the focus
};

}  // namespace engine
