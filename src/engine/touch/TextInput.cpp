/*
 * Edits one line of UTF-8 text while it has the focus, which one input per world holds at a time.
 * Focus connects the keys and Unfocus drops them. Typing and deleting go through Replace to
 * SetText, which filters, cuts, stores and announces the text, and Show then writes it to the
 * label. The cursor is kept in bytes, but callers and maxLength count characters, so the helpers
 * at the top translate.
 */
#include "TextInput.h"

#include <algorithm>
#include <utility>

#include "SdlInput.h"
#include "TouchItem.h"
#include "Touches.h"
#include "engine/World.h"

namespace engine {

REGISTER(TextInput)

static const PerWorld<Ref<TextInput>> focused;

// Later bytes of a UTF-8 character have the form 10xxxxxx. Of "м", the bytes D0 BC, only D0
// counts.
static bool BeginsCharacter(char byte) { return (byte & 0xC0) != 0x80; }

static int CountCharacters(std::string_view text) {
  return int(std::ranges::count_if(text, BeginsCharacter));
}

static size_t NextCharacter(std::string_view text, size_t from) {
  do ++from;
  while (from < text.size() && !BeginsCharacter(text[from]));
  // At the end of the text it stays there, so that Delete removes nothing.
  return std::min(from, text.size());
}

static size_t PreviousCharacter(std::string_view text, size_t from) {
  while (from > 0 && !BeginsCharacter(text[--from])) continue;
  return from;
}

static std::string_view FirstCharacters(std::string_view text, int count) {
  size_t end = 0;
  // A count of 0 or less gives an empty text, one too large the whole: Left at the start may ask
  // for -1.
  for (; count > 0 && end < text.size(); --count) end = NextCharacter(text, end);
  return text.substr(0, end);
}

Ref<TextInput> TextInput::Focused() { return *focused; }

void TextInput::OnCreate() {
  _cursor = _text.size();
  Show();
  if (const auto item = Owner().Get<TouchItem>()) _click = item->Clicked.Connect([this] { Focus(); });
}

void TextInput::Focus() {
  if (IsFocused() || !IsActiveAndEnabled()) return;
  // Before the focus changes hands, as Unfocus does nothing for an input without it, and its keys
  // would stay connected.
  if (const auto other = Focused()) other->Unfocus();
  *focused = this;
  _keys += Touches::Typed().Connect([this](const std::string& text) { Type(text); });
  _keys += Touches::KeyPressed().Connect([this](const std::string& key) { PressKey(key); });
  _keys += Touches::AnyPress().Connect([this] {
    const auto item = Owner().Get<TouchItem>();
    if (!item || !item->IsPressed()) Unfocus();
  });
  _keys += Touches::OnBack([this] {
    Unfocus();
    return true;
  });
  ShowKeyboard(true);
  Show();
}

void TextInput::Unfocus() {
  if (!IsFocused()) return;
  *focused = nullptr;
  _keys.Clear();
  ShowKeyboard(false);
  Show();
}

void TextInput::SetText(std::string text) {
  // Unsigned, because the bytes of letters beyond ASCII would be negative as signed chars and
  // vanish with the control signs.
  std::erase_if(text,
                [](unsigned char byte) { return byte < ' ' || byte == 127; });  // line breaks among them
  if (maxLength > 0) text = FirstCharacters(text, maxLength);
  _cursor = text.size();
  const bool isNew = std::exchange(_text, std::move(text)) != _text;
  Show();  // the placeholder may be another one
  if (isNew) Changed.Fire(_text);
}

void TextInput::SetPlaceholder(std::string text) {
  placeholder = std::move(text);
  Show();
}

int TextInput::Cursor() const { return CountCharacters(std::string_view(_text).substr(0, _cursor)); }

void TextInput::SetCursor(int characters) {
  _cursor = FirstCharacters(_text, characters).size();
  Show();
}

void TextInput::Type(const std::string& text) {
  // Cuts the new text, not the end of the old: with a limit of 5, "xyz" typed into "abc" adds only
  // "xy".
  const int room = maxLength > 0 ? std::max(0, maxLength - CountCharacters(_text)) : CountCharacters(text);
  Replace(_cursor, _cursor, FirstCharacters(text, room));
}

void TextInput::PressKey(const std::string& key) {
  if (key == "Backspace") return Replace(PreviousCharacter(_text, _cursor), _cursor, "");
  if (key == "Delete") return Replace(_cursor, NextCharacter(_text, _cursor), "");
  if (key == "Left") return SetCursor(Cursor() - 1);
  if (key == "Right") return SetCursor(Cursor() + 1);
  if (key == "Home") return SetCursor(0);
  if (key == "End") return SetCursor(CountCharacters(_text));
  if (key != "Return") return;
  // First, so that a subscriber of Submitted can take the focus again and keep it.
  Unfocus();
  Submitted.Fire(_text);
}

void TextInput::Replace(size_t from, size_t to, std::string_view with) {
  std::string text = _text;
  text.replace(from, to - from, with);
  // Counted from the end, as SetText may drop some of what was put in: "x" and a line break typed
  // between "ab" and "cd" leave 2 behind, and the cursor lands at 5 - 2 = 3.
  const int behind = CountCharacters(std::string_view(text).substr(from + with.size()));
  SetText(std::move(text));  // subscribers of Changed may change the text again
  SetCursor(CountCharacters(_text) - behind);
}

void TextInput::Show() {
  if (!label) return;
  std::string shown = _text.empty() && !IsFocused() ? placeholder : _text;
  // The byte index fits, since a focused input shows _text and not the placeholder.
  if (IsFocused()) shown.insert(_cursor, "|");
  label->Call("SetText", shown);
}

}  // namespace engine
