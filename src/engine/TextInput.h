#pragma once

#include <string>

#include "Event.h"
#include "TouchItem.h"

namespace engine {

class TextMesh;

// One line of text that the player types. A tap on its touch item gives it the keys; a press elsewhere,
// Return and Escape take them away.
class TextInput : public Component {
 public:
  const std::string& Text() const { return _text; }
  void SetText(std::string text);
  Event<const std::string&> Changed;
  Event<const std::string&> Submitted;  // by Return

  void Focus();
  void Unfocus();
  bool IsFocused() const;
  // The one that gets the keys; the device shows its keyboard for it.
  static Ref<TextInput> Focused();

  // Counted in characters, not bytes.
  int Cursor() const;
  void SetCursor(int position);

  Ref<TextMesh> label;
  std::string placeholder;  // shown while it is empty
  int maxLength = 0;        // in characters; 0 for any

  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override;
  DESCRIBE(TextInput, (Component), _text, label, placeholder, maxLength, SetText, Focus)

 private:
  void Type(const std::string& text);
  void PressKey(const std::string& key);
  void Change(size_t from, size_t to, std::string_view with);
  void Show();

  std::string _text;
  size_t _cursor = 0;  // in bytes
  Connections _connections;
  Connections _keys;  // while it has the focus
};

}  // namespace engine
